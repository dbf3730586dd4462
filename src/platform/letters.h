// Letters as people see them. An emoji is several characters, and so is a letter with an accent of its own.
#pragma once

#include <string_view>

size_t LetterEnd(std::wstring_view text, size_t start);  // of the one that begins there
size_t LetterStart(std::wstring_view text, size_t end);  // of the one that holds the last character before a position

// Whether a character that is typed behind a text completes a new letter there. The first half of an emoji doesn't, nor
// does what goes on with the letter before.
bool AddsLetter(std::wstring_view before, wchar_t typed);

// How much of the beginning two texts share, in whole letters and whatever their capitals.
size_t SharedLetters(std::wstring_view one, std::wstring_view other);
