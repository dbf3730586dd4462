// How the text of a format level is taken apart: pieces between separators, with regard to parentheses and quotes.
#pragma once

#include <windows.h>

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Without blanks around it and, if it stands in parentheses as a whole, without these.
std::wstring_view TrimAndUnwrap(std::wstring_view text);
// A piece that this changes is a group of its own.
inline bool IsGroup(std::wstring_view text) { return TrimAndUnwrap(text) != text; }

// Separators in parentheses and quotes don't count. A piece whose parentheses don't match is dropped with what follows.
std::vector<std::wstring_view> SplitTopLevel(std::wstring_view text, std::wstring_view separator);

// Groups such as "[a=1][ww]" at the beginning of the text, which is left with what follows them.
std::map<std::wstring, std::wstring> TakeAttributes(std::wstring_view& text);
// Where they begin, or the end of the text.
size_t FindAttributes(std::wstring_view text);

std::optional<std::wstring> Unquote(std::wstring_view text);  // nothing where it isn't in quotes
std::wstring Quote(std::wstring_view text);

long NumberAtStart(std::wstring_view text);
// "rgb(255,0,0)", or a number as hosts write colours, which may name an element of the skin.
OLE_COLOR ReadColour(std::wstring_view text);
std::wstring WriteColour(OLE_COLOR colour);
