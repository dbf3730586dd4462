// Two buttons that step a value up and down, again and again while one is held.
#pragma once

#include <functional>

#include "platform/window/input.h"
#include "platform/window/painted_window.h"

struct ILook;

class CSpinWindow final : public CPaintedWindow {
public:
    // Told of 1 for a step up, and of -1 for one down.
    using OnStep = std::function<void(int step)>;
    CSpinWindow(const ILook& look, OnStep onStep, IInput& input = SystemInput())
        : m_look(look), m_onStep(std::move(onStep)), m_input(input) {}

    bool Open(HWND parent);  // it shows once it has a place

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    enum Button { None = -1, Upper, Lower };
    RECT RectOf(Button button) const;
    Button ButtonAt(POINT point) const;
    void ShowPressed(Button button);
    void OnPress(Button button);
    void Paint(HDC dc, const RECT& client) override;
    void Draw(HDC dc, Button button) const;

    const ILook& m_look;
    OnStep m_onStep;
    IInput& m_input;
    Button m_pressed = None;
};
