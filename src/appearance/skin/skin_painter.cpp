/*
 * Paints a tree of objects into one picture, parents first, and tracks with GDI regions which
 * pixels were covered and which of them a colour may tint. Paint narrows the parent's region to
 * the object's place, lets PaintContent draw and shape the object itself, then passes that shape
 * to PaintChildren, which calls Paint again. The kept colours gather over the whole run, so
 * KeptColours is complete only when the outermost Paint has returned.
 */
#include "appearance/skin/skin_painter.h"

#include "appearance/skin/object_picture.h"
#include "appearance/skin/pixel_region.h"
#include "platform/drawing/colour.h"

namespace APPEARANCE {
namespace {

CGdiRegion NoRegion() { return CGdiRegion(CreateRectRgn(0, 0, 0, 0)); }
CGdiRegion Common(HRGN one, HRGN other) {
    CGdiRegion region = NoRegion();
    CombineRgn(region, one, other, RGN_AND);
    return region;
}
void Add(HRGN to, HRGN region) {
    if (region) CombineRgn(to, to, region, RGN_OR);
}

}  // namespace

CSkinPainter::Covered CSkinPainter::Paint(const COvSkinObject& object, const RECT& place, HRGN within) {
    if (IsRectEmpty(&place) || !RectInRegion(within, &place)) return {};
    CGdiRegion shape = Common(within, CGdiRegion(CreateRectRgnIndirect(&place)));

    const COvSkinPictureObject* picture = m_pictures.Find(object.picture);
    const CMemoryContext* source = picture ? picture->Pixels() : nullptr;
    // The fill is drawn only when there are no pixels, so it also stands in for a picture that
    // can't be read.
    const bool hasContent = source || object.fill;
    const bool isShown = hasContent && object.regionMode != RegionMode::Children;

    Covered own;
    if (isShown) {
        own = PaintContent(object, place, std::move(shape), source);
    } else {
        own.shape = std::move(shape);
    }
    // The children are clipped to the shape that the content left, so they don't show over pixels
    // cut out by RegionMode::Pixels.
    Covered children = PaintChildren(object, place, own.shape);
    // What shows nothing itself is covered, and tinted, where its children are.
    Covered& covered = isShown ? own : children;
    if (hasContent && !object.IsColourable()) Add(m_keptColours, covered.shape);
    return std::move(covered);
}

CSkinPainter::Covered CSkinPainter::PaintContent(const COvSkinObject& object, const RECT& place, CGdiRegion shape,
                                                 const CMemoryContext* source) {
    RECT visible;
    GetRgnBox(shape, &visible);
    CGdiRegion tinted;
    if (source) {
        const CMemoryContext picture(Width(visible), Height(visible));
        if (!picture) return {NoRegion(), NoRegion()};  // no memory for it
        const POINT corner = {visible.left, visible.top};
        // The picture holds only the visible box, so the place moves with it: an object from 10
        // that is visible from 30 starts at -20.
        RECT placeInPicture = place;
        OffsetRect(&placeInPicture, -corner.x, -corner.y);
        DrawObjectPicture(picture, placeInPicture, object, *source);
        if (object.regionMode == RegionMode::Pixels) {
            shape = Common(shape, PixelsOutside(object.transparent, picture, corner));
            if (object.HasColourFillRange()) tinted = Common(shape, PixelsInside(object.tinted, picture, corner));
        }
        SelectClipRgn(m_target, shape);
        BitBlt(m_target, corner.x, corner.y, picture.Width(), picture.Height(), picture, 0, 0, SRCCOPY);
    } else {
        SelectClipRgn(m_target, shape);
        FillSolid(m_target, visible, *object.fill);
    }
    // Where no range was applied the whole shape may be tinted; combining it with itself makes the
    // second region that Covered owns.
    if (!tinted) tinted = Common(shape, shape);
    return {std::move(shape), std::move(tinted)};
}

CSkinPainter::Covered CSkinPainter::PaintChildren(const COvSkinObject& object, const RECT& place, HRGN within) {
    Covered all = {NoRegion(), NoRegion()};
    CDocking docking(place);
    for (const COvSkinObject& child : object.children) {
        const Covered covered = Paint(child, docking.Place(child.dock, child.client), within);
        Add(all.shape, covered.shape);
        Add(all.tinted, covered.tinted);
    }
    return all;
}

}  // namespace APPEARANCE
