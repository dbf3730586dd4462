#include "chartpane/plan_dates.h"

#include "chartpane/window_pane.h"
#include "model/list_model.h"

static std::optional<BarDates> DatesIn(const CWindowListItem& item, bool withHidden) {
    std::optional<BarDates> dates;
    for (const CItemBars* bars : BarsInRow(item, withHidden)) {
        if (const auto more = bars->GetDates()) dates = dates ? dates->Including(*more) : *more;
    }
    return dates;
}

std::optional<BarDates> CPlanDates::OfAllRows() {
    if (const unsigned layout = m_chart.Host().LayoutVersion(); layout != m_layout) {
        m_layout = layout;
        m_edges.reset();
        CRowOrder& rows = m_chart.Host().Model().items.Rows();
        for (long row = 0; row < rows.Count(); row++) Include(*rows.At(row));
    }
    if (!m_edges) return {};
    return ShownPartOf({m_edges->start.date, m_edges->end.date});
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
    const std::optional<BarDates> dates = DatesIn(item, m_chart.settings.showCollapsedBars);
    if (!dates) return;
    const Edge start = {dates->start, item.GetHandle()}, end = {dates->end, item.GetHandle()};
    if (!m_edges) m_edges = {start, end};
    if (start.date < m_edges->start.date) m_edges->start = start;
    if (end.date > m_edges->end.date) m_edges->end = end;
}

void CPlanDates::RowChanged(const CWindowListItem& item) {
    if (!m_layout) return;
    const HITEM handle = item.GetHandle();
    const bool isAtEdge = m_edges && (handle == m_edges->start.item || handle == m_edges->end.item);
    const bool isRow = m_chart.Host().Model().items.Rows().RowOf(item) >= 0;
    if (isAtEdge || (!isRow && m_chart.settings.showCollapsedBars)) {
        m_layout = 0;
    } else if (isRow) {
        Include(item);
    }
}

BarDates CPlanDates::ShownPartOf(const BarDates& dates) const {
    const CViewTimeScaleLevels& scale = m_chart.time.scale;
    if (!scale.shown.HidesTime()) return dates;
    const UnitEnum unit = scale.GetBaseStep().unit;
    return {scale.shown.NextShown(dates.start, unit), scale.shown.EndOfShown(dates.end, unit)};
}
