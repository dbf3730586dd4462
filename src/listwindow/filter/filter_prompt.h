// The field in the filter bar for what the user looks for. The list is filtered when the typing pauses, or at once by
// the keys that lead back into it.
#pragma once

#include <string_view>

#include "platform/drawing/gdi.h"
#include "platform/window/timer.h"
#include "platform/window/window.h"

class CFilterBar;
class CWindowList;

// What is typed stands in the list's filter, which is there without the window too.
class CFilterPrompt final : public CUnkWindowImpl {
public:
    CFilterPrompt(CWindowList& list, CFilterBar& bar) : m_list(list), m_bar(bar) {}
    ~CFilterPrompt() override { DestroyWindow(); }

    void Show(bool show);
    void SetText(std::wstring_view text);
    void FilterLater();   // half a second after the last change
    void FilterNow();     // if that still waits
    void ForgetChange();  // the list is filtered already

    int GetHeight() const;  // of its part of the bar, 0 while it is hidden
    int GetTextHeight() const;
    void Place();      // in the bar, as the list is laid out now
    bool TakeFocus();  // false while it is hidden
    // The list gets the focus from there. Whoever was writing here as a message or another program came goes on here.
    bool TakeFocusBack(HWND from);
    void BeginAnew() { m_isLeft = false; }  // he goes into the list

    // Of the list's window, which the field tells what happens in it.
    std::optional<LRESULT> OnParentMessage(UINT message, WPARAM wParam, LPARAM lParam);

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    class CPromptElement;  // for screen readers

    bool Open();
    RECT FindPlace() const;
    void TakeColour();
    bool ShowsCaption() const;
    void PaintCaption();
    void OnFocus(bool hasFocus);
    void ReturnToList();

    CWindowList& m_list;
    CFilterBar& m_bar;
    CTimer m_pause{[this] { FilterNow(); }};
    bool m_hasChange = false;  // that the list isn't filtered by yet
    bool m_isLeft = false;     // by somebody who comes back
    bool m_isRightToLeft = false;
    COLORREF m_backColour = 0;
    CGdiBrush m_background;
};
