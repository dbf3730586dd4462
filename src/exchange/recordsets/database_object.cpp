#include "exchange/recordsets/database_object.h"

#include <string>

#include "platform/com/call_failure.h"
#include "platform/com/error.h"

namespace {

void CheckCall(HRESULT result, CallFailure& failure) {
    if (SUCCEEDED(result)) return;
    if (result == DISP_E_EXCEPTION && failure.pfnDeferredFillIn) failure.pfnDeferredFillIn(&failure);
    throw ComError(failure.Code(result), std::wstring(ViewOf(failure.bstrDescription)));
}

}  // namespace

CDatabaseObject::CDatabaseObject(const VARIANT& object) {
    const bool isObject = object.vt == VT_DISPATCH || object.vt == VT_UNKNOWN;
    if (isObject && object.punkVal) object.punkVal->QueryInterface(IID_PPV_ARGS(m_object.GetAddressOf()));
}

CVariant CDatabaseObject::Call(std::wstring_view member, std::initializer_list<CVariant> arguments) {
    CallFailure failure;
    CVariant result;
    CheckCall(Find(member).Call({arguments.begin(), arguments.size()}, result, &failure), failure);
    return result;
}

void CDatabaseObject::Put(std::wstring_view member, const CVariant& value) {
    CallFailure failure;
    CheckCall(Find(member).Put({}, value, &failure), failure);
}

CMember CDatabaseObject::Find(std::wstring_view name) {
    for (const auto& [known, member] : m_members) {
        if (known == name) return member;
    }
    const auto found = CMember::Find(m_object.Get(), name);
    if (!found) throw ComError(DISP_E_UNKNOWNNAME);
    m_members.emplace_back(name, *found);
    return *found;
}
