#include "appearance/caption/plain_text.h"
#include "chartpane/accessibility/chart_elements.h"
#include "chartpane/chart_areas.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "platform/drawing/gdi.h"
#include "timescale/labels/date_caption.h"
#include "timescale/scale/scale_layout.h"
#include "timescale/scale/time_scale.h"

namespace {

// Where it stands follows from its level.
class CUnitElement final : public CElement {
public:
    CUnitElement(CViewTimeScaleLevels& scale, std::wstring label, DATE start, DATE end)
        : m_scale(scale), m_label(std::move(label)), m_start(start), m_end(end) {}

    ElementState State() override {
        ElementState state = {.role = ROLE_SYSTEM_STATICTEXT};
        const RECT level = Parent() ? Parent()->State().rect : RECT();
        if (const auto range = m_scale.Layout().RangeToX(m_start, m_end)) {
            const RECT unit = {level.left + range->left, level.top, level.left + range->right, level.bottom};
            IntersectRect(&state.rect, &unit, &level);
        }
        return state;
    }
    std::wstring Name() override { return m_label; }
    std::wstring Description() override { return DatesAsRead(m_start, m_end); }
    long Count() override { return 0; }

private:
    CViewTimeScaleLevels& m_scale;
    std::wstring m_label;
    DATE m_start, m_end;
};

class CLevelElement final : public CElement {
public:
    CLevelElement(CWindowPane& chart, long level) : m_chart(chart), m_level(level) {}

    ElementState State() override {
        const RECT header = m_chart.Areas().header;
        for (const LevelBand& band : Scale().Bands()) {
            if (band.level != m_level) continue;
            const long top = header.top + band.top;
            return {ROLE_SYSTEM_ROW, 0, {header.left, top, header.right, top + band.height}};
        }
        return {ROLE_SYSTEM_ROW};
    }
    std::wstring Name() override {
        const auto level = Scale().GetLevel(m_level);
        return level ? std::wstring(Scale().calendar.GetUnitName(level->step.unit)) : L"";
    }

protected:
    std::vector<Ptr> Parts() override {
        const ScaleLayout& layout = Scale().Layout();
        const auto level = Scale().GetLevel(m_level);
        if (!level || m_level >= static_cast<long>(layout.levels.size())) return {};
        const LevelUnits units = layout.levels[m_level];
        CDateCaption label(Scale().calendar);
        label.SetText(level->GetShownLabel());
        std::vector<Ptr> parts;
        for (size_t unit = 0; unit < units.Count(); unit++) {
            const auto [x, start, end] = units.units[unit];
            if (units.WidthOf(unit) <= 0) continue;
            const std::wstring text = label.PlainText(start);
            const auto formatted = level->HasFormat() ? level->FormatLabel(text, start) : std::nullopt;
            parts.push_back(std::make_shared<CUnitElement>(Scale(), formatted ? PlainTextOf(*formatted) : text, start,
                                                           end));
        }
        return parts;
    }

private:
    CViewTimeScaleLevels& Scale() const { return m_chart.time.scale; }

    CWindowPane& m_chart;
    long m_level;
};

class CScaleElement final : public CElement {
public:
    explicit CScaleElement(CWindowPane& chart) : m_chart(chart) {}

    ElementState State() override { return {ROLE_SYSTEM_GROUPING, 0, m_chart.Areas().header}; }
    std::wstring Name() override { return L"Time Scale"; }

protected:
    std::vector<Ptr> Parts() override {
        std::vector<Ptr> levels;
        for (const LevelBand& band : m_chart.time.scale.Bands()) {
            levels.push_back(std::make_shared<CLevelElement>(m_chart, band.level));
        }
        return levels;
    }

private:
    CWindowPane& m_chart;
};

}  // namespace

CElement::Ptr MakeScaleElement(CWindowPane& chart) { return std::make_shared<CScaleElement>(chart); }
