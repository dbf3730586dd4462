// The compression of the control's own texts and files: layouts, skins, icons and pictures written as text.
#pragma once

#include <windows.h>

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

std::vector<BYTE> EncodeLzw(std::span<const BYTE> bytes);
// What could be read until the first fault; nothing when the data isn't compressed at all.
// Stops at the limit, so that a small text can't fill the memory.
std::vector<BYTE> DecodeLzw(std::span<const BYTE> data, size_t limit = size_t{256} << 20);

// The same as text, in Base64. Nothing comes back for a text that holds no compressed bytes.
std::wstring EncodeCompressedText(std::span<const BYTE> bytes);
std::optional<std::vector<BYTE>> DecodeCompressedText(std::wstring_view text);
