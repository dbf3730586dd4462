#include <algorithm>
#include <iterator>

#include "cells/cell_place.h"
#include "cells/row_cells.h"
#include "cells/row_parts.h"
#include "cells/tree_layout.h"
#include "listwindow/accessibility/list_elements.h"
#include "listwindow/input/cell_focus.h"
#include "listwindow/input/list_input.h"
#include "listwindow/input/row_selecting.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_window.h"
#include "listwindow/rows_in_view.h"
#include "listwindow/window_look.h"
#include "model/band_rows.h"
#include "model/editor/password.h"
#include "model/list_model.h"

namespace {

RECT RoomOf(const ColumnArea& columns, const CRowGeometry& rows) {
    return {columns.rect.left, rows.Area().top, columns.rect.right, rows.Area().bottom};
}

// What is seen of the row, and of its expand button.
struct SeenRow {
    RECT row = {};
    RECT expandButton = {};
};

SeenRow FindSeenRow(CWindowList& list, const CWindowListItem& item) {
    const std::optional<CRowGeometry> rows = FindRowsWith(list.Layout(), item);
    if (!rows) return {};
    SeenRow seen;
    const RowSpan& span = *rows->Of(item);
    const RECT row = {rows->Area().left, span.top, rows->Area().right, span.Bottom()};
    IntersectRect(&seen.row, &row, &rows->Area());
    const ColumnAreas& columns = list.Layout().Columns();
    for (const ColumnArea* part : {&columns.locked, &columns.scrolled}) {
        const RECT button = GetExpandButtonRect(list.Look(), *rows, *part, item), room = RoomOf(*part, *rows);
        if (IntersectRect(&seen.expandButton, &button, &room)) break;
    }
    return seen;
}

// As they are read: merged ones as one, each piece of a split one, and those that a cell shows in place of its own.
std::vector<CWindowListCell*> CellsOf(CWindowList& list, CWindowListItem& item) {
    return CellsAsRead({list.Look(), item}, item, list.Look().settings.rightToLeft ? Side::Right : Side::Left);
}

std::vector<CElement::Ptr> CaptionsOf(CWindowList& list, const CWindowListItem& item) {
    std::vector<CElement::Ptr> captions;
    const std::optional<CRowGeometry> rows = FindRowsWith(list.Layout(), item);
    if (!rows) return captions;
    CTreeLayout tree(list.Look());
    const ColumnAreas& columns = list.Layout().Columns();
    for (const ColumnArea* area : {&columns.locked, &columns.scrolled}) {
        for (const RowCell& cell : GetRowCells(list.Look(), *rows->Of(item), *area)) {
            if (cell.format.empty()) continue;
            std::ranges::move(MakeCaptionElements(PlaceFormatOf(tree, item, cell), RoomOf(*area, *rows)),
                              std::back_inserter(captions));
        }
    }
    return captions;
}

class CRowElement final : public CElement {
public:
    CRowElement(CWindowList& list, CWindowListItem& item) : m_list(list), m_item(item.GetHandle()) {}

    ElementState State() override {
        const CWindowListItem& item = *Item();
        ElementState now = {.role = ROLE_SYSTEM_OUTLINEITEM, .rect = FindSeenRow(m_list, item).row};
        if (item.IsSelectable()) now.state |= STATE_SYSTEM_SELECTABLE | STATE_SYSTEM_FOCUSABLE;
        if (m_list.Look().IsSelected(item)) now.state |= STATE_SYSTEM_SELECTED;
        if (m_list.Look().FocusItem() == &item && HasKeys(m_list)) now.state |= STATE_SYSTEM_FOCUSED;
        if (!item.enabled) now.state |= STATE_SYSTEM_UNAVAILABLE;
        if (item.height <= 0) now.state |= STATE_SYSTEM_INVISIBLE;
        if (HasChildrenToShow(item)) {
            now.state |= item.IsExpanded() ? STATE_SYSTEM_EXPANDED : STATE_SYSTEM_COLLAPSED;
            now.action = item.IsExpanded() ? L"Collapse" : L"Expand";
        }
        return now;
    }

    // What its cell in the tree says, or the first one with a text where that only shows a picture.
    std::wstring Name() override {
        const std::vector<CWindowListCell*> cells = CellsOf(m_list, *Item());
        if (cells.empty()) return {};
        const long treeColumn = m_list.Model().items.settings.treeColumn;
        const auto inTree = std::ranges::find(cells, treeColumn, &CWindowListCell::GetColumnIndex);
        std::wstring name = GetSeenText(inTree == cells.end() ? *cells.front() : **inTree);
        for (auto cell = cells.begin(); name.empty() && cell != cells.end(); ++cell) name = GetSeenText(**cell);
        return name;
    }

    std::wstring Value() override {
        long depth = 0;
        const CWindowListItems& items = m_list.Model().items;
        for (const CWindowListItem* at = items.GetParent(*Item()); at; at = items.GetParent(*at)) depth++;
        return std::to_wstring(depth);
    }

    // Whoever goes through the rows asks it of each: the cells needn't be found for that.
    bool HasParts() override { return m_list.Model().columns.NextVisible(nullptr) || HasChildrenToShow(*Item()); }

    long FocusedPart() override { return PlaceOf(CCellFocus(m_list).Get()); }
    long PlaceOf(long handle) override { return PlaceOf(m_list.Model().items.FindCell(handle)); }

    bool Select(long flags) override { return SelectRow(m_list, *Item(), flags); }

