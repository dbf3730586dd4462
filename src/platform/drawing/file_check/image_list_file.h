// Icons as the system stores them. Its own reader trusts the sizes in the data: here they are checked first.
#pragma once

#include <windows.h>
#include <objidl.h>
// After the streams, which its declarations depend on.
#include <commctrl.h>

// From where the stream stands; it stands behind the icons afterwards. The caller destroys the list. Null for damaged
// data.
HIMAGELIST ReadImageList(IStream& stream);
