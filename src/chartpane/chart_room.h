// The room that the chart takes: of the list's window, and in each of the rows that both show.
#pragma once

class CWindowListItem;

// Pixels of the screen.
struct ChartExtent {
    long width = 0;             // with the splitter between list and chart
    bool hasScrollBar = false;  // in the strip at the bottom, whether the list scrolls there or not
    long histogramHeight = 0;   // below the rows of both
};

// Where bars stand above each other.
struct RowNeed {
    long height = 0;     // 0: texts and host alone decide about the row
    bool isNew = false;  // told once; what the host or the user makes of the row later stays
    long ownHeight = 0;  // that the row had before they needed any
};

// The chart implements it. The list asks before it lays out.
struct IChartRoom {
    virtual ~IChartRoom() = default;

    virtual ChartExtent Extent() { return {}; }
    virtual RowNeed TakeNeedOf(const CWindowListItem& item) { return {}; }
};
