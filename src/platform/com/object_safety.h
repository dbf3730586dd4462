// The interface by which a browser restricts what scripts of strangers may do with a control.
#pragma once

#include <objsafe.h>

// The system's header forgets to say it.
__CRT_UUID_DECL(IObjectSafety, 0xCB5BDC81, 0x93C1, 0x11CF, 0x8F, 0x20, 0x00, 0x80, 0x5F, 0x2C, 0xD0, 0x64)
