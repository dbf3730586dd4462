// Bytes as text: the standard Base64 alphabet, padded with "=", without line breaks.
#pragma once

#include <windows.h>

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

std::wstring EncodeBase64(std::span<const BYTE> bytes);
// Nothing for a text that holds any other character or ends within a group.
std::optional<std::vector<BYTE>> DecodeBase64(std::wstring_view text);
