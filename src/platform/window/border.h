// The borders around a window: most are the system's, two are drawn here.
#pragma once

#include <windows.h>

#include <optional>

// Of an AppearanceEnum; other values draw none.
void ShowBorder(HWND window, long appearance);
// For the window's own procedure: Etched and Bump are no styles that the system knows.
std::optional<LRESULT> AnswerForBorder(HWND window, long appearance, UINT message, WPARAM wParam, LPARAM lParam);
// The same border on paper; answers what it leaves of the rectangle.
RECT PaintBorder(HDC dc, RECT rect, long appearance);
