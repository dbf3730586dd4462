/*
 * Turns keys into movement, selection, expansion, checking and editing of rows. OnKeyDown works
 * out a command from the key and the present state, and Do carries it out, with MoveTo as the
 * common end of steps to another row. OnChar takes the character that follows, and OnKeyUp may
 * open an editor. They share m_pressed and m_isSignTaken, so they have to be called in the order
 * of the messages. The host may remove rows during a step, which is why handles are looked up
 * again after such calls.
 */
#include "listwindow/input/row_keys.h"

#include <algorithm>
#include <utility>

#include "bars/undo/undo_manager.h"
#include "chartpane/chart_room.h"
#include "listwindow/input/edit_request.h"
#include "listwindow/input/row_selecting.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_refresh.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/check_states.h"
#include "model/list_model.h"
#include "platform/deferred_deletion.h"
#include "platform/refresh.h"

namespace {

// From the item itself on.
CWindowListItem* FindSelectable(CWindowListItem* item, bool down) {
    // Steps over rows that can't be selected or aren't seen; the result is null once there are no
    // more in that direction.
    while (item && (!item->IsSelectable() || !IsSeen(*item))) {
        item = down ? GetNextVisible(*item) : GetPrevVisible(*item);
    }
    return item;
}

}  // namespace

KeyPress CRowKeys::StateFor(WPARAM key, HeldKeys keys) const {
    CWindowListItems& items = m_list.Model().items;
    const ListSettings& settings = m_list.Look().settings;
    const CWindowListItem* focus = items.Focus().GetItem();
    // Counts only children that are there. For showsButton the row's own hasChildren flag is
    // enough, as its children may come only while it expands.
    const bool hasChildren = focus && focus->Children().Count() > 0;
    CWindowListCell* cell = m_cell.Get();
    // A part of a split cell belongs to the column of its root, so each part of the tree column
    // counts as in the tree.
    const bool isInTree = cell && cell->GetSplitRoot().GetColumnIndex() == items.settings.treeColumn;
    return {.key = key,
            .keys = keys,
            .isSingleSel = items.Selection().GetSingleSel(),
            .autoSearch = settings.autoSearch,
            .autoEdit = settings.autoEdit,
            .expandOnKeys = settings.expandOnKeys,
            .isExpanded = focus && focus->IsExpanded(),
            .hasChildren = hasChildren,
            .showsButton = hasChildren || (focus && focus->hasChildren),
            .isBesideTree = cell && !isInTree && m_editor.TakesTyping(*cell)};
}

void CRowKeys::OnKeyDown(WPARAM key, HeldKeys keys, CKeyAim aim) {
    // An open editor has to finish before its cell is left. If it doesn't, the key is dropped
    // whole: no command runs and the focus stays.
    if ((LeavesCell(key) || key == VK_TAB || key == VK_RETURN) && !m_editor.Finish()) return;
    if (key == VK_ESCAPE) m_editor.Editing().Discard();
    m_aim = std::move(aim);
    m_aim.Follow(m_list.Model().items);
    const KeyCommand command = CommandOf(StateFor(key, keys));
    // The sign arrives once more as a character. OnChar drops that one by this flag, and with
    // m_pressed at 0 the release of the key opens no editor.
    m_isSignTaken = IsTreeSign(key) && command != KeyCommand::None;
    m_pressed = m_isSignTaken ? 0 : key;
    if (command == KeyCommand::SearchOn) return m_search.SearchOn();  // it has to hear of its own changes at once
    // ChooseRow and Do may both move the focus; this scope joins that into one change.
    const CChange oneChange(m_list.Model().items.Focus().Changes());
    if (command != KeyCommand::None && !IsWriting(key)) ChooseRow(key);
    Do(command, keys);
}

// Who goes on from a row that came into the place of his own has seen it. Tab is typed as part of the text.
void CRowKeys::ChooseRow(WPARAM key) {
    CWindowListItems& items = m_list.Model().items;
    if (key == VK_TAB) return items.Focus().ComeBack();
    // If the row that the key was aimed at is gone, the focus stays where it is.
    if (CWindowListItem* row = m_aim.FindRow(items)) items.Focus().SetItem(row);
}

