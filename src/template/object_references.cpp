#include "template/object_references.h"

#include <cwchar>

#include "template/literal.h"
#include "template/template_text.h"

std::wstring CObjectReferences::Add(IDispatch* object) {
    m_objects.emplace(++m_last, object);
    wchar_t text[16];
    swprintf(text, std::size(text), L"<%lX>", m_last);
    return text;
}

ComPtr<IDispatch> CObjectReferences::Find(std::wstring_view text) const {
    const auto digits = Between(L"<", text, L">");
    const auto number = digits ? ReadNumberLiteral(L"0x" + std::wstring(*digits)) : std::nullopt;
    const auto found = number ? m_objects.find(number->Get().lVal) : m_objects.end();
    return found == m_objects.end() ? nullptr : found->second;
}
