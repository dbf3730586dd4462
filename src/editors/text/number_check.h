// Which texts may stand in an editor that takes only numbers.
#pragma once

#include <oaidl.h>

#include <optional>
#include <string_view>

// `numeric` is a NumericEnum with its flags. A number that is still being typed passes, as "-" or "1E".
bool MayBeNumber(std::wstring_view text, long numeric, wchar_t decimalSymbol);
// The number that was typed there. None where any text may stand, for one that isn't done, and
// where the last digits would be lost.
std::optional<double> ReadNumber(std::wstring_view text, long numeric, wchar_t decimalSymbol);
