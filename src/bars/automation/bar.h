// A bar type as hosts know it: `Chart.Bars(name)`. It stores and reads its settings also after it left the chart.
#pragma once

#include <memory>

#include "bars/types/view_bar.h"
#include "platform/com/automation_object.h"
#include "platform/com/member_value.h"

namespace COM {

// A setting that hosts read and store as it is; the last argument says whether the chart shows a change at once.
#define BAR_SETTING(type, name, field, refresh)                        \
    STDMETHODIMP get_##name(type* value) override {                    \
        return Read(value, [&] { return m_type->field; });             \
    }                                                                  \
    STDMETHODIMP put_##name(type value) override {                     \
        return Change(refresh, [&] { Accept(m_type->field, value); }); \
    }

// A setting that the type computes.
#define BAR_PROPERTY(type, name, get, put, refresh)               \
    STDMETHODIMP get_##name(type* value) override {               \
        return Read(value, [&] { return m_type->get; });          \
    }                                                             \
    STDMETHODIMP put_##name(type value) override {                \
        return Change(refresh, [&] { m_type->put(value); });      \
    }

#define BAR_FORMULA(name, field)                                                                            \
    STDMETHODIMP get_##name(BSTR* text) override {                                                          \
        return Read(text, [&] { return m_type->histogram.field.GetExpression(); });                         \
    }                                                                                                       \
    STDMETHODIMP put_##name(BSTR text) override {                                                           \
        return Change(Nothing, [&] { m_type->histogram.field.SetExpression(std::wstring(ViewOf(text))); }); \
    }

class CBar final : public CAutomationObject<IBar> {
public:
    explicit CBar(std::shared_ptr<CViewBar> type = std::make_shared<CViewBar>()) : m_type(std::move(type)) {}

    const CViewBar& Type() const { return *m_type; }

    STDMETHODIMP get_Name(BSTR* name) override;
    STDMETHODIMP get_Shortcut(BSTR* name) override;
    STDMETHODIMP put_Shortcut(BSTR name) override;
    STDMETHODIMP get_Def(ItemBarPropertyEnum property, VARIANT* value) override;
    STDMETHODIMP put_Def(ItemBarPropertyEnum property, VARIANT value) override;

    BAR_SETTING(PatternEnum, Pattern, look.pattern, Paint)
    BAR_PROPERTY(OLE_COLOR, Color, look.colour, SetColour, Paint)
    BAR_SETTING(ShapeBarEnum, Shape, look.shape, Paint)
    BAR_SETTING(OLE_COLOR, StartColor, look.start.colour, Paint)
    BAR_SETTING(OLE_COLOR, EndColor, look.end.colour, Paint)
    BAR_SETTING(ShapeCornerEnum, StartShape, look.start.shape, Paint)
    BAR_SETTING(ShapeCornerEnum, EndShape, look.end.shape, Paint)
    BAR_SETTING(long, Height, look.height, Nothing)

    STDMETHODIMP get_OverlaidType(OverlaidBarsTypeEnum* type) override;
    STDMETHODIMP put_OverlaidType(OverlaidBarsTypeEnum type) override;
    STDMETHODIMP get_Overlaid(OverlaidBarsTypeEnum type, VARIANT* option) override;
    STDMETHODIMP put_Overlaid(OverlaidBarsTypeEnum type, VARIANT option) override;
    BAR_SETTING(BSTR, OverlaidGroup, overlaidGroup, Paint)

    BAR_SETTING(PatternEnum, HistogramPattern, histogram.pattern, Nothing)
    BAR_PROPERTY(OLE_COLOR, HistogramColor, GetHistogramColour(), SetHistogramColour, Nothing)
    BAR_SETTING(HistogramTypeEnum, HistogramType, histogram.type, Nothing)
    BAR_SETTING(OLE_COLOR, HistogramCriticalColor, histogram.criticalColour, Nothing)
    BAR_PROPERTY(long, HistogramBorderSize, histogram.borderSize, SetHistogramBorderSize, Nothing)
    BAR_PROPERTY(OLE_COLOR, HistogramBorderColor, GetHistogramBorderColour(), SetHistogramBorderColour, Nothing)
    BAR_SETTING(long, HistogramItems, histogram.items, Nothing)
    BAR_SETTING(double, HistogramCriticalValue, histogram.criticalValue, Nothing)
    BAR_SETTING(OLE_COLOR, HistogramGridLinesColor, histogram.gridLinesColour, Nothing)
    BAR_SETTING(OLE_COLOR, HistogramRulerLinesColor, histogram.rulerLinesColour, Nothing)
    BAR_PROPERTY(long, HistogramCumulativeColors, histogram.cumulativeColours, SetCumulativeColours, Nothing)
    STDMETHODIMP get_HistogramCumulativeColor(long index, OLE_COLOR* colour) override;
    STDMETHODIMP put_HistogramCumulativeColor(long index, OLE_COLOR colour) override;
    BAR_SETTING(HistogramCumulativeOriginalColorBarsEnum, HistogramCumulativeOriginalColorBars,
                histogram.cumulativeOriginalColours, Nothing)
    BAR_SETTING(long, HistogramCumulativeShowLegend, histogram.cumulativeLegend, Nothing)
    BAR_FORMULA(ShowHistogramValues, showValues)
    BAR_FORMULA(FormatHistogramValues, formatValues)

private:
    enum Refreshing { Nothing, Paint };

    template <class Out, class Answering>
    HRESULT Read(Out* out, Answering answer) {
        if (!out) return E_POINTER;
        return Guarded([&] { Answer(out, answer()); });
    }
    template <class Changing>
    HRESULT Change(Refreshing refresh, Changing change) {
        return Guarded([&] {
            change();
            if (refresh == Paint) PaintChart();
        });
    }
    void PaintChart();

    std::shared_ptr<CViewBar> m_type;
};

#undef BAR_SETTING
#undef BAR_PROPERTY
#undef BAR_FORMULA

}  // namespace COM
