#include "platform/dpi.h"

#include <algorithm>

#include "platform/drawing/gdi.h"

void CDPI::SetDPI(int x, int y) {
    m_x = x;
    m_y = y;
}

void CDPI::ReadScreenDPI() {
    CScreenContext screen;
    if (screen) SetDPI(GetDeviceCaps(screen, LOGPIXELSX), GetDeviceCaps(screen, LOGPIXELSY));
}

CDPI& ProcessDPI() {
    static struct ScreenDPI : CDPI {
        ScreenDPI() { ReadScreenDPI(); }
    } dpi;
    return dpi;
}

int DPIScaleX(int value) { return ProcessDPI().ScaleX(value); }
int DPIScaleY(int value) { return ProcessDPI().ScaleY(value); }
SIZE DPIScaleSize(int cx, int cy) { return {DPIScaleX(cx), DPIScaleY(cy)}; }
int DPILineWidth() { return std::max(1, ProcessDPI().CurrentY() / CDPI::Base); }
bool DPIIsScaled() { return ProcessDPI().IsScaled(); }
double DPIFactorX() { return ProcessDPI().FactorX(); }
double DPIFactorY() { return ProcessDPI().FactorY(); }

void ApplyDPIChange(HWND window, WPARAM wParam, LPARAM lParam) {
    if (!wParam) return;
    ProcessDPI().SetDPI(LOWORD(wParam), HIWORD(wParam));
    if (auto place = reinterpret_cast<const RECT*>(lParam)) {
        SetWindowPos(window, nullptr, place->left, place->top, place->right - place->left, place->bottom - place->top,
                     SWP_NOZORDER | SWP_NOACTIVATE);
    }
}
