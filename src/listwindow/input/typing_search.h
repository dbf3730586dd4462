// Finds rows as the user types the beginning of a text, or a part of it. What was typed is marked in the row found.
#pragma once

#include <string>
#include <string_view>

#include "model/handle_table.h"

class CWindowList;
class CWindowListItem;

class CTypingSearch {
public:
    explicit CTypingSearch(CWindowList& list) : m_list(list) {}

    bool beginsAnew = false;  // with a letter that doesn't continue the others; else that one is ignored

    // From the first row that it led to until the user or the host goes on. Until then letters belong to it.
    bool IsOn() const { return m_item; }
    bool HasText() const { return !m_text.empty(); }
    void Type(wchar_t character);
    void Shorten();
    void SearchOn();  // below the row with the focus, and around at the end
    void End();       // to be called when selection or focus change; does nothing when the search itself changes them

    // What the row is to show marked; empty for all others.
    std::wstring_view MarkIn(const CWindowListItem& item) const;

private:
    bool Matches(CWindowListItem& item) const;
    bool Fill(CWindowListItem& item);  // false where the host removes it instead
    CWindowListItem* Next(CWindowListItem& item);
    CWindowListItem* FindAfter(CWindowListItem& start);
    bool Show(CWindowListItem& item);
    void SearchFrom(CWindowListItem& item);
    void MarkItem(CWindowListItem& item);

    CWindowList& m_list;
    std::wstring m_text;
    wchar_t m_half = 0;  // of an emoji, until the other one comes
    int m_ignored = 0;   // letters that were typed last, which no row has after the others
    HITEM m_item = 0;    // that it led to, and that shows it marked
    int m_asked = 0;     // of its rows for their children, in this search
    bool m_isSearching = false;
};
