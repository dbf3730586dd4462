/*
 * Turns rows of pixels into a zlib stream: a header, a block of fixed codes for each Add, an empty
 * last block and a checksum. Add writes the next pixels as a repeat of earlier ones from the same
 * call, or else a pixel as its three bytes. Put carries bits over between calls, so a block may
 * begin in the middle of a byte. Rows must be added from top to bottom, and Finish called once at
 * the end, as it gives the bytes away.
 */
#include "exchange/pdf/pixel_packer.h"

#include <algorithm>
#include <array>
#include <bit>

namespace PDF {

namespace {

// All lengths are counted in pixels but for those that are written.
constexpr size_t BytesPerPixel = 3;
// A repeat has at most 258 bytes, which are 86 pixels, and reaches back at most 32768 bytes, which
// hold 10922 whole ones.
constexpr size_t LongestRepeat = 258 / BytesPerPixel;
constexpr size_t Furthest = 32768 / BytesPerPixel;

struct Code {
    UINT bits;
    int count;
};

// Codes go out from their highest bit on, but Put begins with the lowest, so they are turned
// round: 0011 becomes 1100.
constexpr Code FirstBitFirst(UINT code, int count) {
    UINT bits = 0;
    for (int i = 0; i < count; ++i) bits |= (code >> i & 1) << (count - 1 - i);
    return {bits, count};
}

// The codes that every reader knows: of bytes, the end of a block, and lengths.
constexpr UINT EndOfBlock = 256, ShortestLength = 257, LongestLength = 285;
constexpr auto Symbols = [] {
    std::array<Code, LongestLength + 1> codes{};
    for (UINT symbol = 0; symbol < codes.size(); ++symbol) {
        codes[symbol] = symbol < 144   ? FirstBitFirst(0x30 + symbol, 8)
                        : symbol < 256 ? FirstBitFirst(0x190 + symbol - 144, 9)
                        : symbol < 280 ? FirstBitFirst(symbol - 256, 7)
                                       : FirstBitFirst(0xC0 + symbol - 280, 8);
    }
    return codes;
}();

bool AreEqual(DWORD one, DWORD other) { return !((one ^ other) & 0xFFFFFF); }

// Long lengths and distances share a code, and bits that follow it tell them apart.
struct SharedCode {
    // A length of 30 bytes comes as 27 with 2 step bits: it gets 2 extra bits, the code 2 * 4 + 6
    // = 14, and 3 as their value. bitCount must stay declared first, as the others are computed
    // from it.
    SharedCode(UINT value, int stepBits)
        : bitCount(std::max(0, static_cast<int>(std::bit_width(value)) - 1 - stepBits)),
          code((bitCount << stepBits) + (value >> bitCount)),
          bits(value & ((1u << bitCount) - 1)) {}

    int bitCount;
    UINT code;
    UINT bits;
};

}  // namespace

// Where the next three pixels stood before.
class CPixelPacker::CSeen {
public:
    explicit CSeen(std::span<const DWORD> pixels) : m_pixels(pixels), m_places(size_t{1} << HashBits) {}

    // Gives the last two places with this hash and puts the new one in front. Three pixels must be
    // left from it on. Unused entries are 0 and different pixels can share a hash, so the caller
    // has to compare.
    std::array<size_t, 2> Replace(size_t at) {
        const auto part = [&](size_t index, UINT factor) { return (m_pixels[at + index] & 0xFFFFFF) * factor; };
        const UINT hash = part(0, 0x9E3779B1) ^ part(1, 0x85EBCA6B) ^ part(2, 0xC2B2AE35);
        std::array<size_t, 2>& places = m_places[hash >> (32 - HashBits)];
        const std::array<size_t, 2> before = places;
        places = {at, before[0]};
        return before;
    }

private:
    static constexpr int HashBits = 14;

