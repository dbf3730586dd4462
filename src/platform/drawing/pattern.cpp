#include "platform/drawing/pattern.h"

#include <utility>
#include <vector>

bool IsReadable(HDC dc) {
    return GetDeviceCaps(dc, TECHNOLOGY) == DT_RASDISPLAY && GetObjectType(dc) != OBJ_ENHMETADC;
}

static thread_local const CFastPatterns* fastPatterns = nullptr;

CFastPatterns::CFastPatterns(const CMemoryContext& context)
    : m_context(context), m_outer(std::exchange(fastPatterns, this)) {}

CFastPatterns::~CFastPatterns() { fastPatterns = m_outer; }

const CMemoryContext* CFastPatterns::Find(HDC dc) {
    const CFastPatterns* found = fastPatterns;
    while (found && found->m_context != dc) found = found->m_outer;
    return found ? &found->m_context : nullptr;
}

CPattern::CPattern(const Rows& rows, int scale) : m_rows(rows), m_scale(scale) {
    const int size = 8 * scale, stride = (size + 15) / 16 * 2;
    std::vector<BYTE> bits(static_cast<size_t>(stride) * size);
    for (int y = 0; y < size; y++) {
        for (int x = 0; x < size; x++) {
            if (rows[y / scale] << x / scale & 0x80) bits[y * stride + x / 8] |= 0x80 >> x % 8;
        }
    }
    m_brush.Reset(CreatePatternBrush(CGdiBitmap(CreateBitmap(size, size, 1, 1, bits.data()))));
}

void CPattern::Fill(HDC dc, const RECT& rect, COLORREF colour) const {
    if (FillPixels(dc, rect, colour)) return;
    // What the pattern covers is first made black, then given the colour.
    constexpr DWORD And = 0x00A000C9;
    constexpr DWORD Or = 0x00FA0089;
    const COLORREF textBefore = GetTextColor(dc);
    const COLORREF backBefore = GetBkColor(dc);
    POINT origin = {}, originBefore;
    LPtoDP(dc, &origin, 1);
    GetBrushOrgEx(dc, &originBefore);
    SetBrushOrgEx(dc, origin.x + originBefore.x, origin.y + originBefore.y, nullptr);
    const CSelectObject selected(dc, m_brush);
    const auto combine = [&](DWORD operation, COLORREF covered, COLORREF uncovered) {
        SetTextColor(dc, covered);
        SetBkColor(dc, uncovered);
        PatBlt(dc, rect.left, rect.top, Width(rect), Height(rect), operation);
    };
    combine(And, RGB(0, 0, 0), RGB(255, 255, 255));
    combine(Or, colour, RGB(0, 0, 0));
    SetBrushOrgEx(dc, originBefore.x, originBefore.y, nullptr);
    SetTextColor(dc, textBefore);
    SetBkColor(dc, backBefore);
}

static constexpr int Modulo(int value, int period) { return (value % period + period) % period; }

// False where the context has no pixels, or shows something else than one rectangle of them.
bool CPattern::FillPixels(HDC dc, const RECT& rect, COLORREF colour) const {
    const CMemoryContext* picture = CFastPatterns::Find(dc);
    RECT clip, seen;
    if (!picture || GetClipBox(dc, &clip) != SIMPLEREGION) return false;
    if (!IntersectRect(&seen, &rect, &clip)) return true;
    SetBoundsRect(dc, &seen, DCB_ACCUMULATE);
    POINT origin = {}, brushOrigin;
    LPtoDP(dc, &origin, 1);
    GetBrushOrgEx(dc, &brushOrigin);
    OffsetRect(&seen, origin.x, origin.y);
    const RECT all = {0, 0, picture->Width(), picture->Height()};
    if (!IntersectRect(&seen, &seen, &all)) return true;

    const int period = 8 * m_scale, left = Modulo(seen.left - origin.x - brushOrigin.x, period);
    const DWORD pixel = GetRValue(colour) << 16 | GetGValue(colour) << 8 | GetBValue(colour);
    DWORD* line = picture->Pixels().data() + static_cast<size_t>(seen.top) * picture->Width();
    for (int y = seen.top; y < seen.bottom; y++, line += picture->Width()) {
        const BYTE gaps = m_rows[Modulo(y - origin.y - brushOrigin.y, period) / m_scale];
        for (int i = 0; i < period && gaps != 0xFF; i++) {
            if (gaps << i / m_scale & 0x80) continue;
            for (int x = seen.left + Modulo(i - left, period); x < seen.right; x += period) line[x] = pixel;
        }
    }
    return true;
}
