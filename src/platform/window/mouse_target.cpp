#include "platform/window/mouse_target.h"

#include "platform/window/messages.h"

namespace {

class CSimpleAim final : public IPressAim {
public:
    explicit CSimpleAim(std::function<void(const MousePress&)> onPress) : m_onPress(std::move(onPress)) {}
    void OnPress(const MousePress& press) override { m_onPress(press); }

private:
    const std::function<void(const MousePress&)> m_onPress;
};

}  // namespace

std::unique_ptr<IPressAim> MakeAim(std::function<void(const MousePress& press)> onPress) {
    return std::make_unique<CSimpleAim>(std::move(onPress));
}

std::optional<LRESULT> GiveMouseToParent(HWND child, UINT message, WPARAM wParam, LPARAM lParam) {
    const HWND parent = GetParent(child);
    if (message == WM_MOUSELEAVE) return SendMessageW(parent, message, wParam, lParam);
    if (message == WM_CANCELMODE) {  // each releases what it has captured
        SendMessageW(parent, message, wParam, lParam);
        return std::nullopt;
    }
    // The system passes the wheel on by itself, with the cursor's place on the screen.
    if (message < WM_MOUSEFIRST || message > WM_XBUTTONDBLCLK || message == WM_MOUSEWHEEL) return std::nullopt;
    if (message == WM_MOUSEMOVE) {
        // The parent can't be left where the child is.
        TRACKMOUSEEVENT leave = {sizeof(leave), TME_LEAVE, child, 0};
        TrackMouseEvent(&leave);
    }
    POINT point = PointFromParam(lParam);
    MapWindowPoints(child, parent, &point, 1);
    return SendMessageW(parent, message, wParam, MAKELPARAM(point.x, point.y));
}
