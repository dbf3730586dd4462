/*
 * Looks up the image of the entry that a value matches, and draws it centred in height at one end
 * of the room, which shrinks by it. Image numbers count from 1, so the index in the icon list is
 * one less.
 */
#include "editors/faces/entry_image.h"

#include <algorithm>

#include "model/editor/editor_settings.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/icon_list.h"

long FindEntryImage(const CEditorSettings& settings, const VARIANT& value) {
    if (!settings.items.HasImages() || !settings.options.GetBool(ovDropDownImage)) return 0;
    const std::optional<long> entry = settings.FindEntry(value);
    return entry ? settings.items.Get(*entry)->image : 0;
}

void DrawEntryImage(HDC dc, const CIconList& icons, long image, bool isAtRight, RECT& room) {
    if (!icons.IsValidIndex(image - 1)) return;
    constexpr int Margin = 2;
    const SIZE size = DPIScaleSize(16, 16);
    // At most the whole room: at 96 DPI a room 10 wide gives up 10, not 18, and never gets a
    // negative width.
    const long width = std::min<long>(size.cx + DPIScaleX(Margin), Width(room));
    const long left = isAtRight ? room.right - size.cx : room.left;
    const long top = room.top + (Height(room) - size.cy) / 2;
    if (dc) {
        const CIntersectClipRect inside(dc, room);
        icons.DrawIcon(image - 1, dc, {left, top, left + size.cx, top + size.cy});
    }
    isAtRight ? room.right -= width : room.left += width;
}
