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

// The same as text, in Base64.
std::wstring EncodeCompressedText(std::span<const BYTE> bytes);
// Letters behind the last whole group don't count. Empty for a text that isn't Base64, or whose bytes aren't
// compressed.
std::vector<BYTE> DecodeCompressedText(std::wstring_view text, size_t limit);
std::vector<BYTE> DecodeWholeText(std::wstring_view text, size_t limit);  // empty also for a text that was cut
// Bytes that were written as text, compressed or not; nothing for a text that isn't Base64.
std::optional<std::vector<BYTE>> DecodeText(std::wstring_view text);
