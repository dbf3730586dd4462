#include "platform/bytes/streams.h"

#include <oleauto.h>

ComPtr<IStream> StreamOf(std::span<const BYTE> bytes) {
    ComPtr<IStream> stream;
    if (FAILED(CreateStreamOnHGlobal(nullptr, TRUE, &stream))) return {};
    if (!bytes.empty() && FAILED(stream->Write(bytes.data(), static_cast<ULONG>(bytes.size()), nullptr))) return {};
    stream->Seek({}, STREAM_SEEK_SET, nullptr);
    return stream;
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
    HANDLE file = CreateFileW(path.c_str(), GENERIC_WRITE, 0, nullptr, CREATE_ALWAYS, FILE_ATTRIBUTE_NORMAL, nullptr);
    if (file == INVALID_HANDLE_VALUE) return false;
    DWORD written = 0;
    const bool complete = WriteFile(file, bytes.data(), static_cast<DWORD>(bytes.size()), &written, nullptr) &&
                          written == bytes.size();
    return CloseHandle(file) && complete;
}

std::optional<std::vector<BYTE>> BytesOf(const VARIANT& value) {
    if (value.vt == (VT_BYREF | VT_VARIANT) && value.pvarVal) return BytesOf(*value.pvarVal);
    const VARTYPE type = value.vt & ~VT_BYREF;
    if (type != (VT_ARRAY | VT_UI1) && type != (VT_ARRAY | VT_I1)) return {};
    if (value.vt & VT_BYREF && !value.pparray) return {};
    SAFEARRAY* array = value.vt & VT_BYREF ? *value.pparray : value.parray;
    if (!array || SafeArrayGetDim(array) != 1) return {};
    void* data = nullptr;
    if (FAILED(SafeArrayAccessData(array, &data))) return {};
    const BYTE* first = static_cast<const BYTE*>(data);
    std::vector<BYTE> bytes(first, first + array->rgsabound[0].cElements);
    SafeArrayUnaccessData(array);
    return bytes;
}
