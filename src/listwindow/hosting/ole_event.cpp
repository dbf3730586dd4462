#include "listwindow/hosting/ole_event.h"

#include <algorithm>

#include "platform/com/host_value.h"
#include "platform/com/member_value.h"
#include "platform/com/variant_reference.h"

namespace {

std::wstring TypeNameOf(const VARIANT* value) {
    static constexpr const wchar_t* Names[] = {
        nullptr,   nullptr,    L"Short",  L"Long",  L"Float",   L"Double", L"Currency", L"Date",
        L"String", L"Object",  L"SCODE",  L"Bool",  L"Variant", L"Any",    L"Decimal",  nullptr,
        L"Char",   L"Byte",    L"UShort", L"ULong", L"Int64",   nullptr,   L"Int",      L"UInt",
        L"VOID",   L"HRESULT", nullptr,   nullptr,  nullptr,    nullptr,   L"LPSTR",    L"LPWSTR",
    };
    if (!value) return L"NULL";
    const size_t type = value->vt & VT_TYPEMASK;
    if (type >= std::size(Names) || !Names[type]) return std::to_wstring(value->vt);
    return std::wstring(Names[type]) + (value->vt & VT_BYREF ? L"*" : L"");
}

std::wstring TextOf(const VARIANT* value) {
    CVariant text;
    if (!value || value->vt == VT_EMPTY || value->vt == VT_ERROR ||
        FAILED(VariantChangeType(text.Out(), const_cast<VARIANT*>(value), 0, VT_BSTR))) {
        return {};
    }
    return std::wstring(ViewOf(text.Get().bstrVal));
}

}  // namespace

namespace COM {

const CMethodInformation COleEventCall::Nothing;

std::optional<size_t> COleEventCall::Find(const VARIANT& item) const {
    const CHostValue given(item);
    auto* source = const_cast<VARIANT*>(&given.Get());
    const std::vector<std::wstring>& names = m_event->arguments;
    CVariant converted;
    size_t found = names.size();
    if (SUCCEEDED(VariantChangeType(converted.Out(), source, 0, VT_I4))) {
        found = static_cast<ULONG>(converted.Get().lVal);
    } else if (SUCCEEDED(VariantChangeType(converted.Out(), source, 0, VT_BSTR))) {
        found = std::ranges::find(names, ViewOf(converted.Get().bstrVal)) - names.begin();
    }
    return found < names.size() ? std::optional(found) : std::nullopt;
}

VARIANT* COleEventCall::ValueOf(size_t argument) const {
    if (!m_arguments || argument >= m_arguments->cArgs) return nullptr;
    return &m_arguments->rgvarg[m_arguments->cArgs - 1 - argument];
}

std::wstring COleEventCall::ToText() const {
    if (m_event->name.empty()) return {};
    std::wstring text = m_event->name + L"[" + std::to_wstring(m_event->id) + L"](";
    for (size_t i = 0; i < m_event->arguments.size(); i++) {
        const VARIANT* value = ValueOf(i);
        const std::wstring shown = TextOf(value);
        text += (i ? L"," : L"") + m_event->arguments[i] + L"/" + TypeNameOf(value);
        if (!shown.empty()) text += L" = " + shown;
    }
    return text + L")";
}

HRESULT COleEvent::get_Param(VARIANT item, IOleEventParam** parameter) {
    if (!parameter) return E_POINTER;
    *parameter = nullptr;
    return Guarded([&] {
        const std::optional<size_t> found = m_call->Find(item);
        if (!found) return E_INVALIDARG;
        *parameter = MakeObject<COleEventParam>(m_call, *found).Detach();
        return S_OK;
    });
}

HRESULT COleEvent::get_Name(BSTR* name) {
    if (!name) return E_POINTER;
    return Guarded([&] { Answer(name, m_call->Event().name); });
}

HRESULT COleEvent::get_CountParam(long* count) {
    if (!count) return E_POINTER;
    *count = static_cast<long>(m_call->Event().arguments.size());
    return S_OK;
}

HRESULT COleEvent::get_ToString(BSTR* text) {
    if (!text) return E_POINTER;
    return Guarded([&] { Answer(text, m_call->ToText()); });
}

HRESULT COleEvent::get_ID(long* id) {
    if (!id) return E_POINTER;
    *id = m_call->Event().id;
    return S_OK;
}

HRESULT COleEventParam::get_Name(BSTR* name) {
    if (!name) return E_POINTER;
    const std::vector<std::wstring>& names = m_call->Event().arguments;
    return Guarded([&] { Answer(name, m_argument < names.size() ? names[m_argument] : std::wstring()); });
}

// A copy: a reference would lead nowhere once the event is over.
HRESULT COleEventParam::get_Value(VARIANT* value) {
    if (!value) return E_POINTER;
    VARIANT* argument = m_call->ValueOf(m_argument);
    return argument ? VariantCopyInd(value, argument) : S_OK;
}

HRESULT COleEventParam::put_Value(VARIANT value) {
    const VARIANT* argument = m_call->ValueOf(m_argument);
    return argument && argument->vt & VT_BYREF ? StoreThroughReference(*argument, value) : S_OK;
}

}  // namespace COM

void TellOleEvent(const CMethodInformation& event, DISPPARAMS& arguments, const std::function<void(IDispatch*)>& tell) {
    const auto call = std::make_shared<COM::COleEventCall>(event, arguments);
    const std::unique_ptr<COM::COleEventCall, void (*)(COM::COleEventCall*)> emptied(call.get(),
                                                                                     [](auto* c) { *c = {}; });
    tell(MakeObject<COM::COleEvent>(call).Get());
}
