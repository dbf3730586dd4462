// Paints the objects of a skin into a picture and tells which of its pixels they cover.
#pragma once

#include <windows.h>

#include "appearance/skin/skin_object.h"
#include "platform/drawing/gdi.h"

namespace APPEARANCE {

class CSkinPainter {
public:
    struct Covered {  // both null for an object that isn't seen at all
        CGdiRegion shape;
        CGdiRegion tinted;  // the part of it that a colour changes
    };

    CSkinPainter(const COvSkinPicturesObject& pictures, const CMemoryContext& target)
        : m_pictures(pictures), m_target(target) {}

    // Nothing is painted outside `within`, the shape of the parent.
    Covered Paint(const COvSkinObject& object, const RECT& place, HRGN within);

    HRGN KeptColours() const { return m_keptColours; }  // of what was painted, the part that is never tinted

private:
    Covered PaintContent(const COvSkinObject& object, const RECT& place, CGdiRegion shape,
                         const CMemoryContext* source);
    Covered PaintChildren(const COvSkinObject& object, const RECT& place, HRGN within);

    const COvSkinPicturesObject& m_pictures;
    const CMemoryContext& m_target;
    CGdiRegion m_keptColours{CreateRectRgn(0, 0, 0, 0)};
};

}  // namespace APPEARANCE
