/*
 * Paints the time scale with GDI: the header, the grid lines down through the rows and the grounds
 * of magnified units. Positions come from scale.Layout(), which lays out anew if something has
 * changed, and count from the left edge of the rectangle given. PaintHeader goes through the bands
 * and makes a short-lived CLevelPainter for each, which paints ground, borrowed lines and then
 * units; a magnified base unit that has labels takes its own path through PaintMagnified and
 * PaintInside. The pixel at an edge belongs to the unit on its right, so vertical lines stand at x
 * - 1, in the last column of the unit on the left.
 */
#include "timescale/scale/scale_painter.h"

#include <algorithm>
#include <numeric>
#include <optional>
#include <set>

#include "appearance/look.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/hatch.h"
#include "platform/drawing/pattern_line.h"
#include "platform/drawing/system_colour.h"
#include "timescale/labels/date_caption.h"
#include "timescale/scale/time_scale.h"

namespace {

constexpr OLE_COLOR HeaderLineColour = SystemColour(COLOR_BTNSHADOW);
constexpr int Margin = 2;  // beside labels

// None draws nothing.
std::optional<LinePattern> PatternOf(LevelLineEnum type) {
    // The low four bits hold the style. ExtentOf reads the rest: bits 4 to 7 for the part of the
    // height, bits 8 to 11 for how often it is taken again.
    constexpr int Style = 15;
    if (type == ovLevelDefaultLine || (type & Style) == ovLevelDotLine) return LinePattern::Dots;
    return (type & Style) == ovLevelSolidLine ? std::optional(LinePattern::Solid) : std::nullopt;
}

// An odd height gives its extra pixel to the lower half: 25 pixels become 12 above and 13 below,
// with neither gap nor overlap.
RECT UpperHalf(const RECT& rect) { return {rect.left, rect.top, rect.right, rect.top + Height(rect) / 2}; }
RECT LowerHalf(const RECT& rect) { return {rect.left, rect.top + Height(rect) / 2, rect.right, rect.bottom}; }

// Sets a text colour for a scope and then puts back the one it found. The colour of a magnified
// unit nests inside that of its level this way, so the units after it are again in the level's
// colour. Without a colour the one in force stays.
class CTextColour {
public:
    CTextColour(HDC dc, const std::optional<OLE_COLOR>& colour) : m_dc(dc), m_before(GetTextColor(dc)) {
        if (colour) SetTextColor(dc, ColourValue(*colour));
    }
    ~CTextColour() { SetTextColor(m_dc, m_before); }
    CTextColour(const CTextColour&) = delete;
    CTextColour& operator=(const CTextColour&) = delete;

private:
    HDC m_dc;
    COLORREF m_before;
};

// Draws one level of the header into its band.
class CLevelPainter {
public:
    CLevelPainter(HDC dc, CViewTimeScaleLevels& scale, const ScaleLayout& layout, int level, const RECT& band,
                  const RECT& seen, bool isMirrored)
        : m_dc(dc),
          m_scale(scale),
          m_look(scale.Host().Look()),
          m_layout(layout),
          m_level(*scale.GetLevel(level)),
          m_units(m_layout.levels[level]),
          m_isBase(level == m_layout.base),
          m_band(band),
          m_seenLeft(std::max(band.left, seen.left)),
          m_seenRight(std::min(band.right, seen.right)),
          m_isMirrored(isMirrored),
          m_label(Caption(m_level.GetShownLabel())) {}

    void Paint() {
        if (m_level.backColor) DrawColour(m_look.Elements(), *m_level.backColor, m_dc, m_band);
        const CTextColour colour(m_dc, m_level.foreColor);
        // Has to run before the units: PaintUnit leaves out its own line at edges that are already
        // in m_borrowedLines.
        PaintBorrowedLines();
        for (size_t unit = 0; unit < m_units.Count(); ++unit) {
            const LONG left = m_band.left + m_units.units[unit].x, right = left + m_units.WidthOf(unit);
            const RECT rect = {left, m_band.top, right, m_band.bottom};
            // Units without width are passed over together with their line, and so are those
            // beside the band: with the band from 100 to 500, a unit that ends at 100 has no pixel
            // in it.
            const bool isInBand = right > left && right > m_band.left && left < m_band.right;
            if (isInBand && RectVisible(m_dc, &rect)) PaintUnit(unit, rect);
        }
    }

private:
    std::unique_ptr<CDateCaption> Caption(std::wstring_view text) const {
        auto caption = std::make_unique<CDateCaption>(m_scale.calendar, &m_look.CaptionHost());
        caption->SetText(text);
        caption->SetAlignment(m_level.alignment);
        return caption;
    }

