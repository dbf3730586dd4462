// Bytes on their way through files and COM streams.
#pragma once

#include <windows.h>
#include <objidl.h>

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "platform/com/com_ptr.h"
#include "platform/com/variant.h"

// What is read whole may not be larger.
constexpr size_t LargestInput = size_t{256} << 20;

// A stream in memory that holds the bytes and stands at their start. Null when there was no memory.
ComPtr<IStream> StreamOf(std::span<const BYTE> bytes = {});
// What is left of a stream from where it stands; nothing when it can't be read or holds more than the limit.
std::optional<std::vector<BYTE>> ReadStream(IStream* stream, size_t limit = LargestInput);
// The next bytes of a stream; nothing when it ends before so many.
std::optional<std::vector<BYTE>> ReadBytes(IStream& stream, size_t count);

// Nothing when the file can't be read or is larger than the limit.
std::optional<std::vector<BYTE>> ReadWholeFile(const std::wstring& path, size_t limit = LargestInput);
// Where it fails, a file that stood there before is left as it was.
bool WriteWholeFile(const std::wstring& path, std::span<const BYTE> bytes);

// The bytes of a one-dimensional array of bytes; nothing for any other value.
std::optional<std::vector<BYTE>> BytesOf(const VARIANT& value);
CVariant ArrayOfBytes(std::span<const BYTE> bytes);
