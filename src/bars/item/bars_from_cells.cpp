/*
 * Reads the values of cells as properties of bars. CGivenDates gathers what is said of one bar's
 * dates, in whatever order the cells come, and Get then settles on one start and end.
 * TakeFromCells does this for a whole row: other properties are written as they are met, dates
 * after the last column. FindDatesWith asks the same of a single value and leaves the bar as it
 * is.
 */
#include "bars/item/bars_from_cells.h"

#include <algorithm>
#include <map>
#include <optional>

#include "bars/chart_bars.h"
#include "bars/item/bar_properties.h"
#include "model/columns.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"

namespace {

// What several cells together say of the dates of one bar. What they leave open stays as it is.
class CGivenDates {
public:
    explicit CGivenDates(CItemBar& bar) : m_bar(bar), m_emptySpan(bar.GetChart().GetEmptyBarSpan()) {}

    // False for a property that is no date.
    bool Take(long property, const CVariant& value) {
        const bool isNone = VariantToText(value).empty();
        const std::optional<double> number = isNone ? std::nullopt : std::optional(VariantToNumber(value));
        const std::optional<DATE> date = isNone ? std::nullopt : ReadDate(value);
        switch (TimeToldBy(property)) {
            case BarTime::Start:
                m_start = date;
                break;
            case BarTime::End:
                m_end = date;
                break;
            case BarTime::LastDay:
                m_end = date;
                // The chart's empty span shortens the added day: last day 10 ends at 11 with a
                // span of 0, and at 10.5 with a span of 0.5.
                if (m_end) m_end = AddDays(*m_end, 1 - m_emptySpan);
                break;
            case BarTime::Length:
                if (number) m_length = std::max(*number - m_emptySpan, 0.0);
                break;
            case BarTime::WorkingTime:
                m_workingCount = number;
                break;
            default:
                return false;
        }
        // An empty cell still belongs to a date property, hence true, but it moves nothing.
        if (isNone) return true;
        m_isMoved |= property == ovBarMoveStart || property == ovBarMoveEnd || property == ovBarMoveEndInclusive;
        return true;
    }

    // The order of the tests is the order of precedence: both dates, then a length with an end or
    // a start, then working time, then a move, then a single date. With nothing given the present
    // dates come back. Where the chart finds no dates, the bar stays where it is.
    BarDates Get() const {
        const BarDates& now = m_bar.GetDates();
        if (m_start && m_end) return ::InOrder(*m_start, *m_end);
        // End 10 with length 3 gives 7 to 10.
        if (m_end && m_length) return {AddDays(*m_end, -*m_length), *m_end};
        const DATE start = m_start.value_or(now.start);
        if (m_length) return {start, AddDays(start, *m_length)};
        CBarChanges& changes = m_bar.GetChart().Changes();
        if (m_workingCount) return changes.FindWorkingDates(m_bar.GetItem(), start, *m_workingCount).value_or(now);
        if (m_isMoved && m_end) return now.MovedBy(DaysBetween(now.end, *m_end));
        if (m_isMoved) return changes.FindDatesFrom(m_bar, now, start).value_or(now);
        const DATE end = m_end.value_or(now.end);
        // A single date normally stretches the bar. If it passes the other end the bar moves
        // instead: from 3 to 5, a start of 8 gives 8 to 10.
        if (::InOrder(start, end).start == start) return {start, end};
        // No cell shows the other date: the bar is elsewhere.
        return now.MovedBy(m_start ? DaysBetween(now.start, start) : DaysBetween(now.end, end));
    }

private:
    CItemBar& m_bar;
    const double m_emptySpan;
    std::optional<DATE> m_start, m_end;
    std::optional<double> m_length, m_workingCount;
    bool m_isMoved = false;  // one date alone keeps the length
};

void TakeValue(CItemBar& bar, long property, const CVariant& value) {
    // Compared as text, so that a cell which already shows the bar's value causes no write.
    if (VariantToText(bar.GetProperty(property)) == VariantToText(value)) return;
    switch (property) {
        case ovBarPercent:
            return PutPercent(bar, VariantToNumber(value));
        case ovBarPercent100:
            return PutPercent(bar, VariantToNumber(value) / 100);
        default:
            return bar.SetProperty(property, value);
    }
}

}  // namespace

std::optional<BarDates> FindDatesWith(CItemBar& bar, long property, const CVariant& value) {
    CGivenDates given(bar);
    return given.Take(property, value) ? std::optional(given.Get()) : std::nullopt;
}

void TakeFromCells(CChartBars& chart, CWindowListItem& item) {
    if (!chart.Items().settings.allowCellValueToItemBar || !CChartBars::FindBars(item)) return;
    PROTECTDELETEDOBJECT protect;
    const CBarOperation silent(chart);  // whose end nobody is told of
    const CChange step(chart.Steps());
    std::map<CItemBar*, CGivenDates, BarOrder> dates;
    for (long column = 0; column < chart.Items().GetColumns().GetCount(); column++) {
        const CWindowListCell* cell = item.GetCell(column);
        CItemBar* bar = cell ? CChartBars::FindBar(*cell) : nullptr;
        if (!bar) continue;
        const long property = cell->GetBarValue()->property;
        // The first cell of a bar makes its entry, and later ones add to it.
        const bool isDate = dates.try_emplace(bar, *bar).first->second.Take(property, cell->GetValue());
        if (!isDate) TakeValue(*bar, property, cell->GetValue());
    }
    // Only now are start, end and length of a bar known together. Writing a property above may
    // have removed a bar, so this is asked again.
    for (const auto& [bar, given] : dates) {
        if (!bar->IsRemoved() && !bar->IsSummary()) chart.Changes().PutDates({{bar, given.Get()}});
    }
}
