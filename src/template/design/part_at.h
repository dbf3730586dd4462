// Which part of the control lies under a point, for somebody who dresses it part by part.
#pragma once

#include <windows.h>

#include "template/design/design_parts.h"

class CListWithChart;

struct PartPlace {
    long part = NoPart;  // DesignPart
    RECT rect = {};      // on the screen
};

PartPlace PartAt(CListWithChart& view, POINT onScreen);
