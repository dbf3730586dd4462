// Which part of the control lies under a point, for somebody who dresses it part by part.
#pragma once

#include <windows.h>

#include "template/design/design_parts.h"

class CWindowList;

struct PartPlace {
    long part = NoPart;  // DesignPart
    RECT rect = {};      // on the screen
};

PartPlace PartAt(CWindowList& list, POINT onScreen);
