// The character that the user's country writes between a number and its fraction.
#pragma once

#include <windows.h>

inline wchar_t DecimalSymbol() {
    wchar_t symbol[8] = {};
    GetLocaleInfoW(LOCALE_USER_DEFAULT, LOCALE_SDECIMAL, symbol, ARRAYSIZE(symbol));
    return symbol[0] ? symbol[0] : L'.';
}
