#include "platform/hosting/interface_information.h"

#include <ocidl.h>

#include <array>

#include "platform/com/bstr.h"
#include "platform/com/error.h"

namespace {

TYPEATTR CopyAttributes(ITypeInfo* type) {
    TYPEATTR* attributes = nullptr;
    Check(type->GetTypeAttr(&attributes));
    const TYPEATTR copy = *attributes;
    type->ReleaseTypeAttr(attributes);
    return copy;
}

ComPtr<ITypeInfo> EventsOf(ITypeInfo* control) {
    const UINT count = CopyAttributes(control).cImplTypes;
    for (UINT i = 0; i < count; i++) {
        constexpr int Wanted = IMPLTYPEFLAG_FDEFAULT | IMPLTYPEFLAG_FSOURCE;
        int flags = 0;
        HREFTYPE reference;
        ComPtr<ITypeInfo> events;
        if (SUCCEEDED(control->GetImplTypeFlags(i, &flags)) && (flags & Wanted) == Wanted &&
            SUCCEEDED(control->GetRefTypeOfImplType(i, &reference)) &&
            SUCCEEDED(control->GetRefTypeInfo(reference, &events))) {
            return events;
        }
    }
    return nullptr;
}

}  // namespace

CInterfaceInformation::CInterfaceInformation(ComPtr<ITypeInfo> events)
    : m_events(std::move(events)), m_iid(CopyAttributes(m_events.Get()).guid) {}

std::optional<CInterfaceInformation> CInterfaceInformation::Load(IUnknown* control) {
    ComPtr<IProvideClassInfo> description;
    ComPtr<ITypeInfo> type;
    if (FAILED(control->QueryInterface(IID_PPV_ARGS(&description))) || FAILED(description->GetClassInfo(&type)) ||
        !type) {
        return std::nullopt;
    }
    ComPtr<ITypeInfo> events = EventsOf(type.Get());
    return events ? std::optional(CInterfaceInformation(std::move(events))) : std::nullopt;
}

const CMethodInformation* CInterfaceInformation::FindMethod(DISPID id) {
    const auto [known, isNew] = m_methods.try_emplace(id);
    if (isNew) {
        std::array<BSTR, 64> names = {};
        UINT count = 0;
        m_events->GetNames(id, names.data(), static_cast<UINT>(names.size()), &count);
        for (UINT i = 0; i < count; i++) {
            CBstr name;
            *name.Out() = names[i];
            if (i == 0) {
                known->second = {id, name.Text(), {}};
            } else {
                known->second.arguments.push_back(name.Text());
            }
        }
    }
    return known->second.name.empty() ? nullptr : &known->second;
}
