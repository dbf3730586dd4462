/*
 * Draws parts of the system's visual style and keeps theme handles and finished drawings for
 * reuse. DrawThemePart finds the class's handle, cuts huge rectangles, then centres, enlarges,
 * stamps or draws directly, depending on part, scaling and context. One lock guards both maps;
 * Find takes it itself, while StampOf relies on its caller to hold it. Handles and stamps are
 * dropped together when the theme changes.
 */
#include "platform/drawing/theme.h"

#include <vsstyle.h>

#include <algorithm>
#include <atomic>
#include <functional>

#include "platform/dpi.h"
#include "platform/drawing/aligned.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/gdi.h"

namespace {

std::atomic<bool> themesAllowed = true;

// Radio buttons and check boxes keep the size that the style has for the screen; everything else fills its rectangle.
bool KeepsItsSize(std::wstring_view className, int part) { return className == L"BUTTON" && (part == 2 || part == 3); }

// A sign in a frame, which some styles have for small screens only: they would enlarge the frame alone.
bool HasSign(std::wstring_view className, int part) { return className == L"WINDOW" && part == WP_SMALLCLOSEBUTTON; }

// Of a column that is millions of pixels wide, say: styles can't draw such rectangles.
void CutFarEnds(HDC dc, RECT& rect) {
    constexpr long Far = 1 << 14, MostOnPaper = 1 << 17;
    RECT seen;
    if ((Width(rect) < Far && Height(rect) < Far) || GetClipBox(dc, &seen) == ERROR) return;
    // With a clip box from 0 to 800, a column from 0 to 1000000 ends at 17184: the cut edge stays
    // out of sight.
    InflateRect(&seen, Far, Far);
    IntersectRect(&rect, &rect, &seen);
    rect.right = std::min(rect.right, rect.left + MostOnPaper);  // metafiles have room for all
    rect.bottom = std::min(rect.bottom, rect.top + MostOnPaper);
}

bool DrawEnlarged(HDC dc, const RECT& rect, SIZE size, const std::function<bool(HDC, const RECT&)>& draw) {
    const CMemoryContext small(size.cx, size.cy);
    if (!small) return false;
    // The ground goes along, so that see-through edges of the part blend with what is already
    // there.
    StretchBlt(small, 0, 0, size.cx, size.cy, dc, rect.left, rect.top, Width(rect), Height(rect), SRCCOPY);
    if (!draw(small, {0, 0, size.cx, size.cy})) return false;
    const CSavedContext saved(dc);
    SetStretchBltMode(dc, HALFTONE);
    return StretchBlt(dc, rect.left, rect.top, Width(rect), Height(rect), small, 0, 0, size.cx, size.cy, SRCCOPY);
}

}  // namespace

bool IsXPThemeActive() { return themesAllowed && IsThemeActive(); }
void AllowThemes(bool allow) { themesAllowed = allow; }

CXPThemeLib& Themes() {
    static CXPThemeLib themes;
    return themes;
}

HTHEME CXPThemeLib::Find(std::wstring_view className) {
    // Asked before the cache, so that forbidding themes works at once though handles are still
    // kept.
    if (!themesAllowed) return nullptr;
    std::lock_guard lock(m_lock);
    auto found = m_classes.find(className);
    if (found == m_classes.end()) {
        const std::wstring name(className);
        // A failure is kept as null too and not tried again until the theme changes.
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
    // Stamps are keyed by handle, and a new handle may have the value of a closed one.
    m_stamps.clear();
    m_stampedPixels = 0;
}

const CIconStamp* CXPThemeLib::StampOf(const Look& look) {
    // One stamp may have 512 by 512 pixels, all together as many as 16 of those; larger parts are
    // drawn directly.
    constexpr size_t LargestStamp = 1 << 18, MostPixels = 1 << 22;
    const auto found = m_stamps.find(look);
    if (found != m_stamps.end()) return &found->second;

    const auto& [theme, part, state, width, height] = look;
    const size_t pixels = static_cast<size_t>(std::max(width, 0L)) * std::max(height, 0L);
    if (!pixels || pixels > LargestStamp) return nullptr;
    const RECT place = {0, 0, width, height};
    CMemoryContext canvas(width, height);
    bool isDrawn = true;
    DrawWithAlpha(canvas, [&, theme = theme, part = part, state = state](HDC dc) {
        isDrawn = isDrawn && SUCCEEDED(DrawThemeBackground(theme, dc, part, state, &place, nullptr));
    });
    if (!isDrawn) return nullptr;
    // Beyond the limit everything goes at once, so a stamp's pointer holds only until the next
    // call.
    if (m_stampedPixels + pixels > MostPixels) {
        m_stamps.clear();
        m_stampedPixels = 0;
    }
    m_stampedPixels += pixels;
    return &m_stamps.try_emplace(look, SIZE{width, height}, canvas.Pixels()).first->second;
}

bool CXPThemeLib::DrawThemePart(HDC dc, RECT rect, std::wstring_view className, int part, int state) {
    const HTHEME theme = Find(className);
    CutFarEnds(dc, rect);
    SIZE size = {};
    if (theme && DPIIsScaled() && KeepsItsSize(className, part) &&
        SUCCEEDED(GetThemePartSize(theme, dc, part, state, &rect, TS_TRUE, &size))) {
        rect = CentredIn(rect, size);
    }
    const auto draw = [&](HDC canvas, const RECT& place) {
        return SUCCEEDED(DrawThemeBackground(theme, canvas, part, state, &place, nullptr));
    };
    // A sign 16 pixels wide is enlarged only for a width of 21 or more; closer sizes are drawn as
    // usual.
    if (theme && DPIIsScaled() && HasSign(className, part) &&
        SUCCEEDED(GetThemePartSize(theme, dc, part, state, nullptr, TS_TRUE, &size)) && size.cx * 5 / 4 < Width(rect)) {
        return DrawEnlarged(dc, rect, size, draw);
    }
    if (theme && CIconStamp::IsFor(dc)) {
        // Held while drawing too, since another thread could clear the stamps. Find has released
        // it by now; it can't be locked twice.
        std::lock_guard lock(m_lock);
        if (const CIconStamp* stamp = StampOf({theme, part, state, Width(rect), Height(rect)})) {
            stamp->Draw(dc, rect);
            return true;
        }
    }
    return theme && draw(dc, rect);
}

bool CXPThemeLib::GetThemePartContentRect(HDC dc, std::wstring_view className, int part, int state, const RECT& bounds,
                                          RECT& content) {
    const HTHEME theme = Find(className);
    return theme && SUCCEEDED(GetThemeBackgroundContentRect(theme, dc, part, state, &bounds, &content));
}