    // As the arrow keys do, which needs no button that is seen.
    bool Press() override {
        CWindowListItem& item = *Item();
        return HasChildrenToShow(item) && m_list.Input().Editor().Finish() && !IsGone() &&
               m_list.Model().items.Expand(item, !item.IsExpanded());
    }

protected:
    bool IsThere() override { return Item(); }
    void ComeIntoView() override {
        if (!m_list.Model().items.Locked().IsLocked(*Item())) m_list.EnsureVisible(*Item());
    }

    std::vector<Ptr> Parts() override {
        CWindowListItem& item = *Item();
        std::vector<Ptr> parts;
        if (HasChildrenToShow(item)) {
            parts.push_back(MakeElement(item.IsExpanded() ? L"Collapse" : L"Expand", [&list = m_list, item = m_item] {
                const CWindowListItem* row = list.Model().items.FindItem(item);
                if (!row) return ElementState();
                return ElementState{ROLE_SYSTEM_OUTLINEBUTTON, 0, FindSeenRow(list, *row).expandButton, L"Press"};
            }));
        }
        for (CWindowListCell* cell : CellsOf(m_list, item)) parts.push_back(MakeCellElement(m_list, *cell));
        std::ranges::move(CaptionsOf(m_list, item), std::back_inserter(parts));
        return parts;
    }

private:
    CWindowListItem* Item() const { return m_list.Model().items.FindItem(m_item); }
    long PlaceOf(const CWindowListCell* cell) {
        if (!cell || &cell->GetItem() != Item()) return -1;
        const std::vector<CWindowListCell*> cells = CellsOf(m_list, *Item());
        const auto at = std::ranges::find(cells, cell);
        return at == cells.end() ? -1 : static_cast<long>(at - cells.begin()) + HasChildrenToShow(*Item());
    }

    CWindowList& m_list;
    HITEM m_item;
};

// All rows in their order, also those that are scrolled out: each is made when it is asked for.
class CRowsElement final : public CElement {
public:
    CRowsElement(CWindowList& list, RowBand band) : m_list(list), m_band(band) {}

    ElementState State() override {
        const long several = Items().Selection().GetSingleSel() ? 0 : STATE_SYSTEM_MULTISELECTABLE;
        return {ROLE_SYSTEM_OUTLINE, several, m_list.Layout().Rows(m_band).Area()};
    }
    std::wstring Name() override {
        return m_band == RowBand::Top ? L"Top" : m_band == RowBand::Bottom ? L"Bottom" : L"Items";
    }

    long Count() override { return Rows().Count(); }
    long PartAt(POINT point) override {
        const CRowGeometry rows = m_list.Layout().Rows(m_band);
        const RowSpan* row = PtInRect(&rows.Area(), point) ? rows.At(point.y) : nullptr;
        return row ? Rows().PlaceOf(*row->item) : -1;
    }
    std::vector<long> SelectedParts() override {
        std::vector<long> selected;
        for (const CWindowListItem* item : Items().Selection().Items()) {
            if (const long index = Rows().PlaceOf(*item); index >= 0) selected.push_back(index);
        }
        std::ranges::sort(selected);
        return selected;
    }
    long FocusedPart() override {
        const CWindowListItem* item = Items().Focus().GetItem();
        return item ? Rows().PlaceOf(*item) : -1;
    }
    long PlaceOf(long handle) override {
        const CWindowListCell* cell = Items().FindCell(handle);
        const CWindowListItem* item = cell ? &cell->GetItem() : Items().FindItem(handle);
        return item ? Rows().PlaceOf(*item) : -1;
    }

protected:
    Ptr MakePart(long index) override {
        CWindowListItem* item = Rows().At(index);
        return item ? std::make_shared<CRowElement>(m_list, *item) : nullptr;
    }

private:
    CWindowListItems& Items() const { return m_list.Model().items; }
    CBandRows Rows() const { return {Items(), m_band}; }

    CWindowList& m_list;
    RowBand m_band;
};

std::optional<SelectionStep> StepOf(long flags, bool isSelected, bool isSingleSel) {
    if (flags & SELFLAG_TAKESELECTION) return SelectionStep::Only;
    if (flags & SELFLAG_EXTENDSELECTION) return isSingleSel ? SelectionStep::Only : SelectionStep::Range;
    if (flags & SELFLAG_ADDSELECTION && !isSelected) return isSingleSel ? SelectionStep::Only : SelectionStep::Toggle;
    if (flags & SELFLAG_REMOVESELECTION && isSelected) return SelectionStep::Toggle;
    return flags ? std::optional(SelectionStep::Focus) : std::nullopt;
}

}  // namespace

bool SelectRow(CWindowList& list, CWindowListItem& item, long flags) {
    CWindowListItems& items = list.Model().items;
    const CWindowListSelection& selection = items.Selection();
    const auto step = StepOf(flags, selection.IsSelected(item), selection.GetSingleSel());
    const CWindowWatch window(list);
    const HITEM handle = item.GetHandle();
    const auto isThere = [&] { return !window.IsGone() && items.FindItem(handle); };
    if (!step || !item.IsSelectable() || !list.Input().Editor().Finish() || !isThere()) return false;
    if (!items.Locked().IsLocked(item)) list.EnsureVisible(item);
    if (!isThere()) return false;
    SelectRow(items, item, *step);
    return true;
}

CElement::Ptr MakeRowsElement(CWindowList& list, RowBand band) { return std::make_shared<CRowsElement>(list, band); }
