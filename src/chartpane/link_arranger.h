// Finds the links that lead to a row in view, and the way that each takes.
#pragma once

#include <map>
#include <optional>
#include <utility>
#include <vector>

#include "bars/links/link_painter.h"
#include "bars/row/bar_geometry.h"
#include "chartpane/shown_rows.h"

class CLinkBars;
struct ChartSettings;

struct ArrangedLink {
    const CLinkBars* link;
    DrawnLink drawn;
};

// It lives for one painting.
class CLinkArranger {
public:
    // The area is that of the rows that scroll.
    CLinkArranger(IChartHost& host, const ChartSettings& settings, const CBarGeometry& places, const CShownRows& rows,
                  const RECT& area)
        : m_host(host), m_settings(settings), m_places(places), m_rows(rows), m_area(area) {}

    std::vector<ArrangedLink> Arrange();  // in the order of their keys

private:
    struct Way {
        CLinkBars* link;
        LinkLook look;
        RECT startRow, endRow;
        LinkEnd start, end;
    };

    std::vector<CLinkBars*> LinksInView();
    std::vector<CLinkBars*> LinksAcrossPart();
    CKeysByHeight LinksOnSheet();
    std::optional<LinkLook> VisibleLook(const CLinkBars& link) const;
    bool IsInTime(const CLinkBars& link) const;
    std::optional<RECT> RowOf(const CItemBar& bar);
    std::optional<LinkEnd> EndAt(const CItemBar& bar, const RECT& row, long position) const;
    void SpreadEnds(std::vector<Way>& ways) const;

    IChartHost& m_host;
    const ChartSettings& m_settings;
    const CBarGeometry& m_places;
    const CShownRows& m_rows;
    const RECT m_area;
    std::map<const CWindowListItem*, std::optional<RECT>> m_rowsOfItems;  // those that were asked for
};
