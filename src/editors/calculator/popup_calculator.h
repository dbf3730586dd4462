// The calculator that drops down from a cell. Unseen, it takes the keys that are typed there.
#pragma once

#include "editors/calculator/caption_calc.h"
#include "editors/calculator/keypad_painter.h"
#include "editors/popup/drop_down_content.h"
#include "platform/window/painted_window.h"
#include "platform/window/timer.h"

class CPopupCalculator final : public IDropDownContent, private CPaintedWindow {
public:
    explicit CPopupCalculator(IDropDownHost& host);
    ~CPopupCalculator() override { DestroyWindow(); }

    HWND Open(HWND frame, long width) override;
    void Show(const VARIANT& value) override;
    void OnTyped(const VARIANT& value) override {}  // by the keys below
    bool OnKey(UINT message, WPARAM key, LPARAM data) override;
    std::wstring GetKeys() const override { return m_calculator.GetKeys(); }
    void OnClose() override;

private:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

    POINT Corner() const;  // of the keypad, which stands in the middle
    void Paint(HDC dc, const RECT& client) override;
    void OnPress(POINT point);
    void ShowPressed(int button);

    bool HasMessage() const;  // in place of a number
    void Execute(std::wstring_view key);
    void Type(wchar_t character);
    void Paste();

    IDropDownHost& m_host;
    CCaptionCalc m_calculator;
    CVariant m_before;  // what the cell had as it opened
    CKeypad m_keypad;
    KeypadLook m_look;
    int m_pressed = CKeypad::None;
    CTimer m_release{[this] { ShowPressed(CKeypad::None); }};
};
