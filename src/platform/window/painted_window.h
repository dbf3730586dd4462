// The base of a window that draws all of itself, in a picture that is shown at once.
#pragma once

#include "platform/window/window.h"

class CPaintedWindow : public CUnkWindowImpl {
protected:
    // A class that answers more messages leaves the others to this.
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    virtual void Paint(HDC dc, const RECT& client) = 0;
};
