/*
 * Describes a cell, and the check box, images and links in it, to assistive technology. The
 * elements keep the cell's handle instead of a pointer and look the cell up at each question,
 * because it can vanish between two of them. Places come from FindSeenParts, which lays the cell
 * out anew and cuts each part to what is seen. The captions of format levels work differently:
 * their text and place are fixed when they are made.
 */
#include "appearance/caption/plain_text.h"
#include "cells/format_levels/placed_format.h"
#include "cells/row_selection.h"
#include "cells/shown_cell.h"
#include "listwindow/accessibility/list_elements.h"
#include "listwindow/header/hidden_columns.h"
#include "listwindow/input/cell_focus.h"
#include "listwindow/input/list_input.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/seen_cell.h"
#include "listwindow/window_look.h"
#include "model/check_states.h"
#include "model/editor/password.h"
#include "model/list_model.h"

namespace {

// A cell as it is seen now; all of it is empty while it is scrolled out.
struct SeenParts {
    RECT seen = {};
    CellLayout layout = {};
    std::vector<LinkInCell> links = {};

    // With the empty defaults this gives an empty place, so callers need no test of their own for
    // a hidden cell.
    RECT SeenOf(const RECT& part) const {
        RECT rect;
        IntersectRect(&rect, &part, &seen);
        return rect;
    }
};

// A cell that is gone and one that is scrolled out give the same empty result, before any text is
// measured.
SeenParts FindSeenParts(CWindowList& list, HCELL handle) {
    CWindowListCell* cell = list.Model().items.FindCell(handle);
    if (!cell) return {};
    const SeenCell place = FindSeenCell(list.Look(), list.Layout(), *cell);
    if (IsRectEmpty(&place.seen)) return {};
    const CListMeasure dc(list.Texts());
    CShownCell shown(list.Texts(), dc, *cell);
    // Laid out in the cell's whole room and not in its seen piece, or the parts of a half hidden
    // cell would shift.
    const CellLayout layout = shown.LayOut(place.room);
    return {place.seen, layout, shown.GetLinks(layout)};
}

// The member pointer picks the part, so that check box, icons and picture share one way to their
// place.
RECT FindSeenPart(CWindowList& list, HCELL handle, RECT CellLayout::*part) {
    const SeenParts parts = FindSeenParts(list, handle);
    return parts.SeenOf(parts.layout.*part);
}

// State 1 is checked and 2 is mixed; any other shows no mark.
long StateOfCheck(CWindowListCell& cell) {
    const long state = GetCheckState(cell);
    const long shown = state == 1 ? STATE_SYSTEM_CHECKED : state == 2 ? STATE_SYSTEM_MIXED : 0;
    return shown | (cell.IsEnabled() ? 0 : STATE_SYSTEM_UNAVAILABLE);
}

// State(), Name(), Description(), Select() and Parts() use the cell without testing for null, so
// they may be called only while IsThere() holds.
class CCellElement final : public CElement {
public:
    CCellElement(CWindowList& list, CWindowListCell& cell) : m_list(list), m_cell(cell.GetHandle()) {}

    ElementState State() override {
        const CWindowListCell& cell = *Cell();
        const CWindowListItem& item = cell.GetItem();
        ElementState now = {.role = cell.HasButton() ? ROLE_SYSTEM_PUSHBUTTON : ROLE_SYSTEM_CELL,
                            .rect = FindSeenCell(m_list.Look(), m_list.Layout(), cell).seen,
                            .action = L"Press"};
        if (item.IsSelectable()) now.state |= STATE_SYSTEM_SELECTABLE | STATE_SYSTEM_FOCUSABLE;
        // A selected row is not enough: the selection may leave out some of its cells.
        if (m_list.Look().IsSelected(item) && IsInSelection(m_list.Look(), cell)) now.state |= STATE_SYSTEM_SELECTED;
        // The focused cell is reported as such only while the keys go to the list, not to
        // something dropped down from it.
        if (CCellFocus(m_list).Get() == &cell && HasKeys(m_list)) now.state |= STATE_SYSTEM_FOCUSED;
        if (!cell.IsEnabled() || !item.enabled) now.state |= STATE_SYSTEM_UNAVAILABLE;
        // The cell repeats the state of its check box, so it is known without going into the
        // parts.
        if (cell.HasCheckBox() || cell.HasRadioButton()) now.state |= StateOfCheck(*Cell());
        if (PasswordCharOf(cell)) now.state |= STATE_SYSTEM_PROTECTED;
        return now;
    }

    std::wstring Name() override { return GetSeenText(*Cell()); }

    // The column's caption, which a person sees above.
    std::wstring Description() override {
        // A piece of a split cell takes the column of the cell it was split from.
        const CWindowListColumnInfo* column = Cell()->GetSplitRoot().GetColumn();
        return column ? PlainCaption(*column) : L"";
    }

