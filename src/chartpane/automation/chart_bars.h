// The members of Chart for its bars.
#pragma once

#include "bars/automation/bars.h"
#include "bars/chart_bars.h"
#include "bars/chart_model.h"
#include "chartpane/automation/chart_base.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_hits.h"

namespace COM {

// Joins two sources: the look of bars comes from the pane's bar types, while the rules for empty
// bars are kept with the bars of the model.
class CChartOfBars : public virtual CChartBase {
public:
    STDMETHODIMP get_Bars(IBars** bars) override {
        return Read(bars, [&] {
            // Made at the first request and then kept, so a host that asks again gets the same
            // object.
            if (!m_bars) m_bars = MakeObject<CBars>(Pane().barTypes.Share());
            return m_bars;
        });
    }
    STDMETHODIMP get_BarFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, VARIANT* key) override {
        return Read(key, [&] {
            const CItemBar* bar = CChartHits(Pane()).BarAt(PointInChart(x, y)).bar;
            // A point without a bar gives an empty value and no error.
            return bar ? CVariant(bar->GetKeyValue()) : CVariant();
        });
    }
    // The refresh grows with the effect: transparency needs a repaint, the setting for moving
    // needs nothing at once, and empty bars need a new layout.
    PROPERTY(long, ShowTransparentBars, Pane().barTypes->transparency, Pane().barTypes->transparency = value, Paint)
    PROPERTY(VARIANT_BOOL, OverlaidOnMoving, Pane().barTypes->overlaidOnMoving,
             Pane().barTypes->overlaidOnMoving = value, Nothing)
    PROPERTY(long, ShowEmptyBars, Bars().GetShowEmptyBars(), Bars().SetShowEmptyBars(value), Layout)
    PROPERTY(UnitEnum, ShowEmptyBarsUnit, Bars().GetShowEmptyBarsUnit(), Bars().SetShowEmptyBarsUnit(value), Layout)

private:
    ::CChartBars& Bars() const { return Pane().Model().bars; }

    ComPtr<IBars> m_bars;  // once a host has asked for them
};

}  // namespace COM
