// The drawings of the built-in corner icons, exact at every size: black and white, for a bar's colours to take.
#pragma once

#include <optional>
#include <vector>

#include "platform/drawing/gdi.h"

// An icon's pixels, square. They are colours multiplied with their alpha, as AlphaBlend wants them.
using CornerPixels = std::vector<DWORD>;

bool HasCornerArt(long shape);  // the shapes of ShapeCornerEnum
CornerPixels DrawCornerArt(long shape, int size);

// Arrows to the left and right lie inside the bar; every other icon stands on the bar's end.
bool StandsOnEnd(long shape);
