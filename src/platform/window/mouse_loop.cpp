#include "platform/window/mouse_loop.h"

#include <algorithm>

#include "platform/window/message_pump.h"
#include "platform/window/mouse_capture.h"
#include "platform/window/mouse_release.h"
#include "platform/window/post_press.h"

namespace {

class CMouseLoopRun {
public:
    CMouseLoopRun(const MouseLoop& loop, IInput& input)
        : m_loop(loop), m_input(input), m_release(ReleaseMessage(loop.button)) {}

    MouseLoopResult Run() {
        if (m_input.IsButtonDown(m_loop.button) || FindWaitingRelease(m_loop.button)) {
            const CMouseCapture capture(m_loop.window);
            CMessagePump pump(m_loop.window, m_input);
            while (m_state == State::Running) Pass(pump, capture);
        }
        // The button is still down, but its release is no click.
        if (m_isEndedByKey) SendMessageW(m_loop.window, WM_CANCELMODE, 0, 0);
        return {m_state == State::Completed, !IsWindow(m_loop.window)};
    }

private:
    enum class State { Running, Completed, Cancelled };

    void Pass(CMessagePump& pump, const CMouseCapture& capture) {
        const ULONGLONG now = m_input.Ticks();
        MSG message;
        switch (pump.Next(message, now < m_nextStep ? static_cast<DWORD>(m_nextStep - now) : 0)) {
            case Pumped::Ended:
                m_state = State::Cancelled;
                return;
            case Pumped::Message:
                Handle(message);
                break;
            case Pumped::Idle:
                // The release may have gone to somebody else.
                if (!m_input.IsButtonDown(m_loop.button) && !FindWaitingRelease(m_loop.button)) {
                    Finish(m_input.Cursor());
                }
                break;
        }
        if (m_state != State::Running) return;
        const POINT cursor = PlaceOfPressed(m_loop.button, m_input);
        if (!capture.IsHeld()) {
            m_state = State::Cancelled;
        } else if (m_input.Ticks() >= m_nextStep) {
            if (!m_loop.within || PtInRect(&*m_loop.within, cursor)) Step(cursor);
            m_nextStep = m_input.Ticks() + m_loop.interval;
        }
    }

    void Handle(const MSG& message) {
        if (message.message == m_release) {
            Finish(PlaceOnScreen(message));
        } else if (message.message == WM_KEYDOWN || message.message == WM_SYSKEYDOWN) {
            if (message.wParam == VK_ESCAPE) return EndByKey(State::Cancelled);
            if (message.wParam != VK_SHIFT && message.wParam != VK_CONTROL) {
                if (!m_loop.onKey || !m_loop.onKey(message.wParam)) EndByKey(State::Completed);
                return;
            }
            m_nextStep = 0;  // what a drag does often depends on these keys
        }
        Dispatch(message);
    }

    void EndByKey(State state) {
        m_state = state;
        m_isEndedByKey = true;
    }

    void Finish(POINT cursor) {
        Step(cursor);
        m_state = State::Completed;
    }

    void Step(POINT cursor) {
        if (m_loop.step(cursor)) m_state = State::Completed;
    }

    const MouseLoop& m_loop;
    IInput& m_input;
    const UINT m_release;
    ULONGLONG m_nextStep = 0;
    State m_state = State::Running;
    bool m_isEndedByKey = false;
};

}  // namespace

MouseLoopResult CaptureMouseLoop(const MouseLoop& loop, IInput& input) { return CMouseLoopRun(loop, input).Run(); }
