// A number in a range, with a slider at the right of its cell that the user drags.
#pragma once

#include "editors/editor_types.h"
#include "editors/steps/slider.h"
#include "editors/steps/spin_field.h"
#include "platform/window/painted_window.h"

class CSliderWindow final : public CPaintedWindow {
public:
    explicit CSliderWindow(IEditorHost& host, std::function<void(double value)> onPick)
        : m_host(host), m_onPick(std::move(onPick)) {}

    bool Open(HWND frame);
    RECT Move(const RECT& cell);  // what the slider leaves of it
    void Show(double value);
    void TakePress();  // the button that opened the editor may still be down

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    class CSliderElement;

    void Paint(HDC dc, const RECT& client) override;
    void OnPress(POINT point);

    IEditorHost& m_host;
    std::function<void(double value)> m_onPick;
    std::optional<CSlider> m_slider;  // in the window's own pixels
    double m_value = 0;
};

class CSliderField final : public CSpinField {
public:
    explicit CSliderField(IEditorHost& host);

    bool Open(HWND frame, const RECT& place, const VARIANT& value) override;
    void Move(const RECT& place) override;
    CVariant GetValue() const override;
    void SetValue(const VARIANT& value) override;
    bool DropsTyped() const override;
    void OnTyped() override;

private:
    double Limit(double value) const;

    double m_last = 0;  // which stays when something else than a number is typed
    CSliderWindow m_slider;
};

// Cuts it from the room of the closed cell.
void DrawClosedSlider(const ClosedEditor& cell, HDC dc, RECT& room);
bool IsOnClosedSlider(const CEditorSettings& settings, const RECT& room, POINT point);
