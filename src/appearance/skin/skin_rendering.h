// A skin drawn at one size and with one tint, ready to be copied to wherever it is shown.
#pragma once

#include <windows.h>

#include <memory>

#include "appearance/skin/skin_object.h"
#include "appearance/skin/tint.h"
#include "platform/drawing/gdi.h"

namespace APPEARANCE {

class CSkinRendering {
public:
    // `place` is where the skin lies in the picture. It may reach beyond it when only a part is to be seen.
    CSkinRendering(const COvSkinObjectRoot& skin, const RECT& place, SIZE picture, const Tint& tint);

    explicit operator bool() const { return static_cast<bool>(m_picture); }  // false when there was no memory for it
    SIZE Size() const { return {m_picture.Width(), m_picture.Height()}; }

    void Draw(HDC dc, POINT corner) const;
    HRGN Region() const { return m_shape; }  // what the skin covers, from its corner; null for all of it

private:
    CMemoryContext m_picture;
    CGdiRegion m_shape;   // null when the skin covers everything
    CGdiRegion m_opaque;  // what replaces the pixels below
    CGdiRegion m_mixed;   // what darkens them; null for nothing, and then the whole shape is opaque
};

}  // namespace APPEARANCE
