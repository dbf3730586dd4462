#include <algorithm>

#include "appearance/caption/plain_text.h"
#include "bars/chart_model.h"
#include "bars/selection/chart_selection.h"
#include "cells/format_levels/format_levels.h"
#include "chartpane/accessibility/chart_elements.h"
#include "chartpane/accessibility/chart_tree.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_hits.h"
#include "chartpane/chart_settings.h"
#include "chartpane/columns/chart_columns.h"
#include "chartpane/notes/note_anchor.h"
#include "chartpane/notes/shown_notes.h"
#include "chartpane/row_bars.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "model/band_rows.h"
#include "model/editor/password.h"
#include "model/list_model.h"
#include "platform/accessibility/announce.h"
#include "platform/one_line.h"
#include "timescale/labels/date_caption.h"

namespace {

std::vector<CItemBar*> BarsByDates(const CWindowPane& chart, const CWindowListItem& item) {
    std::vector<CItemBar*> found;
    for (CItemBars* bars : BarsInRow(item, chart.settings.showCollapsedBars)) {
        for (CItemBar& bar : bars->All()) found.push_back(&bar);
    }
    std::ranges::stable_sort(found, {}, [](const CItemBar* bar) { return bar->GetDates().start; });
    return found;
}

// Its bars by their dates, the notes on them, and the cells that the chart shows over both.
class CBarRowElement final : public CElement {
public:
    CBarRowElement(CWindowPane& chart, const CWindowListItem& item) : m_chart(chart), m_item(item.GetHandle()) {}

    ElementState State() override {
        const CWindowListItem& item = *Item();
        ElementState state = {.role = ROLE_SYSTEM_ROW};
        const RECT row = RectOfRow(m_chart, item), body = m_chart.Areas().body;
        IntersectRect(&state.rect, &row, &body);
        if (m_chart.Host().Model().items.Selection().IsSelected(item)) state.state |= STATE_SYSTEM_SELECTED;
        if (item.height <= 0) state.state |= STATE_SYSTEM_INVISIBLE;
        return state;
    }
    std::wstring Name() override { return NameOfItem(*Item()); }

    // What lies above the bars, or the bar that the mouse would take.
    long PartAt(POINT point) override {
        if (const long above = PartAboveBarsAt(point); above >= 0) return above;
        const std::vector<CItemBar*> here = CChartHits(m_chart).BarsAt(point);
        const std::vector<CItemBar*> bars = Bars();
        const auto at = here.empty() ? bars.end() : std::ranges::find(bars, here.front());
        return at != bars.end() ? static_cast<long>(at - bars.begin()) : CElement::PartAt(point);
    }

protected:
    bool IsThere() override { return Item(); }
    std::vector<Ptr> Parts() override {
        std::vector<Ptr> parts;
        for (const CItemBar* bar : Bars()) parts.push_back(MakeBarElement(m_chart, *Item(), *bar));
        AddNotes(parts);
        AddCells(parts);
        return parts;
    }

private:
    CWindowListItem* Item() const { return m_chart.Host().Model().items.FindItem(m_item); }
    std::vector<CItemBar*> Bars() const { return BarsByDates(m_chart, *Item()); }

    long PartAboveBarsAt(POINT point) {
        const std::vector<Ptr> parts = Parts();
        for (size_t part = Bars().size(); part < parts.size(); part++) {
            const RECT rect = parts[part]->State().rect;
            if (PtInRect(&rect, point)) return static_cast<long>(part);
        }
        return -1;
    }

    void AddNotes(std::vector<Ptr>& parts) const {
        const CNotes& notes = m_chart.Model().notes;
        if (!notes.areShown) return;
        CViewTimeScaleLevels& scale = m_chart.time.scale;
        for (const CNote* note : notes.NotesOf(*Item())) {
            const DATE date = AnchorDateOf(*note, scale.Layout());
            for (const size_t part : {ovNoteStart, ovNoteEnd}) {
                const NotePart& look = note->settings.parts[part];
                const std::wstring text = SpokenTextOf(FillDateTags(look.text, date, scale.calendar));
                if (!note->settings.isVisible || !look.isVisible || text.empty()) continue;
                parts.push_back(MakeElement(text, [&chart = m_chart, key = note->GetKey(), part] {
                    return ElementState{ROLE_SYSTEM_STATICTEXT, 0, chart.Notes().PlaceOf(key, part)};
                }));
            }
        }
    }