void CRowKeys::OnKeyUp(WPARAM key, HeldKeys keys) {
    // Any release clears m_pressed, whether it matches or not. If A goes down and then B goes up,
    // the release of A asks for no editor, unless A was sent down again in between.
    if (std::exchange(m_pressed, 0) != key || m_search.IsOn()) return;
    if (AsksForEditor(key, keys, m_list.Model().items.Selection().GetSingleSel())) {
        m_editor.AskInPassing();
    }
}

bool CRowKeys::LeadsOn(WPARAM key, HeldKeys keys) const {
    if (key == VK_SPACE) return (keys.ctrl && !keys.alt) || FindBox();
    const KeyCommand command = CommandOf(StateFor(key, keys));
    if (IsTreeSign(key)) return command != KeyCommand::None;
    return IsUndo(command) || key == VK_UP || key == VK_DOWN || key == VK_PRIOR || key == VK_NEXT;
}

void CRowKeys::OnChar(wchar_t character, HeldKeys keys) {
    if (std::exchange(m_isSignTaken, false)) return;
    // AltGr is reported as Ctrl and Alt together and types characters, so only Ctrl without Alt
    // makes a command.
    const bool isCommand = keys.ctrl && !keys.alt;
    // Once a search has text, a plain space belongs to that text; before that it toggles the box.
    if (character == L' ' && (isCommand || !m_search.HasText())) return ToggleCheck(keys.shift);
    // Below the space lie control characters, such as 9 for Tab, 13 for Return and 27 for Escape:
    // they aren't text.
    if (isCommand || character < L' ') return;
    // While a search is on, no cell is looked for, so the character goes to the search and opens
    // no editor.
    CWindowListCell* cell = m_search.IsOn() ? nullptr : m_cell.Get();
    if (cell && m_editor.TakesTyping(*cell)) {
        if (m_cell.GetTyped()) m_editor.OpenWith(*cell, character);
        return;
    }
    if (m_list.Look().settings.autoSearch) m_search.Type(character);
}

void CRowKeys::Do(KeyCommand command, HeldKeys keys) {
    CWindowListItems& items = m_list.Model().items;
    switch (command) {
        case KeyCommand::None:
            return;
        case KeyCommand::NextColumn:
        case KeyCommand::PreviousColumn:
            // The next column lies in reading direction. From right to left, NextColumn compares
            // true with false and goes left, while PreviousColumn compares false with false and
            // goes right.
            m_cell.StepAround((command == KeyCommand::NextColumn) == ReadsToRight() ? Side::Right : Side::Left);
            return m_editor.AskInPassing();
        case KeyCommand::FirstRow:
            return MoveToEnd(false, keys);
        case KeyCommand::LastRow:
            return MoveToEnd(true, keys);
        case KeyCommand::ExpandAll:
            return ExpandAll(items.Root());
        case KeyCommand::ShortenSearch:
            return m_search.Shorten();
        case KeyCommand::OpenEditor:
            return m_editor.Ask();
        case KeyCommand::Undo:
        case KeyCommand::Redo: {
            // What is being edited is settled before the queue moves; if the editor doesn't
            // finish, nothing is undone or redone.
            if (!m_editor.Finish()) return;
            const CRefreshScope refresh(m_list.RefreshState(), Refresh::Rows);
            CChartUndoRedoManager* undo = m_list.Chart().UndoQueue();
            if (undo) command == KeyCommand::Undo ? undo->Undo() : undo->Redo();
            return;
        }
        default:
            break;
    }
    // The commands from here on start from a row, while those above do without one.
    const CWindowListItem* focus = items.Focus().GetItem();
    if (!focus) return;
    // If the row with the focus wasn't seen, the key is used up by bringing the focus to a row
    // that is; its own command isn't carried out.
    if (!m_aim.WasSeen()) return MoveIntoView(*focus);
    CWindowListItem* row = m_aim.FindRow(items);
    // Where the row has gone, only a command that leads to a row goes on, with a null row, from
    // the place that the aim has kept.
    if (!row && !LeadsToRow(command)) return;
    switch (command) {
        case KeyCommand::RowAbove:
        case KeyCommand::RowBelow:
            return MoveRow(row, command == KeyCommand::RowBelow, keys);
        case KeyCommand::PageUp:
        case KeyCommand::PageDown:
            return MovePage(row, command == KeyCommand::PageDown, keys);
        case KeyCommand::CellLeft:
            return MoveCell(*row, Side::Left, keys);
        case KeyCommand::CellRight:
            return MoveCell(*row, Side::Right, keys);
        case KeyCommand::ToggleSelected:
            return SelectRow(items, *row, SelectionStep::Toggle);
        case KeyCommand::Expand:
        case KeyCommand::Collapse:
            items.Expand(*row, command == KeyCommand::Expand);
            return;
        case KeyCommand::ExpandBelow:
            return ExpandAll(*row);
        default:
            return;
    }
}

