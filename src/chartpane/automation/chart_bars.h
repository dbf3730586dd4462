// The members of Chart for its bars.
#pragma once

#include "bars/automation/bars.h"
#include "bars/chart_bars.h"
#include "chartpane/automation/chart_overview.h"
#include "chartpane/chart_hits.h"

namespace COM {

class CChartOfBars : public CChartOverview {
public:
    CChartOfBars() = default;
    CChartOfBars(std::shared_ptr<CListLink> link, CWindowPane& pane)
        : CChartOverview(std::move(link), pane), m_bars(MakeObject<CBars>(pane.barTypes.Share())) {}

    STDMETHODIMP get_Bars(IBars** bars) override {
        return Read(bars, [&] { return ComPtr<IBars>(m_bars); });
    }
    STDMETHODIMP get_BarFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, VARIANT* key) override {
        return Read(key, [&] {
            const CItemBar* bar = CChartHits(Pane()).BarAt(PointInChart(x, y)).bar;
            return bar ? CVariant(bar->GetKeyValue()) : CVariant();
        });
    }
    PROPERTY(long, ShowTransparentBars, Pane().barTypes->transparency, Pane().barTypes->transparency = value, Paint)
    PROPERTY(VARIANT_BOOL, OverlaidOnMoving, Pane().barTypes->overlaidOnMoving,
             Pane().barTypes->overlaidOnMoving = value, Nothing)
    PROPERTY(long, ShowEmptyBars, Bars().GetShowEmptyBars(), Bars().SetShowEmptyBars(value), Paint)
    PROPERTY(UnitEnum, ShowEmptyBarsUnit, Bars().GetShowEmptyBarsUnit(), Bars().SetShowEmptyBarsUnit(value), Paint)

private:
    ::CChartBars& Bars() const { return Pane().Host().Bars(); }

    ComPtr<CBars> m_bars;  // none for an object that a host made by itself
};

}  // namespace COM
