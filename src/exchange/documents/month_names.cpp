/*
 * Lets Windows write the first day of each month, in the user's language and then in English, and
 * takes the names from these texts. Reading looks for one of them at the start of a text.
 */
#include "exchange/documents/month_names.h"

#include <windows.h>

#include <algorithm>
#include <cwchar>

#include "platform/text_case.h"

namespace documents {

namespace {

constexpr int Months = 12;
constexpr LCID English = MAKELCID(MAKELANGID(LANG_ENGLISH, SUBLANG_ENGLISH_US), SORT_DEFAULT);

}  // namespace

// Behind a day, where some languages bend them.
CMonthNames::CMonthNames(int letters) {
    const std::wstring format = L"d'|'" + std::wstring(letters, L'M');
    for (const LCID language : {LOCALE_USER_DEFAULT, English}) {
        for (WORD month = 1; month <= Months; month++) {
            const SYSTEMTIME date = {.wYear = 2001, .wMonth = month, .wDay = 1};
            wchar_t text[80] = {};
            GetDateFormatW(language, 0, &date, format.c_str(), text, ARRAYSIZE(text));
            const wchar_t* bar = std::wcschr(text, L'|');
            // With four letters the text is like "1|January", and the name follows the bar. A
            // failed call adds an empty name, so that the positions still tell the month.
            m_names.emplace_back(bar ? bar + 1 : L"");
        }
    }
}

int CMonthNames::Read(std::wstring_view& text) const {
    const auto found = std::ranges::find_if(m_names, [&](const std::wstring& name) {
        // An empty name would match every text.
        return !name.empty() && EqualsIgnoringCase(text.substr(0, name.size()), name);
    });
    if (found == m_names.end()) return 0;
    text.remove_prefix(found->size());
    // Position 14 is the third English name: 14 % 12 + 1 is 3.
    return static_cast<int>(found - m_names.begin()) % Months + 1;
}

}  // namespace documents
