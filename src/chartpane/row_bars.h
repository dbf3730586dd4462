// The bars in the rows of the chart.
#pragma once

#include "bars/row/row_painter.h"
#include "chartpane/chart_room.h"
#include "chartpane/pulled_bar.h"
#include "chartpane/shown_rows.h"

class CBarTypesOfPane;
class CShownLinks;
class CRowGrounds;
struct ChartSettings;

// The item's own, and with `withHidden` those of the children that it hides, which its row then shows.
std::vector<CItemBars*> BarsInRow(const CWindowListItem& item, bool withHidden);

class CRowBars final : private IBarRowHost {
public:
    CRowBars(IChartHost& host, const CBarTypesOfPane& types, const ChartSettings& settings, const CShownLinks& links)
        : m_host(host), m_types(types), m_settings(settings), m_links(links) {}

    RowNeed TakeNeedOf(const CWindowListItem& item);
    // Before anything is painted: rows that overlapping bars need higher have that height afterwards.
    void Arrange(const RECT& body, const ScaleLayout& scale, const std::optional<PulledBar>& pulled);
    // The context has the chart's font; the scale begins at the left edge of the body.
    void Paint(HDC dc, const RECT& body, const ScaleLayout& scale, const CShownRows& rows, const CRowGrounds& grounds,
               const std::optional<PulledBar>& pulled);
    // One row as it is, on another scale.
    void PaintRow(HDC dc, const CWindowListItem& item, const RECT& row, const ScaleLayout& scale);

private:
    ILook& Look() override;
    const CCacheConditionals* Formats() override;
    OLE_COLOR ColourByLinks(const CItemBar& bar) override;
    IDrawPartProvider* DrawPartsOf(CItemBar& bar) override;

    CItemBar* Find(const std::optional<PulledBar>& pulled);  // null for one that isn't there yet
    void LayOutRows();
    BarRowSettings SettingsOn(const ScaleLayout& scale) const;

    IChartHost& m_host;
    const CBarTypesOfPane& m_types;
    const ChartSettings& m_settings;
    const CShownLinks& m_links;
};
