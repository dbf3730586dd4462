// Draws the calculator's buttons: in the system's style, as classic ones, or as the host's pictures.
#pragma once

#include <windows.h>
#include <ocidl.h>

#include "editors/calculator/keypad.h"
#include "platform/com/com_ptr.h"

struct ILook;

struct KeypadLook {
    ILook& look;
    ComPtr<IPictureDisp> released, pressed;  // null for buttons of the usual kind
};

// The context has the font and the colour of the captions.
void DrawKeypad(HDC dc, POINT corner, const CKeypad& keypad, const KeypadLook& look, int pressed);
