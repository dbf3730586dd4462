/*
 * Draws a picture tiled, stretched or placed in an area, and keeps the result for repeated
 * painting. CPictureDisplay holds one bitmap of background and picture together, at the size of
 * the area. Changes of picture, mode or size drop it through Update, and the next PaintAt has
 * FillCache build it again. Whoever changes what the background function paints must call Update
 * too.
 */
#include "platform/drawing/picture_display.h"

#include <algorithm>
#include <span>

#include "platform/drawing/bitmap_source.h"
#include "platform/drawing/blend.h"
#include "platform/drawing/colour.h"

namespace {

// The low four bits place a picture across, the next four down: at the start, in the middle or at the end.
POINT PlaceOf(const RECT& area, SIZE picture, PictureDisplayEnum mode) {
    // The share counts halves of the free space: with 60 pixels free, 0 gives 0, 1 gives 30 and 2
    // gives 60. Larger values count as 2. A picture bigger than the area has negative space and
    // begins before it.
    auto share = [](int bits) { return std::min(bits & 0xF, 2); };
    return {area.left + (Width(area) - picture.cx) * share(mode) / 2,
            area.top + (Height(area) - picture.cy) * share(mode >> 4) / 2};
}

// Strips of a pixel's width are common: the picture is drawn once and its pixels are repeated, not the drawing.
void TilePicture(HDC dc, const RECT& area, SIZE size, IPicture* picture) {
    CMemoryContext tile(size.cx, size.cy), tiles(Width(area), Height(area));
    if (!tile || !tiles) return;
    DrawWithAlpha(tile, [&](HDC canvas) { RenderPicture(canvas, {0, 0, size.cx, size.cy}, picture); });
    const std::span<DWORD> pixels = tile.Pixels();
    DWORD* pixel = tiles.Pixels().data();
    for (int y = 0; y < tiles.Height(); ++y) {
        // The remainders start the first tile at the area's corner and cut off the last ones at
        // its edges.
        const DWORD* row = &pixels[static_cast<size_t>(y % size.cy) * size.cx];
        for (int x = 0; x < tiles.Width(); ++x) *pixel++ = row[x % size.cx];
    }
    // The transparency of each pixel counts, and 255 adds none for the whole, so the ground shows
    // through between the tiles.
    AlphaBlend(dc, area.left, area.top, Width(area), Height(area), tiles, 0, 0, Width(area), Height(area),
               {AC_SRC_OVER, 0, 255, AC_SRC_ALPHA});
}

}  // namespace

void FillWithWindowColour(HDC dc, const RECT& rect) { FillSolid(dc, rect, GetSysColor(COLOR_WINDOW)); }

void DrawPicture(HDC dc, const RECT& area, IPicture* picture, PictureDisplayEnum mode) {
    const SIZE size = PictureSize(picture);
    // Also the way out for a null picture, whose size is empty. TilePicture relies on it, as it
    // divides by both sides.
    if (size.cx <= 0 || size.cy <= 0) return;
    CSavedContext saved(dc);
    // Keeps a placed picture that is larger than the area from painting over its neighbours.
    IntersectClipRect(dc, area.left, area.top, area.right, area.bottom);
    // Stretch and Tile are ruled out first, because PlaceOf would read any mode as a pair of
    // positions.
    if (mode == Stretch) {
        RenderPicture(dc, area, picture);
    } else if (mode == Tile) {
        TilePicture(dc, area, size, picture);
    } else {
        const POINT place = PlaceOf(area, size, mode);
        RenderPicture(dc, {place.x, place.y, place.x + size.cx, place.y + size.cy}, picture);
    }
}

void CPictureDisplay::SetPicture(ComPtr<IPictureDisp> picture) {
    m_picture = std::move(picture);
    Update();
}

bool CPictureDisplay::LoadPicture(const std::wstring& path) {
    ComPtr<IPictureDisp> picture = LoadPictureFromFile(path);
    if (!picture) return false;
    SetPicture(std::move(picture));
    return true;
}

void CPictureDisplay::SetDisplay(PictureDisplayEnum mode) {
    m_mode = mode;
    Update();
}

void CPictureDisplay::SetSize(int width, int height) {
    const SIZE size = {std::max(width, 0), std::max(height, 0)};
    // The same size keeps the cache, so a layout that changes nothing costs no drawing.
    if (size.cx == m_size.cx && size.cy == m_size.cy) return;
    m_size = size;
    Update();
}

// False means there is nothing to copy from: no picture, an empty area or no bitmap. PaintAt then
// paints the background alone.
bool CPictureDisplay::FillCache() {
    if (m_cache) return true;
    ComPtr<IPicture> picture;
    if (!m_picture || !m_size.cx || !m_size.cy || FAILED(m_picture.As(&picture))) return false;
    CMemoryContext canvas(m_size.cx, m_size.cy);
    const RECT area = {0, 0, m_size.cx, m_size.cy};
    // The background goes first, since a picture may be transparent or leave part of the area
    // free.
    m_background(canvas, area);
    DrawPicture(canvas, area, picture.Get(), m_mode);
    m_cache = canvas.DetachBitmap();
    return static_cast<bool>(m_cache.Get());
}

void CPictureDisplay::PaintAt(HDC dc, const RECT& rect, int x, int y) {
    if (!FillCache()) {
        m_background(dc, rect);
        return;
    }
    // The cache starts at the area's corner, so its place is subtracted: with x = 10 and rect.left
    // = 50, copying begins at column 40.
    BitBlt(dc, rect.left, rect.top, Width(rect), Height(rect), CBitmapSource(m_cache), rect.left - x, rect.top - y,
           SRCCOPY);
}
