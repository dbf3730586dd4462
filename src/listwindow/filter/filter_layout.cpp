/*
 * Divides the room of a drop-down filter into rectangles and tells how much room it needs, without
 * touching a window. LayOutFilter first places everything from left to right, and turns the
 * one-sided parts round at the end when the lines begin at the right. It takes the fixed heights
 * from GetFilterHeight, as the least size does, so the two agree.
 */
#include "listwindow/filter/filter_layout.h"

#include <algorithm>

#include "platform/dpi.h"

namespace {

// Pixels at 96 DPI
constexpr int SmallestWidth = 64;
constexpr int Gap = 4;
constexpr int BoxSize = 16;  // of the check box, and of the button that drops a calendar down

// A date needs room for its button too: at 96 DPI a line of 18 pixels becomes 20, which is 16 for
// the box and 4 for the edges.
int GetFieldHeight(const FilterLayoutSettings& settings) {
    if (!settings.hasField) return 0;
    return settings.isDate ? std::max(settings.line, DPIScaleY(BoxSize + FilterLineEdges)) : settings.line;
}

RECT InMiddle(const RECT& line, long left, long right, long height) {
    const long top = (line.top + line.bottom - height) / 2;
    return {left, top, std::max(left, right), top + height};
}

}  // namespace

int GetFilterHeight(const FilterLayoutSettings& settings, int rows) {
    return (settings.hasExclude ? settings.line : 0) + rows * settings.line + settings.month.cy +
           GetFieldHeight(settings);
}

SIZE GetLeastFilterSize(const FilterLayoutSettings& settings) {
    // With a calendar the special entries count, but one row at the least; without one a single
    // row is enough.
    const int rows = !settings.entryCount ? 0 : settings.month.cy ? std::max(settings.specialCount, 1) : 1;
    return {std::max<long>(DPIScaleX(SmallestWidth), settings.month.cx), GetFilterHeight(settings, rows)};
}

// The rows take whole lines, and a calendar what they leave.
FilterLayout LayOutFilter(const FilterLayoutSettings& settings, SIZE room) {
    const SIZE box = DPIScaleSize(BoxSize, BoxSize);
    const int gap = DPIScaleX(Gap);
    FilterLayout layout;
    long top = 0;
    if (settings.hasExclude) {
        layout.exclude = {0, 0, room.cx, settings.line};
        layout.excludeRule = InMiddle(layout.exclude, gap, room.cx - gap, 1);
        layout.excludeBox = InMiddle(layout.exclude, 3 * gap, 3 * gap + box.cx, box.cy);
        layout.excludeCaption = {layout.excludeBox.right, 0, room.cx - gap, settings.line};
        top = settings.line;
    }
    const long bottom = room.cy - GetFieldHeight(settings);
    if (settings.entryCount) {
        // With lines of 20, one to exclude by and a field of 20, a room of 110 leaves 70: three
        // rows, and 10 pixels over. The line height must not be 0 here.
        const int lines = std::max(0L, room.cy - GetFilterHeight(settings, 0)) / settings.line;
        // Blank lines below the last entry would take room from the calendar.
        const int shown = settings.month.cy ? std::min(lines, settings.entryCount) : lines;
        layout.rows = {0, top, room.cx, top + shown * settings.line};
        top = layout.rows.bottom;
    }
    if (settings.month.cy) layout.calendar = {0, top, room.cx, bottom};
    if (settings.hasField) {
        layout.fieldLine = {0, bottom, room.cx, room.cy};
        if (bottom > 0) layout.fieldRule = {gap, bottom, room.cx - gap, bottom + 1};
        layout.fieldCaption = {gap, bottom, gap + settings.captionWidth, room.cy};
        // The grip stands at the left, but the layout isn't turned round yet, so its width is kept
        // free at the right end.
        long end = room.cx - (settings.rightToLeft ? settings.gripWidth : 0);
        if (settings.isDate && !settings.month.cy) {
            layout.button = InMiddle(layout.fieldLine, end - box.cx, end, box.cy);
            end = layout.button.left;
        }
        const int text = settings.line - DPIScaleY(FilterLineEdges);
        layout.field = InMiddle(layout.fieldLine, layout.fieldCaption.right + gap, end, text);
    }
    if (settings.rightToLeft) {
        // In a room 200 wide, 12 to 28 becomes 172 to 188. The parts left out here keep the same
        // distance from both sides.
        for (RECT* part :
             {&layout.excludeBox, &layout.excludeCaption, &layout.fieldCaption, &layout.field, &layout.button}) {
            *part = {room.cx - part->right, part->top, room.cx - part->left, part->bottom};
        }
    }
    return layout;
}
