// Scrolls the list, whoever asks for it: its bars, the wheel, the host, or whoever wants to see an item or a column.
#pragma once

#include <functional>

#include "listwindow/scroll_bars.h"

class CLockRefresh;
class CUnkWindowImpl;
struct IListNotifications;

class CListScroller {
public:
    CListScroller(const CUnkWindowImpl& window, CWindowLook& look, CListLayout& layout, CLockRefresh& refresh,
                  IListNotifications& notifications);

    bool CreateBars(HWND parent) { return m_bars.Create(parent); }
    void DrawBars(HDC dc) { m_bars.Draw(dc, m_layout); }
    CListScrollBars& Bars() { return m_bars; }
    void ShowBars();  // after something else than scrolling changed the layout

    // WM_HSCROLL and WM_VSCROLL.
    void OnScrollBar(bool horizontal, WORD code);
    void OnWheel(int delta, bool sideways);

    long GetPosition(bool horizontal);
    void SetPosition(bool horizontal, long position);
    void Scroll(ScrollEnum direction, long to);  // as the user does: not where there is no bar
    void ShowItem(CWindowListItem& item);        // with its parents expanded, unless the host refuses
    void ShowColumn(const CWindowListColumnInfo& column);
    void ShowChildren(const CWindowListItem& item);  // as many as there is room for below the item
    void ShowFromTop(bool andFocus);                 // the first rows, or as far down as the focus stands

    // How far the pixels of the rows were moved, as far as dotted lines can tell.
    int PatternShift() const { return m_patternShift; }

private:
    // Moves the pixels once, where that will do, and tells the host of every step.
    void Move(const std::function<void()>& change, int times = 1);
    bool MovePixels(const CRowGeometry& before);
    void ScrollRows(WORD code, long to, int times = 1);
    void ScrollColumns(WORD code, long to);

    const CUnkWindowImpl& m_window;
    CWindowLook& m_look;
    CListLayout& m_layout;
    CLockRefresh& m_refresh;
    IListNotifications& m_notifications;
    CListScrollBars m_bars;
    long m_ranges[2] = {0, 0};  // last told: vertical, horizontal
    int m_patternShift = 0;
    int m_wheel = 0;  // what is left to a whole notch
};
