// Sizes in the code are pixels of a 96 DPI screen; these functions turn them into pixels of the screen in use.
#pragma once

#include <windows.h>

#include <atomic>

// The resolution in force on each axis, and the arithmetic with it.
class CDPI {
public:
    static constexpr int Base = 96;

    void SetDPI(int x, int y);
    void ReadScreenDPI();

    int CurrentX() const { return m_x; }
    int CurrentY() const { return m_y; }
    double FactorX() const { return static_cast<double>(m_x) / Base; }
    double FactorY() const { return static_cast<double>(m_y) / Base; }
    bool IsScaled() const { return m_x != Base || m_y != Base; }

    int ScaleX(int value) const { return MulDiv(value, m_x, Base); }
    int ScaleY(int value) const { return MulDiv(value, m_y, Base); }

private:
    std::atomic<int> m_x = Base;
    std::atomic<int> m_y = Base;
};

// The one resolution of the process, read from the screen at first use.
CDPI& ProcessDPI();

int DPIScaleX(int value);
int DPIScaleY(int value);
SIZE DPIScaleSize(int cx, int cy);
int DPILineWidth();  // of the thinnest line, in whole pixels: hatches stay sharp only by them
bool DPIIsScaled();
double DPIFactorX();
double DPIFactorY();

// For WM_DPICHANGED, before the window handles anything else: takes the new resolution and the suggested place.
void ApplyDPIChange(HWND window, WPARAM wParam, LPARAM lParam);
