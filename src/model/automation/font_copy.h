// Fonts of items and cells: a host that sets one by value keeps its own object, and ours doesn't follow it.
#pragma once

#include <ocidl.h>

#include "platform/com/com_ptr.h"

ComPtr<IFontDisp> CopyFont(IFontDisp* font);  // null when there is none, or it can't be copied
