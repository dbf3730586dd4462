#include "platform/drawing/blend.h"

#include <algorithm>
#include <utility>

#include "platform/drawing/colour.h"

namespace {

bool BlendConstant(HDC to, const RECT& toRect, HDC from, const RECT& fromRect, BYTE alpha) {
    const BLENDFUNCTION function = {AC_SRC_OVER, 0, alpha, 0};
    return AlphaBlend(to, toRect.left, toRect.top, Width(toRect), Height(toRect), from, fromRect.left, fromRect.top,
                      Width(fromRect), Height(fromRect), function);
}

}  // namespace

void DrawWithAlpha(CMemoryContext& canvas, const std::function<void(HDC)>& draw) {
    // GDI keeps no alpha. But what is transparent lets black and white behind it through.
    CMemoryContext onWhite(canvas.Width(), canvas.Height());
    FillSolid(onWhite, {0, 0, canvas.Width(), canvas.Height()}, RGB(255, 255, 255));
    draw(canvas);
    draw(onWhite);
    const std::span<DWORD> black = canvas.Pixels(), white = onWhite.Pixels();
    for (size_t i = 0; i < std::min(black.size(), white.size()); ++i) {
        const int through = static_cast<int>(white[i] >> 8 & 0xFF) - static_cast<int>(black[i] >> 8 & 0xFF);
        black[i] = (black[i] & 0xFFFFFF) | static_cast<DWORD>(255 - std::clamp(through, 0, 255)) << 24;
    }
}

BYTE AlphaOf(long transparencyPercent) {
    return static_cast<BYTE>((100 - std::clamp(transparencyPercent, 0L, 100L)) * 255 / 100);
}

bool Blend(HDC to, const RECT& toRect, HDC from, const RECT& fromRect, int transparencyPercent) {
    return BlendConstant(to, toRect, from, fromRect, AlphaOf(transparencyPercent));
}

static thread_local CSharedLayer* sharedLayer = nullptr;

CSharedLayer::CSharedLayer() : m_outer(std::exchange(sharedLayer, this)) {}
CSharedLayer::~CSharedLayer() { sharedLayer = m_outer; }

std::shared_ptr<CMemoryContext> CSharedLayer::Take(int width, int height) {
    if (!sharedLayer) return std::make_shared<CMemoryContext>(width, height);
    std::shared_ptr<CMemoryContext>& layer = sharedLayer->m_layer;
    const bool isFree = layer.use_count() == 1 && layer->Width() >= width && layer->Height() >= height;
    if (!isFree) layer = std::make_shared<CMemoryContext>(width, height);
    return layer;
}

CAlphaBlend::CAlphaBlend(HDC target, const RECT& rect, BYTE alpha)
    : m_target(target),
      m_rect(rect),
      m_alpha(alpha),
      m_copy(CSharedLayer::Take(Width(rect), Height(rect))),
      m_patterns(*m_copy),
      m_font(*m_copy, CurrentFont(target)) {
    if (!IsReadable(target)) {
        FillSolid(*m_copy, Rect(), RGB(255, 255, 255));
    } else {
        BitBlt(*m_copy, 0, 0, Width(rect), Height(rect), target, rect.left, rect.top, SRCCOPY);
    }
    SetBkMode(*m_copy, TRANSPARENT);
    SetTextColor(*m_copy, GetTextColor(target));
    SetBoundsRect(*m_copy, nullptr, DCB_RESET | DCB_ENABLE);
}

// Where nothing was drawn, the target already shows the same.
CAlphaBlend::~CAlphaBlend() {
    const RECT all = Rect();
    RECT drawn;
    GetBoundsRect(*m_copy, &drawn, DCB_RESET);
    if (!IntersectRect(&drawn, &drawn, &all)) return;
    RECT place = drawn;
    OffsetRect(&place, m_rect.left, m_rect.top);
    if (IsReadable(m_target)) {
        BlendConstant(m_target, place, *m_copy, drawn, m_alpha);
    } else {
        // A metafile keeps the whole bitmap that a part is taken from.
        const CMemoryContext part(Width(drawn), Height(drawn));
        BitBlt(part, 0, 0, Width(drawn), Height(drawn), *m_copy, drawn.left, drawn.top, SRCCOPY);
        BlendConstant(m_target, place, part, {0, 0, Width(drawn), Height(drawn)}, m_alpha);
    }
}

// Nobody knows what lies beneath: each pixel brings along how much it covers.
static void DrawOverUnseen(HDC target, const RECT& rect, BYTE alpha, const std::function<void(HDC)>& draw) {
    const auto drawFrom = [&](HDC layer, POINT corner) {
        const CSavedContext saved(layer);
        SelectObject(layer, CurrentFont(target));
        SetBkMode(layer, TRANSPARENT);
        SetTextColor(layer, GetTextColor(target));
        SetWindowOrgEx(layer, corner.x, corner.y, nullptr);
        draw(layer);
    };
    const RECT all = {0, 0, Width(rect), Height(rect)};
    RECT drawn;
    {
        const std::shared_ptr<CMemoryContext> trial = CSharedLayer::Take(all.right, all.bottom);
        SetBoundsRect(*trial, nullptr, DCB_RESET | DCB_ENABLE);
        drawFrom(*trial, {rect.left, rect.top});
        GetBoundsRect(*trial, &drawn, DCB_RESET);
    }
    if (!IntersectRect(&drawn, &drawn, &all)) return;

    // A metafile keeps the whole bitmap that a part is taken from.
    const POINT corner = {rect.left + drawn.left, rect.top + drawn.top};
    CMemoryContext layer(Width(drawn), Height(drawn));
    DrawWithAlpha(layer, [&](HDC dc) { drawFrom(dc, corner); });
    const BLENDFUNCTION over = {AC_SRC_OVER, 0, alpha, AC_SRC_ALPHA};
    AlphaBlend(target, corner.x, corner.y, layer.Width(), layer.Height(), layer, 0, 0, layer.Width(), layer.Height(),
               over);
}

void DrawThrough(HDC target, const RECT& rect, BYTE alpha, const std::function<void(HDC)>& draw) {
    if (alpha == 255) return draw(target);
    RECT seen = rect, clip;
    if (GetClipBox(target, &clip) != ERROR && !IntersectRect(&seen, &rect, &clip)) return;
    if (!IsReadable(target)) return DrawOverUnseen(target, seen, alpha, draw);
    const CAlphaBlend layer(target, seen, alpha);
    SetWindowOrgEx(layer.Context(), seen.left, seen.top, nullptr);
    draw(layer.Context());
    SetWindowOrgEx(layer.Context(), 0, 0, nullptr);
}
