// The variables of a template: `Dim` declares them, and a host fills them through TemplateDef.
#pragma once

#include <deque>
#include <map>
#include <string>
#include <string_view>

#include "platform/com/variant.h"
#include "platform/text_case.h"

class CTemplateVariables {
public:
    const CVariant* Find(std::wstring_view name) const;  // null when there is none; names differ by more than capitals
    void Set(std::wstring_view name, CVariant value);

    // Declared variables wait for the values that the host gives next, in the order of their names.
    void Declare(std::wstring_view name) { m_waiting.emplace_back(name); }
    bool IsWaiting() const { return !m_waiting.empty(); }
    void SetNext(CVariant value);

    void TakeFrom(CTemplateVariables& other);  // which is empty afterwards

private:
    std::map<std::wstring, CVariant, LessIgnoringCase> m_values;
    std::deque<std::wstring> m_waiting;
};
