#include "platform/track/drag_detection.h"

#include <functional>

#include "platform/window/mouse_loop.h"

namespace track {
namespace {

// What the user has set for drags between programs.
int ReadSetting(const wchar_t* name, int byDefault) {
    return GetProfileIntW(L"windows", name, byDefault);
}

class CPlaceAround {
public:
    explicit CPlaceAround(POINT point) {
        const int distance = ReadSetting(L"DragMinDist", 2);
        m_rect = {point.x - distance, point.y - distance, point.x + distance + 1, point.y + distance + 1};
    }
    bool Contains(POINT point) const { return PtInRect(&m_rect, point); }

private:
    RECT m_rect;
};

enum class Verdict { Open, Yes, No };

// Asks at each place of the mouse until the answer is clear. Another button or a key means no.
bool Watch(HWND window, IInput& input, const std::function<Verdict(POINT cursor)>& judge) {
    if (GetCapture() || !IsWindow(window)) return false;
    Verdict verdict = Verdict::Open;
    const auto step = [&](POINT cursor) {
        const bool isOnlyPrimary = input.IsButtonDown(MouseButton::Primary) &&
                                   !input.IsButtonDown(MouseButton::Secondary) &&
                                   !input.IsButtonDown(MouseButton::Middle);
        verdict = isOnlyPrimary ? judge(cursor) : Verdict::No;
        return verdict != Verdict::Open;
    };
    CaptureMouseLoop({.window = window, .step = step}, input);
    return verdict == Verdict::Yes;
}

}  // namespace

bool DetectDrag(HWND window, IInput& input) {
    const CPlaceAround start(input.Cursor());
    return Watch(window, input, [&](POINT cursor) { return start.Contains(cursor) ? Verdict::Open : Verdict::Yes; });
}

bool DetectHold(HWND window, IInput& input) {
    const CPlaceAround start(input.Cursor());
    const ULONGLONG end = input.Ticks() + ReadSetting(L"DragDelay", 200);
    return Watch(window, input, [&](POINT cursor) {
        if (input.Ticks() <= end) return Verdict::Open;
        return start.Contains(cursor) ? Verdict::Yes : Verdict::No;
    });
}

}  // namespace track
