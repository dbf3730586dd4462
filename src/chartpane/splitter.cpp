/*
 * Paints the bar between list and chart, and turns mouse presses on it into a new chart width. The
 * arrows are tested before the bar itself: a press on one sends a side away, a press elsewhere on
 * the bar starts to pull it. Both end in SetChartWidth while a CChartChanging for
 * ovVSplitterChange is alive. The width of the chart includes the splitter, so it runs from the
 * splitter's thickness to the width of list and chart together.
 */
#include "chartpane/splitter.h"

#include <algorithm>

#include "bars/chart_changing.h"
#include "bars/chart_model.h"
#include "chartpane/chart_areas.h"
#include "chartpane/chart_host.h"
#include "chartpane/chart_settings.h"
#include "chartpane/window_pane.h"
#include "platform/dpi.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/shared_images.h"
#include "platform/refresh.h"
#include "platform/track/drag_widget.h"
#include "platform/window/mouse_loop.h"

namespace {

// Right and bottom are exclusive, so the dark shadow lies on the last pixels. Highlight and shadow
// lie one pixel further in, and the outermost pixels at the left and top keep the ground.
void DrawRaisedBorder(HDC dc, const RECT& rect) {
    const auto row = [&](LONG left, LONG right, LONG y, int colour) {
        FillSolid(dc, {left, y, right, y + 1}, GetSysColor(colour));
    };
    const auto column = [&](LONG top, LONG bottom, LONG x, int colour) {
        FillSolid(dc, {x, top, x + 1, bottom}, GetSysColor(colour));
    };
    const auto [left, top, right, bottom] = rect;
    row(left + 1, right - 1, top + 1, COLOR_3DHILIGHT);
    column(top + 1, bottom - 2, left + 1, COLOR_3DHILIGHT);
    row(left + 1, right - 1, bottom - 2, COLOR_3DSHADOW);
    column(top + 1, bottom - 2, right - 2, COLOR_3DSHADOW);
    row(left, right, bottom - 1, COLOR_3DDKSHADOW);
    column(top, bottom, right - 1, COLOR_3DDKSHADOW);
}

constexpr int ArrowColumns = 3, ArrowsHeight = 12, FirstArrow = 1, SecondArrow = 9;

// Columns of 1, 3, 5 and more pixels, from the tip on.
void DrawArrow(HDC dc, LONG tip, LONG y, int direction) {
    for (LONG i = 0; i < DPIScaleX(ArrowColumns); i++) {
        // With direction 1 the columns grow to the right of the tip, so the arrow points left;
        // with -1 it points right.
        const LONG x = tip + i * direction;
        FillSolid(dc, {x, y - i, x + 1, y + i + 1}, 0);
    }
}

}  // namespace

void PaintSplitterBar(HDC dc, const RECT& rect, ILook& look, OLE_COLOR beneath) {
    // A ground from the look replaces the raised border too.
    if (const OLE_COLOR ground = look.BackgroundOf(ovSplitter)) {
        DrawGround(look.Elements(), ground, beneath, dc, rect);
    } else {
        FillSolid(dc, rect, GetSysColor(COLOR_BTNFACE));
        DrawRaisedBorder(dc, rect);
    }
}

void CSplitter::Paint(HDC dc, const RECT& rect) {
    if (IsRectEmpty(&rect)) return;
    PaintSplitterBar(dc, rect, m_chart.Host().Look(), m_chart.settings.backColor);
    const RECT arrows = ArrowsIn(rect);
    if (IsRectEmpty(&arrows)) return;
    // Both arrows share these columns. With a width of 6 and 3 columns, 3 - 2 = 1, so they fill
    // pixels 1 to 3: the first has its tip at 1, the second at 3.
    const LONG columns = DPIScaleX(ArrowColumns), left = rect.left + Width(rect) / 2 - (columns + 1) / 2;
    DrawArrow(dc, left, arrows.top + DPIScaleY(FirstArrow), 1);
    DrawArrow(dc, left + columns - 1, arrows.top + DPIScaleY(SecondArrow), -1);
}

RECT CSplitter::ArrowsIn(const RECT& splitter) {
    // Paint and ArrowAt both take the empty rectangle as having no arrows.
    if (!(m_chart.settings.onResizeControl & ovSplitterShowButtons)) return {};
    const LONG rowHeight = m_chart.Host().Surroundings().rowHeight;
    constexpr int Least = 6;  // above them
    const LONG height = DPIScaleY(ArrowsHeight);
    // Centred in the height of a row, but with a least distance: unscaled, a row of 30 gives (30 -
    // 12) / 2 = 9, while one of 18 gives 3 and so 6.
    const LONG top = splitter.top + std::max<LONG>((rowHeight - height) / 2, DPIScaleY(Least));
    return {splitter.left, top, splitter.right, top + height};
}

