// A background picture of the list, a header or the chart: tiled, stretched or placed over the colour behind it.
#pragma once

#include <windows.h>

#include <functional>
#include <string>

#include "platform/com/com_ptr.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/picture.h"
#include "typelib/ovtrovel.h"

void FillWithWindowColour(HDC dc, const RECT& rect);
void DrawPicture(HDC dc, const RECT& area, IPicture* picture, PictureDisplayEnum mode);

class CPictureDisplay {
public:
    using Background = std::function<void(HDC, const RECT&)>;

    explicit CPictureDisplay(Background background = FillWithWindowColour) : m_background(std::move(background)) {}

    void SetPicture(ComPtr<IPictureDisp> picture);
    bool LoadPicture(const std::wstring& path);  // a file that is no picture changes nothing
    IPictureDisp* GetPicture() const { return m_picture.Get(); }

    void SetDisplay(PictureDisplayEnum mode);
    PictureDisplayEnum GetDisplay() const { return m_mode; }
    void SetSize(int width, int height);  // of the area that the picture fills
    void Update() { m_cache.Reset(); }    // after the background has changed

    void Paint(HDC dc, const RECT& rect) { PaintAt(dc, rect, 0, 0); }
    // The part of the area that lies in the rectangle when the area's corner stands at (x, y).
    void PaintAt(HDC dc, const RECT& rect, int x, int y);

private:
    bool FillCache();

    Background m_background;
    ComPtr<IPictureDisp> m_picture;
    PictureDisplayEnum m_mode = Tile;
    SIZE m_size = {};
    CGdiBitmap m_cache;  // background and picture, made when first painted
};
