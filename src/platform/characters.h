// What kind a character is, alike in every locale.
#pragma once

constexpr bool IsDigit(wchar_t character) { return character >= L'0' && character <= L'9'; }
