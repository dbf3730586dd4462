// Keys, buttons, cursor and time, as drags and delays see them: as they are now, not as the last message found them.
#pragma once

#include <windows.h>

// The buttons by what they do; the user may have swapped the first two.
enum class MouseButton { Primary = 1, Secondary = 2, Middle = 4 };

// The keys that change what a press or another key does.
struct HeldKeys {
    bool shift = false;
    bool ctrl = false;
    bool alt = false;

    bool Any() const { return shift || ctrl || alt; }
    bool operator==(const HeldKeys&) const = default;
};

// The system's stands in SystemInput. A test gives its own, whose clock runs when somebody waits.
struct IInput {
    virtual ~IInput() = default;

    virtual bool IsKeyDown(int virtualKey) const = 0;
    // As they were when the message came that is being handled: it may have waited.
    virtual HeldKeys KeysOfMessage() const { return {IsKeyDown(VK_SHIFT), IsKeyDown(VK_CONTROL), IsKeyDown(VK_MENU)}; }
    virtual bool IsButtonDown(MouseButton button) const = 0;
    virtual POINT Cursor() const = 0;                           // in screen coordinates
    virtual POINT CursorOfMessage() const { return Cursor(); }  // where it was, as the keys
    virtual ULONGLONG Ticks() const = 0;                        // in milliseconds
    virtual void WaitForMessage(DWORD milliseconds) = 0;        // returns early when one comes
};

IInput& SystemInput();
bool AreButtonsSwapped();
