#include "chartpane/accessibility/chart_elements.h"
#include "chartpane/accessibility/chart_tree.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_host.h"
#include "chartpane/histogram/histogram.h"
#include "chartpane/histogram/load_scales.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "platform/com/variant.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/gdi.h"
#include "timescale/scale/scale_layout.h"

namespace {

// The load of each unit of time that is seen and has any.
class CHistogramElement final : public CElement {
public:
    explicit CHistogramElement(CWindowPane& chart) : m_chart(chart) {}

    ElementState State() override { return {ROLE_SYSTEM_CHART, 0, m_chart.Areas().histogram}; }
    std::wstring Name() override { return L"Histogram"; }

protected:
    std::vector<Ptr> Parts() override {
        std::vector<Ptr> loads;
        const ScaleLayout layout = m_chart.time.scale.Layout();
        for (size_t unit = 0; layout.Base() && unit < layout.Base()->Count(); unit++) {
            const auto [x, start, end] = layout.Base()->units[unit];
            const double load =
                m_chart.Histogram().GetValue(CVariant::Date(start), CVariant::Missing(), CVariant::Missing());
            if (load <= 0) continue;
            loads.push_back(
                MakeElement(DatesAsRead(start, end) + L": " + NumberToText(load), [&chart = m_chart, start, end] {
                    return ElementState{ROLE_SYSTEM_GRAPHIC, 0, SeenPartOf(chart, chart.Areas().histogram, start, end)};
                }));
        }
        return loads;
    }

private:
    CWindowPane& m_chart;
};

// What is stacked in the histogram. Its rectangles are those of the list's window.
class CLegendElement final : public CElement {
public:
    explicit CLegendElement(CWindowPane& chart) : m_chart(chart) {}

    ElementState State() override {
        const ChartSurroundings list = m_chart.Host().Surroundings();
        ElementState state = {ROLE_SYSTEM_GROUPING, 0, list.histogram};
        OffsetRect(&state.rect, list.place.x, list.place.y);
        return state;
    }
    std::wstring Name() override { return L"Legend"; }

protected:
    std::vector<Ptr> Parts() override {
        const RECT area = State().rect;
        std::vector<Ptr> texts;
        for (const LegendEntry& entry : m_chart.Histogram().FindLegend()) {
            ElementState state = {.role = ROLE_SYSTEM_STATICTEXT};
            if (!IntersectRect(&state.rect, &entry.rect, &area)) continue;
            texts.push_back(MakeElement(entry.text, [state] { return state; }));
        }
        return texts;
    }

private:
    CWindowPane& m_chart;
};

}  // namespace

CElement::Ptr MakeHistogramElement(CWindowPane& chart) { return std::make_shared<CHistogramElement>(chart); }
CElement::Ptr MakeLegendElement(CWindowPane& chart) { return std::make_shared<CLegendElement>(chart); }
