// The bytes of a file that nobody has checked yet: numbers are read within them, and beyond the end everything is 0.
#pragma once

#include <windows.h>

#include <span>

class CFileBytes {
public:
    explicit CFileBytes(std::span<const BYTE> bytes) : m_bytes(bytes) {}

    size_t Size() const { return m_bytes.size(); }
    bool Has(size_t at, size_t size) const { return at <= Size() && size <= Size() - at; }
    // What begins there; nothing beyond the end.
    CFileBytes From(size_t at) const { return CFileBytes(m_bytes.subspan(at < Size() ? at : Size())); }
    std::span<const BYTE> Part(size_t at, size_t size) const { return m_bytes.subspan(at, size); }  // within the file

    BYTE Byte(size_t at) const { return at < Size() ? m_bytes[at] : BYTE(0); }
    WORD Word(size_t at) const { return static_cast<WORD>(Byte(at) | Byte(at + 1) << 8); }
    DWORD Long(size_t at) const { return Word(at) | static_cast<DWORD>(Word(at + 2)) << 16; }
    // The first byte counts most, as in PNG and JPEG.
    WORD BigWord(size_t at) const { return static_cast<WORD>(Byte(at) << 8 | Byte(at + 1)); }
    DWORD BigLong(size_t at) const { return static_cast<DWORD>(BigWord(at)) << 16 | BigWord(at + 2); }

private:
    std::span<const BYTE> m_bytes;
};
