// The corner by which the user makes a pop-up larger or smaller.
#pragma once

#include <functional>

#include "platform/window/window.h"

class CSizeGrip final : public CUnkWindowImpl {
public:
    explicit CSizeGrip(std::function<void(POINT)> onPress) : m_onPress(std::move(onPress)) {}
    ~CSizeGrip() override { DestroyWindow(); }

    bool Open(HWND parent);
    int GetWidth() const;
    void Place();  // in the bottom left corner, above the other windows there

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    std::function<void(POINT press)> m_onPress;  // on the screen
};
