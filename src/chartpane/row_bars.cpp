/*
 * Finds the bars that a row shows, gives overlapping ones their places, and paints them. Arranging
 * comes first: it works on the item's own bars and keeps their crossings in m_crossings by item
 * handle, where Paint looks them up. For painting, this object is also the host handed to
 * PaintBarRow, and answers with look, formats and colours from links and loads. With collapsed
 * bars shown, a row also paints the bars of its hidden children.
 */
#include "chartpane/row_bars.h"

#include "appearance/look.h"
#include "bars/chart_model.h"
#include "bars/row/covered_bars.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/chart_settings.h"
#include "chartpane/histogram/current_loads.h"
#include "chartpane/row_grounds.h"
#include "chartpane/shown_links.h"
#include "model/list_model.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/gdi.h"

ILook& CRowBars::Look() { return m_host.Look(); }
const CCacheConditionals* CRowBars::Formats() { return &m_host.Model().formats; }
OLE_COLOR CRowBars::ColourByLinks(const CItemBar& bar) {
    // A 0 says that no link colours the bar; any other colour wins over the scheduler's.
    const OLE_COLOR related = m_links.ColourOf(bar);
    return related ? related : m_host.ChartModel().scheduler.ColourOf(bar);
}
OLE_COLOR CRowBars::ColourByHistogram(const CItemBar& bar) { return m_loads.ColourOf(bar); }
IDrawPartProvider* CRowBars::DrawPartsOf(CItemBar& bar) {
    bar.GetBars().showsCells = true;  // for all that is known
    return &m_drawnByHost.Begin(bar, m_host.Notifications());
}

// An empty set of bars counts as none, so callers test for null alone.
static CItemBars* BarsOf(const CWindowListItem& item) {
    CItemBars* bars = CChartBars::FindBars(item);
    return bars && bars->GetCount() ? bars : nullptr;
}

std::vector<CItemBars*> BarsInRow(const CWindowListItem& item, bool withHidden) {
    std::vector<CItemBars*> found;
    if (CItemBars* bars = BarsOf(item)) found.push_back(bars);
    // The children of an expanded item have rows of their own. Those of a collapsed one are added,
    // but not their own children.
    if (!withHidden || item.IsExpanded()) return found;
    const CItemFilter& filter = item.GetItems().Filter();
    for (const CWindowListItem* child : item.Children()) {
        if (CItemBars* bars = BarsOf(*child); bars && !filter.Hides(*child)) found.push_back(bars);
    }
    return found;
}

const CWindowListItem& ItemShowing(const CWindowListItem& item, bool withHidden) {
    const CWindowListItem* parent = item.GetItems().GetParent(item);
    if (!withHidden || !parent || parent->IsExpanded()) return item;
    // BarsInRow leaves filtered children out of the parent's row, so the answer for them has to be
    // the item itself.
    const bool isFilteredOut = !parent->Children().Contains(item) || item.GetItems().Filter().Hides(item);
    return isFilteredOut ? item : *parent;
}

static RECT RectOf(const RowSpan& row, const RECT& body) {
    return {body.left, row.top, body.right, row.top + row.height};
}

RowNeed CRowBars::TakeNeedOf(const CWindowListItem& item) {
    CItemBars* bars = CChartBars::FindBars(item);
    if (!bars) return {};
    // Asking uses up needsNewHeight: a second call says false until something sets it again.
    return {bars->neededHeight, std::exchange(bars->needsNewHeight, false), bars->ownHeight};
}

CItemBar* CRowBars::Find(const std::optional<PulledBar>& pulled) {
    const CWindowListItem* item = pulled && pulled->key ? m_host.Model().items.FindItem(pulled->item) : nullptr;
    return item ? CChartBars::FindBar(*item, *pulled->key) : nullptr;
}

