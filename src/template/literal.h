// Values that a template writes out: texts, numbers, dates, colours.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/com/variant.h"

// Nothing for a text that is none of them.
std::optional<CVariant> ReadLiteral(std::wstring_view text);

// As it is written, but for doubled quotes; nothing for a text without quotes.
std::optional<std::wstring> ReadQuotedText(std::wstring_view text);
std::optional<CVariant> ReadNumberLiteral(std::wstring_view text);
// `[SGVsbG8]`: bytes as Base64.
std::optional<CVariant> ReadBytes(std::wstring_view text);
