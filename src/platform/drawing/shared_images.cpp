/*
 * Loads the module's icons and cursors as shared images, which the system caches and frees itself.
 * Drawing an icon takes one of two ways: contexts unfit for stamps get the icon itself, others a
 * stamp kept for the life of the process.
 */
#include "platform/drawing/shared_images.h"

#include <map>
#include <mutex>

#include "platform/dpi.h"
#include "platform/drawing/icon.h"
#include "platform/drawing/icon_stamp.h"
#include "platform/module.h"

static HANDLE LoadShared(WORD number, UINT kind, int width, int height) {
    return LoadImageW(ModuleInstance(), MAKEINTRESOURCEW(number), kind, width, height, LR_SHARED);
}

HICON GetSharedIcon(SharedIcon icon) {
    return static_cast<HICON>(LoadShared(static_cast<WORD>(icon), IMAGE_ICON, DPIScaleX(16), DPIScaleY(16)));
}

void DrawSharedIcon(HDC dc, const RECT& rect, SharedIcon icon) {
    if (!CIconStamp::IsFor(dc)) return DrawIconIn(dc, rect, GetSharedIcon(icon));
    // Controls of several threads draw the same ones.
    static std::mutex lock;
    static std::map<std::pair<SharedIcon, int>, CIconStamp> stamps;
    const SIZE size = DefaultIconSize();
    const std::lock_guard locked(lock);
    // The width stands for the whole size, so a change of DPI adds stamps beside the old ones.
    const auto key = std::make_pair(icon, static_cast<int>(size.cx));
    auto found = stamps.find(key);
    if (found == stamps.end()) found = stamps.try_emplace(key, GetSharedIcon(icon), size).first;
    found->second.Draw(dc, rect);
}

HCURSOR GetSharedCursor(SharedCursor cursor) {
    return static_cast<HCURSOR>(LoadShared(static_cast<WORD>(cursor), IMAGE_CURSOR, 0, 0));
}
