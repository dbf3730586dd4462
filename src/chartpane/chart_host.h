// What the chart asks of the list that it stands beside.
#pragma once

#include "cells/list_look.h"
#include "model/row_geometry.h"
#include "platform/refresh.h"
#include "platform/window/input.h"

struct CChartModel;
struct CaptionLink;
struct CListModel;
struct HitInfo;
struct IChartNotifications;
struct MousePress;
struct ToolTipContent;

// Where the chart goes on with what the list shows beside it. Heights are pixels of the screen, 0 for what is hidden.
struct ChartSurroundings {
    SIZE chart = {};
    POINT place = {};        // of the chart, in client pixels of the list
    long splitterWidth = 0;  // of the part that the chart gives to the bar between both
    long rowHeight = 18;     // of usual rows, and of those that would stand below the last
    long headerHeight = 0;   // the time scale stands level with the column header
    long headerLevels = 1;
    long scrollBarHeight = 0;  // of the strip at the bottom that holds the scroll bars of both

    OLE_COLOR alternateColour = 0;  // of every second row; 0 is none
    OLE_COLOR gridLineColour = 0;
    bool showsSelection = true;  // false while the keyboard is elsewhere and the selection then hides
    bool isChartOnLeft = false;
    bool hasSplitters = true;  // not on paper, where nobody can pull them
    // In client pixels of the chart
    RECT overview = {};   // above both
    RECT histogram = {};  // its part below the list: the chart's is as high
};

// CListBesideChart answers it. Points and rectangles are client pixels of the chart.
struct IChartHost {
    virtual ~IChartHost() = default;

    virtual IUnknown* Holder() { return nullptr; }  // a reference to it keeps the chart, whatever handlers do
    virtual CListModel& Model() = 0;                // its selection and focus are the chart's too
    virtual CChartModel& ChartModel() = 0;
    virtual IListLook& Look() = 0;
    virtual IChartNotifications& Notifications() = 0;
    virtual CLockRefresh& RefreshLock() = 0;  // of list and chart
    virtual void RepaintChart() = 0;          // alone: for what doesn't concern the list
    virtual void RepaintStrips() = 0;         // what the list's window shows of the chart: overview and histogram
    virtual bool IsRefreshDue() = 0;          // something has changed that isn't painted yet
    virtual Refresh TakeChanges(uint64_t& lastLook) = 0;  // the largest since then, other than Paint; 0 is never
    virtual ChartSurroundings Surroundings() = 0;
    virtual IInput& Input() { return SystemInput(); }  // for drags
    virtual void SetHeaderLevels(long levels) = 0;     // it has more when the columns need them
    virtual long GetWidthOfBoth() = 0;                 // the list and the chart with its splitter

    virtual CRowGeometry Rows(RowBand band) = 0;             // those in view
    virtual bool IsLifted(const CWindowListItem& item) = 0;  // the mouse holds its row, which is nowhere meanwhile

    virtual void SelectRow(CWindowListItem& item) = 0;  // alone, with the focus
    // Rows and time follow the mouse, where the host wants that of such a press. With `restsFirst` only one that rests
    // pulls them, since others begin something else there. True when the press was a drag, which is over by then.
    virtual bool PullView(const MousePress& press, bool restsFirst) = 0;
    virtual void ClickSoon(POINT point) = 0;  // what lies there now, for screen readers
    // For the mouse. Hosts may refuse it; an empty one hides it. The mouse stays in the rectangle with it.
    // Hosts hear of which cell it is, where it is one.
    virtual void ShowToolTip(const ToolTipContent& content, const RECT& around, CWindowListCell* cell = nullptr) = 0;

    // Boxes, icons and expand buttons of cells that the chart shows too.
    virtual void PressCell(const HitInfo& hit, HeldKeys keys) = 0;
    virtual void ClickCell(const HitInfo& hit) = 0;  // its hyperlink, after the host was told of the click
    virtual void ClickLink(const CaptionLink& link) = 0;

    // Rows scroll in both at once.
    virtual void ScrollRows(ScrollEnum direction, long to = 0) = 0;  // ovScrollUp, ovScrollDown, or ovScrollVTo a row
    virtual void ShowItem(CWindowListItem& item) = 0;                // with its parents expanded

    // The lower edge of a row that the user may make higher or lower.
    virtual HITEM RowEdgeAt(POINT point) = 0;  // 0 where there is none
    virtual void PullRowEdge(HITEM row, POINT press) = 0;
};
