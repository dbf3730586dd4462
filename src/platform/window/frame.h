// What stands around a window's client area: a skin or themed element that gives the window its shape too, thin borders
// with a shadow, or the system's own.
#pragma once

#include <windows.h>

#include <optional>

#include "platform/drawing/colour.h"
#include "platform/window/drop_shadow.h"

class CUnkWindowImpl;

struct FrameBorders {
    std::optional<int> outer = {};  // one pixel in a stock brush: LTGRAY_BRUSH, …
    std::optional<int> inner = {};
    bool hasShadow = false;

    bool AreNone() const { return !outer && !inner && !hasShadow; }
    bool operator==(const FrameBorders&) const = default;
};

enum class FrameUse { Whole, ShapeOnly };  // with ShapeOnly the system paints around the client area

// Every window has one: CUnkWindowImpl::Frame. It changes the window as soon as the message loop gets control.
class CNewFrameImpl {
public:
    explicit CNewFrameImpl(const CUnkWindowImpl& window) : m_window(window) {}

    // Frames the window with the element that the colour names, if it can be a frame. The elements must outlive it.
    // True when there is such a frame now; the window must exist.
    bool SetFrame(IColourElements* elements, OLE_COLOR colour, FrameUse use = FrameUse::Whole);
    void RemoveFrame() { SetFrame(nullptr, 0); }
    bool HasFrame() const { return m_elements != nullptr; }

    // Shown while no element frames the window.
    void SetBorders(const FrameBorders& borders);

    RECT GetContentRect(const RECT& windowRect) const;
    SIZE GetClientSize(int width, int height) const;
    // The element, over the whole rectangle; a window that lets it show through draws it behind its content.
    void DrawFrame(HDC dc, const RECT& rect) const;

    // For the window's own procedure, before the window sees the message.
    std::optional<LRESULT> Answer(UINT message, WPARAM wParam, LPARAM lParam);

private:
    bool IsOwnFrame() const;
    void Apply();
    void UpdateRegion();
    void CaptureShadow(const WINDOWPOS& place);
    void OnNcPaint();
    void DrawBorders(HDC dc, RECT rect) const;

    const CUnkWindowImpl& m_window;
    IColourElements* m_elements = nullptr;
    OLE_COLOR m_colour = 0;
    FrameUse m_use = FrameUse::Whole;
    FrameBorders m_borders;
    CDropShadow m_shadow;
};
