// Notices that the user's country has changed, and with it how dates and numbers are written.
#pragma once

#include <windows.h>

#include <string>
#include <utility>

// The same text as long as both are written alike.
inline std::wstring CountryWording() {
    std::wstring wording;
    for (const LCTYPE type : {LOCALE_SSHORTDATE, LOCALE_SLONGDATE, LOCALE_STIMEFORMAT, LOCALE_S1159, LOCALE_S2359,
                              LOCALE_SDECIMAL, LOCALE_STHOUSAND}) {
        wchar_t text[81] = {};
        GetLocaleInfoW(LOCALE_USER_DEFAULT, type, text, ARRAYSIZE(text));
        wording.append(text).append(L" ");
    }
    return wording;
}

class CCountryWatch {
public:
    // Since it was asked last.
    bool HasChanged() {
        std::wstring now = CountryWording();
        return std::exchange(m_wording, now) != now;
    }

private:
    std::wstring m_wording = CountryWording();
};
