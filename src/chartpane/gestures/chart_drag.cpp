/*
 * Runs a drag in a mouse loop of its own. Each step first waits until the mouse has left the click
 * area, then asks the maker for a drag, and from then on scrolls and hands new positions to it.
 * Afterwards the drag gets either Finish or Cancel, unless the window has gone. Handlers may close
 * the window along the way, so that is asked after each call that may run them.
 */
#include "chartpane/gestures/chart_drag.h"

#include <algorithm>
#include <optional>

#include "chartpane/chart_areas.h"
#include "chartpane/chart_host.h"
#include "chartpane/chart_scroller.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "platform/deferred_deletion.h"
#include "platform/flag_scope.h"
#include "platform/track/auto_scroll.h"
#include "platform/track/drag_detection.h"
#include "platform/window/mouse_loop.h"

CChartDrags::End CChartDrags::Run(const MousePress& press, const Maker& make) {
    const HWND handle = m_chart.GetWindow();
    // A second run inside the first would overwrite its m_drag and m_pace.
    if (m_isRunning || !handle) return End::Cancelled;
    PROTECTDELETEDOBJECT protect;
    const CWindowWatch window(m_chart);
    const DATE firstDate = m_chart.time.scale.GetFirstVisibleDate();
    std::unique_ptr<IChartDrag> drag;
    bool isClick = true, isRefused = false;
    std::optional<POINT> last;
    HeldKeys lastKeys;

    const auto step = [&](POINT cursor) {
        if (window.IsGone()) return true;
        ScreenToClient(handle, &cursor);
        if (isClick && track::IsClick(press.point, cursor)) return false;
        // Never set back, so returning to the press doesn't turn a pull into a click again.
        isClick = false;
        if (!drag) {
            drag = make(cursor);
            if (drag && !window.IsGone()) m_chart.Invalidate();  // what is pulled looks different before it moves, too
        }
        m_drag = drag.get();
        // Without a drag the loop goes on, and the maker is asked again at the next step.
        if (!drag || window.IsGone()) return window.IsGone();
        const bool hasScrolled = Scroll(cursor);
        const HeldKeys keys = m_chart.Host().Input().KeysOfMessage();
        const bool rests = last && last->x == cursor.x && last->y == cursor.y && lastKeys == keys;
        // After scrolling, even a resting mouse is over another date or row, so the drag has to
        // take its step.
        if (rests && !hasScrolled) return false;
        last = cursor;
        lastKeys = keys;
        isRefused = !window.IsGone() && !drag->Step(cursor);
        if (isRefused || window.IsGone()) return true;
        if (const HCURSOR shape = drag->GetCursor()) SetCursor(shape);
        return false;
    };
    const CFlagScope running(m_isRunning);
    m_drag = nullptr;
    m_pace = {};
    const MouseLoopResult loop =
        CaptureMouseLoop({.window = handle, .step = step, .button = press.button}, m_chart.Host().Input());
    const bool isDone = loop.completed && !isRefused && (!drag || window.IsGone() || drag->MayFinish());
    if (drag && !window.IsGone()) isDone ? drag->Finish() : drag->Cancel();
    // A cancelled drag gives back the time that was in view at the press.
    if (drag && !isDone && !window.IsGone() && m_chart.time.scale.GetFirstVisibleDate() != firstDate) {
        m_chart.time.SetFirstVisibleDate(firstDate);
    }
    if (drag && !window.IsGone()) m_chart.Invalidate();
    // A mouse that left the press but never got a drag ends as Done, not as Click.
    return !isDone ? End::Cancelled : isClick ? End::Click : End::Done;
}

// Faster the further away the mouse is, and the longer it stays there.
bool CChartDrags::Scroll(POINT point) {
    const IChartDrag::Scrolling allowed = m_drag->GetScrolling();
    const RECT body = m_chart.Areas().body;
    const unsigned sides = track::GetSidesBeyond(m_chart.GetWindow(), point, body) &
                           ((allowed.time ? track::OutLeft | track::OutRight : 0u) |
                            (allowed.rows ? track::OutAbove | track::OutBelow : 0u));
    if (!sides) m_pace.CountAnew();
    const auto pause = [&](int, ULONGLONG time) {
        constexpr ULONGLONG Fastest = 32, TwiceAsFastAfter = 600;  // milliseconds
        const ULONGLONG delay = track::GetScrollDelay(point, body, {});
        // A delay of 200 is 100 after 600 milliseconds and 50 after 1800, but never less than 32.
        return std::max(delay * TwiceAsFastAfter / (TwiceAsFastAfter + time), Fastest);
    };
    if (!sides || !m_pace.Step(m_chart.Host().Input().Ticks(), pause)) return false;
    if (sides & track::OutLeft) m_chart.Scroller().ScrollBy(-1);
    if (sides & track::OutRight) m_chart.Scroller().ScrollBy(1);
    if (sides & track::OutAbove) m_chart.Host().ScrollRows(ovScrollUp);
    if (sides & track::OutBelow) m_chart.Host().ScrollRows(ovScrollDown);
    return true;
}
