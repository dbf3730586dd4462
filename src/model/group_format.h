// The format of a column's groups (GroupByFormatCell), as the cell of a group takes it.
#pragma once

#include <string>
#include <string_view>

// "<caption>" stands for the value of the group, within quoted texts too. It becomes the formula's word `value`, so
// that no value can end a text or be read as a part of the formula.
std::wstring GroupFormat(std::wstring_view format);
