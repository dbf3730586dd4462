// What one object of a skin shows of its picture: a part of it, stretched or repeated over the object.
#pragma once

#include <windows.h>

#include "appearance/skin/skin_object.h"
#include "platform/drawing/gdi.h"

namespace APPEARANCE {

// `place` is the object's rectangle; it holds the whole target and may reach far beyond it.
void DrawObjectPicture(const CMemoryContext& target, const RECT& place, const COvSkinPictureInfo& object,
                       const CMemoryContext& picture);

}  // namespace APPEARANCE
