// What the chart tells whoever shows it, and what it lets them change: the control turns this into its events.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <string_view>

#include "bars/draw_part.h"
#include "model/handle_table.h"

// Whoever is told may do anything: remove the item or its bar, close the window, let the control go. So the chart looks
// up again afterwards what it needs. References are what it goes on with; every default leaves the chart alone.
struct IChartNotifications : IDrawPartProvider {
    bool BeforeDrawPart(DrawPartEnum part, HDC dc, RECT& rect) override { return false; }
    void AfterDrawPart(DrawPartEnum part, HDC dc, const RECT& rect) override {}

    // The time scale.
    virtual void OnDateChange() {}
    virtual void OnDateTimeChanged(DATE date) {}
    virtual void OnInsideZoom(DATE date) {}
    virtual void OnOverviewZoom() {}

    virtual void OnChartStartChanging(BarOperationEnum operation) {}
    virtual void OnChartEndChanging(BarOperationEnum operation) {}
    virtual void OnChartSelectionChanged() {}
    virtual void OnHistogramBoundsChanged(const RECT& rect) {}  // told after every layout

    // Bars by their keys.
    virtual void OnCreateBar(HITEM item, DATE start, DATE end) {}
    virtual void OnBarResizing(HITEM item, const VARIANT& bar) {}
    virtual void OnBarResize(HITEM item, const VARIANT& bar) {}
    virtual void OnBarParentChange(HITEM item, const VARIANT& bar, HITEM newItem, bool& cancel) {}
    virtual void OnAllowLink(HITEM startItem, const VARIANT& startBar, HITEM endItem, const VARIANT& endBar,
                             VARIANT& link, bool& cancel) {}
    virtual void OnAddLink(std::wstring_view link) {}
};
