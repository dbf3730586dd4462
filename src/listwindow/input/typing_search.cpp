/*
 * Keeps the typed text and the handle of the row that shows it marked, and selects the next row
 * whose search column has the text. Type lengthens the text and stays with a row that still fits;
 * otherwise SearchFrom walks on by FindAfter and Next, and MarkItem cuts the text to what the row
 * has. Expanding, filling or showing a row may run handlers of the host that remove rows, so
 * handles are checked again after such calls: a removed row has the handle 0.
 */
#include "listwindow/input/typing_search.h"

#include "cells/typed_text.h"
#include "listwindow/input/row_selecting.h"
#include "listwindow/list_window.h"
#include "listwindow/window_look.h"
#include "model/editor/password.h"
#include "model/list_model.h"
#include "model/list_owner.h"
#include "platform/deferred_deletion.h"
#include "platform/flag_scope.h"
#include "platform/letters.h"

void CTypingSearch::Type(wchar_t character) {
    PROTECTDELETEDOBJECT protect;
    CWindowListItem* focus = m_list.Model().items.Focus().GetItem();
    if (!focus) return;
    // A character outside the basic plane comes in two halves. For U+1F600 the first, D83D, is
    // only kept, and DE00 then adds both to the text as one letter.
    if (IS_HIGH_SURROGATE(character)) {
        m_half = character;
        return;
    }
    const std::wstring letter = IS_LOW_SURROGATE(character) ? std::wstring{m_half, character} : std::wstring{character};
    m_text += letter;
    // Further letters stay with the row as long as it has them.
    if (m_text.size() > letter.size() && Matches(*focus)) return MarkItem(*focus);
    const size_t typed = m_text.size();
    SearchFrom(*focus);
    // A shorter text means that the last letter led nowhere: "abc" was cut to "ab", so the search
    // is repeated with "c" alone. A single letter has been tried that way already, and a removed
    // row is no place to start from.
    if (!beginsAnew || typed == letter.size() || m_text.size() == typed || !focus->GetHandle()) return;
    m_text = letter;
    SearchFrom(*focus);
}

void CTypingSearch::Shorten() {
    PROTECTDELETEDOBJECT protect;
    CWindowListItem* item = HasText() ? m_list.Model().items.FindItem(m_item) : nullptr;
    if (!item) return;
    constexpr int Slip = 2;  // whoever has typed more in vain looks for another row, and takes back what he sees marked
    // After one or two ignored letters only the count goes down and the mark stays. From three on
    // the marked text itself gets shorter at once.
    if (m_ignored > 0 && m_ignored <= Slip) {
        m_ignored--;
        return;
    }
    m_text.resize(LetterStart(m_text, m_text.size()));
    MarkItem(*item);
}

void CTypingSearch::SearchOn() {
    PROTECTDELETEDOBJECT protect;
    CWindowListItem* focus = m_list.Model().items.Focus().GetItem();
    if (focus && HasText()) SearchFrom(*focus);
}

void CTypingSearch::End() {
    if (m_isSearching) return;
    m_text.clear();
    CWindowListItem* marked = m_item ? m_list.Model().items.FindItem(m_item) : nullptr;
    // Cleared before the refresh, so that MarkIn gives nothing when the row is painted again.
    m_item = 0;
    if (marked) m_list.Model().items.RowRefresh().RefreshItem(*marked);
}

std::wstring_view CTypingSearch::MarkIn(const CWindowListItem& item) const {
    return m_item && m_item == item.GetHandle() ? m_text : std::wstring_view();
}

bool CTypingSearch::Matches(CWindowListItem& item) const {
    const CWindowListItems& items = m_list.Model().items;
    const CWindowListColumnInfo* column = items.GetColumns().GetColumn(items.settings.searchColumn);
    // Rows without height never match, and neither does any row while there is no search column.
    CWindowListCell* cell = column && item.height > 0 ? item.GetCell(column->GetIndex()) : nullptr;
    return cell && FindTyped(GetSeenText(*cell), m_text, column->autoSearch == ovContains,
                             m_list.Look().settings.sameLetters) != std::wstring::npos;
}

