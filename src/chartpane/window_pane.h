// The chart beside the list: its window, and all that it shows.
#pragma once

#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_room.h"
#include "chartpane/chart_settings.h"
#include "chartpane/marked_zones.h"
#include "chartpane/row_bars.h"
#include "chartpane/selected_dates.h"
#include "chartpane/time_axis.h"
#include "platform/drawing/gdi.h"
#include "platform/window/mouse_target.h"
#include "platform/window/window.h"

// The data of the chart is there without the window too, and stays when it ends.
class CWindowPane final : public CUnkWindowImpl, public IChartRoom, public IMouseTarget {
public:
    explicit CWindowPane(IChartHost& host) : time(host), barTypes(host), m_host(host) {}
    ~CWindowPane() override { DestroyWindow(); }

    bool Open(HWND list);

    ChartSettings settings;  // whoever changes them asks the host for the refresh that it needs
    CTimeAxis time;
    CBarTypesOfPane barTypes;
    CSelectedDates selectedDates{time.scale};
    MarkedZones markedZones;

    IChartHost& Host() const { return m_host; }
    ChartExtent Extent() override { return {.width = settings.width}; }
    RowNeed TakeNeedOf(const CWindowListItem& item) override { return m_rowBars.TakeNeedOf(item); }

    // All of the chart, as large as the area: for the window, for paper and for pictures. The context's origin is the
    // chart's upper left corner.
    void Draw(HDC dc, SIZE area);

    // The list draws what both have to show anew before it shows either, so that nobody sees them apart.
    void Invalidate(const RECT* part = nullptr) { InvalidateRect(GetWindow(), part, FALSE); }
    void Prepare();
    void Show();

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    IChartHost& m_host;
    CRowBars m_rowBars{m_host, barTypes, settings};
    std::unique_ptr<CMemoryContext> m_picture;  // kept, since new memory costs as much time as the drawing
    RECT m_prepared = {};                       // the part of it that waits for being shown
};
