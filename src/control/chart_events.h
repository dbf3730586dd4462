// Turns what the chart tells into the events of the control.
#pragma once

#include "chartpane/chart_notifications.h"
#include "control/events/event_source.h"

// Keeps no state of the chart but the last bounds of the histogram; the rest goes straight through
// to the event source.
class CChartEvents final : public IChartNotifications {
public:
    // The source is held by reference and must outlive this object.
    explicit CChartEvents(CEventSource& events) : m_events(events) {}

    // True asks the caller to cancel. The rectangle may come back changed, so the caller has to go
    // on with the new one.
    bool BeforeDrawPart(DrawPartEnum part, HDC dc, RECT& rect) override;
    void AfterDrawPart(DrawPartEnum part, HDC dc, const RECT& rect) override;

    void OnDateChange() override;
    void OnDateTimeChanged(DATE date) override;
    void OnInsideZoom(DATE date) override;
    void OnOverviewZoom() override;
    void OnChartStartChanging(BarOperationEnum operation) override;
    void OnChartEndChanging(BarOperationEnum operation) override;
    void OnChartSelectionChanged() override;
    void OnHistogramBoundsChanged(const RECT& rect) override;
    void OnCreateBar(HITEM item, DATE start, DATE end) override;
    void OnBarResizing(HITEM item, const VARIANT& bar) override;
    void OnBarResize(HITEM item, const VARIANT& bar) override;
    void OnBarParentChange(HITEM item, const VARIANT& bar, HITEM newItem, bool& cancel) override;
    void OnAllowLink(HITEM startItem, const VARIANT& startBar, HITEM endItem, const VARIANT& endBar, VARIANT& link,
                     bool& cancel) override;
    void OnAddLink(std::wstring_view link) override;

private:
    CEventSource& m_events;
    // Starts as all zeros, so a histogram that is empty from the beginning raises no event.
    RECT m_histogram = {};  // as it was last reported
};
