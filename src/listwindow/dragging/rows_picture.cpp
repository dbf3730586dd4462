/*
 * Paints the held rows into a bitmap, which Draw then copies or shrinks to wherever it is asked
 * for. The constructor settles which rows are in it and how large it is; ShowDeeper paints it, and
 * has to be called once before Draw shows anything. If the rows are too many, only the pressed one
 * is painted, with a badge for the number, and m_count is above 0 just in that case.
 */
#include "listwindow/dragging/rows_picture.h"

#include <algorithm>
#include <string>

#include "appearance/caption/caption_maker.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/sheet.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/pattern_line.h"

namespace {

constexpr int StackOffset = 5;  // of a second sheet below the first, for those that aren't shown
// Paint fills the ground with this colour, and Look makes it transparent. A row that used the very
// same colour would be seen through there.
constexpr COLORREF Unseen = RGB(254, 1, 253);

}  // namespace

CRowsPicture::CRowsPicture(CListWithChart& view, const std::vector<HITEM>& rows, HITEM pressed, bool isOneEnough,
                           HeldRows kind)
    : m_view(view), m_kind(kind), m_rows(rows) {
    CWindowListItems& items = view.List().Model().items;
    const ListAreas& areas = view.List().Layout().Areas();
    const CRowGeometry shown = view.List().Layout().Rows(RowBand::Scrolled);
    const CWindowListItem* item = items.FindItem(pressed);
    const RowSpan* span = item ? shown.Of(*item) : nullptr;
    const long most = Height(areas.rows) * 2 / 3;
    long above = 0, height = 0;
    for (const HITEM row : rows) {
        if (row == pressed) above = height;
        const CWindowListItem* each = items.FindItem(row);
        // Rows that aren't found or have no height take no room. In an area 600 pixels high the
        // limit is 400: twenty rows of 20 still fit, and the next makes 420 and ends the loop. The
        // pressed row may not have been reached by then, but `above` is set to 0 below.
        if (each && each->height > 0) height += RowPitch(items, each->height);
        if (height > most) break;
    }
    if (rows.size() > 1 && (isOneEnough || height > most)) {
        m_rows = {pressed};
        m_count = rows.size();
        above = 0;
        height = (item ? RowPitch(items, item->height) : 0) + (kind == HeldRows::Lifted ? StackOffset : 0);
    }
    if (kind == HeldRows::Copied) {
        above += Height(areas.header);
        height += Height(areas.header);
    }
    // Puts the pressed row in the picture exactly over the one in the list. If that stands at 120
    // and 40 pixels of held rows come before it, the picture starts at 80.
    const long top = (span ? span->top : areas.rows.top) - above;
    m_place = {std::min(areas.list.left, areas.chart.left), top, std::max(areas.list.right, areas.chart.right),
               top + height};
    // The edges of an empty chart area mean nothing and could pull the minimum or maximum away
    // from the list.
    if (IsRectEmpty(&areas.chart)) m_place.left = areas.list.left, m_place.right = areas.list.right;
}

track::WidgetLook CRowsPicture::Look() const {
    constexpr BYTE NearlyOpaque = 254;
    return {.alpha = NearlyOpaque, .transparentColour = Unseen};
}

bool CRowsPicture::ShowDeeper(long levels) {
    // The first call paints even for 0 levels, because there is no picture yet.
    if (levels == m_levelsDeeper && m_picture) return false;
    m_levelsDeeper = levels;
    Paint();
    return true;
}

// Painting rows fires events, so it is done here and not when the window asks.
void CRowsPicture::Paint() {
    const SIZE size = Size();
    auto picture = std::make_unique<CMemoryContext>(size.cx, size.cy);
    const RECT all = {0, 0, size.cx, size.cy};
    FillSolid(*picture, all, Unseen);
    RECT sheet = all;
    const bool isLifted = m_kind == HeldRows::Lifted;
    if (m_count && isLifted) {
        // A picture of 300 by 25 pixels gets a sheet of 295 by 20, and the one below it reaches
        // from (5, 5) to the far corner.
        sheet.right -= StackOffset;
        sheet.bottom -= StackOffset;
        RECT below = sheet;
        OffsetRect(&below, StackOffset, StackOffset);
        FillSolid(*picture, below, ColourValue(m_view.List().Look().settings.backColor));
        PaintFrame(*picture, below);
    }
    {
        // Rows are laid out over the full width and cut at the sheet's edge, so the columns aren't
        // squeezed. The block ends the clipping before the badge is drawn.
        const CIntersectClipRect onlySheet(*picture, sheet);
        CSheet rows(m_view, {.items = m_rows,
                             .size = SIZE{size.cx, sheet.bottom},
                             .hasBands = !isLifted,
                             .showsSelection = isLifted,
                             .levelsDeeper = m_levelsDeeper});
        rows.Paint(*picture, {0, 0, size.cx, sheet.bottom});
    }
    // Only several lifted rows in a list without grid lines go without a frame.
    if (m_count || !isLifted || m_rows.size() == 1 || m_view.List().Look().settings.drawGridLines != ovNoLines) {
        PaintFrame(*picture, sheet);
    }
    if (m_count) {
        const auto badge = CCaptionMaker().MakeCaption(L" " + std::to_wstring(m_count) + L" ");
        track::DrawWidgetCaption(*picture, all, *badge);
    }
    // Replaced only when finished: if an event during the painting leads to Draw, it still finds
    // the old picture whole.
    m_picture = std::move(picture);
}

void CRowsPicture::PaintFrame(HDC dc, const RECT& rect) const {
    const ListSettings& settings = m_view.List().Look().settings;
    const COLORREF colour = ColourValue(settings.gridLineColor);
    const LinePattern across = PatternOfHLines(settings.gridLineStyle), down = PatternOfVLines(settings.gridLineStyle);
    DrawLineH(dc, rect.left, rect.right, rect.top, colour, across);
    // A RECT's right and bottom lie just outside it, hence the - 1 here and below.
    DrawLineH(dc, rect.left, rect.right, rect.bottom - 1, colour, across);
    DrawLineV(dc, rect.left, rect.top, rect.bottom, colour, down);
    DrawLineV(dc, rect.right - 1, rect.top, rect.bottom, colour, down);
}

void CRowsPicture::Draw(HDC dc, const RECT& rect) {
    if (!m_picture) return;
    const SIZE size = Size();
    if (Width(rect) == size.cx && Height(rect) == size.cy) {
        BitBlt(dc, rect.left, rect.top, size.cx, size.cy, *m_picture, 0, 0, SRCCOPY);
        return;
    }
    const CSavedContext saved(dc);
    SetStretchBltMode(dc, HALFTONE);
    // HALFTONE requires the brush origin to be set again; `saved` restores both for the caller.
    SetBrushOrgEx(dc, 0, 0, nullptr);
    StretchBlt(dc, rect.left, rect.top, Width(rect), Height(rect), *m_picture, 0, 0, size.cx, size.cy, SRCCOPY);
}
