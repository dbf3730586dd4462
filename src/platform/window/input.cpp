#include "platform/window/input.h"

#include "platform/window/messages.h"
#include "platform/window/post_press.h"

namespace {

class CSystemInput : public IInput {
public:
    bool IsKeyDown(int virtualKey) const override { return GetAsyncKeyState(virtualKey) < 0; }

    HeldKeys KeysOfMessage() const override {
        constexpr BYTE Down = 0x80;
        BYTE keys[256] = {};
        GetKeyboardState(keys);  // one call in place of three
        return {(keys[VK_SHIFT] & Down) != 0, (keys[VK_CONTROL] & Down) != 0, (keys[VK_MENU] & Down) != 0};
    }

    // The state of now knows the buttons by their place on the mouse, that of the last message by what they do. Wine's
    // state of now learns of a press up to 50 ms late.
    bool IsButtonDown(MouseButton button) const override {
        if (button == MouseButton::Middle) return IsKeyDown(VK_MBUTTON) || GetKeyState(VK_MBUTTON) < 0;
        const bool isPrimary = button == MouseButton::Primary;
        return IsKeyDown(isPrimary != AreButtonsSwapped() ? VK_LBUTTON : VK_RBUTTON) ||
               GetKeyState(isPrimary ? VK_LBUTTON : VK_RBUTTON) < 0;
    }

    POINT Cursor() const override {
        if (const auto pressed = PlaceOfPostedPress()) return *pressed;
        POINT cursor = {};
        GetCursorPos(&cursor);
        return cursor;
    }

    POINT CursorOfMessage() const override {
        if (const auto pressed = PlaceOfPostedPress()) return *pressed;
        return PointFromParam(static_cast<LPARAM>(GetMessagePos()));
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

bool AreButtonsSwapped() { return GetSystemMetrics(SM_SWAPBUTTON) != 0; }
