/*
 * Builds a table of at most 256 colours: 64 that are spread evenly, then the most frequent others
 * among the pixels. IndexOf looks a colour up and, if it isn't there, compares it with the whole
 * table and remembers the answer, so that each such colour is searched for once.
 */
#include "exchange/pictures/colour_table.h"

#include <algorithm>
#include <functional>
#include <utility>

namespace {

constexpr DWORD WithoutAlpha = 0xFFFFFF;

int Part(DWORD colour, int shift) { return static_cast<int>(colour >> shift & 0xFF); }

// So that even a photograph finds something near.
std::vector<UINT32> SpreadColours() {
    std::vector<UINT32> colours;
    // Two bits each for red, green and blue: 27 is 01 10 11 and gives 0x55AAFF.
    for (UINT32 i = 0; i < 64; ++i) colours.push_back((i >> 4) * 85 << 16 | (i >> 2 & 3) * 85 << 8 | (i & 3) * 85);
    return colours;
}

}  // namespace

CColourTable::CColourTable(std::span<const DWORD> pixels) : m_colours(SpreadColours()) {
    std::unordered_map<DWORD, size_t> counts;
    for (const DWORD pixel : pixels) ++counts[pixel & WithoutAlpha];
    // These are in the table already and would otherwise take a second place.
    for (const UINT32 colour : m_colours) counts.erase(colour);

    std::vector<std::pair<size_t, DWORD>> frequent;
    for (const auto& [colour, count] : counts) frequent.emplace_back(count, colour);
    const size_t kept = std::min<size_t>(frequent.size(), 256 - m_colours.size());
    // Equal counts are ordered by colour, so the choice doesn't depend on the order of the map.
    std::ranges::partial_sort(frequent, frequent.begin() + kept, std::greater<>());
    for (size_t i = 0; i < kept; ++i) m_colours.push_back(frequent[i].second);
    for (size_t i = 0; i < m_colours.size(); ++i) m_indexes.emplace(m_colours[i], static_cast<BYTE>(i));
}

BYTE CColourTable::IndexOf(DWORD pixel) {
    pixel &= WithoutAlpha;
    const auto found = m_indexes.find(pixel);
    return found != m_indexes.end() ? found->second : m_indexes[pixel] = FindNearest(pixel);
}

BYTE CColourTable::FindNearest(DWORD pixel) const {
    const auto distance = [pixel](UINT32 colour) {
        int sum = 0;
        for (const int shift : {0, 8, 16}) {
            const int difference = Part(colour, shift) - Part(pixel, shift);
            sum += difference * difference;
        }
        return sum;
    };
    // Of equally near colours the first one wins.
    return static_cast<BYTE>(std::ranges::min_element(m_colours, {}, distance) - m_colours.begin());
}
