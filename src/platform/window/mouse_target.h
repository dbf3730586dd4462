// A part of a window that the mouse acts on: a header, the rows, a chart. The window finds the part under the mouse and
// tells it what the user does there.
//
// A part with a window of its own leaves the mouse to its parent, which has the other parts:
//
//     if (const auto answer = GiveMouseToParent(GetWindow(), message, wParam, lParam)) return answer;
#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "platform/window/input.h"

// Points are client pixels of the target's window: of the parent for parts without one.
struct MousePress {
    POINT point = {};
    MouseButton button = MouseButton::Primary;
    HeldKeys keys = {};     // as the button went down
    bool isSecond = false;  // of a double click
    ULONGLONG rested = 0;   // milliseconds that the mouse has stayed there already
};

struct WheelTurn {
    POINT point = {};
    int delta = 0;  // in parts of WHEEL_DELTA; above 0 is up, or to the left
    bool isSideways = false;
    HeldKeys keys = {};
};

// What one press is meant for: found before anybody hears of it and kept by identity, since hosts that hear of it may
// sort, scroll or remove. It acts on that very thing while it is there and seen, else on nothing. Points are those of
// its target, wherever that stands by then.
struct IPressAim {
    virtual ~IPressAim() = default;

    // It may follow the mouse until the button goes up, and whoever hears of that may close the window. The second
    // press of a double click is given to the aim of the first.
    virtual void OnPress(const MousePress& press) {}
    virtual void OnRelease(const MousePress& press) {}  // wherever the mouse is
    virtual void OnClick(POINT point) {}                // after hosts have heard of it
};

// For what only the press itself acts on.
std::unique_ptr<IPressAim> MakeAim(std::function<void(const MousePress& press)> onPress);

struct IMouseTarget {
    virtual ~IMouseTarget() = default;

    virtual std::unique_ptr<IPressAim> AimAt(const MousePress& press) { return nullptr; }  // null: nothing to press
    virtual void OnHover(POINT point) {}  // on every move, also with a button down
    virtual void OnLeave() {}
    virtual HCURSOR CursorAt(POINT point) { return nullptr; }      // null: the window's own
    virtual bool OnWheel(const WheelTurn& turn) { return false; }  // false: it scrolls the window
};

// Passes on the mouse messages of a child window, as if the parent were not covered there. Nothing for all others.
std::optional<LRESULT> GiveMouseToParent(HWND child, UINT message, WPARAM wParam, LPARAM lParam);
