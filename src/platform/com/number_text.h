// Numbers as people type them.
#pragma once

#include <oaidl.h>

#include <string>

bool IsNumber(const VARIANT& value);  // and not the text of one
bool IsWholeNumber(const VARIANT& value);  // by its type

// "1E-05" becomes "0.00001": the system writes very small and very large numbers so. Other texts stay.
std::wstring WithoutExponent(const std::wstring& text, wchar_t decimalSymbol);