    void AddCells(std::vector<Ptr>& parts) const {
        const HITEM handle = m_item;
        const auto level = m_chart.Host().Look().FormatLevels().Parse(m_chart.settings.columns.format);
        if (!level) return;
        for (const long column : FieldsOf(*level)) {
            const CWindowListItem* item = Item();
            CWindowListCell* cell = item ? item->GetCell(column) : nullptr;
            const std::wstring text = cell ? GetSeenText(*cell) : L"";
            if (text.empty()) continue;
            parts.push_back(MakeElement(text, [&chart = m_chart, handle] {
                ElementState state = {.role = ROLE_SYSTEM_CELL};
                const RECT body = chart.Areas().body;
                const CShownRows rows(chart.Host());
                const CWindowListItem* item = chart.Host().Model().items.FindItem(handle);
                if (const RowSpan* row = item ? rows.Of(*item) : nullptr) {
                    const RECT cells = CChartColumns(chart.Host().Look(), chart.settings.columns).RectIn(*row, body);
                    IntersectRect(&state.rect, &cells, &body);
                }
                return state;
            }));
        }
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
        if (const long noted = RowOfNoteAt(point); noted >= 0) return noted;
        const CWindowListItem* item = CChartHits(m_chart).RowAt(point).item;
        return item ? Rows().PlaceOf(*item) : -1;
    }
    long PlaceOf(long handle) override {
        const CWindowListItem* item = m_chart.Host().Model().items.FindItem(handle);
        return item ? Rows().PlaceOf(*item) : -1;
    }

protected:
    Ptr MakePart(long index) override {
        const CWindowListItem* item = Rows().At(index);
        return item ? std::make_shared<CBarRowElement>(m_chart, *item) : nullptr;
    }

private:
    // It may hang over other rows than its own. One without a text isn't read.
    long RowOfNoteAt(POINT point) {
        const auto hit = m_chart.Notes().PartAt(point);
        const CNote* note = hit ? m_chart.Model().notes.FindNote(hit->note->key) : nullptr;
        const long place = note ? Rows().PlaceOf(note->GetItem()) : -1;
        const Ptr row = Part(place);
        return row && row->PartAt(point) >= 0 ? place : -1;
    }

    CBandRows Rows() const { return {m_chart.Host().Model().items, m_band}; }

    CWindowPane& m_chart;
    RowBand m_band;
};

}  // namespace

std::wstring NameOfItem(const CWindowListItem& item) {
    CWindowListCell* cell = item.GetCell(item.GetItems().settings.treeColumn);
    return cell ? InOneLine(GetSeenText(*cell)) : L"";
}

RECT RectOfRow(CWindowPane& chart, const CWindowListItem& item) {
    const RECT body = chart.Areas().body;
    const CShownRows rows(chart.Host());
    const RowSpan* row = rows.Of(item);
    return row ? RECT{body.left, row->top, body.right, row->top + row->height} : RECT{};
}

void AnnounceSelection(CWindowPane& chart) {
    const CItemBar* bar = chart.Model().selection.GetOnlyBar();
    if (!bar) return Announce(chart.GetWindow(), EVENT_OBJECT_SELECTIONWITHIN);
    if (!IsHeard(chart.GetWindow(), EVENT_OBJECT_SELECTION)) return;
    const CWindowListItem& item = bar->GetItem();
    const std::vector<CItemBar*> bars = BarsByDates(chart, item);
    AnnouncePart(chart.GetWindow(), EVENT_OBJECT_SELECTION, std::ranges::find(bars, bar) - bars.begin(),
                 item.GetHandle());
}

CElement::Ptr MakeBarRowsElement(CWindowPane& chart, RowBand band) {
    return std::make_shared<CBarRowsElement>(chart, band);
}
