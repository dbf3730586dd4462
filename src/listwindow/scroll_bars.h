// The list's two scroll bars and the box where they meet: child windows that show what the layout says.
#pragma once

#include <array>

#include "appearance/caption/caption_maker.h"
#include "listwindow/list_layout.h"
#include "platform/scrollbar/scroll_bar.h"

class CWindowLook;

class CListScrollBars {
public:
    explicit CListScrollBars(CWindowLook& look);

    bool Create(HWND parent);
    void Show(CListLayout& layout);  // places, ranges and positions

    // For whoever sets up their parts, fonts and colours.
    OVSCROLLBAR::CWindowScrollBar& Get(ScrollBarEnum bar) { return bar == ovHScroll ? m_horizontal : m_vertical; }
    std::array<OVSCROLLBAR::CWindowScrollBar*, 3> All() { return {&m_horizontal, &m_vertical, &m_sizeBox}; }

    // Where the user drags a thumb to.
    long GetTrackPosition(ScrollBarEnum bar) const;
    std::optional<ScrollBarEnum> Find(HWND bar) const;  // whose message it is

private:
    CCaptionMaker m_captions;
    OVSCROLLBAR::CWindowScrollBar m_horizontal{OVSCROLLBAR::Kind::Horizontal};
    OVSCROLLBAR::CWindowScrollBar m_vertical{OVSCROLLBAR::Kind::Vertical};
    OVSCROLLBAR::CWindowScrollBar m_sizeBox{OVSCROLLBAR::Kind::SizeBox};
};
