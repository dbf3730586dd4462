// What the rows of the chart have behind their bars and between each other: colours and lines, in step with the list.
#pragma once

#include <vector>

#include "chartpane/row_colours.h"
#include "chartpane/shown_rows.h"

struct ChartSettings;

class CRowGrounds {
public:
    CRowGrounds(IChartHost& host, const ChartSurroundings& list, const ChartSettings& settings,
                const CRowColours& colours, const CShownRows& rows, const RECT& body)
        : m_host(host), m_list(list), m_settings(settings), m_colours(colours), m_rows(rows), m_body(body) {}

    void PaintColours(HDC dc) const;
    // Where the list has lines, these go on with them.
    void PaintLines(HDC dc, GridLinesStyleEnum style) const;

    bool ShowsSelection(const CWindowListItem& item, const std::optional<OLE_COLOR>& colour) const;

private:
    // That of every second row or of this one, and that of selected ones over it.
    std::vector<OLE_COLOR> ColoursOf(const CWindowListItem& item) const;
    long PitchBelow() const;  // of the rows that would follow the last one
    void PaintBelow(HDC dc) const;

    IChartHost& m_host;
    const ChartSurroundings& m_list;
    const ChartSettings& m_settings;
    const CRowColours& m_colours;
    const CShownRows& m_rows;
    const RECT& m_body;
};
