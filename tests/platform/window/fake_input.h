// Keys, mouse and clock of a test: time runs only when somebody waits, and the script changes the rest as it passes.
#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <set>

#include "platform/window/input.h"

struct FakeInput : IInput {
    bool IsKeyDown(int virtualKey) const override { return keys.count(virtualKey) != 0; }
    bool IsButtonDown(MouseButton button) const override { return buttons.count(button) != 0; }
    POINT Cursor() const override { return cursor; }
    ULONGLONG Ticks() const override { return ticks; }

    void WaitForMessage(DWORD milliseconds) override {
        const ULONGLONG end = ticks + milliseconds;
        while (!script.empty() && script.begin()->first <= end) {
            ticks = script.begin()->first;
            script.extract(script.begin()).mapped()();
        }
        ticks = std::max(ticks, end);  // the script may hold the program up
    }

    std::set<int> keys;
    std::set<MouseButton> buttons = {MouseButton::Primary};
    POINT cursor = {};
    ULONGLONG ticks = 1000;
    std::multimap<ULONGLONG, std::function<void()>> script;  // what happens at which tick
};
