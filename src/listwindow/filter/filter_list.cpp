/*
 * Fills a list window with the entries of a filter and keeps two things apart: the marked row,
 * which is the list's own selection, and the set of chosen entries, which is held here and shown
 * by colours and check boxes. An entry is its index in the captions; it leads to its row through
 * m_rows and back through the row's data. Changes of the choice go through Choose, which redraws
 * what differs. The flag m_isToggled tells ChooseMarked whether the mark still has to be added to
 * the choice.
 */
#include "listwindow/filter/filter_list.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "cells/hit_test.h"
#include "listwindow/accessibility/list_tree.h"
#include "listwindow/filter/filter_colours.h"
#include "listwindow/input/row_selecting.h"
#include "listwindow/list_layout.h"
#include "listwindow/popup_look.h"
#include "listwindow/window_look.h"
#include "model/cell_caption.h"
#include "model/list_model.h"
#include "platform/com/variant_text.h"
#include "platform/refresh.h"
#include "platform/text_case.h"

CFilterList::CFilterList(CWindowList& owner, const std::vector<std::wstring>& captions,
                         const FilterListSettings& settings)
    : m_settings(settings) {
    TakeLook(owner);
    Fill(captions);
}

void CFilterList::TakeLook(CWindowList& owner) {
    LookAsPopup(m_list, owner);
    ListSettings& list = m_list.Look().settings;
    list.showFocusRect = m_settings.showsFocus;
    list.defaultItemHeight = m_settings.lineHeight;
    const FilterColours colours = ColoursOfFilter(owner.Look());
    list.backColor = colours.back;
    list.foreColor = colours.fore;
    list.selBackColor = colours.selBack;
    list.selForeColor = colours.selFore;

    constexpr int Half = 50;
    // A selection colour that is no system identifier is mixed half and half with the background,
    // and the text keeps the list's own colour. Chosen rows then look paler than the marked one.
    const bool shinesThrough = !m_settings.isOpaque && !ColourIdentifier(list.selBackColor);
    m_chosenBack = shinesThrough ? MixColours(ColourValue(list.selBackColor), ColourValue(list.backColor), Half)
                                 : list.selBackColor;
    m_chosenFore = shinesThrough ? list.foreColor : list.selForeColor;
}

void CFilterList::Fill(const std::vector<std::wstring>& captions) {
    const CRefreshScope refresh(m_list.RefreshLock(), Refresh::Layout);
    m_list.Model().columns.NewColumn(L"");
    m_rows.reserve(captions.size());
    for (size_t entry = 0; entry < captions.size(); entry++) {
        // The index goes into the row's data, where EntryOf finds it again. Rows are made in the
        // order of the captions, so m_rows can be indexed by the entry.
        CWindowListItem* row = m_list.Model().items.InsertItem(nullptr, CVariant(static_cast<long>(entry)));
        CWindowListCell& cell = *row->GetCell(0);
        if (IsSpecial(entry)) {
            row->EditRow().textFont.bold = true;
        } else if (m_settings.hasCheckBoxes) {
            cell.EditAttributes().hasCheckBox = true;
        }
        if (m_settings.showsImages && !IsSpecial(entry)) {
            // With images the caption is the number of the image, not text to show.
            cell.EditAttributes().image = VariantToLong(CVariant(captions[entry]));
        } else {
            cell.PutValue(CVariant(captions[entry]));
        }
        m_rows.push_back(row);
    }
}

bool CFilterList::Open(HWND parent) { return m_list.Open(parent, {}); }

// Special entries are marked, the others chosen. Scrolling takes the place in m_rows as the row's
// number, which holds as long as Type hasn't hidden rows.
void CFilterList::Start(const std::vector<size_t>& chosen, const std::wstring& current) {
    std::set<size_t> values;
    for (const size_t entry : chosen) IsSpecial(entry) ? Mark(entry) : void(values.insert(entry));
    Choose(std::move(values));
    const auto isCurrent = [&](CWindowListItem* row) { return HasCaption(*row->GetCell(0), current); };
    const auto found = std::ranges::find_if(m_rows, isCurrent);
    if (current.empty() || found == m_rows.end()) return;
    m_list.Model().items.Focus().SetItem(*found);  // where the arrow keys begin
    m_list.Layout().Scroll([&](CScrollPosition& position) { position.SetTopRow(found - m_rows.begin()); });
}

void CFilterList::AnnounceFocus() { ::AnnounceFocus(m_list); }

size_t CFilterList::EntryOf(const CWindowListItem& row) { return VariantToLong(row.GetData()); }

std::optional<size_t> CFilterList::GetMarked() const {
    const CWindowListItem* row = const_cast<CWindowList&>(m_list).Model().items.Selection().At(0);
    return row ? std::optional(EntryOf(*row)) : std::nullopt;
}

