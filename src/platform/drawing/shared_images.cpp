#include "platform/drawing/shared_images.h"

#include "platform/dpi.h"
#include "platform/module.h"

static HANDLE LoadShared(WORD number, UINT kind, int width, int height) {
    return LoadImageW(ModuleInstance(), MAKEINTRESOURCEW(number), kind, width, height, LR_SHARED);
}

HICON GetSharedIcon(SharedIcon icon) {
    return static_cast<HICON>(LoadShared(static_cast<WORD>(icon), IMAGE_ICON, DPIScaleX(16), DPIScaleY(16)));
}

HCURSOR GetSharedCursor(SharedCursor cursor) {
    return static_cast<HCURSOR>(LoadShared(static_cast<WORD>(cursor), IMAGE_CURSOR, 0, 0));
}
