// Values of a host as the texts, numbers and keys by which the control names its bars, links and resources.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <optional>
#include <string>
#include <string_view>

// `otherwise` is the answer for a missing value, and for one that has no such form. Texts follow the user's locale.
// An array is written as [a,b].
std::wstring VariantToText(const VARIANT& value, std::wstring_view otherwise = {});
double VariantToNumber(const VARIANT& value, double otherwise = 0);
long VariantToLong(const VARIANT& value, long otherwise = 0);
bool VariantToBool(const VARIANT& value);
std::wstring NumberToText(double number);

std::optional<DATE> VariantToDate(const VARIANT& value);  // none when it is missing or no date
DATE VariantToDateOrNow(const VARIANT& value);

// Two values that hold the same object have the same key, as have 42 and "42".
std::wstring VariantToKey(const VARIANT& value);

// Without the blanks and tabs at both ends.
std::wstring_view TrimBlanks(std::wstring_view text);
