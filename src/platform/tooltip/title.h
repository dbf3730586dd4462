// The lines of a tooltip's title, which is plain text.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

// Lines break at a carriage return and between words; a word longer than a line breaks where the line is full.
// Several spaces count as one. The function tells how many characters of a text fit into a line.
std::vector<std::wstring> WrapTitle(std::wstring_view title, const std::function<size_t(std::wstring_view)>& fits);
