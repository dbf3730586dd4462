/*
 * Finds the dates from the first start to the last end of the bars, in all rows or in those in
 * view. For all rows it remembers the rows with the earliest starts and the latest ends.
 * RowChanged notes rows as they change, and OfAllRows takes in just those, unless a larger change,
 * too many notes or a lost first row calls for a walk through all rows. Time that the scale hides
 * is trimmed only from the result, so the remembered dates stay as the bars have them.
 */
#include "chartpane/plan_dates.h"

#include <iterator>

#include "chartpane/chart_settings.h"
#include "chartpane/row_bars.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "model/list_model.h"
#include "timescale/scale/time_scale.h"

static std::optional<BarDates> DatesIn(const CWindowListItem& item, bool withHidden) {
    std::optional<BarDates> dates;
    for (const CItemBars* bars : BarsInRow(item, withHidden)) {
        if (const auto more = bars->GetDates()) dates = dates ? dates->Including(*more) : *more;
    }
    return dates;
}

std::optional<BarDates> CPlanDates::OfAllRows() {
    // Noted rows are taken in only if nothing larger has changed. Otherwise the walk below reads
    // every row, and the notes are dropped.
    const bool isKnown = m_chart.Host().TakeChanges(m_learned) < Refresh::Rows && IncludeChanged();
    if (!isKnown || m_starts.IsLost() || m_ends.IsLost()) {
        m_changed.clear();
        m_starts = m_ends = {};
        CRowOrder& rows = m_chart.Host().Model().items.Rows();
        for (long row = 0; row < rows.Count(); row++) Include(*rows.At(row));
    }
    const std::optional<DATE> start = m_starts.GetFirst(), end = m_ends.GetFirst();
    return start && end ? std::optional(ShownPartOf({*start, -*end})) : std::nullopt;
}

std::optional<BarDates> CPlanDates::InWholeUnits() {
    std::optional<BarDates> dates = OfAllRows();
    CViewTimeScaleLevels& scale = m_chart.time.scale;
    if (!dates || scale.shown.HidesTime()) return dates;
    const UnitStep step = scale.GetBaseStep();
    const auto startOf = [&](DATE date) {
        return FirstUnitFrom(FloorToStep(date, step), step, scale.calendar.weeks, scale.shown);
    };
    const DATE lastStart = startOf(dates->end);
    // An end within a unit moves to the next one, while an end on a boundary stays. With single
    // days as the base step, 3.5 to 7.25 becomes 3 to 8, and an end of 7 remains 7.
    return BarDates{startOf(dates->start), lastStart < dates->end ? NextUnit(lastStart, step, scale.shown) : lastStart};
}

std::optional<BarDates> CPlanDates::OfRowsInView() const {
    std::optional<BarDates> dates;
    const CRowGeometry rows = m_chart.Host().Rows(RowBand::Scrolled);
    for (const RowSpan& row : rows.Rows()) {
        const auto more = DatesIn(*row.item, m_chart.settings.showCollapsedBars);
        if (more) dates = dates ? dates->Including(*more) : *more;
    }
    return dates ? std::optional(ShownPartOf(*dates)) : std::nullopt;
}

void CPlanDates::Include(const CWindowListItem& item) {
    if (!item.height) return;  // a hidden row
    const std::optional<BarDates> dates = DatesIn(item, m_chart.settings.showCollapsedBars);
    if (!dates) return;
    m_starts.Add(item.GetHandle(), dates->start);
    // Negated, so that the latest end sorts first: ends 10 and 25 are kept as -10 and -25, and
    // OfAllRows turns -25 back into 25.
    m_ends.Add(item.GetHandle(), -dates->end);
}

void CPlanDates::CFirstRows::Remove(HITEM item) {
    // The map is sorted by date, so a row has to be searched for; there are at most 64.
    std::erase_if(m_rows, [&](const auto& row) { return row.second == item; });
}

void CPlanDates::CFirstRows::Add(HITEM item, DATE date) {
    constexpr size_t Most = 64;
    // m_others is the earliest date that was dropped, and no kept row is later than it. So the
    // first kept row is the first of all, as long as any is left. A row from m_others on must stay
    // out, or it could pass for the first once the others are removed.
    if (m_others && date >= *m_others) return;
    m_rows.emplace(date, item);
    if (m_rows.size() <= Most) return;
    m_others = m_rows.rbegin()->first;
    m_rows.erase(std::prev(m_rows.end()));
}

std::optional<DATE> CPlanDates::CFirstRows::GetFirst() const {
    return m_rows.empty() ? std::nullopt : std::optional(m_rows.begin()->first);
}

void CPlanDates::RowChanged(const CWindowListItem& item) {
    constexpr size_t Few = 64;
    // Nothing needs noting while a full walk is due anyway. A row that changes several times
    // running is noted once; later repeats do no harm, as IncludeChanged removes a row before
    // adding it.
    if (!m_learned || (!m_changed.empty() && m_changed.back() == item.GetHandle())) return;
    m_changed.push_back(item.GetHandle());
    // Beyond 64 notes a full walk takes their place.
    if (m_changed.size() > Few) m_learned = 0;
}

bool CPlanDates::IncludeChanged() {
    CWindowListItems& items = m_chart.Host().Model().items;
    for (const HITEM handle : std::exchange(m_changed, {})) {
        const CWindowListItem* item = items.FindItem(handle);
        const bool isRow = item && items.Rows().RowOf(*item) >= 0;
        // Removed by handle even if the row is gone or now hidden, since its old dates may be the
        // ones that bound the plan.
        m_starts.Remove(handle);
        m_ends.Remove(handle);
        if (isRow) Include(*item);
        if (!isRow && m_chart.settings.showCollapsedBars) return false;  // a row above may show its bars
    }
    return true;
}

BarDates CPlanDates::ShownPartOf(const BarDates& dates) const {
    const CViewTimeScaleLevels& scale = m_chart.time.scale;
    // Without this, bars that begin or end in hidden time would stretch the plan by dates that the
    // chart doesn't show.
    if (!scale.shown.HidesTime()) return dates;
    const UnitEnum unit = scale.GetBaseStep().unit;
    return {scale.shown.NextShown(dates.start, unit), scale.shown.EndOfShown(dates.end, unit)};
}
