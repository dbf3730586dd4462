// How selected rows and cells stand out: their colour covers the background, shines through, or lies over it as a grid.
#pragma once

#include <ocidl.h>
#include <windows.h>

struct IListLook;

// The colour may name an element of the skin.
void FillSelection(const IListLook& look, HDC dc, const RECT& rect, OLE_COLOR colour);
