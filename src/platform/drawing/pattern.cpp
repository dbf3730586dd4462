/*
 * Fills a rectangle with an eight by eight pattern in one colour and leaves the gaps as they were.
 * Fill first tries FillPixels, which writes into the pixels of a memory context that a living
 * CFastPatterns has registered on this thread; elsewhere GDI does it in two passes with a
 * monochrome brush. Both paths count the pattern's place from the context's origin plus its brush
 * origin, so they must be changed together.
 */
#include "platform/drawing/pattern.h"

#include <utility>
#include <vector>

// An enhanced metafile's context reports the capabilities of its reference device, often a screen,
// so the object type has to be asked as well.
bool IsReadable(HDC dc) { return GetDeviceCaps(dc, TECHNOLOGY) == DT_RASDISPLAY && GetObjectType(dc) != OBJ_ENHMETADC; }

static thread_local const CFastPatterns* fastPatterns = nullptr;

// The registrations form a stack through m_outer, so they must end in reverse order and on the
// thread that made them. The context is held by reference and has to outlive this object.
CFastPatterns::CFastPatterns(const CMemoryContext& context)
    : m_context(context), m_outer(std::exchange(fastPatterns, this)) {}

CFastPatterns::~CFastPatterns() { fastPatterns = m_outer; }

// None where the context shows something else than one rectangle of its pixels.
CFastPatterns::Part CFastPatterns::Find(HDC dc, const RECT& rect) {
    const CFastPatterns* found = fastPatterns;
    while (found && found->m_context != dc) found = found->m_outer;
    RECT clip;
    if (!found || GetClipBox(dc, &clip) != SIMPLEREGION) return {};
    Part part = {&found->m_context};
    // Nothing visible: the picture is set but the rectangle empty, which tells FillPixels that the
    // work is done.
    if (!IntersectRect(&part.rect, &rect, &clip)) return part;
    // GDI doesn't notice direct writes, so the bounds it gathers are told here, while the
    // rectangle is still in logical units.
    SetBoundsRect(dc, &part.rect, DCB_ACCUMULATE);
    LPtoDP(dc, &part.origin, 1);
    OffsetRect(&part.rect, part.origin.x, part.origin.y);
    const RECT all = {0, 0, part.picture->Width(), part.picture->Height()};
    IntersectRect(&part.rect, &part.rect, &all);
    return part;
}

CPattern::CPattern(const Rows& rows, int scale) : m_rows(rows), m_scale(scale) {
    const int size = 8 * scale, stride = (size + 15) / 16 * 2;
    std::vector<BYTE> bits(static_cast<size_t>(stride) * size);
    for (int y = 0; y < size; y++) {
        for (int x = 0; x < size; x++) {
            // A set bit is a gap. At scale 2, x = 5 belongs to column 2 of the row and sets 0x04
            // in the first byte.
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
    // Brush origins count in device pixels; adding the context's origin makes the pattern move
    // along with it. This comes before the brush is selected, because GDI applies a new origin to
    // the next brush selected.
    SetBrushOrgEx(dc, origin.x + originBefore.x, origin.y + originBefore.y, nullptr);
    const CSelectObject selected(dc, m_brush);
    const auto combine = [&](DWORD operation, COLORREF covered, COLORREF uncovered) {
        SetTextColor(dc, covered);
        SetBkColor(dc, uncovered);
        PatBlt(dc, rect.left, rect.top, Width(rect), Height(rect), operation);
    };
    // Zero bits of the brush take the text colour, set bits the background colour. Covered pixels
    // become 0, then 0 | colour; gaps stay ground & white, then ground | 0.
    combine(And, RGB(0, 0, 0), RGB(255, 255, 255));
    combine(Or, colour, RGB(0, 0, 0));
    SetBrushOrgEx(dc, originBefore.x, originBefore.y, nullptr);
    SetTextColor(dc, textBefore);
    SetBkColor(dc, backBefore);
}

// Stays in 0 to period - 1 for negative values too: -3 % 8 is -3 in C++, and this gives 5.
static constexpr int Modulo(int value, int period) { return (value % period + period) % period; }

bool CPattern::FillPixels(HDC dc, const RECT& rect, COLORREF colour) const {
    const auto [picture, seen, origin] = CFastPatterns::Find(dc, rect);
    if (!picture || IsRectEmpty(&seen)) return picture != nullptr;
    POINT brushOrigin;
    GetBrushOrgEx(dc, &brushOrigin);

    const int period = 8 * m_scale, left = Modulo(seen.left - origin.x - brushOrigin.x, period);
    // The pixels hold red in the third byte, a COLORREF in the lowest: RGB(255, 128, 0) becomes
    // 0xFF8000.
    const DWORD pixel = GetRValue(colour) << 16 | GetGValue(colour) << 8 | GetBValue(colour);
    DWORD* line = picture->Pixels().data() + static_cast<size_t>(seen.top) * picture->Width();
    for (int y = seen.top; y < seen.bottom; y++, line += picture->Width()) {
        const BYTE gaps = m_rows[Modulo(y - origin.y - brushOrigin.y, period) / m_scale];
        for (int i = 0; i < period && gaps != 0xFF; i++) {
            if (gaps << i / m_scale & 0x80) continue;
            // Starts at the first visible pixel of column i. With left = 3, i = 1 and period 8
            // that is seen.left + 6, since (3 + 6) % 8 = 1.
            for (int x = seen.left + Modulo(i - left, period); x < seen.right; x += period) line[x] = pixel;
        }
    }
    return true;
}
