// Packs the pixels of plans as zlib does, in a fraction of the time: it looks for repeats only where such pictures have
// them.
#pragma once

#include <windows.h>

#include <span>
#include <vector>

namespace PDF {

class CPixelPacker {
public:
    explicit CPixelPacker(LONG width);

    void Add(std::span<const DWORD> rows);  // whole ones of 0xRRGGBB each
    std::vector<BYTE> Finish();             // red, green and blue of each pixel, packed

private:
    struct Repeat {
        size_t length = 0;
        size_t distance = 0;  // back to what is repeated
    };
    class CSeen;

    void Put(UINT bits, int count);
    void PutSymbol(UINT symbol);
    void PutRepeat(const Repeat& repeat);
    void Sum(std::span<const DWORD> pixels);

    const size_t m_width;
    std::vector<BYTE> m_packed;
    UINT64 m_bits = 0;  // that fill no byte yet
    int m_bitCount = 0;
    UINT64 m_sum = 1, m_sumOfSums = 0;
};

}  // namespace PDF
