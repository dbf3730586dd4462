/*
 * Measures and paints the chart for paper on a time scale copied from the screen's. ShowDates or
 * ShowWidth sets the scale's size first, since measuring, summing and painting all read its
 * layout. DatesAround answers with wider dates but does not apply them; that takes another
 * ShowDates. Bars are shared with the screen, so NeedOf and Paint hold a CKeepBarPlaces for each
 * row they arrange. Loads are summed separately and handed to Paint.
 */
#include "chartpane/chart_sheet.h"

#include <algorithm>
#include <map>

#include "bars/chart_model.h"
#include "bars/row/bar_captions.h"
#include "bars/row/bar_geometry.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/body_painter.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_settings.h"
#include "chartpane/chart_setup.h"
#include "chartpane/histogram/histogram.h"
#include "chartpane/notes/shown_notes.h"
#include "chartpane/row_bars.h"
#include "chartpane/shown_links.h"
#include "chartpane/splitter.h"
#include "chartpane/time_axis.h"
#include "chartpane/time_painter.h"
#include "chartpane/window_pane.h"
#include "platform/deferred_deletion.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

CChartSheet::CChartSheet(CWindowPane& chart, long headerLevels) : m_chart(chart) {
    // The sheet itself is the host of this copy, and its change handlers are empty, so other
    // dates, sizes or levels on paper tell nobody.
    m_scale.CopyFrom(chart.time.scale);
    m_scale.SetLevelCount(headerLevels);
}

ILook& CChartSheet::Look() { return m_chart.Host().Look(); }

void CChartSheet::ShowWidth(int width, int levelHeight) { m_scale.SetSize(width, levelHeight); }

// How wide the dates are follows from the units, so it grows until they are all there.
bool CChartSheet::ShowDates(const BarDates& dates, int levelHeight) {
    constexpr int First = 1 << 10, Widest = 1 << 24;
    const UnitStep step = m_scale.GetBaseStep();
    m_scale.SetFirstVisibleDate(
        FirstUnitFrom(FloorToStep(dates.start, step), step, m_scale.calendar.weeks, m_scale.shown));
    // Doubles the width from 1024 pixels until the unit that begins at or after the last date lies
    // within it. A hundred days of 20 pixels end at 2000, so 1024 fails and 2048 does; the width
    // is then cut to 2000. Past 2^24 it gives up.
    for (int width = First; width <= Widest; width *= 2) {
        m_scale.SetSize(width, levelHeight);
        const ScaleLayout& layout = m_scale.Layout();
        if (!layout.HasUnits()) return true;
        const std::vector<ScaleUnit>& units = layout.Base()->units;
        const auto end = std::ranges::lower_bound(units, dates.end, {}, &ScaleUnit::start);
        if (end == units.end() || end->x > width) continue;
        // Where the dates end no later than the first unit begins, end->x is 0, and the start of
        // the second unit keeps the sheet one unit wide.
        m_scale.SetSize(std::max(end->x, units[1].x), levelHeight);
        return true;
    }
    return false;
}

namespace {

// In pixels from the first date.
struct Reach {
    long left, right;

    void Include(const Reach& other) {
        left = std::min(left, other.left);
        right = std::max(right, other.right);
    }
    bool Holds(const Reach& other) const { return left <= other.left && right >= other.right; }
};

// Lines run beside the ends of the bar where its links begin or end.
void IncludeLinks(Reach& reach, const CItemBar& bar, const Reach& withLines, const CLinksBars& links) {
    for (const CLinkBars* link : links.LinksOf(bar)) {
        if (!link->HasBars() || !link->IsVisible()) continue;
        for (const auto& [end, position] :
             {std::pair(link->GetStartBar(), ovLinkStartPos), std::pair(link->GetEndBar(), ovLinkEndPos)}) {
            // Only an end at this bar tells a side, 0 for left and 2 for right. The other end gets
            // 1, which widens nothing. A link from the bar to itself counts with both ends.
            const long side = end == &bar ? link->GetLong(position) : 1;
            if (side == 0) reach.left = std::min(reach.left, withLines.left);
            if (side == 2) reach.right = std::max(reach.right, withLines.right);
        }
    }
}

std::vector<CNote*> ShownNotesOf(CWindowPane& chart, const CWindowListItem& item) {
    const CNotes& notes = chart.Model().notes;
    return notes.areShown ? notes.NotesOf(item) : std::vector<CNote*>();
}

std::vector<DrawnNote> PlaceNotes(HDC dc, const std::vector<CNote*>& notes, const RECT& row,
                                  CViewTimeScaleLevels& scale, ILook& look) {
    std::vector<DrawnNote> placed;
    for (const CNote* note : notes) {
        if (auto drawn = CShownNotes::TieToRow(*note, row, scale)) placed.push_back(std::move(*drawn));
    }
    for (DrawnNote& note : placed) PlaceNote(dc, note, look);
    return placed;
}

}  // namespace

