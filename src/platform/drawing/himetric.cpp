/*
 * Both ways ask the screen for its pixels per inch, across and down apart, and MulDiv rounds to
 * the nearest: at 96 DPI 16 pixels become 423, and 423 becomes 16 again.
 */
#include "platform/drawing/himetric.h"

#include "platform/drawing/gdi.h"

namespace {

constexpr int HimetricPerInch = 2540;

SIZE ScreenResolution() {
    CScreenContext screen;
    return {GetDeviceCaps(screen, LOGPIXELSX), GetDeviceCaps(screen, LOGPIXELSY)};
}

}  // namespace

SIZE PixelsToHimetric(SIZE pixels) {
    const SIZE resolution = ScreenResolution();
    return {MulDiv(pixels.cx, HimetricPerInch, resolution.cx), MulDiv(pixels.cy, HimetricPerInch, resolution.cy)};
}

SIZE HimetricToPixels(SIZE himetric) {
    const SIZE resolution = ScreenResolution();
    return {MulDiv(himetric.cx, resolution.cx, HimetricPerInch), MulDiv(himetric.cy, resolution.cy, HimetricPerInch)};
}
