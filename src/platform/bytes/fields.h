// The fields of the control's binary files: numbers of four bytes, the lowest first, and what has its length before it.
#pragma once

#include <windows.h>

#include <algorithm>
#include <cstring>
#include <span>
#include <string>
#include <vector>

#include "platform/bytes/narrow_text.h"

// Beyond the end there are only zeros.
class CFieldReader {
public:
    explicit CFieldReader(std::span<const BYTE> data) : m_data(data) {}

    bool AtEnd() const { return m_data.empty(); }
    bool IsWhole() const { return m_isWhole; }  // false once something was to be read that wasn't there
    std::span<const BYTE> Take(size_t count) {
        m_isWhole &= count <= m_data.size();
        const auto taken = m_data.first(std::min(count, m_data.size()));
        m_data = m_data.subspan(taken.size());
        return taken;
    }
    BYTE Byte() {
        const auto byte = Take(1);
        return byte.empty() ? 0 : byte.front();
    }
    DWORD Number() {
        DWORD value = 0;
        const auto bytes = Take(sizeof(value));
        if (bytes.size() == sizeof(value)) std::memcpy(&value, bytes.data(), sizeof(value));
        return value;
    }
    std::span<const BYTE> Blob() { return Take(Number()); }
    std::wstring Text() {
        const auto bytes = Blob();
        return FromNarrow({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    }

private:
    std::span<const BYTE> m_data;
    bool m_isWhole = true;
};

class CFieldWriter {
public:
    void Put(std::span<const BYTE> bytes) { m_bytes.insert(m_bytes.end(), bytes.begin(), bytes.end()); }
    void Byte(BYTE value) { m_bytes.push_back(value); }
    void Number(DWORD value) { Put({reinterpret_cast<const BYTE*>(&value), sizeof(value)}); }
    void Blob(std::span<const BYTE> bytes) {
        Number(static_cast<DWORD>(bytes.size()));
        Put(bytes);
    }
    void Text(const std::wstring& text) {
        const std::string narrow = ToNarrow(text);
        Blob({reinterpret_cast<const BYTE*>(narrow.data()), narrow.size()});
    }
    std::vector<BYTE> Finish() { return std::move(m_bytes); }

private:
    std::vector<BYTE> m_bytes;
};
