// The chart beside the list: its window, and all that it shows.
#pragma once

#include <olectl.h>

#include "chartpane/chart_room.h"
#include "platform/drawing/gdi.h"
#include "platform/window/mouse_target.h"
#include "platform/window/window.h"

struct IChartHost;

// How the chart looks and behaves, as its host set it.
struct ChartSettings {
    long width = 0;  // in pixels of the screen, with the splitter
    OLE_COLOR backColor = 0x80000005;
    OLE_COLOR foreColor = 0x80000008;
};

// The data of the chart is there without the window too, and stays when it ends.
class CWindowPane final : public CUnkWindowImpl, public IChartRoom, public IMouseTarget {
public:
    explicit CWindowPane(IChartHost& host) : m_host(host) {}
    ~CWindowPane() override { DestroyWindow(); }

    bool Open(HWND list);

    ChartSettings settings;  // whoever changes them asks the host for the refresh that it needs

    // All of the chart, as large as the area: for the window, for paper and for pictures. The context's origin is the
    // chart's upper left corner.
    void Draw(HDC dc, SIZE area);
    ChartExtent Extent() override { return {.width = settings.width}; }

    // The list draws what both have to show anew before it shows either, so that nobody sees them apart.
    void Invalidate(const RECT* part = nullptr) { InvalidateRect(GetWindow(), part, FALSE); }
    void Prepare();
    void Show();

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    IChartHost& m_host;
    std::unique_ptr<CMemoryContext> m_picture;  // kept, since new memory costs as much time as the drawing
    RECT m_prepared = {};                       // the part of it that waits for being shown
};
