// The texts of backgrounds between their punctuation. What stands in quotes, or in brackets within each other, is one
// part.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace APPEARANCE {

size_t NextPlace(std::wstring_view text, size_t at);   // behind the character, or behind all that it opens
size_t EndOfGroup(std::wstring_view text, size_t at);  // behind the bracket that closes the one there
std::wstring_view InGroup(std::wstring_view group);

std::wstring Content(std::wstring_view text);  // without the quotes or brackets around it
std::wstring Quoted(std::wstring_view text);

// The pieces between the commas.
std::vector<std::wstring> SplitValues(std::wstring_view text);

}  // namespace APPEARANCE
