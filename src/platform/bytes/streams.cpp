#include "platform/bytes/streams.h"

#include <shlwapi.h>

#include <algorithm>

#include "platform/bytes/new_file.h"
#include "platform/com/safe_array.h"

ComPtr<IStream> StreamOf(std::span<const BYTE> bytes) {
    // Not on global memory: some systems read wild memory where a damaged picture leads its reader beyond the end.
    return Adopt(SHCreateMemStream(bytes.data(), static_cast<UINT>(bytes.size())));
}

std::optional<std::vector<BYTE>> ReadStream(IStream* stream, size_t limit) {
    constexpr size_t Piece = 64 * 1024;
    if (!stream) return {};
    // Streams of a host may not know their size: read until nothing comes.
    std::vector<BYTE> bytes;
    ULONG read = 0;
    do {
        const size_t before = bytes.size();
        bytes.resize(before + Piece);
        read = 0;
        if (FAILED(stream->Read(bytes.data() + before, Piece, &read))) return {};
        bytes.resize(before + read);
        if (bytes.size() > limit) return {};
    } while (read);
    return bytes;
}

std::optional<std::vector<BYTE>> ReadBytes(IStream& stream, size_t count) {
    // In pieces: a damaged count must not ask for memory that the stream can't fill.
    constexpr size_t Piece = 64 * 1024;
    std::vector<BYTE> bytes;
    while (bytes.size() < count) {
        const size_t before = bytes.size();
        const ULONG wanted = static_cast<ULONG>(std::min(count - before, Piece));
        ULONG read = 0;
        bytes.resize(before + wanted);
        if (FAILED(stream.Read(bytes.data() + before, wanted, &read)) || read != wanted) return {};
    }
    return bytes;
}

std::optional<std::vector<BYTE>> ReadWholeFile(const std::wstring& path, size_t limit) {
    HANDLE file = CreateFileW(path.c_str(), GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr, OPEN_EXISTING,
                              FILE_ATTRIBUTE_NORMAL, nullptr);
    if (file == INVALID_HANDLE_VALUE) return {};
    std::optional<std::vector<BYTE>> bytes;
    LARGE_INTEGER size = {};
    if (GetFileSizeEx(file, &size) && static_cast<ULONGLONG>(size.QuadPart) <= limit) {
        bytes.emplace(static_cast<size_t>(size.QuadPart));
        DWORD read = 0;
        if (!ReadFile(file, bytes->data(), static_cast<DWORD>(bytes->size()), &read, nullptr)) bytes.reset();
        if (bytes) bytes->resize(read);
    }
    CloseHandle(file);
    return bytes;
}

bool WriteWholeFile(const std::wstring& path, std::span<const BYTE> bytes) {
    CNewFile file(path);
    file.Write(bytes);
    return file.TakePlace();
}

std::optional<std::vector<BYTE>> BytesOf(const VARIANT& value) {
    SAFEARRAY* array = ArrayOf(value);
    if (!array || SafeArrayGetDim(array) != 1 || SafeArrayGetElemsize(array) != sizeof(BYTE)) return {};
    const CArrayData data(array);
    const BYTE* first = data.As<BYTE>();
    return std::vector<BYTE>(first, first + array->rgsabound[0].cElements);
}

CVariant ArrayOfBytes(std::span<const BYTE> bytes) {
    CVariant value = MakeArray(VT_UI1, {static_cast<ULONG>(bytes.size())});
    std::ranges::copy(bytes, CArrayData(ArrayOf(value)).As<BYTE>());
    return value;
}