std::optional<size_t> CFilterList::EntryAt(POINT point) {
    const CWindowListItem* row = m_list.HitTest(point).item;
    return row ? std::optional(EntryOf(*row)) : std::nullopt;
}

void CFilterList::Mark(std::optional<size_t> entry) {
    CWindowListItems& items = m_list.Model().items;
    entry ? SelectRow(items, *m_rows[*entry], SelectionStep::Only) : items.Selection().Clear();
}

// The system tells of moves also when a window opens or scrolls under a mouse that rests.
void CFilterList::OnMouseMove(POINT point) {
    POINT onScreen = point;
    ClientToScreen(m_list.GetWindow(), &onScreen);
    const POINT before = std::exchange(m_mouse, onScreen);
    if (m_mouse.x == before.x && m_mouse.y == before.y) return;
    if (const std::optional<size_t> entry = EntryAt(point)) Mark(entry);
}

void CFilterList::Choose(std::set<size_t> entries) {
    std::vector<size_t> changed;
    // From {1, 2} to {2, 3} the entries 1 and 3 differ, and those two are redrawn. The old set is
    // needed for this, so it is replaced afterwards.
    std::ranges::set_symmetric_difference(m_chosen, entries, std::back_inserter(changed));
    m_chosen = std::move(entries);
    m_isToggled = false;
    for (const size_t entry : changed) ShowChosen(entry);
}

// A special entry stands alone, as does every one where only one may be chosen.
void CFilterList::Toggle(size_t entry) {
    std::set<size_t> chosen = m_chosen;
    const bool wasChosen = chosen.contains(entry);
    if (!m_settings.isMultiple || IsSpecial(entry)) chosen.clear();
    std::erase_if(chosen, [this](size_t other) { return IsSpecial(other); });
    wasChosen ? void(chosen.erase(entry)) : void(chosen.insert(entry));
    Choose(std::move(chosen));
    // Set after Choose, which resets it.
    m_isToggled = true;
}

// Makes the marked row part of the answer when the user accepts. A row with a box is left alone,
// since its box tells whether it is chosen, and one already chosen is skipped because Toggle would
// take it out.
void CFilterList::ChooseMarked() {
    const std::optional<size_t> marked = GetMarked();
    if (!marked || m_isToggled) return;
    if (IsSpecial(*marked)) {
        Choose({*marked});
    } else if (!HasBox(*marked) && !m_chosen.contains(*marked)) {
        Toggle(*marked);
    }
}

void CFilterList::ShowChosen(size_t entry) {
    CWindowListItem& row = *m_rows[entry];
    const bool isChosen = m_chosen.contains(entry);
    const bool isColoured = isChosen && (m_settings.marksChecked || !HasBox(entry));
    TextFontInfo& text = row.EditRow().textFont;
    // An empty colour gives the row back the look of the list.
    text.backColour = isColoured ? std::optional(m_chosenBack) : std::nullopt;
    text.foreColour = isColoured ? std::optional(m_chosenFore) : std::nullopt;
    if (HasBox(entry)) row.GetCell(0)->PutState(isChosen);
    m_list.Model().items.RowRefresh().RefreshItem(row);
}

void CFilterList::Move(WPARAM key) {
    // A key moves the mark on purpose, so ChooseMarked may count it again.
    m_isToggled = false;
    SendMessageW(m_list.GetWindow(), WM_KEYDOWN, key, 0);
}

// Finds values by their first letters, growing or shortening what was typed before. A character
// that fits no value is dropped: after "ab" with no value in "abc", the text stays "ab". A
// backspace with nothing typed changes nothing and gives false as well.
bool CFilterList::Type(wchar_t character) {
    std::wstring typed = m_typed;
    if (character != L'\b') {
        typed += character;
    } else if (!typed.empty()) {
        typed.pop_back();
    }
    const auto begins = [&](CWindowListItem& row) {
        return EqualsIgnoringCase(GetCaptionText(*row.GetCell(0)).substr(0, typed.size()), typed);
    };
    // The special entries come first in m_rows. They are skipped in the search, yet the filter
    // below keeps them visible.
    const auto values = std::ranges::subrange(m_rows.begin() + m_settings.specialCount, m_rows.end());
    const auto first = std::ranges::find_if(values, [&](CWindowListItem* row) { return begins(*row); });
    if (typed == m_typed || first == values.end()) return false;
    m_typed = typed;
    m_list.Model().items.Filter().Apply(ovItemsWithoutChilds,
                                        [&](CWindowListItem& row) { return IsSpecial(EntryOf(row)) || begins(row); });
    m_list.EnsureVisible(**first);
    Mark(EntryOf(**first));
    return true;
}
