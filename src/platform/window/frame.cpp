#include "platform/window/frame.h"

#include <algorithm>

#include "platform/drawing/gdi.h"
#include "platform/window/map_rect.h"
#include "platform/window/messages.h"
#include "platform/window/window.h"

bool CNewFrameImpl::SetFrame(IColourElements* elements, OLE_COLOR colour, FrameUse use) {
    m_use = use;
    if (!m_window.GetWindow()) return false;
    const RECT any = {0, 0, 128, 128};
    const bool isFrame = elements && ColourIdentifier(colour) && elements->ClientRectOf(colour, any);
    if (!isFrame && !m_elements) return false;
    m_elements = isFrame ? elements : nullptr;
    m_colour = colour;
    PostMessageW(m_window.GetWindow(), message::InitFrame, 0, 0);
    return isFrame;
}

void CNewFrameImpl::SetBorders(const FrameBorders& borders) {
    if (m_borders == borders) return;
    m_borders = borders;
    if (m_window.GetWindow()) PostMessageW(m_window.GetWindow(), message::InitFrame, 0, 0);
}

bool CNewFrameImpl::IsOwnFrame() const { return m_elements ? m_use == FrameUse::Whole : !m_borders.AreNone(); }

RECT CNewFrameImpl::GetContentRect(const RECT& windowRect) const {
    if (m_elements) return m_elements->ClientRectOf(m_colour, windowRect).value_or(windowRect);
    RECT rect = windowRect;
    if (m_borders.hasShadow) {
        rect.right -= CDropShadow::Depth;
        rect.bottom -= CDropShadow::Depth;
    }
    const int border = m_borders.outer.has_value() + m_borders.inner.has_value();
    InflateRect(&rect, -border, -border);
    return rect;
}

SIZE CNewFrameImpl::GetClientSize(int width, int height) const {
    const RECT content = GetContentRect({0, 0, width, height});
    return {Width(content), Height(content)};
}

void CNewFrameImpl::DrawFrame(HDC dc, const RECT& rect) const {
    if (m_elements) m_elements->DrawByColour(m_colour, dc, rect);
}

std::optional<LRESULT> CNewFrameImpl::Answer(UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == message::InitFrame) return Apply(), 0;
    switch (message) {
        case WM_WINDOWPOSCHANGING:
            if (m_borders.hasShadow) CaptureShadow(*reinterpret_cast<const WINDOWPOS*>(lParam));
            break;
        case WM_SIZE:
            if (m_elements) UpdateRegion();
            break;
        case WM_NCCALCSIZE: {
            if (!IsOwnFrame()) break;
            RECT& rect = *reinterpret_cast<RECT*>(lParam);  // also the first member of NCCALCSIZE_PARAMS
            const RECT content = GetContentRect(rect);
            rect = {content.left, content.top, std::max(content.left, content.right),
                    std::max(content.top, content.bottom)};
            return wParam ? WVR_REDRAW : 0;
        }
        case WM_NCPAINT:
            if (!IsOwnFrame()) break;
            OnNcPaint();
            return 0;
    }
    return std::nullopt;
}

void CNewFrameImpl::Apply() {
    UpdateRegion();
    SetWindowPos(m_window.GetWindow(), nullptr, 0, 0, 0, 0,
                 SWP_FRAMECHANGED | SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

void CNewFrameImpl::UpdateRegion() {
    RECT rect;
    GetWindowRect(m_window.GetWindow(), &rect);
    OffsetRect(&rect, -rect.left, -rect.top);
    // The system owns the region from here on.
    SetWindowRgn(m_window.GetWindow(), m_elements ? m_elements->RegionOf(m_colour, rect) : nullptr, TRUE);
}

void CNewFrameImpl::CaptureShadow(const WINDOWPOS& place) {
    if (!(place.flags & SWP_SHOWWINDOW) || IsWindowVisible(place.hwnd)) return;
    RECT rect;
    GetWindowRect(place.hwnd, &rect);
    if (!(place.flags & SWP_NOMOVE)) OffsetRect(&rect, place.x - rect.left, place.y - rect.top);
    if (!(place.flags & SWP_NOSIZE)) {
        rect.right = rect.left + place.cx;
        rect.bottom = rect.top + place.cy;
    }
    m_shadow.Capture(rect);
}

void CNewFrameImpl::OnNcPaint() {
    const HWND window = m_window.GetWindow();
    RECT rect;
    GetWindowRect(window, &rect);
    const POINT origin = {rect.left, rect.top};
    OffsetRect(&rect, -origin.x, -origin.y);
    RECT client;
    GetClientRect(window, &client);
    client = OnScreen(window, client);
    OffsetRect(&client, -origin.x, -origin.y);

    const HDC dc = GetWindowDC(window);
    if (!dc) return;
    ExcludeClipRect(dc, client.left, client.top, client.right, client.bottom);
    if (m_elements) {
        DrawFrame(dc, rect);
    } else {
        DrawBorders(dc, rect);
    }
    ReleaseDC(window, dc);
}

void CNewFrameImpl::DrawBorders(HDC dc, RECT rect) const {
    if (m_borders.hasShadow) {
        m_shadow.Draw(dc, rect);
        rect.right -= CDropShadow::Depth;
        rect.bottom -= CDropShadow::Depth;
    }
    for (const std::optional<int>& border : {m_borders.outer, m_borders.inner}) {
        if (!border) continue;
        FrameRect(dc, &rect, static_cast<HBRUSH>(GetStockObject(*border)));
        InflateRect(&rect, -1, -1);
    }
}
