/*
 * Makes a list with its chart printable as an IPaperView. ViewOnPaper first brings the list's
 * order and layout up to date and then builds a CViewOnPaper, whose size, edges and painting all
 * come from one CSheet. ContentOf decides beforehand what this sheet shows: the rows, and a range
 * of dates that is taken from the bars, widened by what is drawn around them, and overridden by
 * dates that the caller names.
 */
#include "exchange/print/view_on_paper.h"

#include <algorithm>
#include <cmath>

#include "bars/chart_model.h"
#include "chartpane/chart_settings.h"
#include "chartpane/chart_sheet.h"
#include "chartpane/row_bars.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "exchange/print/paper_view.h"
#include "listwindow/header/header_bar.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/sheet.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "model/sort_by_column.h"

namespace {

std::vector<HITEM> SelectedRows(CWindowListItems& items) {
    std::vector<HITEM> selected;
    for (long row = 0; const CWindowListItem* item = items.Rows().At(row); ++row) {
        if (items.Selection().IsSelected(*item)) selected.push_back(item->GetHandle());
    }
    return selected;
}

// The result can lie after the date: when its own unit is hidden, the next shown one is taken.
// EndOfLast relies on this to recognise hidden dates.
DATE StartOfUnit(CViewTimeScaleLevels& scale, DATE date) {
    const UnitStep step = scale.GetBaseStep();
    return FirstUnitFrom(FloorToStep(date, step), step, scale.calendar.weeks, scale.shown);
}

DATE EndOfUnit(CViewTimeScaleLevels& scale, DATE date) { return scale.StepUnits(StartOfUnit(scale, date), 1); }

// Without a time it is the whole day, however small the units are. Where it isn't shown, nothing follows it.
DATE EndOfLast(CViewTimeScaleLevels& scale, DATE date) {
    const DATE end = StartOfUnit(scale, date) > date ? date : EndOfUnit(scale, date);
    // A whole number is midnight. With units of an hour, 10.0 would end an hour later, but the
    // maximum makes it 11.0, the end of that day. 10.5 ends with its hour.
    return date == std::floor(date) ? std::max(end, date + 1) : end;
}

// Of these items, or of the whole plan: closing a phase leaves the dates as they are.
std::optional<BarDates> DatesOfBars(CListWithChart& view, const std::vector<HITEM>& items) {
    std::optional<BarDates> dates;
    const auto include = [&](const BarDates& more) { dates = dates ? dates->Including(more) : more; };
    CChartBars& all = view.Chart().Model().bars;
    // No items stands for the whole plan here, so a caller that means "no rows" has to say so by
    // other means, as ContentOf does.
    if (items.empty()) all.ForEachBar([&](const CItemBar& bar) { include(all.GetShownDates(bar.GetDates())); });
    for (const HITEM item : items) {
        // The result is used without a test, so each handle must belong to a row of this list.
        // Those from SelectedRows do.
        const CWindowListItem& row = *view.List().Model().items.FindItem(item);
        for (const CItemBars* bars : BarsInRow(row, view.Chart().settings.showCollapsedBars)) {
            if (const auto more = bars->GetDates()) include(*more);
        }
    }
    if (!dates) return {};

    // Bars don't begin at the very edge, unless time is left out.
    CViewTimeScaleLevels& scale = view.Chart().time.scale;
    if (scale.shown.HidesTime()) return dates;
    // With units of a day, a bar from 10.25 to 12.5 gives 9 to 13: one unit before the first day,
    // and the last day to its end.
    return BarDates{scale.StepUnits(StartOfUnit(scale, dates->start), -1), EndOfUnit(scale, dates->end)};
}

// What stands beside the outermost bars isn't cut off.
void AddRoomAround(CListWithChart& view, const std::vector<HITEM>& items, BarDates& dates) {
    CWindowListItems& all = view.List().Model().items;
    CChartSheet chart(view.Chart(), view.List().Header().LevelCount());
    // The chart needs a range of dates before it can tell how far the texts and signs beside a bar
    // reach in time.
    chart.ShowDates(dates, 0);
    const auto include = [&](const CWindowListItem* item) {
        if (item) dates = dates.Including(chart.DatesAround(*item));
    };
    for (const HITEM item : items) include(all.FindItem(item));
    // Runs over all rows only when no items are given; otherwise the condition ends it at once.
    for (long row = 0; items.empty() && row < all.Rows().Count(); ++row) include(all.Rows().At(row));
}

SheetContent ContentOf(CListWithChart& view, const PaperContent& content) {
    SheetContent sheet = {.beginsAsScrolled = content.beginsAsScrolled, .hasWholeNotes = true};
    if (content.isSelectionOnly) sheet.items = SelectedRows(view.List().Model().items);
    // An empty list of items would print everything. The range from 0 to -1 says that there are no
    // rows, and CViewOnPaper recognises it by its end before its start. The dates below then still
    // come from all bars.
    if (content.isSelectionOnly && sheet.items.empty()) sheet.rows = RowRange{0, -1};
    sheet.dates = DatesOfBars(view, sheet.items);
    // Skipped when both dates are named, since they would replace whatever is measured here.
    if (sheet.dates && !(content.firstDate && content.lastDate)) AddRoomAround(view, sheet.items, *sheet.dates);
    // Without bars, two named dates are enough for a chart, and the next lines fill in both. A
    // single one isn't, and the sheet stays without dates.
    if (!sheet.dates && content.firstDate && content.lastDate) sheet.dates.emplace();
    if (sheet.dates && content.firstDate) sheet.dates->start = *content.firstDate;
    if (sheet.dates && content.lastDate) sheet.dates->end = *content.lastDate;
    if (sheet.dates) sheet.dates = InOrder(sheet.dates->start, sheet.dates->end);
    // This comes after the ordering, so that the later date is the one extended, even if the two
    // were named the wrong way round. An end that comes from the bars is left as it was measured.
    if (sheet.dates && content.lastDate) sheet.dates->end = EndOfLast(view.Chart().time.scale, sheet.dates->end);
    return sheet;
}

class CViewOnPaper final : public IPaperView {
public:
    // Delegates so that the content is worked out once and serves both the sheet and the test for
    // missing rows.
    CViewOnPaper(CListWithChart& view, const PaperContent& content) : CViewOnPaper(view, ContentOf(view, content)) {}