ArrangedRow CRowBars::Arrange(const RowSpan& row, const RECT& body, const ScaleLayout& scale,
                              const ArrangeSettings& settings) {
    CItemBars* bars = BarsOf(*row.item);
    if (!bars) return {};
    ArrangedRow arranged = ArrangeRow(*bars, RectOf(row, body), CBarGeometry(scale, *m_types), Look(), settings);
    // The crossings move into the map, so the returned row no longer has them. A row without
    // crossings adds no entry.
    if (!arranged.crossings.empty()) m_crossings[row.item->GetHandle()] = std::move(arranged.crossings);
    return arranged;
}

bool CRowBars::Arrange(const CShownRows& rows, const RECT& body, const ScaleLayout& scale,
                       const std::optional<PulledBar>& pulled) {
    // The spans hold plain pointers to items, which must outlive the pass even if one is deleted
    // meanwhile.
    PROTECTDELETEDOBJECT protect;
    const ArrangeSettings settings = {.operated = Find(pulled)};
    bool hasNewHeights = false;
    // Otherwise a row that has no crossings any more would be painted with its former ones.
    m_crossings.clear();
    // With |= each row is arranged, even after an earlier one has asked for a new height; || would
    // skip the rest.
    rows.ForEach(
        [&](const RowSpan& row, const RECT&) { hasNewHeights |= Arrange(row, body, scale, settings).hasNewHeight; });
    return hasNewHeights;
}

ArrangedRow CRowBars::ArrangeOnPaper(const RowSpan& row, const RECT& body, const ScaleLayout& scale) {
    return Arrange(row, body, scale, {.keepsHeight = true, .isForPaper = true});
}

BarRowSettings CRowBars::SettingsOn(const ScaleLayout& scale) const {
    return {.backColour = m_settings.backColor,
            .selectedColour = m_settings.selBarColor,
            .unitWidth = scale.HasUnits() ? scale.Base()->narrowest : 0};
}

void CRowBars::PaintRow(HDC dc, const CWindowListItem& item, const RECT& row, const ScaleLayout& scale) {
    const CBarGeometry places(scale, *m_types);
    for (CItemBars* bars : BarsInRow(item, m_settings.showCollapsedBars)) {
        // No crossings are passed: the stored ones were worked out on the scale of the last
        // arranging, and this is another.
        PaintBarRow(dc, *bars, row, {}, places, *this, SettingsOn(scale));
    }
}

void CRowBars::Paint(HDC dc, const RECT& body, const ScaleLayout& scale, const CShownRows& rows,
                     const CRowGrounds& grounds) {
    const CBarGeometry places(scale, *m_types);
    BarRowSettings settings = SettingsOn(scale);
    // What counts is whether selection shows, not whether this is paper: a sheet with
    // showsSelection is painted as on the screen.
    settings.isForPaper = !rows.ShowsSelection();
    const COLORREF colour = GetTextColor(dc);
    rows.ForEach([&](const RowSpan& row, const RECT& area) {
        std::vector<CItemBars*> barsInRow = BarsInRow(*row.item, m_settings.showCollapsedBars);
        if (barsInRow.empty()) return;
        const RECT rect = RectOf(row, body);
        // For a set of two or more bars the function gives null, so just a single bar is named to
        // the check.
        LeaveOutCovered(barsInRow, {places, rect, *this},
                        [](CItemBars* bars) { return bars->GetCount() == 1 ? bars->GetFirst() : nullptr; });
        // A row that is scrolled halfway out of its area would otherwise paint over the locked
        // rows.
        const CIntersectClipRect inArea(dc, {body.left, area.top, body.right, area.bottom});
        const bool isSelected = grounds.ShowsSelection(*row.item, m_settings.selForeColor);
        SetTextColor(dc, isSelected ? ColourValue(*m_settings.selForeColor) : colour);
        const CItemBars* own = BarsOf(*row.item);
        const auto crossings = m_crossings.find(row.item->GetHandle());
        for (CItemBars* bars : barsInRow) {
            // Only the item's own bars were arranged, so crossings never go to the children's bars
            // in the same row.
            const bool hasCrossings = bars == own && crossings != m_crossings.end();
            PaintBarRow(dc, *bars, rect, hasCrossings ? crossings->second : std::vector<BarCrossing>(), places, *this,
                        settings);
        }
    });
    SetTextColor(dc, colour);
}
