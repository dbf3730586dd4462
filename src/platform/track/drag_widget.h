// A window that floats over everything while something is dragged: an image, a drop marker, a splitter's line.
// The mouse goes through it, and it never takes the focus.
#pragma once

#include <windows.h>

#include <functional>
#include <optional>

#include "platform/window/painted_window.h"

struct ICaption;

namespace track {

using Painter = std::function<void(HDC dc, const RECT& rect)>;

struct WidgetLook {
    BYTE alpha = 255;  // 0 can't be seen
    // What the painter leaves, or paints in this colour, isn't seen. Without one the ground is white.
    std::optional<COLORREF> transparentColour = {};
    const CWindowClass* kind = nullptr;  // for one that others know by its name
};

class CDragWidget : public CPaintedWindow {
public:
    // It stays above the owner's top-level window, and goes with it.
    CDragWidget(HWND owner, Painter painter, const WidgetLook& look = {});

    void ShowAt(const RECT& screenRect);  // an empty one hides it
    void Hide();
    bool IsShown() const { return IsWindowVisible(GetWindow()); }
    void Repaint();

private:
    void Paint(HDC dc, const RECT& client) override;

    Painter m_painter;
    COLORREF m_ground;
};

Painter SolidColour(COLORREF colour);
// Draws the caption in a rounded frame in the middle, where there is room for it.
void DrawWidgetCaption(HDC dc, const RECT& rect, ICaption& caption);

}  // namespace track
