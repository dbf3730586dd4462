// The constants that stand in a formula. Each function reads from the front of `text` and cuts off what it read.
#pragma once

#include <optional>
#include <string_view>

#include "expression/value.h"

namespace EXPR {

std::optional<unsigned long> ReadDigits(std::wstring_view& text);  // wraps around at 32 bits
std::optional<double> ReadNumber(std::wstring_view& text);         // the point is always ".", there is no exponent
std::optional<unsigned long> ReadHex(std::wstring_view& text);     // one to eight digits
// From one quote to the next of the same kind; a backslash before it makes it a part of the text.
std::optional<std::wstring> ReadQuoted(std::wstring_view& text);
// #month/day/year hour:minute:second#; a day that doesn't exist is the current date and time.
std::optional<CComVariantExpression> ReadDate(std::wstring_view& text);

// Month, day, year, hour, minute and second, with any character between them, up to `end`.
std::optional<DATE> ReadDateFields(std::wstring_view& text, wchar_t end);

}  // namespace EXPR
