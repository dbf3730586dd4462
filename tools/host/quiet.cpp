#include "host/quiet.h"

#include <chrono>

static constexpr UINT kBegin = WM_APP;
// Timers come last, when neither input nor painting waits. The loop of a drag looks at the mouse every ten
// milliseconds: between two beats it has done so.
static constexpr int kBeats = 2;
static constexpr std::chrono::seconds kLongest(5);

CQuiet::CQuiet() {
    static const CWindowClass kind({.name = L"Kimbaret.Host.Quiet"});
    Create(kind, HWND_MESSAGE, {}, 0);
}

void CQuiet::Await(const std::stop_token& stop) {
    std::unique_lock lock(m_mutex);
    m_beats = kBeats;
    PostMessageW(GetWindow(), kBegin, 0, 0);
    m_changed.wait_for(lock, stop, kLongest, [this] { return m_beats == 0; });
}

std::optional<LRESULT> CQuiet::ProcessWindowMessage(UINT message, WPARAM, LPARAM) {
    if (message != kBegin && message != WM_TIMER) return std::nullopt;
    const std::lock_guard lock(m_mutex);
    if (message == WM_TIMER && m_beats > 0) --m_beats;
    if (m_beats > 0) {
        SetTimer(GetWindow(), 1, USER_TIMER_MINIMUM, nullptr);
    } else {
        KillTimer(GetWindow(), 1);
        m_changed.notify_all();
    }
    return 0;
}
