/*
 * Turns a mouse point into the place that a dragged column or sort key would take, and into the
 * spot for the marker. Whole headers and keys share PositionAfterMove, which gives nothing where
 * the dragged one would stay. Parts of a header get no position but the column to trade with. The
 * model is only read here; the caller carries out the drop.
 */
#include "listwindow/header/column_drop.h"

#include <algorithm>

#include "listwindow/header/header_places.h"
#include "listwindow/header/sort_bar.h"
#include "model/columns.h"
#include "platform/dpi.h"

namespace {

// A place counts from the order before the move, where the dragged one still stands; -1 when it stands elsewhere.
std::optional<long> PositionAfterMove(long from, long place, bool isShown = true) {
    // With from at 2, place 1 stays 1. Places 2 and 3 are both sides of the dragged one, so
    // nothing moves, though a hidden column may still be shown there at 2. Place 5 becomes 4, as
    // taking the column out shifts those behind it.
    if (from < 0 || place < from) return place;
    if (place <= from + 1) return isShown ? std::nullopt : std::optional(from);
    return place - 1;
}

}  // namespace

std::optional<ColumnDrop> FindHeaderDrop(const CHeaderPlaces& places, const CWindowListColumnInfo& dragged,
                                         POINT point) {
    if (places.InView().empty()) {  // all columns are hidden
        const RECT& room = places.FreeRoom();
        const long beginning = dragged.GetColumns()->IsReversed() ? room.right : room.left;
        // The column keeps its position, since being shown is all that changes.
        return ColumnDrop{dragged.GetPosition(), {beginning, (room.top + room.bottom) / 2}};
    }
    const HeaderPlace* target = places.WholeAt(point);
    if (!target) return {};
    // Cut to the part in view, so that the middle and the marker refer to what the user sees.
    const long left = std::max(target->rect.left, target->area.left);
    const long right = std::min(target->rect.right, target->area.right);
    const long from = dragged.GetPosition(), at = target->column->GetPosition();

    // Columns go before the one that they are dropped on. Only behind the last one there is no other to drop on.
    const bool isLast = right == target->area.right || !dragged.GetColumns()->NextVisible(target->column);
    // The right half of the last header means behind it. If the dragged one stands just before it,
    // the whole header does, because going before it would change nothing: from 3 onto 4 gives
    // place 5 and position 4.
    const bool goesBehind = isLast && (point.x > (left + right) / 2 || at == from + 1);
    const auto position = PositionAfterMove(from, at + goesBehind, dragged.visible);
    if (!position) return {};
    return ColumnDrop{*position, {goesBehind ? right : left, (target->rect.top + target->rect.bottom) / 2}};
}

std::optional<ColumnDrop> FindPartDrop(const CHeaderPlaces& places, const CWindowListColumnInfo& dragged, POINT point) {
    const HeaderPlace* target = places.PartAt(point);
    // A part can't trade with itself, nor with one that has parts of its own.
    if (!target || target->column == &dragged || !target->column->formatLevel.empty()) return {};
    const long left = std::max(target->rect.left, target->area.left);
    return ColumnDrop{0, {left, (target->rect.top + target->rect.bottom) / 2}, target->column};
}

std::optional<ColumnDrop> FindKeyDrop(const std::vector<SortBox>& boxes, const RECT& band,
                                      const CWindowListColumnInfo& dragged, POINT point, bool rightToLeft) {
    const long middle = (band.top + band.bottom) / 2;
    const long gap = DPIScaleX(SortBoxGap);
    const long beginning = rightToLeft ? band.right - gap : band.left + gap;
    if (boxes.empty()) return ColumnDrop{0, {beginning, middle}};

    // The first key whose middle the mouse has not passed stands behind the dragged one.
    const auto next = std::ranges::find_if(boxes, [&](const SortBox& box) {
        const long centre = (box.rect.left + box.rect.right) / 2;
        return rightToLeft ? point.x > centre : point.x < centre;
    });
    const auto key = std::ranges::find(boxes, &dragged, &SortBox::column);
    // A column that isn't a key yet gets -1, so no place counts as its own.
    const long from = key == boxes.end() ? -1 : static_cast<long>(key - boxes.begin());
    const auto position = PositionAfterMove(from, static_cast<long>(next - boxes.begin()));
    if (!position) return {};
    const RECT& beside = next == boxes.end() ? boxes.back().rect : next->rect;
    // Past the last key the marker goes behind it, otherwise before the next one; right to left
    // swaps the sides. For boxes at 10 to 50 and 60 to 100 with a gap of 10, a new key at x 70
    // gets position 1 and its marker at 55.
    const bool isOnRight = (next == boxes.end()) != rightToLeft;
    return ColumnDrop{*position, {isOnRight ? beside.right + gap / 2 : beside.left - gap / 2, middle}};
}
