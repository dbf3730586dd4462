#include <algorithm>
#include <cmath>

#include "appearance/caption/plain_text.h"
#include "bars/chart_model.h"
#include "bars/row/bar_captions.h"
#include "bars/row/bar_geometry.h"
#include "bars/selection/chart_selection.h"
#include "chartpane/accessibility/chart_elements.h"
#include "chartpane/bar_types_of_pane.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_hits.h"
#include "chartpane/chart_settings.h"
#include "chartpane/row_bars.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "model/band_rows.h"
#include "model/editor/password.h"
#include "model/list_model.h"

namespace {

CWindowListItems& ItemsOf(CWindowPane& chart) { return chart.Host().Model().items; }

std::wstring CaptionOf(const CWindowListItem& item) {
    CWindowListCell* cell = item.GetCell(item.GetItems().settings.treeColumn);
    return cell ? GetSeenText(*cell) : L"";
}

// Where the row stands in the chart; empty when it isn't in view.
RECT RowRect(CWindowPane& chart, const CWindowListItem& item) {
    const RECT body = chart.Areas().body;
    const CShownRows rows(chart.Host());
    const RowSpan* row = rows.Of(item);
    return row ? RECT{body.left, row->top, body.right, row->top + row->height} : RECT{};
}

// It names its bar by the item and the key; the row may be that of an item that hides the bar's own.
class CBarElement final : public CElement {
public:
    CBarElement(CWindowPane& chart, const CWindowListItem& row, const CItemBar& bar)
        : m_chart(chart), m_row(row.GetHandle()), m_item(bar.GetItem().GetHandle()), m_key(bar.GetKey()) {}

    ElementState State() override {
        CItemBar& bar = *Bar();
        ElementState state = {.role = ROLE_SYSTEM_GRAPHIC, .action = L"Press"};
        const CChartSelection& selection = m_chart.Model().selection;
        if (selection.AllowsBars() && bar.IsSelectable()) state.state |= STATE_SYSTEM_SELECTABLE;
        if (selection.IsSelected(&bar)) state.state |= STATE_SYSTEM_SELECTED;
        if (!bar.IsVisible()) state.state |= STATE_SYSTEM_INVISIBLE;
        const CWindowListItem* item = ItemsOf(m_chart).FindItem(m_row);
        const RECT row = item ? RowRect(m_chart, *item) : RECT();
        if (IsRectEmpty(&row)) return state;
        const RECT body = m_chart.Areas().body;
        const RECT shown = CBarGeometry(m_chart.time.scale.Layout(), *m_chart.barTypes).RectOf(bar, row);
        IntersectRect(&state.rect, &shown, &body);
        return state;
    }

    // "Ines, Draw the plans, 3/5/2026 - 3/25/2026"
    std::wstring Name() override {
        CItemBar& bar = *Bar();
        const BarDates dates = bar.GetDates();
        std::wstring name = PlainTextOf(EvaluateForBar(bar.Values().GetText(ovBarCaption), bar));
        if (!name.empty()) name += L", ";
        if (const std::wstring item = CaptionOf(bar.GetItem()); !item.empty()) name += item + L", ";
        return name + DatesAsRead(dates.start, dates.end);
    }

    std::wstring Value() override {  // how much of it is done
        const double percent = Bar()->GetPercent();
        return percent > 0 ? std::to_wstring(std::lround(100 * percent)) + L"%" : L"";
    }

