/*
 * A small child window that paints a triangle in its parent's bottom left corner and hands each
 * press of the left button to a callback, which does the resizing. Place reads the parent from the
 * window, so Open comes first, and it must be called again when the parent's size changes.
 */
#include "listwindow/filter/size_grip.h"

#include "platform/dpi.h"
#include "platform/drawing/colour.h"
#include "platform/window/messages.h"

constexpr int Size = 6;  // pixels at 96 DPI

bool CSizeGrip::Open(HWND parent) {
    static const CWindowClass grip({.name = L"Kimbaret.Trovel.SizeGrip", .cursor = IDC_SIZENESW});
    return Create(grip, parent, {}, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS);
}

int CSizeGrip::GetWidth() const { return DPIScaleX(Size); }

void CSizeGrip::Place() {
    RECT room;
    GetClientRect(GetParent(GetWindow()), &room);
    const SIZE size = DPIScaleSize(Size, Size);
    SetWindowPos(GetWindow(), HWND_TOP, 0, room.bottom - size.cy, size.cx, size.cy, SWP_NOACTIVATE);
}

std::optional<LRESULT> CSizeGrip::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_LBUTTONDOWN: {
            POINT press = PointFromParam(lParam);
            // The press arrives relative to the grip, which moves along with its parent's corner;
            // the screen stays put.
            ClientToScreen(GetWindow(), &press);
            m_onPress(press);
            return 0;
        }
        case WM_PAINT: {
            PAINTSTRUCT paint;
            const HDC dc = BeginPaint(GetWindow(), &paint);
            RECT rect;
            GetClientRect(GetWindow(), &rect);
            FillSolid(dc, rect, GetSysColor(COLOR_WINDOW));
            // A triangle that fills the corner.
            for (int row = 0; row < rect.bottom; row++) {
                // Row 0 gets one pixel and row 5 six, so the right angle lies at the bottom left.
                FillSolid(dc, {0, row, row + 1, row + 1}, GetSysColor(COLOR_BTNSHADOW));
            }
            EndPaint(GetWindow(), &paint);
            return 0;
        }
    }
    return std::nullopt;
}
