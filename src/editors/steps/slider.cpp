/*
 * Works out from a cell and the editor's options where bar, track and thumb stand, turns values
 * into pixels and back, and draws the result. The constructor does the geometry once and the other
 * methods only read it, so a new object is needed when the cell or the options change. Without
 * room for a bar, m_bar and m_track stay empty and IsEmpty tells so.
 */
#include "editors/steps/slider.h"

#include <algorithm>
#include <cmath>

#include "appearance/look.h"
#include "appearance/skin/themed_parts.h"
#include "model/editor/editor_options.h"
#include "platform/com/number_text.h"
#include "platform/dpi.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"

namespace {

constexpr int Margin = 4, BarHeight = 3, ThumbWidth = 5, ThumbHeight = 9;

// In pixels, or as a negative percentage of the cell.
long WidthIn(long cellWidth, long wanted) {
    // In a cell of 200 pixels, unscaled, at most 196 are left. A wanted -50 gives 100, -150 counts
    // as -100 and is cut from 200 to 196, and 0 gives no slider.
    const long most = cellWidth - DPIScaleX(Margin);
    if (wanted < 0) wanted = cellWidth * std::clamp(-wanted, 1L, 100L) / 100;
    return std::max(std::min(wanted, most), 0L);
}

RECT Around(long x, long y, int width, int height) {
    const long left = x - width / 2, top = y - height / 2;
    return {left, top, left + width, top + height};
}

}  // namespace

CSlider::CSlider(const CEditorOptions& options, const RECT& cell)
    : m_minimum(options.GetNumber(ovSliderMin)),
      m_maximum(options.GetNumber(ovSliderMax)),
      m_step(options.GetNumber(ovSliderStep)),
      m_markInterval(options.GetNumber(ovSliderTickFrequency)),
      m_cell(cell) {
    // Limit uses std::clamp, which needs its lower bound not to be above the upper one.
    if (m_minimum > m_maximum) std::swap(m_minimum, m_maximum);
    const long width = WidthIn(Width(cell), options.GetLong(ovSliderWidth));
    if (width == 0) return;
    m_bar.right = cell.right - DPIScaleX(Margin);
    m_bar.left = m_bar.right - width;
    m_bar.top = (cell.top + cell.bottom - DPIScaleY(BarHeight)) / 2;
    m_bar.bottom = m_bar.top + DPIScaleY(BarHeight);
    m_track = m_bar;
    // The middle of the thumb stops half a thumb, rounded down, before each end: a bar from 96 to
    // 196 gives a track from 98 to 194.
    InflateRect(&m_track, -DPIScaleX(ThumbWidth) / 2, 0);
}

RECT CSlider::Rest() const {
    RECT rest = m_cell;
    if (!IsEmpty()) rest.right = std::max(m_bar.left - DPIScaleX(Margin), m_cell.left);
    return rest;
}

long CSlider::PlaceOf(double value) const {
    const double range = m_maximum - m_minimum;
    // A range of 0 would divide by zero; the thumb then stands at the left end.
    const double part = range > 0 ? (Limit(value) - m_minimum) / range : 0;
    return m_track.left + static_cast<long>(part * Width(m_track));
}

RECT CSlider::Thumb(double value) const {
    return Around(PlaceOf(value), (m_bar.top + m_bar.bottom) / 2, DPIScaleX(ThumbWidth), DPIScaleY(ThumbHeight));
}

RECT CSlider::Grip() const {
    RECT grip = m_bar;
    InflateRect(&grip, 0, DPIScaleY((ThumbHeight - BarHeight) / 2));
    return grip;
}

std::vector<long> CSlider::Marks() const {
    std::vector<long> marks;
    if (m_markInterval <= 0 || m_minimum == m_maximum) return marks;
    marks.push_back(m_track.left);
    // From pixel to pixel: there may be any number of marks in one.
    const double perPixel = (m_maximum - m_minimum) / Width(m_track) / m_markInterval;
    // A range of 1000 with an interval of 1 on 100 pixels makes perPixel 10: after 1 the loop goes
    // on at 10, then at 20, so about once for each pixel. The next + 1 keeps it moving where the
    // marks are more than a pixel apart.
    for (double next = 1; m_minimum + next * m_markInterval < m_maximum;) {
        const long x = PlaceOf(m_minimum + next * m_markInterval);
        if (x > marks.back()) marks.push_back(x);
        next = std::max(next + 1, std::floor((x + 1 - m_track.left) * perPixel));
    }
    if (m_track.right > marks.back()) marks.push_back(m_track.right);
    return marks;
}

double CSlider::Limit(double value) const { return std::clamp(value, m_minimum, m_maximum); }

double CSlider::ValueAt(long x) const {
    constexpr double Rounding = 1e-9;  // three tenths of 100 are 30
    const double part = std::clamp(static_cast<double>(x - m_track.left) / Width(m_track), 0.0, 1.0);
    double value = (m_maximum - m_minimum) * part;
    // With 0 to 100 in steps of 10, a place at 37 percent is 3.7 steps and gives 30. Steps count
    // from m_minimum; with 0 to 25 the right end gives 20.
    if (m_step != 0) value = std::floor(value / m_step + Rounding) * m_step;
    constexpr int Digits = 6;  // hosts rely on it
    // Limited once more, as rounding may carry the value past an end.
    return Limit(RoundToDigits(m_minimum + value, Digits));
}

void CSlider::Draw(const ILook& look, HDC dc, double value, bool isEnabled) const {
    // A colour set for the part comes first, then the theme; the plain drawing is for when neither
    // applies.
    if (const OLE_COLOR colour = look.BackgroundOf(ovSliderRange)) {
        DrawColour(look.Elements(), colour, dc, m_bar);
    } else if (!DrawThemedPart(look.VisualThemes(), ThemedPart::SliderTrack, dc, m_bar)) {
        FillSolid(dc, m_bar, isEnabled ? RGB(255, 255, 255) : GetSysColor(COLOR_INACTIVEBORDER));
        RECT edge = m_bar;
        DrawEdge(dc, &edge, BDR_SUNKENINNER, BF_RECT);
    }

    const RECT thumb = Thumb(value);
    if (const OLE_COLOR colour = look.BackgroundOf(ovSliderThumb)) {
        DrawColour(look.Elements(), colour, dc, thumb);
    } else if (!DrawThemedPart(look.VisualThemes(), ThemedPart::SliderThumb, dc, thumb)) {
        FillSolid(dc, thumb, GetSysColor(COLOR_MENU));
        RECT edge = thumb;
        DrawEdge(dc, &edge, EDGE_RAISED, BF_RECT);
    }

    constexpr COLORREF Grey = RGB(192, 192, 192);
    for (const long x : Marks()) {
        const RECT mark = {x, m_cell.top + 2, x + 1, thumb.top - 1};
        if (mark.top < mark.bottom) FillSolid(dc, mark, Grey);
    }
}