CSplitter::Arrow CSplitter::ArrowAt(POINT point) {
    constexpr int Around = 2;
    RECT arrows = ArrowsIn(m_chart.Areas().splitter);
    const LONG middle = (arrows.top + arrows.bottom) / 2;
    // The test for empty must come before the inflating, which would turn an empty rectangle into
    // one that can be hit.
    if (IsRectEmpty(&arrows) || !InflateRect(&arrows, Around, Around) || !PtInRect(&arrows, point)) return Arrow::None;
    return point.y < middle ? Arrow::ToLeft : Arrow::ToRight;
}

bool CSplitter::CanBePulledAt(POINT point) {
    const RECT splitter = m_chart.Areas().splitter;
    // ovDisableSplitter stops the pulling alone; the arrows still work.
    return !(m_chart.settings.onResizeControl & ovDisableSplitter) && PtInRect(&splitter, point);
}

HCURSOR CSplitter::CursorAt(POINT point) {
    if (ArrowAt(point) != Arrow::None) return GetSharedCursor(SharedCursor::Hand);
    return CanBePulledAt(point) ? GetSharedCursor(SharedCursor::SplitColumns) : nullptr;
}

std::unique_ptr<IPressAim> CSplitter::AimAt(const ChartPress& press) {
    if (press.button != MouseButton::Primary) return nullptr;
    if (const Arrow arrow = ArrowAt(press.point); arrow != Arrow::None) {
        // The arrow is copied, since the aim is used after this method has returned.
        return MakeAim([=, this](const MousePress&) { Click(arrow); });
    }
    if (!CanBePulledAt(press.point)) return nullptr;
    return MakeAim([this](const MousePress& press) { Pull(press.point); });
}

// The side that an arrow points to goes.
void CSplitter::Click(Arrow arrow) {
    const long both = m_chart.Host().GetWidthOfBoth(), splitter = Width(m_chart.Areas().splitter);
    const bool goesLeft = arrow == Arrow::ToLeft;
    // With the chart on the left, the left arrow shrinks it to the splitter; with the chart on the
    // right, the same arrow gives it the whole width.
    const long width = goesLeft != m_chart.Host().Surroundings().isChartOnLeft ? both : splitter;
    // Leaving before CChartChanging is made means that no change is announced when there is none.
    if (width == m_chart.settings.width) return;
    const CChartChanging changing(m_chart.Model(), ovVSplitterChange);
    SetChartWidth(width);
}

void CSplitter::SetChartWidth(long width) {
    m_chart.settings.width = width;
    const CRefreshScope refresh(m_chart.Host().RefreshLock(), Refresh::Rows);
}

// A picture of the splitter follows the mouse; list and chart get their new widths when the button goes up.
void CSplitter::Pull(POINT press) {
    IChartHost& host = m_chart.Host();
    const CChartChanging changing(m_chart.Model(), ovVSplitterChange);
    // The window may go away while the mouse is followed, and must not be used for the new width
    // then.
    const CWindowWatch window(m_chart);
    if (!m_chart.GetWindow()) return;
    RECT chart;
    GetWindowRect(m_chart.GetWindow(), &chart);
    const bool isOnLeft = host.Surroundings().isChartOnLeft;
    const long both = host.GetWidthOfBoth(), thickness = Width(m_chart.Areas().splitter);
    // The left end of list and chart together, in screen coordinates like the cursor.
    const long from = isOnLeft ? chart.left : chart.right - both;

    const track::Painter paint = [this](HDC dc, const RECT& rect) { Paint(dc, rect); };
    track::CDragWidget image(m_chart.GetWindow(), paint, {.alpha = 164});
    const long before = m_chart.settings.width;
    ClientToScreen(m_chart.GetWindow(), &press);  // the mouse may be elsewhere by now, or have let go
    // Starting at the press, `last` keeps the picture from showing until the mouse has moved
    // sideways.
    long width = before, last = press.x;
    const auto pull = [&](POINT cursor) {
        const long x = std::clamp(cursor.x, from, from + both);
        if (std::exchange(last, x) == x) return false;
        // Half the thickness keeps the splitter centred on the mouse. With from 100, both 600,
        // thickness 6 and the chart on the left, a cursor at 300 asks for 203, and the picture
        // runs from 297 to 303.
        const long asked = (isOnLeft ? x - from : from + both - x) + thickness / 2;
        // The inner max keeps the upper bound from falling below the lower one, which std::clamp
        // doesn't allow.
        width = std::clamp(asked, thickness, std::max(both, thickness));  // so that it can be pulled back
        const long left = isOnLeft ? from + width - thickness : from + both - width;
        image.ShowAt({left, chart.top, left + thickness, chart.bottom});
        return false;
    };
    const MouseLoopResult loop = CaptureMouseLoop({.window = m_chart.GetWindow(), .step = pull}, host.Input());
    // The setting stays untouched during the pull, so a cancelled one has nothing to restore.
    if (loop.completed && !window.IsGone() && width != before) SetChartWidth(width);
}
