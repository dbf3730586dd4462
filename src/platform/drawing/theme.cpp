#include "platform/drawing/theme.h"

#include <atomic>

#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

namespace {

std::atomic<bool> themesAllowed = true;

// Radio buttons and check boxes keep the size that the style has for the screen; everything else fills its rectangle.
bool KeepsItsSize(std::wstring_view className, int part) { return className == L"BUTTON" && (part == 2 || part == 3); }

RECT CentredIn(const RECT& rect, SIZE size) {
    const LONG left = rect.left + (Width(rect) - size.cx) / 2;
    const LONG top = rect.top + (Height(rect) - size.cy) / 2;
    return {left, top, left + size.cx, top + size.cy};
}

}  // namespace

bool IsXPThemeActive() { return themesAllowed && IsThemeActive(); }
void AllowThemes(bool allow) { themesAllowed = allow; }

CXPThemeLib& Themes() {
    static CXPThemeLib themes;
    return themes;
}

HTHEME CXPThemeLib::Find(std::wstring_view className) {
    if (!themesAllowed) return nullptr;
    std::lock_guard lock(m_lock);
    auto found = m_classes.find(className);
    if (found == m_classes.end()) {
        const std::wstring name(className);
        found = m_classes.emplace(name, OpenThemeData(nullptr, name.c_str())).first;
    }
    return found->second;
}

void CXPThemeLib::OnThemeChanged() {
    std::lock_guard lock(m_lock);
    for (const auto& [name, theme] : m_classes) {
        if (theme) CloseThemeData(theme);
    }
    m_classes.clear();
}

bool CXPThemeLib::DrawThemePart(HDC dc, RECT rect, std::wstring_view className, int part, int state, const RECT* clip) {
    const HTHEME theme = Find(className);
    SIZE size = {};
    if (theme && DPIIsScaled() && KeepsItsSize(className, part) &&
        SUCCEEDED(GetThemePartSize(theme, dc, part, state, &rect, TS_TRUE, &size))) {
        rect = CentredIn(rect, size);
    }
    return theme && SUCCEEDED(DrawThemeBackground(theme, dc, part, state, &rect, clip));
}

bool CXPThemeLib::GetThemePartExtent(HDC dc, std::wstring_view className, int part, int state, SIZE& size,
                                     THEMESIZE kind) {
    const HTHEME theme = Find(className);
    return theme && SUCCEEDED(GetThemePartSize(theme, dc, part, state, nullptr, kind, &size));
}

bool CXPThemeLib::GetThemePartContentRect(HDC dc, std::wstring_view className, int part, int state, const RECT& bounds,
                                          RECT& content) {
    const HTHEME theme = Find(className);
    return theme && SUCCEEDED(GetThemeBackgroundContentRect(theme, dc, part, state, &bounds, &content));
}