    void PaintUnit(size_t index, const RECT& rect) {
        const DATE date = m_units.units[index].start;
        // Magnified units are counted by their index in the base level, so the same index in
        // another level would mean a different stretch of time.
        const MagnifiedUnit* magnified = m_isBase ? m_layout.MagnifiedAt(index) : nullptr;
        if (magnified && !magnified->labels.empty()) {
            PaintMagnified(*magnified, date, rect);
        } else {
            PaintLabel(*m_label, date, rect);
        }
        if (!m_borrowedLines.contains(rect.right)) PaintLine(m_level.drawTickLines, m_band, rect.right - 1);
    }

    void PaintMagnified(const MagnifiedUnit& magnified, DATE date, const RECT& rect) {
        // The result is used without a check: the layout has to be in step with the zooms, which
        // are found by the start of the unit.
        const std::shared_ptr<CZoomUnit> zoom = m_scale.zooms.Find(date);
        const CInsideZoomLevel& format = m_scale.zooms.FormatOf(*zoom);
        if (format.backColor) DrawColour(m_look.Elements(), *format.backColor, m_dc, rect);
        const CTextColour colour(m_dc, format.foreColor);
        const RECT upper = UpperHalf(rect), lower = LowerHalf(rect);
        // Letters leave some of their height free.
        const bool hasRoomForBoth = Height(upper) >= m_label->Measure(m_dc, date).cy - 2;
        // Both labels are shown when half the height is at most 2 pixels short of the label: in a
        // unit 30 pixels high the halves have 15, enough for a label of 17 but not for one of 18.
        // Otherwise the inside labels get the whole height.
        if (!format.displayOwnerLabel || format.insideLabel.empty() || !hasRoomForBoth) {
            return PaintInside(magnified, format, rect);
        }
        // The inside labels take the half toward the chart, which is the upper one when the header
        // is mirrored.
        PaintInside(magnified, format, m_isMirrored ? upper : lower);
        const std::unique_ptr<CDateCaption> own = format.ownerLabel.empty() ? nullptr : Caption(format.ownerLabel);
        PaintLabel(own ? *own : *m_label, date, m_isMirrored ? lower : upper);
    }

    // A label reaches to the start of the next one, the last to the right edge of the unit. With
    // labels at 0, 40 and 80 in a unit of 100 pixels, ticks stand at 39 and 79; the line at 99 is
    // left to PaintUnit.
    void PaintInside(const MagnifiedUnit& magnified, const CInsideZoomLevel& format, const RECT& rect) {
        CDateCaption caption(m_scale.calendar, &m_look.CaptionHost());
        caption.SetText(format.insideLabel);
        for (size_t i = 0; i < magnified.labels.size(); ++i) {
            const bool isLast = i + 1 == magnified.labels.size();
            const LONG left = rect.left + magnified.labels[i].x;
            const LONG right = isLast ? rect.right : rect.left + magnified.labels[i + 1].x;
            const RECT label = {left, rect.top, right, rect.bottom};
            const CIntersectClipRect clipped(m_dc, label);
            caption.Draw(m_dc, {left + Margin, rect.top, right, rect.bottom}, magnified.labels[i].start);
            if (format.drawTickLines && !isLast) {
                PaintLine(ovLevelDefaultLine, m_isMirrored ? UpperHalf(label) : LowerHalf(label), right - 1);
            }
        }
    }

    // With ovHOutside the label moves along with the seen part of its unit. A unit from 0 to 300
    // that is seen from 100 on leaves room from 102 to 298; with the margins added back, the width
    // is 200, less than the 300 of the unit, so the unit counts as cut.
    void PaintLabel(CDateCaption& label, DATE date, const RECT& unit) {
        RECT room = {unit.left + Margin, unit.top, unit.right - Margin, unit.bottom};
        if (m_level.alignment & ovHOutside) {
            room.left = std::max(room.left, m_seenLeft + Margin);
            room.right = std::min(room.right, m_seenRight - Margin);
        }
        if (room.left >= room.right) return;
        const CIntersectClipRect clipped(m_dc, unit);
        // A formatted text is drawn as it is, without a shorter one in its place. When FormatLabel
        // gives nothing, the caption is drawn as usual.
        if (m_level.HasFormat()) {
            if (const auto text = m_level.FormatLabel(label.PlainText(date), date)) return PaintFormatted(*text, room);
        }
        const int width = Width(room) + 2 * Margin;
        // m_label was chosen for the narrowest unit of the level, so it does for this width or
        // more. The owner label of a magnified unit is another object and is not exchanged for a
        // shorter one.
        if (&label != m_label.get() || width >= m_units.narrowest) return label.Draw(m_dc, room, date);

        // Half a word says nothing: what is seen of a unit gets a label that it has room for, or none.
        const std::unique_ptr<CDateCaption> fitting = Caption(m_level.LabelFitting(width));
        const bool isCut = width < Width(unit);
        if (!isCut || fitting->Measure(m_dc, date).cx <= Width(room)) fitting->Draw(m_dc, room, date);
    }