// The keys begin at the row that hides the one with the focus, else at the first one that is left.
void CRowKeys::MoveIntoView(const CWindowListItem& focus) {
    CWindowListItems& items = m_list.Model().items;
    // A row number below 0 means that the row isn't among those shown, so the loop climbs to the
    // nearest ancestor that is. No held keys are passed on from here: Shift or Ctrl don't shape
    // this selection.
    CWindowListItem* above = items.GetParent(focus);
    while (above && items.Rows().RowOf(*above) < 0) above = items.GetParent(*above);
    above ? MoveTo(FindSelectable(above, true), {}) : MoveToEnd(false, {});
}

bool CRowKeys::ReadsToRight() const { return !m_list.Look().settings.rightToLeft; }

CWindowListItem* CRowKeys::FindBeside(const CWindowListItem* row, bool down) const {
    // The neighbour is then counted from the place the aim has kept, and row, which may be null,
    // isn't touched.
    if (m_aim.HaveRowsMoved()) return m_aim.FindBeside(m_list.Model().items, down ? 1 : -1);
    return down ? GetNextVisible(*row) : GetPrevVisible(*row);
}

void CRowKeys::MoveRow(CWindowListItem* row, bool down, HeldKeys keys) {
    CWindowListItems& items = m_list.Model().items;
    const CWindowListSelection& selection = items.Selection();
    // Where nothing is selected yet, the row with the focus comes first.
    const bool staysHere = row && selection.GetSingleSel() && !selection.IsSelected(*row);
    // A step between the parts of one cell uses up the key; only when there is none left does the
    // row change.
    if (row && !staysHere && m_cell.StepInCell(down)) return;
    CWindowListItem* next = staysHere ? row : FindBeside(row, down);
    if (!next) return;
    if (CWindowListItem* item = FindSelectable(next, down)) {
        // Where the row itself is only selected for the first time, the place within its cells
        // stays as it is.
        if (item != row) m_cell.StepIntoRow(*item, down);
        return MoveTo(item, keys);
    }
    m_list.Scroller().Scroll(down ? ovScrollDown : ovScrollUp, 0);  // rows that can only be looked at
}

void CRowKeys::MovePage(const CWindowListItem* row, bool down, HeldKeys keys) {
    CWindowListItems& items = m_list.Model().items;
    CRowOrder& rows = items.Rows();
    // At least one row, so that the key still moves where the list is too low for a whole row.
    const long page = std::max(m_list.Layout().Position().CountFittingRows(), 1L) * (down ? 1 : -1);
    if (m_aim.HaveRowsMoved()) return MoveTo(m_aim.FindBeside(items, page), keys);
    // With 20 rows and a page of 10, row 15 leads to 25 and is held at 19; row 3 going up leads to
    // -7 and is held at 0. The inner max keeps the upper bound at 0 in an empty list, since clamp
    // needs bounds in order.
    const long last = std::clamp(rows.RowOf(*row) + page, 0L, std::max(rows.Count() - 1, 0L));
    CWindowListItem* item = rows.At(last);
    if (!down || (item && !IsSeen(*item))) {
        // Looks upwards from the target first, then downwards from the same place, as when the
        // first rows of the list can't be selected.
        item = FindSelectable(item, false);
        if (!item) item = FindSelectable(rows.At(last), true);
    }
    // The search may come back to the row where it began; that one isn't selected anew.
    if (item != row) MoveTo(item, keys);
}

void CRowKeys::MoveToEnd(bool atBottom, HeldKeys keys) {
    CRowOrder& rows = m_list.Model().items.Rows();
    m_list.Look().settings.selectColumnInner = 0;
    if (!atBottom) m_list.Scroller().SetPosition(ovVScroll, 0);  // also where the first rows can't be selected
    MoveTo(FindSelectable(rows.At(atBottom ? rows.Count() - 1 : 0), !atBottom), keys);
}

