/*
 * Paints a skin once into a memory picture, tints it there and keeps the regions that Draw needs
 * to copy it to a device context.
 */
#include "appearance/skin/skin_rendering.h"

#include "appearance/skin/pixel_region.h"
#include "appearance/skin/skin_painter.h"
#include "platform/drawing/colour.h"

namespace APPEARANCE {
namespace {

constexpr COLORREF Paper = RGB(255, 255, 255);  // printers get no regions, so what isn't covered must look like paper

bool IsPrinter(HDC dc) { return GetDeviceCaps(dc, TECHNOLOGY) == DT_RASPRINTER; }

CGdiRegion Without(HRGN region, HRGN other) {
    CGdiRegion rest(CreateRectRgn(0, 0, 0, 0));
    CombineRgn(rest, region, other, RGN_DIFF);
    return rest;
}

}  // namespace

CSkinRendering::CSkinRendering(const COvSkinObjectRoot& skin, const RECT& place, SIZE picture, const Tint& tint)
    : m_picture(picture.cx, picture.cy) {
    if (!m_picture) return;
    const RECT all = {0, 0, picture.cx, picture.cy};
    FillSolid(m_picture, all, Paper);
    const CGdiRegion everything(CreateRectRgnIndirect(&all));
    CSkinPainter painter(skin.pictures, m_picture);
    CSkinPainter::Covered covered = painter.Paint(skin, place, everything);

    if (tint.kind != Tint::None) {
        const bool hasRanges = HasTintedRanges(skin);
        // If one object names a range, only the tinted parts count; otherwise all that is covered
        // does. The kept colours are taken out either way.
        CGdiRegion tinted = Without(hasRanges ? covered.tinted : covered.shape, painter.KeptColours());
        SelectClipRgn(m_picture, tinted);
        ApplyTint(m_picture, picture, tint);
        if (tint.kind == Tint::Darken && !hasRanges) {
            // Has to come before tinted is moved away. The two regions together make up the
            // covered shape: one is copied, the other darkens.
            m_opaque = Without(covered.shape, tinted);
            m_mixed = std::move(tinted);
        }
    }
    SelectClipRgn(m_picture, nullptr);
    // Last, because m_opaque is made from covered.shape, which is moved away here.
    if (!EqualRgn(covered.shape, everything)) m_shape = std::move(covered.shape);
}

void CSkinRendering::Draw(HDC dc, POINT corner) const {
    const auto copy = [&](HRGN region, DWORD operation) {
        const CClipOffsetRegion clip(dc, region, corner);
        BitBlt(dc, corner.x, corner.y, m_picture.Width(), m_picture.Height(), m_picture, 0, 0, operation);
    };
    if (IsPrinter(dc)) return copy(nullptr, SRCCOPY);
    copy(m_mixed ? m_opaque : m_shape, SRCCOPY);
    // AND can only darken: white in the picture leaves the pixel below as it is, black makes it
    // black.
    if (m_mixed) copy(m_mixed, SRCAND);
}

}  // namespace APPEARANCE
