// The entries of a drop-down filter, in a list window of their own without a control around it. One row is marked: it
// follows the mouse and the arrow keys. Any number may be chosen.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"

struct FilterListSettings {
    long lineHeight = 18;     // at 96 DPI
    size_t specialCount = 0;  // of the first entries, which stand alone
    bool showsImages = false;
    bool hasCheckBoxes = false;
    bool isMultiple = true;
    bool showsFocus = false;
    bool marksChecked = true;
    bool isOpaque = false;  // what is chosen looks as what is marked
};

class CFilterList final : private IListNotifications {
public:
    CFilterList(CWindowList& owner, const std::vector<std::wstring>& captions, const FilterListSettings& settings);
    ~CFilterList() override { m_list.DestroyWindow(); }

    bool Open(HWND parent);
    HWND GetWindow() const { return m_list.GetWindow(); }

    // What is chosen as it opens, and the value that the user comes from.
    void Start(const std::vector<size_t>& chosen, const std::wstring& current);

    std::vector<size_t> GetChosen() const { return {m_chosen.begin(), m_chosen.end()}; }
    void Choose(std::set<size_t> entries);
    void Toggle(size_t entry);
    void ChooseMarked();  // unless the user has toggled what is chosen and only the mouse has passed others since
    std::optional<size_t> GetMarked() const;
    std::optional<size_t> EntryAt(POINT point);  // in its client area
    bool HasBox(size_t entry) const { return m_settings.hasCheckBoxes && !IsSpecial(entry); }
    bool IsSpecial(size_t entry) const { return entry < m_settings.specialCount; }

    void AnnounceFocus();  // to screen readers: the keyboard stays with the list below

    void Mark(std::optional<size_t> entry);
    void Move(WPARAM key);         // with the keys that lead through rows
    bool Type(wchar_t character);  // only the values that begin so are shown; false when there are none

private:
    void OnMouseMove(POINT point) override;

    void TakeLook(CWindowList& owner);
    void Fill(const std::vector<std::wstring>& captions);
    void ShowChosen(size_t entry);
    static size_t EntryOf(const CWindowListItem& row);

    const FilterListSettings m_settings;
    CWindowList m_list{*this};
    std::vector<CWindowListItem*> m_rows;  // by the entries
    POINT m_mouse = m_list.MouseAndKeys().Cursor();
    std::set<size_t> m_chosen;
    bool m_isToggled = false;  // and no key has moved the mark since
    std::wstring m_typed;
    OLE_COLOR m_chosenBack, m_chosenFore;
};
