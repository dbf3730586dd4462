// How a test script's expectation and the value that came differ, told so that a person sees it at once.
#pragma once

#include <oaidl.h>
#include <windows.h>

#include <optional>
#include <string>

// Nothing when they are the same. Numbers are compared by value, whatever their type; True isn't -1, and "1" isn't 1.
std::optional<std::wstring> DifferenceOf(const VARIANT& came, const VARIANT& expected);
