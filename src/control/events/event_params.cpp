/*
 * Gives a handler access to the arguments of the event it is hearing, by number, and describes the
 * whole event as text. The constructor makes the object current and remembers the one before it,
 * so that events raised inside a handler stack up and unwind again. Get, Put and Describe all find
 * an argument through Argument, which checks the range and turns the automation order round.
 */
#include "control/events/event_params.h"

#include "platform/com/bstr.h"
#include "platform/com/error.h"
#include "platform/com/type_library.h"
#include "platform/com/variant.h"
#include "platform/com/variant_reference.h"
#include "platform/com/variant_text.h"
#include "typelib/ovtrovel.h"

namespace {

std::wstring NameOf(DISPID event) {
    CBstr name;
    if (auto events = TypeInfoOf(DIID__ITrovelEvents))
        events->GetDocumentation(event, name.Out(), nullptr, nullptr, nullptr);
    return name.Text();
}

std::wstring DescribeValue(const VARIANT& argument) {
    CVariant value(argument);
    const std::wstring text = VariantToText(value, {});
    switch (value.Type()) {
        case VT_EMPTY:
        // Automation marks an omitted optional argument with VT_ERROR, so it reads like an empty
        // one.
        case VT_ERROR:
            return L"<empty>";
        case VT_BOOL:
            return value.Get().boolVal ? L"true" : L"false";
        case VT_DISPATCH:
        case VT_UNKNOWN:
            return L"[Object]";
        case VT_DATE:
            return L"#" + text + L"#";
        case VT_BSTR:
            return L"'" + text + L"'";
        default:
            return text;
    }
}

}  // namespace

// The arguments are kept by reference and must outlive this object.
CEventParams::CEventParams(CEventParams*& current, DISPID event, const DISPPARAMS& arguments)
    : m_current(current), m_outer(current), m_event(event), m_arguments(arguments) {
    current = this;
}

const VARIANT* CEventParams::Argument(long parameter) const {
    const long count = static_cast<long>(m_arguments.cArgs);
    // Automation passes the last parameter first.
    return parameter >= 0 && parameter < count ? &m_arguments.rgvarg[count - 1 - parameter] : nullptr;
}

HRESULT CEventParams::Get(long parameter, VARIANT* value) const {
    if (!value) return E_POINTER;
    VariantInit(value);
    return Guarded([&] {
        switch (parameter) {
            // Text and Count are negative and Argument would refuse them, so they are answered
            // first.
            case Text:
                *value = CVariant(Describe()).Detach();
                return S_OK;
            case Count:
                *value = CVariant(static_cast<long>(m_arguments.cArgs)).Detach();
                return S_OK;
        }
        const VARIANT* argument = Argument(parameter);
        // VariantCopyInd follows a reference, so the caller gets the present value and not a
        // pointer to the variable.
        return argument ? VariantCopyInd(value, const_cast<VARIANT*>(argument)) : E_POINTER;
    });
}

HRESULT CEventParams::Put(long parameter, const VARIANT& value) const {
    const VARIANT* argument = Argument(parameter);
    return argument ? StoreThroughReference(*argument, value) : E_POINTER;
}

std::wstring CEventParams::Describe() const {
    std::wstring list;
    for (UINT parameter = 0; parameter < m_arguments.cArgs; ++parameter) {
        const VARIANT& argument = *Argument(static_cast<long>(parameter));
        if (!list.empty()) list += L" , ";
        // The sign marks an argument passed by reference: the key of KeyDown is a short& and shows
        // as =13, its shift state is a plain short and shows as 0.
        if (argument.vt & VT_BYREF) list += L'=';
        list += DescribeValue(argument);
    }
    if (!list.empty()) list = L"( " + list + L" )";
    return NameOf(m_event) + L"/" + std::to_wstring(m_event) + list;
}
