// Icons: their owner, and how the control draws them.
#pragma once

#include <windows.h>

#include <utility>

class CIcon {
public:
    CIcon() = default;
    explicit CIcon(HICON icon) : m_icon(icon) {}
    CIcon(CIcon&& other) noexcept : m_icon(std::exchange(other.m_icon, nullptr)) {}
    ~CIcon() {
        if (m_icon) DestroyIcon(m_icon);
    }
    CIcon& operator=(CIcon other) noexcept {
        std::swap(m_icon, other.m_icon);
        return *this;
    }
    operator HICON() const { return m_icon; }

private:
    HICON m_icon = nullptr;
};

SIZE IconSize(HICON icon);  // its own, in pixels
SIZE DefaultIconSize();     // 16 x 16, scaled to the screen

// In the middle of the rectangle, at the default size.
void DrawIconIn(HDC dc, const RECT& rect, HICON icon, bool enabled = true);
