// Scrolls the list, whoever asks for it: its bars, the wheel, the host, or whoever wants to see an item or a column.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "listwindow/scroll_bars.h"
#include "model/handle_table.h"

class CLockRefresh;
class CUnkWindowImpl;
struct IChartRoom;
struct IListNotifications;

class CListScroller {
public:
    CListScroller(const CUnkWindowImpl& window, IChartRoom& chart, CWindowLook& look, CListLayout& layout,
                  CLockRefresh& refresh, IListNotifications& notifications);

    bool CreateBars(HWND parent) { return m_bars.Create(parent); }
    CListScrollBars& Bars() { return m_bars; }
    void ShowBars();  // after something else than scrolling changed the layout, and perhaps scrolled it back

    void OnScrollBar(ScrollBarEnum bar, WORD code);  // as WM_HSCROLL and WM_VSCROLL have it
    void OnWheel(int delta, bool sideways);

    long GetPosition(ScrollBarEnum bar);
    void SetPosition(ScrollBarEnum bar, long position);  // before there is a window: as soon as there is one
    void WindowOpened();
    void MoveTo(const ScrollPlace& place);
    void SetPlace(const ScrollPlace& place);     // as near as the list can be scrolled
    void Scroll(ScrollEnum direction, long to);  // as the user does: not where there is no bar
    void ShowItem(CWindowListItem& item);        // with its parents expanded, unless the host refuses
    void ShowColumn(const CWindowListColumnInfo& column);
    void KeepInView(CWindowListCell& cell);  // with its editor, whatever moved it away
    // With the next refresh, since a host may open thousands: as many as there is room for below the item.
    void ShowChildren(const CWindowListItem& item);
    void ShowOpened();
    void ShowFromTop(bool andFocus);  // the first rows, or as far down as the focus stands

    bool areRowsHeld = false;  // by the user, who pulls them: the host hears where they are let go

    // How far the pixels of the rows were moved, as far as dotted lines can tell.
    int PatternShift() const { return m_patternShift; }

    // While the list is painted. Handlers that scroll it each time would never let that end.
    class CPainting {
    public:
        explicit CPainting(CListScroller& scroller) : m_scroller(scroller) {
            m_scroller.m_isPainting = true;
            m_scroller.m_hasMoved = m_scroller.m_waitsForPaint = false;
        }
        ~CPainting() {
            m_scroller.m_isPainting = false;
            m_scroller.m_restlessPaints = m_scroller.m_hasMoved ? m_scroller.m_restlessPaints + 1 : 0;
        }
        CPainting(const CPainting&) = delete;
        CPainting& operator=(const CPainting&) = delete;

    private:
        CListScroller& m_scroller;
    };

private:
    void ShowRanges();
    void TellPlace(const ScrollPlace& place);  // to the host, unless it has heard of it
    using Moving = std::function<void(CScrollPosition&)>;
    void Leave(const Moving& change, int times = 1);  // the cell that is edited, if it moves
    // Moves the pixels once, where that will do, and tells the host of every step.
    void Move(const Moving& change, int times = 1);
    Moving ToColumn(const CWindowListColumnInfo& column);
    bool MovePixels(const CRowGeometry& before);
    void ScrollBy(ScrollBarEnum bar, WORD code, long to = 0, int times = 1);
    void ScrollRows(CScrollPosition& position, WORD code, long to);
    static void ScrollColumns(CScrollPosition& position, WORD code, long to);

    const CUnkWindowImpl& m_window;
    IChartRoom& m_chart;
    CWindowLook& m_look;
    CListLayout& m_layout;
    CLockRefresh& m_refresh;
    IListNotifications& m_notifications;
    CListScrollBars m_bars;
    long m_ranges[2] = {0, 0}, m_positions[2] = {0, 0};  // last told, by ScrollBarEnum
    int m_patternShift = 0;
    int m_wheel = 0;                   // what is left to a whole notch
    std::optional<long> m_awaited[2];  // positions for the window that isn't there yet, by ScrollBarEnum
    std::vector<HITEM> m_opened;       // since the last refresh
    unsigned m_moves = 0;
    bool m_isPainting = false;
    bool m_hasMoved = false;       // while it was painted last
    int m_restlessPaints = 0;      // in a row that moved it
    bool m_waitsForPaint = false;  // since the pixels were moved: by then they may have to go on, or back
};
