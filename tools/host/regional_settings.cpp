/*
 * Exchanges the user's date, time and number formats for another country's and puts them back at
 * the end. UseThoseOf keeps the present texts in m_before before it writes any; the destructor
 * writes back what the map holds, which is nothing if no call came.
 */
#include "host/regional_settings.h"

#include "platform/com/error.h"

// Numbers too are read by the signs of money.
static constexpr LCTYPE kTypes[] = {
    LOCALE_SDATE, LOCALE_SSHORTDATE, LOCALE_SLONGDATE, LOCALE_STIME,     LOCALE_STIMEFORMAT,    LOCALE_S1159,
    LOCALE_S2359, LOCALE_SDECIMAL,   LOCALE_STHOUSAND, LOCALE_SCURRENCY, LOCALE_SMONDECIMALSEP, LOCALE_SMONTHOUSANDSEP};

CRegionalSettings::~CRegionalSettings() {
    for (const auto& [type, text] : m_before) SetLocaleInfoW(LOCALE_USER_DEFAULT, type, text.c_str());
}

void CRegionalSettings::UseThoseOf(const std::wstring& country) {
    if (!IsValidLocaleName(country.c_str())) throw ComError(E_INVALIDARG, L"Unknown country " + country);
    const auto read = [](const wchar_t* locale, LCTYPE type) {
        wchar_t text[80] = {};
        GetLocaleInfoEx(locale, type, text, ARRAYSIZE(text));
        return std::wstring(text);
    };
    // First all of them: a new separator changes the formats, too.
    for (const LCTYPE type : kTypes) m_before.emplace(type, read(LOCALE_NAME_USER_DEFAULT, type));
    // LOCALE_NOUSEROVERRIDE reads the country's own texts, even where it is the user's country and
    // the user has changed them.
    for (const LCTYPE type : kTypes) {
        SetLocaleInfoW(LOCALE_USER_DEFAULT, type, read(country.c_str(), type | LOCALE_NOUSEROVERRIDE).c_str());
    }
}
