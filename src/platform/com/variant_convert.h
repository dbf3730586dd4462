// A VARIANT as a plain value. What is missing or can't be converted gives the answer for such a case, never an error.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <string>

// An array is written as [a,b]; the empty text when there is no other.
std::wstring VariantToText(const VARIANT& value);
long VariantToLong(const VARIANT& value, long otherwise = 0);
double VariantToDouble(const VARIANT& value, double otherwise = 0);
bool VariantToBool(const VARIANT& value);
