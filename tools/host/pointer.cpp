#include "host/pointer.h"

#include <algorithm>
#include <future>
#include <mutex>
#include <set>
#include <thread>
#include <utility>

// Wine hears of each move a second time, from the display: late enough to take the mouse back while it moves on. Nobody
// is to know of these echoes.
struct PlayedPlaces {
    std::mutex mutex;
    std::set<std::pair<LONG, LONG>> places;
};
static PlayedPlaces played;

static LRESULT CALLBACK OnMouse(int code, WPARAM message, LPARAM data) {
    const auto& mouse = *reinterpret_cast<const MSLLHOOKSTRUCT*>(data);
    if (code == HC_ACTION && message == WM_MOUSEMOVE && !(mouse.flags & LLMHF_INJECTED)) {
        const std::lock_guard lock(played.mutex);
        if (played.places.contains({mouse.pt.x, mouse.pt.y})) return 1;
    }
    return CallNextHookEx(nullptr, code, message, data);
}

// The system asks the thread that has set the hook, for all that the mouse does: this one has nothing else to do.
static bool HideEchoes() {
    std::promise<bool> isSet;
    std::thread([&isSet] {
        isSet.set_value(SetWindowsHookExW(WH_MOUSE_LL, &OnMouse, GetModuleHandleW(nullptr), 0) != nullptr);
        MSG message;
        while (GetMessageW(&message, nullptr, 0, 0) > 0) {
        }
    }).detach();
    return isSet.get_future().get();
}

void MovePointer(POINT place) {
    [[maybe_unused]] static const bool hasNoEcho = HideEchoes();
    place.x = std::clamp<LONG>(place.x, 0, GetSystemMetrics(SM_CXSCREEN) - 1);
    place.y = std::clamp<LONG>(place.y, 0, GetSystemMetrics(SM_CYSCREEN) - 1);
    {
        const std::lock_guard lock(played.mutex);
        played.places.emplace(place.x, place.y);
    }
    SetCursorPos(place.x, place.y);
}
