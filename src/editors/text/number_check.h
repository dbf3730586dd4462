// Which texts may stand in an editor that takes only numbers.
#pragma once

#include <string_view>

// `numeric` is a NumericEnum with its flags. A number that is still being typed passes, as "-" or "1E".
bool MayBeNumber(std::wstring_view text, long numeric, wchar_t decimalSymbol);
