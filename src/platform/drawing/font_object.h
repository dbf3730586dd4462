// Fonts as hosts hand them around: objects that also know how to change themselves.
#pragma once

#include <windows.h>
#include <ocidl.h>

#include <string>

#include "platform/com/com_ptr.h"

ComPtr<IFont> CreateFontObject(std::wstring name, int points);
// The font to select into a context; it belongs to the object. Null without one.
HFONT FontHandle(IFont* font);
