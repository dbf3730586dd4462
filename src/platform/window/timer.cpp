#include "platform/window/timer.h"

#include <map>

#include "platform/float_settings.h"

namespace {

// The system tells a timer without a window by its number only, which belongs to the thread.
std::map<UINT_PTR, CTimer*>& Timers() {
    static thread_local std::map<UINT_PTR, CTimer*> timers;
    return timers;
}

}  // namespace

void CTimer::Start(DWORD milliseconds) {
    Stop();
    m_identifier = SetTimer(nullptr, 0, milliseconds, &OnTimer);
    if (m_identifier) Timers()[m_identifier] = this;
}

void CTimer::Stop() {
    if (!m_identifier) return;
    KillTimer(nullptr, m_identifier);
    Timers().erase(m_identifier);
    m_identifier = 0;
}

void CALLBACK CTimer::OnTimer(HWND, UINT, UINT_PTR identifier, DWORD) {
    const auto found = Timers().find(identifier);
    if (found == Timers().end()) return;  // its message was on the way already when it was stopped
    CTimer& timer = *found->second;
    const std::function<void()> due = timer.m_due;  // which may end the timer
    timer.Stop();
    const CQuietFloats quiet;
    due();
}
