// The strip at the bottom of the control, where one of list and chart has a scroll bar and the other has none.
#pragma once

#include "appearance/look.h"

void PaintScrollStrip(HDC dc, ILook& look, const RECT& strip);
