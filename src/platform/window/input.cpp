#include "platform/window/input.h"

namespace {

class CSystemInput : public IInput {
public:
    bool IsKeyDown(int virtualKey) const override { return GetAsyncKeyState(virtualKey) < 0; }

    // The state of keys knows the buttons by their place on the mouse.
    bool IsButtonDown(MouseButton button) const override {
        const bool isLeft = (button == MouseButton::Primary) != AreButtonsSwapped();
        const int key = button == MouseButton::Middle ? VK_MBUTTON : isLeft ? VK_LBUTTON : VK_RBUTTON;
        // Wine learns of a press up to 50 ms late, unless it is asked for the state at the last message.
        return IsKeyDown(key) || GetKeyState(key) < 0;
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
