#include "host/pointer.h"

#include <algorithm>
#include <future>
#include <map>
#include <mutex>
#include <thread>
#include <utility>

#include "platform/window/window.h"

// Wine hears of each move a second time, from the display: late enough to take the mouse back while it moves on. Nobody
// is to know of these echoes.
struct PlayedPlaces {
    std::mutex mutex;
    std::map<std::pair<LONG, LONG>, ULONGLONG> times;  // of the last move there
};
static PlayedPlaces played;
static constexpr ULONGLONG kLatestEcho = 2000;  // milliseconds; later it is a hand

static LRESULT CALLBACK OnMouse(int code, WPARAM message, LPARAM data) {
    const auto& mouse = *reinterpret_cast<const MSLLHOOKSTRUCT*>(data);
    if (code == HC_ACTION && message == WM_MOUSEMOVE && !(mouse.flags & LLMHF_INJECTED)) {
        const std::lock_guard lock(played.mutex);
        const auto last = played.times.find({mouse.pt.x, mouse.pt.y});
        if (last != played.times.end() && GetTickCount64() - last->second < kLatestEcho) return 1;
    }
    return CallNextHookEx(nullptr, code, message, data);
}

namespace {

constexpr UINT kMove = WM_APP;

class CMover : public CUnkWindowImpl {
public:
    // A window that could be seen: with it the thread has its way to the display before the first move.
    CMover() {
        static const CWindowClass kind({.name = L"Kimbaret.Host.Mover"});
        Create(kind, nullptr, {}, WS_POPUP, WS_EX_NOACTIVATE);
    }

private:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override {
        if (message != kMove) return std::nullopt;
        return SetCursorPos(static_cast<int>(wParam), static_cast<int>(lParam));
    }
};

// All moves come from one thread that has nothing else to do. It also hears of what the mouse does in all others.
HWND StartMover() {
    std::promise<HWND> started;
    std::thread([&started] {
        const CMover mover;
        SetWindowsHookExW(WH_MOUSE_LL, &OnMouse, GetModuleHandleW(nullptr), 0);
        started.set_value(mover.GetWindow());
        MSG message;
        while (GetMessageW(&message, nullptr, 0, 0) > 0) DispatchMessageW(&message);
    }).detach();
    return started.get_future().get();
}

}  // namespace

void MovePointer(POINT place) {
    static const HWND mover = StartMover();
    place.x = std::clamp<LONG>(place.x, 0, GetSystemMetrics(SM_CXSCREEN) - 1);
    place.y = std::clamp<LONG>(place.y, 0, GetSystemMetrics(SM_CYSCREEN) - 1);
    {
        const std::lock_guard lock(played.mutex);
        played.times[{place.x, place.y}] = GetTickCount64();
    }
    SendMessageW(mover, kMove, place.x, place.y);
}
