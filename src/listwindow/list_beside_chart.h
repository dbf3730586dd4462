// Answers what the chart asks of the list beside it.
#pragma once

#include "chartpane/chart_host.h"

class CListWithChart;
class CWindowList;
class CWindowPane;

struct ListAreas;

// Where the chart goes on with what the list shows in these areas: those of the window, or of paper.
ChartSurroundings ChartBeside(CListWithChart& view, const ListAreas& areas);

// Connects the chart pane to the list it stands beside: whatever the chart asks as an IChartHost
// is answered from the list, the view that holds both, or the notifications. It keeps references
// and owns none of the four objects, so each must outlive it.
class CListBesideChart final : public IChartHost {
public:
    CListBesideChart(CListWithChart& view, CWindowList& list, CWindowPane& chart, IChartNotifications& notifications);

    IUnknown* Holder() override;
    CListModel& Model() override;
    CChartModel& ChartModel() override;
    IListLook& Look() override;
    // Answered from the stored reference alone, so it works whatever state the list is in.
    IChartNotifications& Notifications() override { return m_notifications; }
    CLockRefresh& RefreshLock() override;
    void RepaintChart() override;
    void RepaintStrips() override;
    bool IsRefreshDue() override;
    Refresh TakeChanges(uint64_t& lastLook) override;
    ChartSurroundings Surroundings() override;
    IInput& Input() override;
    void SetHeaderLevels(long levels) override;
    long GetWidthOfBoth() override;

    CRowGeometry Rows(RowBand band) override;
    bool IsLifted(const CWindowListItem& item) override;
    void SelectRow(CWindowListItem& item) override;
    bool PullView(const MousePress& press, bool restsFirst) override;
    void ClickSoon(POINT point) override;
    void ShowToolTip(const ToolTipContent& content, const RECT& around, CWindowListCell* cell) override;

    void PressCell(const HitInfo& hit, HeldKeys keys) override;
    void ClickCell(const HitInfo& hit) override;
    void ClickLink(const CaptionLink& link) override;
    void ScrollRows(ScrollEnum direction, long to) override;
    void ShowItem(CWindowListItem& item) override;
    HITEM RowEdgeAt(POINT point) override;
    void PullRowEdge(HITEM row, POINT press) override;

private:
    // Both helpers take a point as the chart has it, and the result is meant for the list. Don't
    // pass them a point that has already been turned into the list's.
    POINT InList(POINT chartPoint);
    POINT BesideRows(POINT chartPoint);  // at the same height in the list

    // References can't be reseated: one object of this class serves the same view, list, chart and
    // notifications for life, and can't be assigned to.
    CListWithChart& m_view;
    CWindowList& m_list;
    CWindowPane& m_chart;
    IChartNotifications& m_notifications;
};
