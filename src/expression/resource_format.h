// How a bar shows its resources: a formula over `name` and `percent`.
#pragma once

#include <string>
#include <string_view>

// `usage` is 1 for the whole of the resource. Empty without a format, "0" when the format is wrong.
std::wstring FormatResource(std::wstring_view format, std::wstring_view name, double usage);
