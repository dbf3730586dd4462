// The bars in the rows of the chart.
#pragma once

#include <unordered_map>
#include <vector>

#include "bars/row/row_painter.h"
#include "chartpane/chart_room.h"
#include "chartpane/drawn_bar.h"
#include "chartpane/pulled_bar.h"
#include "chartpane/shown_rows.h"

class CBarTypesOfPane;
class CCurrentLoads;
class CShownLinks;
class CRowGrounds;
struct ChartSettings;

// The item's own, and with `withHidden` those of the children that it hides, which its row then shows.
std::vector<CItemBars*> BarsInRow(const CWindowListItem& item, bool withHidden);
const CWindowListItem& ItemShowing(const CWindowListItem& item, bool withHidden);  // whose row has the item's bars

class CRowBars final : private IBarRowHost {
public:
    CRowBars(IChartHost& host, const CBarTypesOfPane& types, const ChartSettings& settings, const CShownLinks& links,
             CCurrentLoads& loads)
        : m_host(host), m_types(types), m_settings(settings), m_links(links), m_loads(loads) {}

    RowNeed TakeNeedOf(const CWindowListItem& item);
    // Gives bars that overlap their places, before anything is painted. True when rows need another height for them:
    // all rows are laid out, and arranged again.
    bool Arrange(const CShownRows& rows, const RECT& body, const ScaleLayout& scale,
                 const std::optional<PulledBar>& pulled);
    ArrangedRow ArrangeOnPaper(const RowSpan& row, const RECT& body, const ScaleLayout& scale);
    // The context has the chart's font; the scale begins at the left edge of the body.
    void Paint(HDC dc, const RECT& body, const ScaleLayout& scale, const CShownRows& rows, const CRowGrounds& grounds);
    // One row as it is, on another scale.
    void PaintRow(HDC dc, const CWindowListItem& item, const RECT& row, const ScaleLayout& scale);

    const CDrawnBar& DrawnByHost() const { return m_drawnByHost; }

private:
    ILook& Look() override;
    const CCacheConditionals* Formats() override;
    OLE_COLOR ColourByLinks(const CItemBar& bar) override;
    OLE_COLOR ColourByHistogram(const CItemBar& bar) override;
    IDrawPartProvider* DrawPartsOf(CItemBar& bar) override;

    CItemBar* Find(const std::optional<PulledBar>& pulled);  // null for one that isn't there yet
    ArrangedRow Arrange(const RowSpan& row, const RECT& body, const ScaleLayout& scale,
                        const ArrangeSettings& settings);
    BarRowSettings SettingsOn(const ScaleLayout& scale) const;

    IChartHost& m_host;
    const CBarTypesOfPane& m_types;
    const ChartSettings& m_settings;
    const CShownLinks& m_links;
    CCurrentLoads& m_loads;
    CDrawnBar m_drawnByHost;
    std::unordered_map<HITEM, std::vector<BarCrossing>> m_crossings;  // of the rows that were arranged
};