    SIZE Size() const override { return m_sheet.Size(); }
    bool Paint(HDC dc, const RECT& part) override { return m_sheet.Paint(dc, part); }
    int HeaderHeight() const override { return m_sheet.HeaderHeight(); }
    int ListWidth() const override { return m_sheet.ListWidth(); }
    int ColumnStart(int position) const override { return m_sheet.ColumnStart(position); }
    bool IsRightToLeft() const override { return m_isRightToLeft; }
    int RowEdge(int end) const override { return m_sheet.RowEdge(end); }
    int ColumnEdge(int end) const override { return m_sheet.ColumnEdge(end); }

    // Without rows, the cutter stops after its first page, however wide the chart is.
    bool IsOnePage() const override { return m_hasNoRows; }

private:
    CViewOnPaper(CListWithChart& view, const SheetContent& content)
        : m_sheet(view, content),
          m_isRightToLeft(view.List().Look().settings.rightToLeft),
          m_hasNoRows(content.rows && content.rows->last < content.rows->first) {}

    CSheet m_sheet;
    const bool m_isRightToLeft, m_hasNoRows;
};

}  // namespace

std::unique_ptr<IPaperView> ViewOnPaper(CListWithChart& view, const PaperContent& content) {
    // Whoever fills the list may print it at once: the groups and widths that wait for the next refresh come first.
    SortByChangedKeys(view.List().Model().items);
    view.List().Layout().Areas();
    // The constructor reads rows, selection and dates at once, so sorting and layout must be
    // finished by now.
    return std::make_unique<CViewOnPaper>(view, content);
}
