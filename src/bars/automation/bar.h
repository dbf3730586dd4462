// A bar type as hosts know it: `Chart.Bars(name)`. It stores and reads its settings also after it left the chart.
#pragma once

#include <algorithm>
#include <memory>

#include "bars/types/view_bar.h"
#include "platform/com/automation_object.h"
#include "platform/com/property.h"

namespace COM {

// A setting that hosts read and store as it is; the last argument says whether the chart shows a change at once.
#define BAR_SETTING(type, name, field, refresh) \
    PROPERTY(type, name, m_type->field, Accept(m_type->field, value), refresh)
// The argument names a formula of the histogram: reading gives its expression, writing hands over
// a wstring made from the host's text. Like BAR_SETTING it relies on m_type, so it only works
// inside this class and is undefined after it.
#define BAR_FORMULA(name, field)                                  \
    PROPERTY(BSTR, name, m_type->histogram.field.GetExpression(), \
             m_type->histogram.field.SetExpression(std::wstring(ViewOf(value))), Paint)

// Keeps no setting itself: the properties read and write the CViewBar behind m_type, so the host's
// object and the chart's collection see the same values. The macros pair an expression that reads
// with one that writes, and name the refresh that a change asks for.
class CBar final : public CAutomationObject<IBar>, private CMembers {
public:
    // Without an argument the object gets a fresh type of its own. A caller that passes a pointer
    // must not pass null, since the members use m_type unchecked.
    explicit CBar(std::shared_ptr<CViewBar> type = std::make_shared<CViewBar>()) : m_type(std::move(type)) {}

    // CBars::ObjectOf compares the address of this reference to find the object it made earlier
    // for a type, so this must stay the shared type itself and not a copy.
    const CViewBar& Type() const { return *m_type; }

    STDMETHODIMP get_Name(BSTR* name) override {
        return Read(name, [&] { return m_type->GetName(); });
    }
    // Reads the same GetName as Name does, but writes through AddName.
    PROPERTY(BSTR, Shortcut, m_type->GetName(), m_type->AddName(ViewOf(value)), Paint)
    STDMETHODIMP get_Def(ItemBarPropertyEnum property, VARIANT* value) override;
    STDMETHODIMP put_Def(ItemBarPropertyEnum property, VARIANT value) override;

    // Most settings ask for Paint, but Height passes Nothing, which Changed ignores. Two numbers
    // are clamped when written: a HistogramBorderSize of -5 is stored as 0, and a
    // HistogramCumulativeColors of 0 as 1.
    BAR_SETTING(PatternEnum, Pattern, look.pattern, Paint)
    PROPERTY(OLE_COLOR, Color, m_type->look.colour, m_type->SetColour(value), Paint)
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

    BAR_SETTING(PatternEnum, HistogramPattern, histogram.pattern, Paint)
    PROPERTY(OLE_COLOR, HistogramColor, m_type->GetHistogramColour(), m_type->SetHistogramColour(value), Paint)
    BAR_SETTING(HistogramTypeEnum, HistogramType, histogram.type, Paint)
    BAR_SETTING(OLE_COLOR, HistogramCriticalColor, histogram.criticalColour, Paint)
    PROPERTY(long, HistogramBorderSize, m_type->histogram.borderSize,
             m_type->histogram.borderSize = std::max(value, 0L), Paint)
    PROPERTY(OLE_COLOR, HistogramBorderColor, m_type->GetHistogramBorderColour(),
             m_type->SetHistogramBorderColour(value), Paint)
    BAR_SETTING(long, HistogramItems, histogram.items, Paint)
    BAR_SETTING(double, HistogramCriticalValue, histogram.criticalValue, Paint)
    BAR_SETTING(OLE_COLOR, HistogramGridLinesColor, histogram.gridLinesColour, Paint)
    BAR_SETTING(OLE_COLOR, HistogramRulerLinesColor, histogram.rulerLinesColour, Paint)
    PROPERTY(long, HistogramCumulativeColors, m_type->histogram.cumulativeColours,
             m_type->histogram.cumulativeColours = std::max(value, 1L), Paint)
    INDEXED_PROPERTY(long, OLE_COLOR, HistogramCumulativeColor, m_type->GetCumulativeColour(index),
                     m_type->SetCumulativeColour(index, value), Paint)
    BAR_SETTING(HistogramCumulativeOriginalColorBarsEnum, HistogramCumulativeOriginalColorBars,
                histogram.cumulativeOriginalColours, Paint)
    BAR_SETTING(long, HistogramCumulativeShowLegend, histogram.cumulativeLegend, Paint)
    BAR_FORMULA(ShowHistogramValues, showValues)
    BAR_FORMULA(FormatHistogramValues, formatValues)

private:
    void Changed(::Refresh refresh) override;

    // Shared ownership keeps the type alive for a host that still holds this object after the
    // collection dropped it.
    std::shared_ptr<CViewBar> m_type;
};

#undef BAR_SETTING
#undef BAR_FORMULA

}  // namespace COM
