#include "platform/window/input.h"

namespace {

class CSystemInput : public IInput {
public:
    bool IsKeyDown(int virtualKey) const override { return GetAsyncKeyState(virtualKey) < 0; }

    // The state of keys knows the buttons by their place on the mouse.
    bool IsButtonDown(MouseButton button) const override {
        if (button == MouseButton::Middle) return IsKeyDown(VK_MBUTTON);
        const bool isLeft = (button == MouseButton::Primary) != AreButtonsSwapped();
        return IsKeyDown(isLeft ? VK_LBUTTON : VK_RBUTTON);
    }

    POINT Cursor() const override {
        POINT cursor = {};
        GetCursorPos(&cursor);
        return cursor;
    }

    ULONGLONG Ticks() const override { return GetTickCount64(); }

    void WaitForMessage(DWORD milliseconds) override {
        MsgWaitForMultipleObjectsEx(0, nullptr, milliseconds, QS_ALLINPUT, MWMO_INPUTAVAILABLE);
    }
};

}  // namespace

IInput& SystemInput() {
    static CSystemInput input;
    return input;
}

bool AreButtonsSwapped() {
    return GetSystemMetrics(SM_SWAPBUTTON) != 0;
}
