#include "chartpane/window_pane.h"

#include "appearance/look.h"
#include "chartpane/chart_host.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/refresh.h"

bool CWindowPane::Open(HWND list) {
    static const CWindowClass kind({.name = L"Kimbaret.Trovel.Chart",
                                    .style = CS_HREDRAW | CS_VREDRAW | CS_DBLCLKS,
                                    .background = COLOR_WINDOW + 1});
    constexpr UINT_PTR Identifier = 0x8100;
    return Create(kind, list, {}, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_CLIPCHILDREN, 0, Identifier);
}

void CWindowPane::Draw(HDC dc, SIZE area) {
    const CSavedContext saved(dc);
    SelectObject(dc, m_host.Look().Font());
    SetBkMode(dc, TRANSPARENT);
    DrawColour(m_host.Look().Elements(), settings.backColor, dc, {0, 0, area.cx, area.cy});
}

std::optional<LRESULT> CWindowPane::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
        case WM_PAINT:
            OnPaint();
            return 0;
        case WM_ERASEBKGND:
            return 1;
    }
    return GiveMouseToParent(GetWindow(), message, wParam, lParam);
}

// While the lock is held the window keeps its picture; the refresh that follows paints it all.
void CWindowPane::OnPaint() {
    PAINTSTRUCT paint;
    const HDC dc = BeginPaint(GetWindow(), &paint);
    const RECT& part = paint.rcPaint;
    if (dc && !m_host.RefreshLock().IsRefreshLocked() && !IsRectEmpty(&part)) {
        RECT client;
        GetClientRect(GetWindow(), &client);
        const CMemoryContext picture(client.right, client.bottom);
        {
            const CIntersectClipRect onlyPart(picture, part);
            Draw(picture, {client.right, client.bottom});
        }
        BitBlt(dc, part.left, part.top, Width(part), Height(part), picture, part.left, part.top, SRCCOPY);
    }
    EndPaint(GetWindow(), &paint);
}
