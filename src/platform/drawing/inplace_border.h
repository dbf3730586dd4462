// The border around an editor in its cell, or around what drops down below it.
#pragma once

#include <windows.h>

#include "typelib/ovtrovel.h"

// Draws it, if there is a context, and answers what is inside.
RECT DrawInplaceBorder(HDC dc, RECT rect, InplaceAppearanceEnum appearance);
