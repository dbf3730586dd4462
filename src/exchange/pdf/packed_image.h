// Parts of a picture as the packed pixels that PDF files hold.
#pragma once

#include <windows.h>

#include <vector>

class CPartPainter;

namespace PDF {

// Red, green and blue of each pixel, from the top left corner on, packed as zlib does. Throws when the part can't be
// painted or is larger than readers take.
std::vector<BYTE> PackImage(CPartPainter& painter, const RECT& part);

}  // namespace PDF
