// What the screen shows of a window, with the tooltips and lists that stand over it.
#pragma once

#include <windows.h>

#include <string>

// The area is in client pixels of the window.
void SavePicture(HWND window, const std::wstring& path);  // PNG
long PictureSum(HWND window);                             // equal for equal pictures
COLORREF PixelAt(HWND window, POINT position);
