// The field of a drop-down filter. The keyboard stays with the list below: the field is given its keys, and looks and
// acts as if it had the focus.
#pragma once

#include <string>
#include <string_view>

#include "platform/window/window.h"

class CFilterField final : public CUnkWindowImpl {
public:
    ~CFilterField() override { DestroyWindow(); }

    bool Open(HWND parent, HFONT font, bool rightToLeft);
    std::wstring GetText() const;
    void SetText(std::wstring_view text);  // tells the parent as typing does
    void SelectAll();

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;
};