    bool Select(long flags) override {
        CItemBar& bar = *Bar();
        CChartSelection& selection = m_chart.Model().selection;
        if (!selection.AllowsBars() || !bar.IsSelectable() || !(flags & ~SELFLAG_TAKEFOCUS)) return false;
        const CChange once(selection.Changes());
        if (flags & SELFLAG_TAKESELECTION) selection.Clear();
        selection.Select(&bar, !(flags & SELFLAG_REMOVESELECTION));
        return true;
    }

protected:
    bool IsThere() override { return Bar(); }
    void ComeIntoView() override {
        const CItemBar& bar = *Bar();
        const DATE start = bar.GetDates().start;
        if (CWindowListItem* row = ItemsOf(m_chart).FindItem(m_row)) m_chart.Host().ShowItem(*row);
        const RECT rect = IsGone() ? RECT() : State().rect;
        if (!IsGone() && IsRectEmpty(&rect)) m_chart.time.ScrollTo(start, CTimeAxis::Place::Left);
    }

private:
    CItemBar* Bar() const {
        const CWindowListItem* item = ItemsOf(m_chart).FindItem(m_item);
        CItemBars* bars = item ? CChartBars::FindBars(*item) : nullptr;
        return bars ? bars->FindBar(m_key) : nullptr;
    }

    CWindowPane& m_chart;
    HITEM m_row, m_item;
    std::wstring m_key;
};

class CBarRowElement final : public CElement {
public:
    CBarRowElement(CWindowPane& chart, const CWindowListItem& item) : m_chart(chart), m_item(item.GetHandle()) {}

    ElementState State() override {
        const CWindowListItem& item = *Item();
        ElementState state = {.role = ROLE_SYSTEM_ROW};
        const RECT row = RowRect(m_chart, item), body = m_chart.Areas().body;
        IntersectRect(&state.rect, &row, &body);
        if (m_chart.Host().Model().items.Selection().IsSelected(item)) state.state |= STATE_SYSTEM_SELECTED;
        if (item.height <= 0) state.state |= STATE_SYSTEM_INVISIBLE;
        return state;
    }
    std::wstring Name() override { return CaptionOf(*Item()); }

    // The bar that the mouse would take.
    long PartAt(POINT point) override {
        const std::vector<CItemBar*> here = CChartHits(m_chart).BarsAt(point);
        const std::vector<CItemBar*> bars = Bars();
        const auto at = here.empty() ? bars.end() : std::ranges::find(bars, here.front());
        return at != bars.end() ? static_cast<long>(at - bars.begin()) : CElement::PartAt(point);
    }

protected:
    bool IsThere() override { return Item(); }
    std::vector<Ptr> Parts() override {
        std::vector<Ptr> parts;
        for (const CItemBar* bar : Bars()) parts.push_back(std::make_shared<CBarElement>(m_chart, *Item(), *bar));
        return parts;
    }

private:
    CWindowListItem* Item() const { return ItemsOf(m_chart).FindItem(m_item); }
    std::vector<CItemBar*> Bars() const {
        std::vector<CItemBar*> found;
        for (CItemBars* bars : BarsInRow(*Item(), m_chart.settings.showCollapsedBars)) {
            for (CItemBar& bar : bars->All()) found.push_back(&bar);
        }
        return found;
    }

    CWindowPane& m_chart;
    HITEM m_item;
};

// The rows of the list, also those that are scrolled out.
class CBarRowsElement final : public CElement {
public:
    CBarRowsElement(CWindowPane& chart, RowBand band) : m_chart(chart), m_band(band) {}

    ElementState State() override { return {ROLE_SYSTEM_TABLE, 0, m_chart.Host().Rows(m_band).Area()}; }
    std::wstring Name() override {
        return m_band == RowBand::Top ? L"Top" : m_band == RowBand::Bottom ? L"Bottom" : L"Bars";
    }

    long Count() override { return Rows().Count(); }
    long PartAt(POINT point) override {
        const CWindowListItem* item = CChartHits(m_chart).RowAt(point).item;
        return item ? Rows().PlaceOf(*item) : -1;
    }

protected:
    Ptr MakePart(long index) override {
        const CWindowListItem* item = Rows().At(index);
        return item ? std::make_shared<CBarRowElement>(m_chart, *item) : nullptr;
    }

private:
    CBandRows Rows() const { return {ItemsOf(m_chart), m_band}; }

    CWindowPane& m_chart;
    RowBand m_band;
};

}  // namespace

CElement::Ptr MakeBarRowsElement(CWindowPane& chart, RowBand band) {
    return std::make_shared<CBarRowsElement>(chart, band);
}
