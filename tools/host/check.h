// How a test script's expectation and the value that came differ, told so that a person sees it at once.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <optional>
#include <string>

// Numbers are compared by value, whatever their type; True isn't -1, and "1" isn't 1.
bool AreSame(const VARIANT& one, const VARIANT& other);

// Nothing when they are the same.
std::optional<std::wstring> DifferenceOf(const VARIANT& came, const VARIANT& expected);
