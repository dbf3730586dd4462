// Numbers as people type them.
#pragma once

#include <oaidl.h>

#include <string>
#include <string_view>

constexpr int DigitsOfNumber = 15;  // that a cell shows

bool IsNumber(const VARIANT& value);       // and not the text of one
bool IsWholeNumber(const VARIANT& value);  // by its type

// Whether a number keeps all digits of a text that reads as one. The last ones of a card's number would be lost.
bool KeepsDigits(std::wstring_view text, wchar_t decimalSymbol);
double RoundToDigits(double number, int digits);  // 0.30000000000000004 to 0.3

// "1E-05" becomes "0.00001": the system writes very small and very large numbers so. Other texts stay.
std::wstring WithoutExponent(const std::wstring& text, wchar_t decimalSymbol);
