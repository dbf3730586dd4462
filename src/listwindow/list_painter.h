// Draws the whole list: its bands from top to bottom, and the rows over each area of columns.
#pragma once

#include <windows.h>

class CCellTexts;
class CListLayout;
class CWindowLook;

// The scroll bars and the chart are windows of their own. What the context's clipping leaves out costs nothing.
// Dotted lines between the rows stand `scrolledBy` pixels lower, as those do that were scrolled on the screen.
void PaintList(HDC dc, CListLayout& layout, CWindowLook& look, CCellTexts& texts, int scrolledBy = 0);
