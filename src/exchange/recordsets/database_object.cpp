/*
 * Calls members of an automation object by name and turns a failed result into a ComError with a
 * text. Call and Put both go through Find, which keeps the members already looked up, and then
 * through CheckCall.
 */
#include "exchange/recordsets/database_object.h"

#include <string>

#include "platform/com/call_failure.h"
#include "platform/com/error.h"

namespace {

std::wstring SystemTextOf(HRESULT code) {
    wchar_t text[500] = L"";
    // System messages usually end with a line break, so blanks and control characters are cut from
    // the end before the length is tested.
    DWORD length = FormatMessageW(FORMAT_MESSAGE_FROM_SYSTEM | FORMAT_MESSAGE_IGNORE_INSERTS, nullptr, code, 0, text,
                                  ARRAYSIZE(text), nullptr);
    while (length && text[length - 1] <= L' ') length--;
    if (length) return {text, length};
    swprintf(text, ARRAYSIZE(text), L"Error %08lX", static_cast<unsigned long>(code));
    return text;
}

void CheckCall(HRESULT result, CallFailure& failure) {
    if (SUCCEEDED(result)) return;
    // A server may put off filling in its details, so this has to run before the code and the
    // description are read.
    if (result == DISP_E_EXCEPTION && failure.pfnDeferredFillIn) failure.pfnDeferredFillIn(&failure);
    const HRESULT code = failure.Code(result);
    const std::wstring_view text = ViewOf(failure.bstrDescription);
    throw ComError(code, text.empty() ? SystemTextOf(code) : std::wstring(text));
}

}  // namespace

CDatabaseObject::CDatabaseObject(const VARIANT& object) {
    const bool isObject = object.vt == VT_DISPATCH || object.vt == VT_UNKNOWN;
    // Both kinds of pointer share one place in the VARIANT, so punkVal serves for VT_DISPATCH too;
    // anything else leaves m_object null.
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
