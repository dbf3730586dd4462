// Regions made of the pixels of a picture, and clipping by regions.
#pragma once

#include <windows.h>

#include "appearance/skin/skin_object.h"
#include "platform/drawing/gdi.h"

namespace APPEARANCE {

// The pixels whose colours lie in the range, or all the others; `corner` is where the picture's first pixel stands.
CGdiRegion PixelsInside(const ColourRange& range, const CMemoryContext& picture, POINT corner);
CGdiRegion PixelsOutside(const ColourRange& range, const CMemoryContext& picture, POINT corner);

// Lets a context draw only within a region that is moved to a point of the context. Null clips nothing.
class CClipOffsetRegion {
public:
    CClipOffsetRegion(HDC dc, HRGN region, POINT corner);
    ~CClipOffsetRegion();
    CClipOffsetRegion(const CClipOffsetRegion&) = delete;
    CClipOffsetRegion& operator=(const CClipOffsetRegion&) = delete;

private:
    HDC m_dc;
    bool m_isClipping;
    CGdiRegion m_before;  // null when nothing was clipped
};

}  // namespace APPEARANCE
