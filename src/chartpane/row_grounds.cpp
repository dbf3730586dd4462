/*
 * Fills the rows with their colours, draws the horizontal lines, and can go on with both below the
 * last row to the end of the scrolled area. Rows come from m_rows, and what is drawn for them
 * stays within the area of their band, away from the rows locked beside it. Stripes and lines
 * below the last row use the same PitchBelow, which keeps them in step.
 */
#include "chartpane/row_grounds.h"

#include "chartpane/chart_settings.h"
#include "model/list_model.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/drawing_scopes.h"
#include "platform/drawing/pattern_line.h"

bool CRowGrounds::ShowsSelection(const CWindowListItem& item, const std::optional<OLE_COLOR>& colour) const {
    return colour && m_list.showsSelection && item.enabled && m_host.Model().items.Selection().IsSelected(item);
}

std::vector<OLE_COLOR> CRowGrounds::ColoursOf(const CWindowListItem& item) const {
    std::vector<OLE_COLOR> colours;
    // A row's own colour replaces the alternate one, which goes to rows 0, 2, 4 and so on.
    if (const auto own = m_colours.Of(item)) {
        colours.push_back(*own);
    } else if (m_list.alternateColour && m_host.Model().items.Rows().RowOf(item) % 2 == 0) {
        colours.push_back(ColourValue(m_list.alternateColour));
    }
    if (ShowsSelection(item, m_settings.selBackColor)) colours.push_back(*m_settings.selBackColor);
    return colours;
}

void CRowGrounds::PaintColours(HDC dc) const {
    m_rows.ForEach([&](const RowSpan& row, const RECT& area) {
        const std::vector<OLE_COLOR> colours = ColoursOf(*row.item);
        if (colours.empty()) return;
        const CIntersectClipRect inArea(dc, {m_body.left, area.top, m_body.right, area.bottom});
        const RECT rect = {m_body.left, row.top, m_body.right, row.Bottom()};
        for (const OLE_COLOR colour : colours) DrawColour(m_host.Look().Elements(), colour, dc, rect);
    });
    if (m_list.alternateColour) PaintBelow(dc);
}

long CRowGrounds::PitchBelow() const { return RowPitch(m_host.Model().items, m_list.rowHeight); }

void CRowGrounds::PaintBelow(HDC dc) const {
    const CRowGeometry& rows = m_rows.Of(RowBand::Scrolled);
    const long pitch = PitchBelow(), bottom = rows.Area().bottom;
    // Without a positive pitch the loop below would never reach the bottom.
    if (pitch <= 0) return;
    // The number of the row that would come next. After row 4 this is 5, and 5 % 2 = 1 moves the
    // first stripe down by one pitch, to where row 6 would be.
    const long row = rows.Rows().empty() ? 0 : m_host.Model().items.Rows().RowOf(*rows.Rows().back().item) + 1;
    for (long y = rows.Bottom() + row % 2 * pitch; y < bottom; y += 2 * pitch) {
        FillSolid(dc, {m_body.left, y, m_body.right, std::min(y + pitch, bottom)}, ColourValue(m_list.alternateColour));
    }
}

void CRowGrounds::PaintLines(HDC dc, GridLinesStyleEnum style) const {
    if (!m_settings.HasHLines()) return;
    constexpr int PatternLength = 8;
    const CBrushOrigin inStep(dc, -m_list.place.x % PatternLength, 0);  // dots keep their distance across the splitter
    const COLORREF colour = ColourValue(m_list.gridLineColour);
    const LinePattern pattern = PatternOfHLines(style);
    const auto draw = [&](long y, const RECT& area) {
        // A line is tested instead of clipped: that of a row scrolled partly out of its area may
        // fall outside.
        if (y >= area.top && y < area.bottom) DrawLineH(dc, m_body.left, m_body.right, y, colour, pattern);
    };
    m_rows.ForEach([&](const RowSpan& row, const RECT& area) { draw(row.Bottom() - 1, area); });

    // Rows locked at the bottom have no line of another row above them.
    const RECT& locked = m_rows.Of(RowBand::Bottom).Area();
    if (!IsRectEmpty(&locked)) draw(locked.top, locked);
    const CRowGeometry& rows = m_rows.Of(RowBand::Scrolled);
    const long pitch = PitchBelow();
    // ovRowLines ends the lines with the last row.
    if (m_settings.drawGridLines == ovRowLines || pitch <= 0) return;
    // On the last pixel of each row that would follow: with a bottom of 100 and a pitch of 20 at
    // 119, 139 and so on.
    for (long y = rows.Bottom() + pitch - 1; y < rows.Area().bottom; y += pitch) draw(y, rows.Area());
}
