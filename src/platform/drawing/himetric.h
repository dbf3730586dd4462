// Sizes of OLE pictures and objects are hundredths of a millimetre; these turn them into the screen's pixels and back.
#pragma once

#include <windows.h>

SIZE PixelsToHimetric(SIZE pixels);
SIZE HimetricToPixels(SIZE himetric);
