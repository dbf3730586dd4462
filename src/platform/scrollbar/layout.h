// Where each part of a scroll bar lies, and which part and position lie under a point.
#pragma once

#include <windows.h>

#include <array>

#include "platform/scrollbar/model.h"

namespace OVSCROLLBAR {

// Made anew whenever it is needed: it's cheap, and the bar may have changed.
class CScrollLayout {
public:
    explicit CScrollLayout(const ScrollBarModel& model);

    // Empty for a hidden part and for a button that found no room. The two halves of the track meet behind the thumb.
    RECT RectOf(unsigned part) const;
    RECT Track() const { return Across(m_track); }  // these two also when hidden
    RECT Thumb() const { return Across(m_thumb); }

    unsigned PartAt(POINT point) const;  // 0 beside all parts
    int PositionAt(POINT point) const;   // as far along the range as the point along the track

    // The coordinates of a point and of a rectangle along the bar.
    int Along(POINT point) const { return m_model.IsHorizontal() ? point.x : point.y; }
    int Start(const RECT& rect) const { return m_model.IsHorizontal() ? rect.left : rect.top; }
    int End(const RECT& rect) const { return m_model.IsHorizontal() ? rect.right : rect.bottom; }

private:
    struct Span {
        int start = 0;
        int end = 0;
        int Length() const { return end - start; }
    };

    int CountVisible(unsigned parts) const;
    Span& SpanOf(unsigned part);
    void PlaceUsually();
    void PlaceInOrder();
    void PlaceThumb();
    RECT Across(Span span) const;

    const ScrollBarModel& m_model;
    Span m_bar;
    Span m_track;
    Span m_thumb;
    std::array<Span, 16> m_buttons = {};  // by the number of the part's bit
};

}  // namespace OVSCROLLBAR
