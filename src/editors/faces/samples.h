// What stands before the text of a cell that holds a colour, a font or a picture: a sample of it.
#pragma once

#include <windows.h>

struct ClosedEditor;

// Each cuts its place from the room. Without a context nothing is drawn.
void DrawColourOfList(const ClosedEditor& cell, HDC dc, RECT& room);
void DrawColourSample(const ClosedEditor& cell, HDC dc, RECT& room);
void DrawFontSample(const ClosedEditor& cell, HDC dc, RECT& room);
void DrawPictureSample(const ClosedEditor& cell, HDC dc, RECT& room);