    // Selecting can change the list, so nothing found before is used after it: IsGone() is asked
    // first, then the cell is looked up again by its handle. A cell that doesn't take the focus
    // still counts as selected, but one that has vanished gives false.
    bool Select(long flags) override {
        const HCELL handle = m_cell;
        if (!SelectRow(m_list, Cell()->GetItem(), flags) || IsGone()) return false;
        CWindowListCell* cell = m_list.Model().items.FindCell(handle);
        if (cell && TakesFocus(*cell)) CCellFocus(m_list).Set(*cell);
        return cell;
    }

protected:
    bool IsThere() override { return Cell(); }
    void ComeIntoView() override {
        CElement::ComeIntoView();  // the row
        // Looked up after the row has come into view, and allowed to be missing by then.
        const CWindowListCell* cell = Cell();
        const CWindowListColumnInfo* column = cell ? cell->GetSplitRoot().GetColumn() : nullptr;
        if (column) m_list.Scroller().ShowColumn(*column);
    }

    std::vector<Ptr> Parts() override {
        CWindowListCell& cell = *Cell();
        std::vector<Ptr> parts;
        if (cell.HasCheckBox() || cell.HasRadioButton()) {
            const long role = cell.HasCheckBox() ? ROLE_SYSTEM_CHECKBUTTON : ROLE_SYSTEM_RADIOBUTTON;
            // The check box is named by the cell's own text. The lambda holds the handle, not the
            // cell, and gives an empty state once the cell is gone.
            parts.push_back(MakeElement(Name(), [&list = m_list, handle = m_cell, role] {
                CWindowListCell* checked = list.Model().items.FindCell(handle);
                if (!checked) return ElementState();
                // A mixed check box, state 2, counts as set here and offers "Uncheck". A radio
                // button offers "Check" whatever its state.
                const wchar_t* action =
                    role == ROLE_SYSTEM_CHECKBUTTON && GetCheckState(*checked) ? L"Uncheck" : L"Check";
                return ElementState{role, StateOfCheck(*checked), FindSeenPart(list, handle, &CellLayout::check),
                                    action};
            }));
        }
        const auto addImage = [&](const wchar_t* name, RECT CellLayout::*part) {
            parts.push_back(MakeElement(name, [&list = m_list, handle = m_cell, part] {
                return ElementState{ROLE_SYSTEM_GRAPHIC, 0, FindSeenPart(list, handle, part), L"Press"};
            }));
        };
        if (cell.Attributes().image) addImage(L"Icon", &CellLayout::icon);
        if (!cell.Attributes().images.IsEmpty()) addImage(L"Icon", &CellLayout::icons);
        if (cell.Attributes().picture.Type() != VT_EMPTY) addImage(L"Picture", &CellLayout::picture);
        // Links are looked for in HTML cells only, which spares the others a layout.
        if (cell.GetValueFormat() == ovHTML) AddLinks(parts);
        return parts;
    }

private:
    // A link is known by its position among the links. If a cell had three and now has one, the
    // elements for 1 and 2 get an empty place, while 0 shows whichever link is first now. A cell
    // that is scrolled out yields no links at all.
    void AddLinks(std::vector<Ptr>& parts) const {
        const std::vector<LinkInCell> links = FindSeenParts(m_list, m_cell).links;
        for (size_t link = 0; link < links.size(); link++) {
            parts.push_back(MakeElement(links[link].text, [&list = m_list, handle = m_cell, link] {
                const SeenParts now = FindSeenParts(list, handle);
                const RECT place = link < now.links.size() ? now.SeenOf(now.links[link].rect) : RECT();
                return ElementState{ROLE_SYSTEM_LINK, 0, place, L"Press"};
            }));
        }
    }

    CWindowListCell* Cell() const { return m_list.Model().items.FindCell(m_cell); }

    CWindowList& m_list;
    HCELL m_cell;
};

}  // namespace

CElement::Ptr MakeCellElement(CWindowList& list, CWindowListCell& cell) {
    return std::make_shared<CCellElement>(list, cell);
}

std::vector<CElement::Ptr> MakeCaptionElements(const PlacedFormat& format, const RECT& area) {
    std::vector<CElement::Ptr> captions;
    // Without a layout there are no parts to go through, hence no captions.
    if (!format.layout) return captions;
    for (const FormatPart& part : format.layout->parts) {
        if (part.unit->kind != FormatKind::Caption) continue;
        const std::wstring text = PlainTextOf(part.unit->caption);
        const RECT room = format.RoomOf(part);
        ElementState state = {.role = ROLE_SYSTEM_STATICTEXT};
        const bool isSeen = IntersectRect(&state.rect, &room, &area);
        // A caption from 90 to 150 in an area that ends at 100 keeps 90 to 100; one that begins at
        // 100 is dropped, as is an empty text. The lambda holds a copy of the state, so the
        // element doesn't depend on the format after this.
        if (isSeen && !text.empty()) captions.push_back(MakeElement(text, [state] { return state; }));
    }
    return captions;
}
