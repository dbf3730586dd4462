/*
 * Keeps named values and a queue of declared names, so that values arriving without a name go to
 * those names in the order of declaration.
 */
#include "template/variables.h"

#include <iterator>

const CVariant* CTemplateVariables::Find(std::wstring_view name) const {
    const auto found = m_values.find(name);
    return found == m_values.end() ? nullptr : &found->second;
}

void CTemplateVariables::Set(std::wstring_view name, CVariant value) {
    m_values.insert_or_assign(std::wstring(name), std::move(value));
}

void CTemplateVariables::SetNext(CVariant value) {
    // A value that comes while no name waits is dropped.
    if (m_waiting.empty()) return;
    Set(m_waiting.front(), std::move(value));
    m_waiting.pop_front();
}

void CTemplateVariables::TakeFrom(CTemplateVariables& other) {
    // Mostly one side is empty: what has gathered over the years isn't copied each time.
    if (m_values.empty()) m_values.swap(other.m_values);
    if (m_waiting.empty()) m_waiting.swap(other.m_waiting);
    // For a name on both sides the other's value wins; names waiting here stay ahead of those
    // taken over.
    for (auto& [name, value] : other.m_values) Set(name, std::move(value));
    std::move(other.m_waiting.begin(), other.m_waiting.end(), std::back_inserter(m_waiting));
    other = {};
}
