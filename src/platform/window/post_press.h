// Presses a place of a window for somebody without a hand on the mouse, which stays where it is.
#pragma once

#include <windows.h>

#include <optional>

// The press goes the way of every other one, after the messages that wait already. The point is in client pixels.
void PostPress(HWND window, POINT point);
void PostRelease(HWND window, UINT release, POINT point);  // WM_LBUTTONUP and its like, of a press that is under way
// Where such a press is about to be released, on the screen: until then the mouse seems to be there.
std::optional<POINT> PlaceOfPostedPress();

POINT PlaceOnScreen(const MSG& mouse);
