// How this machine writes dates and numbers, as another country does until the program ends.
#pragma once

#include <windows.h>

#include <map>
#include <string>

class CRegionalSettings {
public:
    CRegionalSettings() = default;
    ~CRegionalSettings();
    CRegionalSettings(const CRegionalSettings&) = delete;
    CRegionalSettings& operator=(const CRegionalSettings&) = delete;

    void UseThoseOf(const std::wstring& country);  // "de-DE"

private:
    std::map<LCTYPE, std::wstring> m_before;
};