// Rows that are filled as they open are asked for their children. Such a tree may be endless.
bool CTypingSearch::Fill(CWindowListItem& item) {
    constexpr int Most = 10'000;
    const bool isFilled = !item.hasChildren || item.IsExpanded() || !item.AllChildren().IsEmpty();
    // Beyond the limit the walk goes on, but rows are no longer asked for children, so a tree that
    // grows as it is filled comes to an end.
    if (!isFilled && ++m_asked <= Most) m_list.Model().items.GetOwner().BeforeExpandItem(item);
    return item.GetHandle();
}

CWindowListItem* CTypingSearch::Next(CWindowListItem& item) {
    if (m_list.Look().settings.expandOnSearch && !Fill(item)) return nullptr;
    CWindowListItem& root = m_list.Model().items.Root();
    CWindowListItem* next =
        m_list.Look().settings.expandOnSearch ? GetNextInTree(item, root, ChildList::Shown) : GetNextVisible(item);
    return next ? next : root.Children().First();
}

// Collapsed parents are expanded for it, unless the host refuses.
bool CTypingSearch::Show(CWindowListItem& item) {
    const HITEM handle = item.GetHandle();
    m_list.EnsureVisible(item);
    const CWindowListItem* shown = m_list.Model().items.FindItem(handle);
    return shown && m_list.Model().items.Rows().RowOf(*shown) >= 0;
}

CWindowListItem* CTypingSearch::FindAfter(CWindowListItem& start) {
    const CWindowListItem& root = m_list.Model().items.Root();
    m_asked = 0;
    int rounds = 0;  // a start that is locked or hidden isn't passed again
    for (CWindowListItem* at = Next(start); at && at != &start; at = Next(*at)) {
        // From B in A, B, C the walk goes to C, to A as round 1, and ends at B. If B is never met,
        // it ends when it comes to A a second time.
        if (at == root.Children().First() && ++rounds > 1) return nullptr;
        const bool isFound = Matches(*at) && Show(*at);
        if (!at->GetHandle() || !start.GetHandle()) return nullptr;  // a handler removed it
        if (isFound) return at;
    }
    // The start row comes last, so that it is found again if no other row matches.
    return start.GetHandle() && Matches(start) ? &start : nullptr;  // the only one
}

void CTypingSearch::SearchFrom(CWindowListItem& item) {
    const CFlagScope searching(m_isSearching);
    CWindowListItems& items = m_list.Model().items;
    // A row that isn't selected yet may be the result itself. A selected one is left behind, so
    // that searching on moves to another row.
    CWindowListItem* found = !items.Selection().IsSelected(item) && Matches(item) ? &item : FindAfter(item);
    if (!found && !item.GetHandle()) return;
    MarkItem(found ? *found : item);
    if (!found) return;
    m_list.EnsureVisible(*found);
    if (found->GetHandle()) SelectAlone(items, *found);
}

// Letters at the end that the row doesn't have are taken back. A handler that is asked for the caption may end the
// search meanwhile.
void CTypingSearch::MarkItem(CWindowListItem& item) {
    CWindowListItems& items = m_list.Model().items;
    const size_t typed = m_text.size();
    while (!m_text.empty() && !Matches(item)) m_text.resize(LetterStart(m_text, m_text.size()));
    // Counts calls in a row that had to cut the text, however much was cut; a text that fits sets
    // it back to 0.
    m_ignored = m_text.size() < typed ? m_ignored + 1 : 0;
    if (CWindowListItem* before = m_item ? items.FindItem(m_item) : nullptr) items.RowRefresh().RefreshItem(*before);
    // A first letter that no row has leaves the search off. Once it is on, it stays on even if the
    // text becomes empty.
    if (m_item || HasText()) m_item = item.GetHandle();
    if (item.GetHandle()) items.RowRefresh().RefreshItem(item);
}