    void PaintFormatted(std::wstring_view text, const RECT& room) {
        CaptionOf(m_look, text, TextFormatOf(m_level.alignment)).Draw(m_dc, room);
    }

    // Draws lines at the edges of another level's units. An edge is noted even if the type draws
    // nothing there, so the level's own line is missing at that edge, too.
    // CViewTimeScaleLevels::Update drops a source index beyond the last level before this uses it.
    void PaintBorrowedLines() {
        if (!m_level.tickLinesFrom) return;
        const LevelUnits& source = m_layout.levels[*m_level.tickLinesFrom];
        for (size_t unit = 0; unit < source.Count(); ++unit) {
            const int right = m_band.left + source.units[unit + 1].x;
            PaintLine(m_level.tickLinesFromType, m_band, right - 1);
            m_borrowedLines.insert(right);
        }
    }

    void PaintLine(LevelLineEnum type, const RECT& rect, int x) {
        const std::optional<LinePattern> pattern = PatternOf(type);
        if (!pattern || x < m_band.left || x >= m_band.right) return;
        const RECT extent = type == ovLevelDefaultLine ? rect : ExtentOf(type, rect);
        DrawLineV(m_dc, x, extent.top, extent.bottom, ColourValue(HeaderLineColour), *pattern);
    }

    // Narrows the rectangle once and then as many times more as bits 8 to 11 say. With a 1 there,
    // the lower half of 0 to 40 is first 20 to 40 and then 30 to 40. Without a part in bits 4 to 7
    // the line keeps the full height.
    RECT ExtentOf(LevelLineEnum type, RECT rect) const {
        for (int times = (type >> 8 & 15) + 1; times > 0; --times) {
            const LONG quarter = Height(rect) / 4;
            switch (type & 0xF0) {
                case ovLevelLowerHalf:
                    rect = m_isMirrored ? UpperHalf(rect) : LowerHalf(rect);
                    break;
                case ovLevelUpperHalf:
                    rect = m_isMirrored ? LowerHalf(rect) : UpperHalf(rect);
                    break;
                case ovLevelMiddleLine:
                    // The bottom has to be set first, as it is reckoned from the old top and
                    // height: 0 to 40 becomes 10 to 30.
                    rect.bottom = rect.top + quarter + Height(rect) / 2;
                    rect.top += quarter;
                    break;
            }
        }
        return rect;
    }

    HDC m_dc;
    CViewTimeScaleLevels& m_scale;
    ILook& m_look;
    const ScaleLayout& m_layout;
    const CTimeScaleLevel& m_level;
    const LevelUnits& m_units;
    const bool m_isBase;
    const RECT m_band;
    const LONG m_seenLeft, m_seenRight;
    const bool m_isMirrored;
    // Stays declared after m_scale, m_look and m_level: Caption() reads them while the members are
    // being initialised in this order.
    const std::unique_ptr<CDateCaption> m_label;
    std::set<int> m_borrowedLines;  // the right edges that have one
};

// Draws a line before each inside label but the first, and one at the right edge of the unit. For
// a unit at 200 with a width of 100 and labels at 0, 40 and 80, they stand at 239, 279 and 299
// from the left of the rows. A unit without labels gets just the last.
void PaintInsideGridLines(HDC dc, const RECT& rows, CViewTimeScaleLevels& scale, const ScaleLayout& layout) {
    for (const MagnifiedUnit& magnified : layout.magnified) {
        const ScaleUnit& unit = layout.Base()->units[magnified.unit];
        const CInsideZoomLevel& format = scale.zooms.FormatOf(*scale.zooms.Find(unit.start));
        if (!format.drawGridLines) continue;
        const LinePattern pattern = PatternOfVLines(format.gridLineStyle);
        const auto draw = [&](int x) {
            DrawLineV(dc, rows.left + x - 1, rows.top, rows.bottom, ColourValue(format.gridLineColor), pattern);
        };
        for (size_t i = 1; i < magnified.labels.size(); ++i) draw(unit.x + magnified.labels[i].x);
        draw(unit.x + layout.Base()->WidthOf(magnified.unit));
    }
}

}  // namespace

