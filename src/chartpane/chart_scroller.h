// Scrolls the chart through time, and shows in its scroll bar how far it is.
#pragma once

#include <optional>
#include <string>

#include "appearance/caption/caption_maker.h"
#include "platform/scrollbar/bar_state.h"
#include "platform/scrollbar/scroll_bar.h"

class CTimeAxis;
struct ChartSettings;
struct IChartHost;

class CChartScroller {
public:
    CChartScroller(IChartHost& host, CTimeAxis& time, const ChartSettings& settings);

    OVSCROLLBAR::CWindowScrollBar& Bar() { return m_bar; }  // for whoever sets up its parts, fonts and colours

    bool Create(HWND chart);
    void Show(const RECT& place);  // empty: there is no bar

    void OnScrollBar(WORD code);  // as WM_HSCROLL has it
    bool OnWheel(int delta);      // false without a bar
    void ScrollBy(long units);

private:
    OVSCROLLBAR::BarState State();
    void ShowState();
    void FollowThumb();

    // Where the thumb was when the user took it.
    struct Drag {
        DATE date;
        long position;
        std::wstring toolTip;  // that the host gave it
    };

    IChartHost& m_host;
    CTimeAxis& m_time;
    const ChartSettings& m_settings;
    CCaptionMaker m_captions;
    OVSCROLLBAR::CWindowScrollBar m_bar;
    std::optional<Drag> m_drag;
    int m_wheel = 0;  // what is left to a whole notch
};