    std::span<const DWORD> m_pixels;
    std::vector<std::array<size_t, 2>> m_places;
};

CPixelPacker::CPixelPacker(LONG width) : m_width(width), m_packed{0x78, 0x01} {}

// Nothing may be set in the bits above count, or it would spill into what follows. Fewer than 8
// bits stay behind.
void CPixelPacker::Put(UINT bits, int count) {
    m_bits |= UINT64{bits} << m_bitCount;
    for (m_bitCount += count; m_bitCount >= 8; m_bitCount -= 8, m_bits >>= 8) {
        m_packed.push_back(static_cast<BYTE>(m_bits));
    }
}

void CPixelPacker::PutSymbol(UINT symbol) { Put(Symbols[symbol].bits, Symbols[symbol].count); }

void CPixelPacker::PutRepeat(const Repeat& repeat) {
    // This length has a symbol of its own, without further bits.
    if (repeat.length == LongestRepeat) {
        PutSymbol(LongestLength);
    } else {
        const SharedCode length(static_cast<UINT>(repeat.length * BytesPerPixel - 3), 2);
        PutSymbol(ShortestLength + length.code);
        Put(length.bits, length.bitCount);
    }
    const SharedCode distance(static_cast<UINT>(repeat.distance * BytesPerPixel - 1), 1);
    // Only the code is turned round; the bits after it go out lowest first.
    Put(FirstBitFirst(distance.code, 5).bits, 5);
    Put(distance.bits, distance.bitCount);
}

// Adler's checksum: of all bytes, and of that sum after each byte.
void CPixelPacker::Sum(std::span<const DWORD> pixels) {
    constexpr UINT64 Modulus = 65521;
    UINT64 sum = 0, sumOfSums = 0, tooMuch = 0;  // sums of whole pixels have green once and blue twice too often
    for (const DWORD pixel : pixels) {
        const DWORD red = pixel >> 16 & 0xFF, green = pixel >> 8 & 0xFF, blue = pixel & 0xFF;
        sum += red + green + blue;
        sumOfSums += sum;
        tooMuch += green + 2 * blue;
    }
    // A pixel of 1, 2, 3 has the running sums 1, 3 and 6, together 10: that is 3 * 6 less 2 + 2 *
    // 3. The old m_sum counts once more for each byte, so it may change only afterwards. Adding
    // Modulus keeps the unsigned difference from wrapping.
    m_sumOfSums = (m_sumOfSums + pixels.size() * BytesPerPixel % Modulus * m_sum + sumOfSums % Modulus * BytesPerPixel +
                   Modulus - tooMuch % Modulus) %
                  Modulus;
    m_sum = (m_sum + sum) % Modulus;
}

void CPixelPacker::Add(std::span<const DWORD> rows) {
    for (auto rest = rows; !rest.empty(); rest = rest.subspan(m_width)) Sum(rest.first(m_width));
    Put(0b010, 3);  // a block in these codes
    CSeen seen(rows);
    for (size_t at = 0; at < rows.size();) {
        const size_t most = std::min(LongestRepeat, rows.size() - at);
        Repeat best;
        const auto compare = [&](size_t distance) {
            if (best.length == most || !distance || distance > std::min(at, Furthest)) return;
            const DWORD *here = &rows[at], *there = here - distance;
            // Only a longer repeat can win, so the pixel that would make it longer is checked
            // before counting.
            if (!AreEqual(here[best.length], there[best.length])) return;
            size_t length = 0;
            while (length < most && AreEqual(here[length], there[length])) ++length;
            if (length > best.length) best = {length, distance};
        };
        // The pixel above and the one before are tried first; the table is asked only if they give
        // a short repeat.
        compare(m_width);
        compare(1);
        constexpr size_t Short = 16;
        if (best.length < Short && most >= 3) {
            for (const size_t place : seen.Replace(at)) compare(at - place);
        }
        if (best.length) {
            PutRepeat(best);
            at += best.length;
        } else {
            for (const int shift : {16, 8, 0}) PutSymbol(rows[at] >> shift & 0xFF);
            ++at;
        }
    }
    PutSymbol(EndOfBlock);
}

std::vector<BYTE> CPixelPacker::Finish() {
    Put(0b011, 3);  // the last block, which is empty
    PutSymbol(EndOfBlock);
    // The checksum has to begin on a whole byte, and its highest byte comes first.
    if (m_bitCount) Put(0, 8 - m_bitCount);
    const UINT64 sums = m_sumOfSums << 16 | m_sum;
    for (const int shift : {24, 16, 8, 0}) m_packed.push_back(static_cast<BYTE>(sums >> shift));
    return std::move(m_packed);
}

}  // namespace PDF