// Measuring captions and notes may ask the host, whose handlers may remove what is measured.
BarDates CChartSheet::DatesAround(const CWindowListItem& item) {
    const ScaleLayout& layout = m_scale.Layout();
    const BarDates dates = {layout.FirstDate(), layout.LastDate()};
    // The narrowest unit is a divisor below, so without a positive one the dates go back as they
    // are.
    if (!layout.HasUnits() || layout.Base()->narrowest <= 0) return dates;
    PROTECTDELETEDOBJECT protect;
    const CSelectObject font(m_screen, Look().Font());
    const RECT row = {0, 0, layout.width, item.height};
    // Begins as the full width and only grows, so the dates returned are never fewer than those
    // shown.
    Reach reach = {row.left, row.right};

    const CBarGeometry places(layout, *m_chart.barTypes);
    const CLinksBars& links = m_chart.Model().links;
    const long besideLinked = DPIScaleX(24);
    for (CItemBars* bars : BarsInRow(item, m_chart.settings.showCollapsedBars)) {
        for (CItemBar* bar : BarsAsDrawn(*bars, places.VisibleDates())) {
            if (bar->IsRemoved()) continue;
            const CaptionRoom room = RoomOf(*bar, places, OwnRow(*bar, row));
            reach.Include({row.left, room.span.right + CaptionWidthBeside(m_screen, Look(), room, *bar)});
            const Reach withLines = {room.span.left - besideLinked, room.span.right + besideLinked};
            // Links are looked through only if room for their lines would widen the reach at all.
            if (!reach.Holds(withLines) && links.settings.AreShown()) IncludeLinks(reach, *bar, withLines, links);
        }
    }
    for (const DrawnNote& note : PlaceNotes(m_screen, ShownNotesOf(m_chart, item), row, m_scale, Look())) {
        for (const RECT& part : note.places) {
            if (!IsRectEmpty(&part)) reach.Include({part.left, part.right});
        }
    }

    // What is longer than all the dates is cut, or wrapped instead.
    const auto unitsIn = [&](long pixels) {
        // Rounded up, and by the narrowest unit, so that wider units also leave enough room. With
        // units of 20 pixels an overhang of 50 gives (50 + 19) / 20 = 3 units, and none gives 0.
        // On a sheet 600 wide an overhang of 1000 counts as 600, or 30 units.
        const long unit = layout.Base()->narrowest;
        return (std::min(pixels, row.right) + unit - 1) / unit;
    };
    return {m_scale.StepUnits(dates.start, -unitsIn(row.left - reach.left)),
            m_scale.StepUnits(dates.end, unitsIn(reach.right - row.right))};
}

long CChartSheet::NotesBelow(const CWindowListItem& item, long height) {
    const std::vector<CNote*> notes = ShownNotesOf(m_chart, item);
    if (notes.empty()) return 0;
    PROTECTDELETEDOBJECT protect;
    long bottom = 0;
    // The row is placed at 0, so a bottom edge is already a distance from its top. It may be more
    // or less than the row's height.
    for (const DrawnNote& note : PlaceNotes(m_screen, notes, {0, 0, Width(), height}, m_scale, Look())) {
        for (const RECT& part : note.places) {
            if (!IsRectEmpty(&part)) bottom = std::max(bottom, part.bottom);
        }
    }
    return bottom;
}

int CChartSheet::EdgeBefore(int x) {
    const LevelUnits* base = m_scale.Layout().Base();
    if (!base) return 0;
    // Finds the first unit beyond x and takes the one before it. With units at 0, 20 and 40, both
    // 40 and 50 give 40, and anything left of the first unit gives 0.
    const auto next = std::ranges::upper_bound(base->units, x, {}, &ScaleUnit::x);
    return next == base->units.begin() ? 0 : std::prev(next)->x;
}

