#include "chartpane/accessibility/chart_tree.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "chartpane/accessibility/chart_elements.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_host.h"
#include "chartpane/chart_settings.h"
#include "chartpane/overview/overview_areas.h"
#include "chartpane/splitter.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/gdi.h"
#include "timescale/scale/scale_layout.h"

namespace {

class CChartElement final : public CRootElement {
public:
    explicit CChartElement(CWindowPane& chart) : CRootElement(chart), m_chart(chart) {}

    ComPtr<IUnknown> Holder() override { return m_chart.Host().Holder(); }
    void ClickSoon(POINT point) override { m_chart.Host().ClickSoon(point); }
    std::wstring Name() override { return L"Chart"; }

protected:
    bool BeginsWithWindows() const override { return true; }
    std::vector<Ptr> Parts() override {
        const ChartAreas areas = m_chart.Areas();
        std::vector<Ptr> parts;
        if (!IsRectEmpty(&areas.splitter)) parts.push_back(MakeSplitterElement(m_chart));
        if (!IsRectEmpty(&areas.header)) parts.push_back(MakeScaleElement(m_chart));
        for (const RowBand band : {RowBand::Top, RowBand::Scrolled, RowBand::Bottom}) {
            const RECT rows = m_chart.Host().Rows(band).Area();
            if (!IsRectEmpty(&rows)) parts.push_back(MakeBarRowsElement(m_chart, band));
        }
        if (!IsRectEmpty(&areas.histogram)) parts.push_back(MakeHistogramElement(m_chart));
        std::ranges::move(MakeZoneElements(m_chart), std::back_inserter(parts));
        return parts;
    }

private:
    CWindowPane& m_chart;
};

class CSplitterElement final : public CElement {
public:
    explicit CSplitterElement(CWindowPane& chart) : m_chart(chart) {}

    ElementState State() override { return {ROLE_SYSTEM_SEPARATOR, 0, m_chart.Areas().splitter}; }
    std::wstring Name() override { return L"Splitter"; }

protected:
    std::vector<Ptr> Parts() override {
        const RECT arrows = Arrows(m_chart);
        if (IsRectEmpty(&arrows)) return {};
        const auto arrow = [&chart = m_chart](bool isUpper) {
            return [&chart, isUpper] {
                RECT rect = Arrows(chart);
                (isUpper ? rect.bottom : rect.top) = (rect.top + rect.bottom) / 2;
                return ElementState{ROLE_SYSTEM_PUSHBUTTON, 0, rect, L"Press"};
            };
        };
        return {MakeElement(L"To the left", arrow(true)), MakeElement(L"To the right", arrow(false))};
    }

private:
    static RECT Arrows(CWindowPane& chart) { return CSplitter(chart).ArrowsIn(chart.Areas().splitter); }

    CWindowPane& m_chart;
};

// Its rectangles are those of the list's window, where the strip stands.
class COverviewElement final : public CElement {
public:
    explicit COverviewElement(CWindowPane& chart) : m_chart(chart) {}

    ElementState State() override { return {ROLE_SYSTEM_GROUPING, 0, InList(m_chart.Host().Surroundings().overview)}; }
    std::wstring Name() override { return L"Overview"; }
    std::wstring Value() override {  // the dates that it marks
        CTimeAxis& time = m_chart.time;
        return DatesAsRead(time.scale.GetFirstVisibleDate(), time.GetLastVisibleDate());
    }

protected:
    std::vector<Ptr> Parts() override {
        std::vector<Ptr> buttons;
        const std::optional<UnitCells> units = Units();
        for (size_t cell = 0; units && cell < units->units.size(); cell++) {
            const UnitEnum unit = units->units[cell];
            const std::wstring name(m_chart.time.scale.calendar.GetUnitName(unit));
            const auto self = std::static_pointer_cast<COverviewElement>(shared_from_this());
            buttons.push_back(MakeElement(name, [self, unit] { return self->StateOf(unit); }));
        }
        return buttons;
    }

private:
    RECT InList(RECT rect) const {
        const POINT place = m_chart.Host().Surroundings().place;
        OffsetRect(&rect, place.x, place.y);
        return rect;
    }

    std::optional<UnitCells> Units() const {
        const RECT strip = m_chart.Host().Surroundings().overview;
        return PlaceOverview(strip, m_chart.settings.overview, m_chart.time.scale.calendar).units;
    }

    ElementState StateOf(UnitEnum unit) const {
        const std::optional<UnitCells> units = Units();
        const auto at = units ? std::ranges::find(units->units, unit) : std::vector<UnitEnum>::const_iterator();
        if (!units || at == units->units.end()) return {ROLE_SYSTEM_PUSHBUTTON};
        const RECT cell = units->RectOf(at - units->units.begin());
        ElementState state = {ROLE_SYSTEM_PUSHBUTTON, 0, {}, L"Press"};
        IntersectRect(&state.rect, &cell, &units->area);
        state.rect = InList(state.rect);
        if (m_chart.time.scale.GetBaseStep().unit == unit) state.state |= STATE_SYSTEM_PRESSED;
        return state;
    }

    CWindowPane& m_chart;
};

}  // namespace

// Whole days are read with the last of them.
std::wstring DatesAsRead(DATE start, DATE end) {
    const bool areDays = start == std::floor(start) && end == std::floor(end) && end > start;
    if (areDays) end--;
    const std::wstring first = VariantToText(CVariant::Date(start));
    return start == end ? first : first + L" - " + VariantToText(CVariant::Date(end));
}

RECT SeenPartOf(CWindowPane& chart, const RECT& area, DATE start, DATE end) {
    RECT seen = {};
    const auto range = chart.time.scale.Layout().RangeToX(start, end);
    if (!range) return seen;
    const long left = chart.Areas().body.left;  // where the scale begins
    const RECT column = {left + range->left, area.top, left + range->right, area.bottom};
    IntersectRect(&seen, &column, &area);
    return seen;
}

std::shared_ptr<CRootElement> MakeChartTree(CWindowPane& chart) { return std::make_shared<CChartElement>(chart); }
CElement::Ptr MakeSplitterElement(CWindowPane& chart) { return std::make_shared<CSplitterElement>(chart); }
CElement::Ptr MakeOverviewElement(CWindowPane& chart) { return std::make_shared<COverviewElement>(chart); }