void CRowKeys::MoveCell(const CWindowListItem& row, Side side, HeldKeys keys) {
    if (m_cell.Step(side)) return;
    // Beyond the last cell the step goes on in reading order: Right leads to the row below when
    // reading to the right, Left does when reading to the left.
    const bool down = (side == Side::Right) == ReadsToRight();
    CWindowListItem* next = FindSelectable(FindBeside(&row, down), down);
    if (!next) return;
    // Who leaves a row at its right edge enters the next one at the left, and the other way round.
    m_cell.EnterRow(*next, side == Side::Right ? Side::Left : Side::Right);
    MoveTo(next, keys);
}

void CRowKeys::MoveTo(CWindowListItem* item, HeldKeys keys) {
    if (!item) return;
    CWindowListItems& items = m_list.Model().items;
    const HITEM handle = item->GetHandle();
    m_list.EnsureVisible(*item);  // the host hears of the scrolling, and may remove the row
    if (!items.FindItem(handle)) return;
    SelectRow(items, *item, StepOfKeys(keys, items.Selection().GetSingleSel()));
    if (const CWindowListCell* cell = m_cell.Get()) m_cell.SetSearchColumn(cell->GetSplitRoot().GetColumnIndex());
}

// Children that come while their parent expands are expanded too.
void CRowKeys::ExpandAll(CWindowListItem& top) {
    CWindowListItems& items = m_list.Model().items;
    const CRefreshScope refresh(m_list.RefreshLock(), Refresh::Rows);
    const bool isRoot = &top == &items.Root();
    const HITEM topHandle = top.GetHandle();
    // The root is no row to expand, so the walk starts behind it, whereas another top is expanded
    // itself. The next row is looked for only after the expansion, which brings new children into
    // the walk.
    for (CWindowListItem* at = isRoot ? GetNextInTree(top, top, ChildList::Shown) : &top; at;) {
        if (at->Children().Count() || at->hasChildren) items.Expand(*at, true);
        if (!at->GetHandle() || (!isRoot && !items.FindItem(topHandle))) return;  // a handler removed it
        at = GetNextInTree(*at, top, ChildList::Shown);
    }
}

CWindowListCell* CRowKeys::FindBox() const {
    CWindowListCell* cell = m_cell.GetTyped();
    if (!cell) return nullptr;
    const auto hasSign = [](const CWindowListCell* each) { return each->HasCheckBox() || each->HasRadioButton(); };
    const ListSettings& settings = m_list.Look().settings;
    // Where no column stands out, the only box of a row is the one that the user means.
    if (hasSign(cell)) return cell;
    // With one of these settings a column is marked for the user, so Space means that cell alone
    // and no box elsewhere in the row.
    if (settings.fullRowSelect == ovColumnSel || settings.showFocusRect || settings.markSearchColumn) return nullptr;
    std::vector<CWindowListCell*> boxes;
    const CWindowListColumns& columns = m_list.Model().columns;
    for (auto* column = columns.NextVisible(nullptr); column; column = columns.NextVisible(column)) {
        CWindowListCell* each = cell->GetItem().GetCell(column->GetIndex());
        if (each && hasSign(each)) boxes.push_back(each);
    }
    // With two or more boxes it would be open which one is meant, so Space toggles none.
    return boxes.size() == 1 ? boxes.front() : nullptr;
}

void CRowKeys::ToggleCheck(bool backwards) {
    CWindowListCell* cell = FindBox();
    if (!cell || !cell->IsEnabled()) return;
    // Puts off deletions, so that the cell can still be referred to after the host was called.
    // Whether it still belongs to the list is told by looking up its handle.
    PROTECTDELETEDOBJECT protect;
    const HCELL handle = cell->GetHandle();
    m_list.Scroller().KeepInView(*cell);  // he sees what he does; the host hears of it, and may remove the row
    if (!m_list.Model().items.FindCell(handle)) return;
    if (cell->HasCheckBox()) {
        // Only state 0 turns to checked; any other state is cleared.
        SetCheckState(*cell, GetCheckState(*cell) == 0, m_editor.Editing());
    } else if (cell->HasRadioButton()) {
        CheckNextRadioButton(*cell, backwards);
    }
}
