// A number or a date that two buttons beside it step up and down.
#pragma once

#include "editors/mask/mask_field.h"
#include "editors/steps/spin_window.h"

constexpr long NarrowestText = 8;  // one of less can't be read

class CSpinField : public CMaskField {
public:
    explicit CSpinField(IEditorHost& host);

    bool Open(HWND frame, const RECT& place, const VARIANT& value) override;
    void Move(const RECT& place) override;
    CVariant GetValue() const override;
    bool HoldsNumber() const override { return true; }
    void SetValue(const VARIANT& value) override;
    bool OnKey(UINT message, WPARAM key, LPARAM data) override;  // the wheel over the cell

protected:
    void Pick(const VARIANT& value);  // with the spin or slider: typing replaces it
    bool HoldsSentences() const override { return false; }
    bool OnKeyDown(WPARAM key) override;

private:
    bool HasSpin() const;
    CVariant ReadShown() const;  // without the empty places of a mask
    void Step(int steps);

    CSpinWindow m_spin;
    CVariant m_value;      // as it was given
    std::wstring m_shown;  // the text that stands for it
    int m_wheel = 0;       // turned, but no whole notch yet
};