void PaintHeader(HDC dc, const RECT& header, const RECT& seen, CViewTimeScaleLevels& scale, bool isMirrored) {
    if (!RectVisible(dc, &header)) return;  // a row of the chart is painted alone
    const CSavedContext before(dc);
    ILook& look = scale.Host().Look();
    IntersectClipRect(dc, header.left, header.top, header.right, header.bottom);
    DrawColour(look.Elements(), scale.settings.headerBackColor, dc, header);
    // Levels without a foreColor of their own are written in this colour, since CTextColour then
    // changes nothing.
    SetTextColor(dc, ColourValue(scale.settings.headerForeColor));
    SetBkMode(dc, TRANSPARENT);
    SelectObject(dc, look.Font());

    const std::optional<LinePattern> separator = PatternOf(scale.settings.levelSeparator);
    const ScaleLayout& layout = scale.Layout();
    for (const LevelBand& band : layout.bands) {
        // Mirrored, bands are measured from the bottom: in a header from 0 to 60 the band with top
        // 0 and height 20 stands from 40 to 60. The separator changes sides as well, so it still
        // lies toward the next level.
        const LONG top = isMirrored ? header.bottom - band.top - band.height : header.top + band.top;
        const RECT rect = {header.left, top, header.right, top + band.height};
        CLevelPainter(dc, scale, layout, band.level, rect, seen, isMirrored).Paint();
        if (separator) {
            const LONG y = isMirrored ? rect.top : rect.bottom - 1;
            DrawLineH(dc, rect.left, rect.right, y, ColourValue(HeaderLineColour), *separator);
        }
    }
}

void PaintLevelGridLines(HDC dc, const RECT& rows, CViewTimeScaleLevels& scale) {
    const CIntersectClipRect clipped(dc, rows);
    const ScaleLayout& layout = scale.Layout();
    // The lines of coarser units stand on those of finer ones.
    std::vector<LevelBand> bands = layout.bands;
    // Finer units have the greater values, so they come first and the coarser ones are drawn over
    // them. Levels with the same unit keep the order of their bands.
    std::ranges::stable_sort(bands, std::greater(),
                             [&](const LevelBand& band) { return scale.GetLevel(band.level)->step.unit; });
    for (const LevelBand& band : bands) {
        const CTimeScaleLevel& level = *scale.GetLevel(band.level);
        // Stands before the check of drawGridLines, so a base level without grid lines of its own
        // still shows those inside its magnified units.
        if (band.level == layout.base) PaintInsideGridLines(dc, rows, scale, layout);
        if (!level.drawGridLines) continue;
        const LinePattern pattern = PatternOfVLines(level.gridLineStyle.value_or(scale.settings.gridLineStyle));
        const LevelUnits& units = layout.levels[band.level];
        for (size_t unit = 0; unit < units.Count(); ++unit) {
            const int x = rows.left + units.units[unit + 1].x - 1;
            if (x >= rows.left && x < rows.right) {
                DrawLineV(dc, x, rows.top, rows.bottom, ColourValue(level.gridLineColor), pattern);
            }
        }
    }
}

// Colours the columns of magnified units in the rows. The hatch comes after the colour, which
// would otherwise cover it; allowInsideFormat turns both off for a single unit.
void PaintInsideZoomGrounds(HDC dc, const RECT& rows, CViewTimeScaleLevels& scale) {
    const ScaleLayout& layout = scale.Layout();
    for (const MagnifiedUnit& magnified : layout.magnified) {
        const ScaleUnit& unit = layout.Base()->units[magnified.unit];
        const std::shared_ptr<CZoomUnit> zoom = scale.zooms.Find(unit.start);
        const CInsideZoomLevel& format = scale.zooms.FormatOf(*zoom);
        if (!zoom->allowInsideFormat) continue;
        const RECT column = {rows.left + unit.x, rows.top, rows.left + unit.x + layout.Base()->WidthOf(magnified.unit),
                             rows.bottom};
        if (format.backColorChart) DrawColour(scale.Host().Look().Elements(), *format.backColorChart, dc, column);
        FillHatch(dc, column, format.patternChart, ColourValue(format.patternColorChart));
    }
}
