// What a print component asks for, as text: "FitToPage=2x1;Print=selection", with lines that count like ";".
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "platform/text_case.h"

class CPrintOptions {
public:
    explicit CPrintOptions(const VARIANT& options);

    std::wstring_view operator[](std::wstring_view name) const;  // empty where it is missing

    bool PrintsSelection() const;  // only the selected rows
    // From the first column in view on, unless the whole list is fitted or another column is named.
    bool BeginsAsScrolled() const;
    // Of the chart: none where the option is missing, now where its text is no date.
    std::optional<DATE> DateIn(std::wstring_view name) const;

private:
    std::map<std::wstring, std::wstring, LessIgnoringCase> m_values;
};
