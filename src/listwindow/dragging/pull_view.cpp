/*
 * Pulls rows, and sideways the columns or the chart's time, along with the mouse while a button is
 * held. PullView builds a CPullView, which notes where everything stood at the press; Run tracks
 * the mouse, and PullTo reckons each position from that start. CFlick gets the same points and
 * decides whether Glide runs on after the release. LetGo then hands the final place to the
 * scroller. Tracking and scrolling may end the window, so m_window is asked between the steps.
 */
#include "listwindow/dragging/pull_view.h"

#include <cmath>

#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_refresh.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/window_look.h"
#include "platform/dpi.h"
#include "platform/drawing/shared_images.h"
#include "platform/track/mouse_track.h"
#include "platform/window/window.h"

namespace {

constexpr ULONGLONG Pause = 128;  // milliseconds, after which the hand doesn't move on

POINT Middle(POINT one, POINT other) { return {(one.x + other.x) / 2, (one.y + other.y) / 2}; }

class CPullView {
public:
    CPullView(CListWithChart& view, const MousePress& press)
        : m_view(view),
          m_list(view.List()),
          m_window(m_list),
          m_press(press.point),
          m_start(m_list.Layout().Position().Here()),
          m_firstDate(view.Chart().time.scale.GetFirstVisibleDate()),
          m_isInChart(PtInRect(&m_list.Layout().Areas().chart, press.point)) {
        // m_isInChart has already been tested with the client point; from here on m_press is on
        // the screen, like the points that PullTo compares with it.
        ClientToScreen(m_list.GetWindow(), &m_press);
    }

    void Run(MouseButton button, bool glides) {
        IInput& input = m_list.MouseAndKeys();
        CFlick flick(m_press, input.Ticks());  // a quick hand has left it already
        m_list.Scroller().areRowsHeld = true;
        const auto move = [&](POINT& point, ULONGLONG rested) {
            flick.Move(point, input.Ticks(), rested);
            return track::Place{.cancels = m_window.IsGone() || !PullTo(point)};
        };
        const track::TrackResult pull =
            track::TrackMouse({.window = m_list.GetWindow(),
                               .move = move,
                               .pointers = {{track::Operation::Default, GetSharedCursor(SharedCursor::Hand)},
                                            {track::Operation::Cancel, LoadCursorW(nullptr, IDC_NO)}},
                               .scroll = {.horizontal = false},
                               .button = button},
                              input);
        if (const auto target = flick.Target(pull.rested); glides && target) Glide(pull.point, *target);
        if (!m_window.IsDeleted()) m_list.Scroller().areRowsHeld = false;
        if (!m_window.IsGone()) LetGo();
    }

private:
    // False where the rows end.
    bool PullTo(POINT point) {
        // Measured from the press and not from the last move, so rounding can't add up from one
        // move to the next.
        const long right = point.x - m_press.x, down = point.y - m_press.y;
        if (m_isInChart) {
            CTimeAxis& time = m_view.Chart().time;
            const long width = DPIScaleX(static_cast<int>(time.scale.settings.unitWidth));
            // With units 20 pixels wide, 50 pixels to the right give -50 / 20 = -2 units, and
            // fewer than 20 either way give 0. The test keeps a width of 0 from dividing.
            const long units = width > 0 ? -right / width : 0;
            const DATE first = time.scale.StepUnits(m_firstDate, units);
            if (first != time.scale.GetFirstVisibleDate()) time.SetFirstVisibleDate(first);
        } else if (!m_list.Look().settings.columnAutoResize) {
            m_list.Scroller().SetPosition(ovHScroll, m_start.column - right);
        }
        if (m_window.IsGone()) return false;
        bool isFree = true;
        m_list.Layout().Scroll([&](CScrollPosition& position) {
            // Rows go back to their start before they are pulled by the whole way, but the column
            // stays where it was just scrolled to.
            position.MoveTo({m_start.row, m_start.offset, position.Here().column});
            isFree = position.PullRows(down);
        });
        m_list.RefreshState().Changed(Refresh::Paint);
        m_list.Scroller().ShowBars();
        return isFree;
    }

    // Each step goes half of the way that is left.
    void Glide(POINT point, POINT target) {
        constexpr int Steps = 6;
        constexpr DWORD StepTime = 16;
        IInput& input = m_list.MouseAndKeys();
        for (int i = 0; i < Steps && !m_window.IsGone(); i++) {
            // Over 64 pixels the steps reach 32, 48, 56, 60, 62 and 63, so a full glide ends just
            // short of its target.
            point = Middle(point, target);
            const bool isStopped = input.IsButtonDown(MouseButton::Primary) || !PullTo(point) || m_window.IsGone();
            if (isStopped) return;
            InvalidateRect(m_list.GetWindow(), nullptr, FALSE);
            // Paints at once, so that this step is seen before the next one.
            UpdateWindow(m_list.GetWindow());
            input.WaitForMessage(StepTime);
        }
    }

    // Rows stand at their tops again, unless the list scrolls through them.
    void LetGo() {
        const ScrollPlace reached = m_list.Layout().Position().Here();
        const long offset = m_list.Look().settings.scrollBySingleLine ? reached.offset : 0;
        m_list.Layout().Scroll([&](CScrollPosition& position) {
            // Back to the starting row first, so that the scroller makes the whole pull as one
            // move from there. A row reached with an offset of 7 pixels ends at offset 0, unless
            // single lines scroll.
            position.MoveTo({m_start.row, m_start.offset, reached.column});
        });
        m_list.Scroller().MoveTo({reached.row, offset, reached.column});
        if (!m_window.IsGone()) m_list.RefreshState().Changed(Refresh::Paint);
    }

    CListWithChart& m_view;
    CWindowList& m_list;
    const CWindowWatch m_window;
    POINT m_press;  // on the screen
    const ScrollPlace m_start;
    const DATE m_firstDate;
    const bool m_isInChart;
};

}  // namespace

void CFlick::Move(POINT point, ULONGLONG now, ULONGLONG rested) {
    constexpr ULONGLONG Lately = 512;
    // m_first is where the way of a flick begins. A rest starts it anew at the last point, and
    // after 512 ms the last sample takes its place, so older movement doesn't count.
    if (rested > Pause) {
        m_first = {m_last.point, now};
    } else if (now > m_first.time + Lately) {
        m_first = m_last;
    }
    m_last = {point, now};
}

std::optional<POINT> CFlick::Target(ULONGLONG rested) const {
    constexpr double Least = 4.5;
    const long x = m_last.point.x - m_first.point.x, y = m_last.point.y - m_first.point.y;
    // From (100, 200) to (110, 260) the target is (120, 320). A way of (3, 3) is about 4.2 pixels
    // long and gives none, while (3, 4) is 5 and does.
    if (rested > Pause || std::hypot(x, y) < Least) return std::nullopt;
    return POINT{m_last.point.x + x, m_last.point.y + y};
}

void PullView(CListWithChart& view, const MousePress& press, bool glides) {
    CPullView(view, press).Run(press.button, glides);
}
