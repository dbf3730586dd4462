// The chart beside the list: its window, and all that it shows.
#pragma once

#include <memory>
#include <optional>

#include "chartpane/chart_room.h"
#include "chartpane/marked_zones.h"
#include "chartpane/pulled_bar.h"
#include "platform/drawing/picture_display.h"
#include "platform/window/window.h"

class CBarTypesOfPane;
class CChartDrags;
class CChartScroller;
class CDateTicker;
class CDaysOffOfItems;
class CHistogram;
class CPlanDates;
class CRowBars;
class CRowColours;
class CSelectedDates;
class CShownLinks;
class CShownNotes;
class CTimeAxis;
class CWindowPaneZoomer;
struct CChartModel;
struct ChartAreas;
struct ChartSettings;
struct ChartSetup;
struct IChartHost;

// What is set up is there without the window too, and stays when that ends. Whoever uses one of the parts includes it.
class CWindowPane final : public CUnkWindowImpl, public IChartRoom {
    const std::unique_ptr<ChartSetup> m_setup;

public:
    explicit CWindowPane(IChartHost& host);
    ~CWindowPane() override;

    ChartSettings& settings;
    CTimeAxis& time;
    CBarTypesOfPane& barTypes;
    CSelectedDates& selectedDates;
    MarkedZones& markedZones;
    CDaysOffOfItems& daysOff;
    CRowColours& rowColours;
    std::optional<PulledBar> pulled;
    CPictureDisplay picture{[this](HDC dc, const RECT& rect) { PaintGround(dc, rect); }};  // behind the rows

    ChartSetup& Setup() { return *m_setup; }  // all of these
    IChartHost& Host() const { return m_host; }
    CChartModel& Model() const;
    ChartAreas Areas();
    CChartScroller& Scroller();
    CRowBars& RowBars();
    CShownLinks& Links();
    CShownNotes& Notes();
    CHistogram& Histogram();
    CDateTicker& DateTicker();
    CChartDrags& Drags();
    CPlanDates& PlanDates();
    CWindowPaneZoomer& Zoomer();
    void SetSkins(ISkinMessages& skins);
    void SetBackColour(OLE_COLOR colour);
    // All that the window shows, as large as the area. The context's origin is the chart's upper left corner.
    void Paint(HDC dc, SIZE area);
    void PaintGround(HDC dc, const RECT& rect) const;

    ChartExtent Extent() override;
    RowNeed TakeNeedOf(const CWindowListItem& item) override;
    IChartStrip* Overview() override;
    IChartStrip* ScalesBelowList() override;
    bool Open(HWND list) override;
    void Place(const RECT& rect) override;
    bool Widen(long before, long now) override;
    void LaidOut() override;
    void SkinsChanged() override;
    void Invalidate(const RECT* part = nullptr) override;
    void RowsScrolled() override;
    void ArrangeRows() override;
    void Prepare() override;
    void Show() override;
    void RowChanged(const CWindowListItem& item) override;
    void RepaintRow(const CWindowListItem& item) override;
    bool ShowsCellsOf(const CWindowListItem& item) override;
    IMouseTarget* Mouse() override;
    std::shared_ptr<const CaptionLink> LinkAt(POINT point) override;
    HWND ScrollBar() const override;
    void OnKey(bool isDown) override;
    CChartUndoRedoManager* UndoQueue() override;

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    struct Parts;

    RECT PlaceOfScrollBar();

    IChartHost& m_host;
    const std::unique_ptr<Parts> m_parts;
};