RowNeed CChartSheet::NeedOf(CWindowListItem& item, long height) {
    CItemBars* bars = CChartBars::FindBars(item);
    if (!bars || !m_chart.barTypes->HasOverlaying()) return {};
    // Has to be taken before ArrangeOnPaper and live until the function ends, because the bars
    // arranged here are the ones the screen shows.
    const CKeepBarPlaces kept(*bars);
    // CRowBars wants links to work with; this set is local to the measurement and never painted.
    CShownLinks noLinks(m_chart.Host(), m_chart.barTypes, m_chart.settings);
    CRowBars arranging(m_chart.Host(), m_chart.barTypes, m_chart.settings, noLinks, m_chart.Histogram().loads);
    const RECT body = {0, 0, Width(), height};
    const long needed = arranging.ArrangeOnPaper({&item, 0, height, height}, body, m_scale.Layout()).height;
    // The need is new if it differs from the height stored with the bars, so asking for an
    // unchanged row gives isNew as false.
    return {needed, needed != bars->neededHeight, bars->ownHeight};
}

Loads CChartSheet::SumLoads(const CRowGeometry& allRows) {
    // Takes the rows from the caller instead of from one part, so that one sum can serve each
    // Paint of the same sheet.
    return m_chart.Histogram().loads.SumFor(m_scale.Layout(), allRows);
}

void CChartSheet::Paint(HDC dc, CShownRows::Bands part, SheetRows sheet, const ChartSurroundings& list, bool hasPicture,
                        const Loads& loads) {
    PROTECTDELETEDOBJECT protect;
    const CSavedContext saved(dc);
    SelectObject(dc, Look().Font());
    SetBkMode(dc, TRANSPARENT);
    const ChartAreas areas = PlaceChart(list);
    m_chart.PaintGround(dc, {0, 0, list.chart.cx, list.chart.cy});

    CShownLinks links(m_chart.Host(), m_chart.barTypes, m_chart.settings);
    CRowBars bars(m_chart.Host(), m_chart.barTypes, m_chart.settings, links, m_chart.Histogram().loads);
    std::map<HITEM, CKeepBarPlaces> kept;
    const auto arrange = [&](const RowSpan& row) {
        CItemBars* own = m_chart.barTypes->HasOverlaying() ? CChartBars::FindBars(*row.item) : nullptr;
        // A row can come up twice, from its band and again through sheet.arrange for a link. Only
        // the first time are its places kept and its bars arranged; a second time would keep the
        // places on paper instead of the screen's.
        if (!own || !kept.try_emplace(row.item->GetHandle(), *own).second) return;
        bars.ArrangeOnPaper(row, areas.body, m_scale.Layout());
    };
    // Has to run before part is moved into rows below, and before anything is painted that depends
    // on where bars stand.
    for (const CRowGeometry& band : part) std::ranges::for_each(band.Rows(), arrange);
    // Links begin where the bars stand, in the other rows too.
    sheet.arrange = [&](const CWindowListItem& item) {
        if (const std::optional<RowSpan> row = sheet.find(item)) arrange(*row);
    };
    sheet.keys = &m_keys;
    const CShownRows rows(std::move(part), sheet);
    const ChartPicture chart = {m_chart.Host(), m_chart.Setup(), m_scale,
                                list,           areas.body,      rows,
                                bars,           links,           hasPicture ? &m_chart.picture : nullptr};
    PaintChartBody(dc, chart);
    if (!IsRectEmpty(&areas.histogram))
        m_chart.Histogram().PaintLoads(dc, areas.histogram, sheet.part, loads, m_scale, list);
    CTimePainter(m_chart.time, m_scale, m_chart.settings, Look().Elements()).PaintHeader(dc, areas.header, sheet.part);
    if (!IsRectEmpty(&areas.splitter)) CSplitter(m_chart).Paint(dc, areas.splitter);
    // Notes come last and so lie over body, histogram, header and splitter, while kept still holds
    // the places of the bars.
    CShownNotes(m_chart.Host(), m_chart.Setup()).Paint(dc, chart);
}
