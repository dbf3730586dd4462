/*
 * Turns the pixels of a picture whose colours lie inside or outside a range into a GDI region, and
 * narrows the clipping of a context to a region for a while. Each row is split into runs of
 * matching pixels, neighbouring rows with equal runs merge into taller rectangles, and
 * CRegionMaker joins these block by block. The region is built from the picture's own origin and
 * moved to its corner at the end.
 */
#include "appearance/skin/pixel_region.h"

#include <algorithm>
#include <cstring>
#include <vector>

namespace APPEARANCE {
namespace {

// Larger blocks make the system slow.
constexpr size_t BlockSize = 2000;

// The ends of a range may come in either order: 150 lies between 200 and 100 too.
bool IsBetween(BYTE value, BYTE one, BYTE other) {
    return value >= std::min(one, other) && value <= std::max(one, other);
}

// `pixel` is 0x00RRGGBB.
bool Contains(const ColourRange& range, DWORD pixel) {
    return IsBetween(static_cast<BYTE>(pixel >> 16), GetRValue(range.from), GetRValue(range.to)) &&
           IsBetween(static_cast<BYTE>(pixel >> 8), GetGValue(range.from), GetGValue(range.to)) &&
           IsBetween(static_cast<BYTE>(pixel), GetBValue(range.from), GetBValue(range.to));
}

class CRegionMaker {
public:
    void Add(const std::vector<RECT>& runs) {
        for (const RECT& run : runs) {
            m_rects.push_back(run);
            if (m_rects.size() == BlockSize) Flush();
        }
    }
    // Adds the last, partly filled block: of 4500 rectangles, Add has sent off two blocks and 500
    // are left. The region is moved out, so a maker serves only once.
    CGdiRegion Finish() {
        Flush();
        return std::move(m_region);
    }

private:
    void Flush() {
        if (m_rects.empty()) return;
        std::vector<BYTE> data(sizeof(RGNDATAHEADER) + m_rects.size() * sizeof(RECT));
        RGNDATAHEADER header = {sizeof(header), RDH_RECTANGLES, static_cast<DWORD>(m_rects.size()), 0, m_rects.front()};
        // The header must hold the bounds of all the rectangles; they start as the first one and
        // grow.
        for (const RECT& rect : m_rects) UnionRect(&header.rcBound, &header.rcBound, &rect);
        std::memcpy(data.data(), &header, sizeof(header));
        std::memcpy(data.data() + sizeof(header), m_rects.data(), m_rects.size() * sizeof(RECT));
        const CGdiRegion block(
            ExtCreateRegion(nullptr, static_cast<DWORD>(data.size()), reinterpret_cast<const RGNDATA*>(data.data())));
        if (block) CombineRgn(m_region, m_region, block, RGN_OR);
        m_rects.clear();
    }

    CGdiRegion m_region{CreateRectRgn(0, 0, 0, 0)};
    std::vector<RECT> m_rects;
};

// The right side of a run is the first pixel behind it: matches at 1, 2 and 4 give 1 to 3 and 4 to
// 5.
template <class Holds>
std::vector<RECT> RunsOfRow(const DWORD* row, int width, int y, Holds holds) {
    std::vector<RECT> runs;
    for (int x = 0; x < width; ++x) {
        if (!holds(row[x])) continue;
        const int start = x;
        while (x < width && holds(row[x])) ++x;
        runs.push_back({start, y, x, y + 1});
    }
    return runs;
}

bool HasSameColumns(const std::vector<RECT>& one, const std::vector<RECT>& other) {
    // This compares the number of runs as well, and two rows without runs are equal.
    return std::equal(one.begin(), one.end(), other.begin(), other.end(),
                      [](const RECT& a, const RECT& b) { return a.left == b.left && a.right == b.right; });
}

template <class Holds>
CGdiRegion RegionOfPixels(const CMemoryContext& picture, POINT corner, Holds holds) {
    const DWORD* row = picture.Pixels().data();
    CRegionMaker maker;
    std::vector<RECT> above;  // rows that look the same become one rectangle
    for (int y = 0; y < picture.Height(); ++y, row += picture.Width()) {
        std::vector<RECT> runs = RunsOfRow(row, picture.Width(), y, holds);
        if (HasSameColumns(above, runs)) {
            for (RECT& run : above) run.bottom = y + 1;
        } else {
            maker.Add(above);
            above = std::move(runs);
        }
    }
    // The last rectangles have no different row below them that would send them off.
    maker.Add(above);
    CGdiRegion region = maker.Finish();
    OffsetRgn(region, corner.x, corner.y);
    return region;
}

}  // namespace

CGdiRegion PixelsInside(const ColourRange& range, const CMemoryContext& picture, POINT corner) {
    return RegionOfPixels(picture, corner, [&](DWORD pixel) { return Contains(range, pixel); });
}

CGdiRegion PixelsOutside(const ColourRange& range, const CMemoryContext& picture, POINT corner) {
    return RegionOfPixels(picture, corner, [&](DWORD pixel) { return !Contains(range, pixel); });
}

CClipOffsetRegion::CClipOffsetRegion(HDC dc, HRGN region, POINT corner) : m_dc(dc), m_isClipping(region != nullptr) {
    if (!m_isClipping) return;
    m_before.Reset(CreateRectRgn(0, 0, 0, 0));
    // GetClipRgn returns 1 only if there is a clip region. Otherwise m_before becomes null, with
    // which the destructor lifts the clipping altogether.
    if (GetClipRgn(dc, m_before) != 1) m_before.Reset();
    // Clip regions count in pixels of the device.
    LPtoDP(dc, &corner, 1);
    OffsetRgn(region, corner.x, corner.y);
    ExtSelectClipRgn(dc, region, RGN_AND);
    // The context works with a copy, so the caller's region can go back to where it was.
    OffsetRgn(region, -corner.x, -corner.y);
}

CClipOffsetRegion::~CClipOffsetRegion() {
    if (m_isClipping) SelectClipRgn(m_dc, m_before);
}

}  // namespace APPEARANCE
