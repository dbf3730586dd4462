// A level of the time scale as hosts know it: `Level(index)` of Chart.
#pragma once

#include <algorithm>

#include "chartpane/automation/scale_part.h"

#define LEVEL_SETTING(type, name, field) PROPERTY(type, name, Get().field, Accept(Get().field, value), Scale)
// What the level has in common with the header is not its own: it follows the header from then on.
#define LEVEL_OWN_SETTING(type, name, field, common)                        \
    PROPERTY(type, name, Get().field.value_or(TimeScale().settings.common), \
             Get().field = OwnValue(value, TimeScale().settings.common), Scale)

namespace COM {

class CLevel final : public CScalePart<ILevel, CTimeScaleLevel> {
public:
    CLevel() = default;
    CLevel(ScaleLink link, const std::shared_ptr<CTimeScaleLevel>& level)
        : CScalePart(std::move(link), level), m_level(level) {}

    // A number stands for the calendar's text for that unit. Of several texts the one that is shown is read.
    PROPERTY(VARIANT, Label, CVariant(ShownLabel()), SetLabel(value), Scale)
    PROPERTY(VARIANT, ToolTip, CVariant(Get().toolTip), SetToolTip(value), Nothing)
    LEVEL_SETTING(UnitEnum, Unit, step.unit)
    PROPERTY(long, Count, Get().step.count, Get().step.count = std::max(value, 1L), Scale)
    LEVEL_SETTING(AlignmentEnum, Alignment, alignment)
    PROPERTY(BSTR, FormatLabel, Get().format.GetExpression(), Get().format.SetExpression(std::wstring(ViewOf(value))),
             Scale)
    STDMETHODIMP get_ReplaceLabel(BSTR label, BSTR* caption) override;
    STDMETHODIMP put_ReplaceLabel(BSTR label, BSTR caption) override;

    LEVEL_OWN_SETTING(OLE_COLOR, BackColor, backColor, headerBackColor)
    LEVEL_OWN_SETTING(OLE_COLOR, ForeColor, foreColor, headerForeColor)
    LEVEL_SETTING(LevelLineEnum, DrawTickLines, drawTickLines)
    STDMETHODIMP DrawTickLinesFrom(long level, LevelLineEnum type) override;
    LEVEL_SETTING(VARIANT_BOOL, DrawGridLines, drawGridLines)
    LEVEL_SETTING(OLE_COLOR, GridLineColor, gridLineColor)
    LEVEL_OWN_SETTING(GridLinesStyleEnum, GridLineStyle, gridLineStyle, gridLineStyle)

private:
    template <class Value>
    static std::optional<Value> OwnValue(Value value, Value common) {
        return value == common ? std::nullopt : std::optional(value);
    }
    std::wstring ShownLabel() const;
    void SetLabel(const VARIANT& label);
    void SetToolTip(const VARIANT& toolTip);

    const std::shared_ptr<CTimeScaleLevel> m_level;  // the host's as long as it holds it, also when the chart has fewer
};

}  // namespace COM

#undef LEVEL_SETTING
#undef LEVEL_OWN_SETTING
