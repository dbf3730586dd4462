// The colours of a drop-down filter: its own where the host has set them, or else those of the list.
#pragma once

#include <windows.h>
#include <olectl.h>

class CWindowLook;

struct FilterColours {
    OLE_COLOR back, fore, selBack, selFore;
};
FilterColours ColoursOfFilter(const CWindowLook& look);
