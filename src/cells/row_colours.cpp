/*
 * Settles the colours of a row and of its cells by going from the most particular source to the
 * most general one: a colour passed in for the cell, the format that the look gives for the item,
 * the item's own colours, then the settings of the list. The functions for cells fall back on
 * those for rows.
 */
#include "cells/row_colours.h"

#include "cells/list_look.h"
#include "model/cell.h"
#include "model/column.h"
#include "model/item.h"
#include "model/items.h"
#include "platform/drawing/colour.h"

static bool IsLocked(const IListLook& look, const CWindowListCell& cell) {
    const CWindowListColumnInfo* column = cell.GetSplitRoot().GetColumn();  // null when a handler has removed it
    return column && column->GetPosition() < look.Settings().countLockedColumns;
}

bool IsAlternateRow(const IListLook& look, const CWindowListItem& item) {
    // Even row numbers take the colour, 0 and 2 but not 1; a setting of 0 turns it off.
    return look.Settings().backColorAlternate && look.Items().Rows().RowOf(item) % 2 == 0;
}

std::optional<OLE_COLOR> RowBackColour(const IListLook& look, const CWindowListItem& item) {
    const TextFontInfo* format = look.FormatOf(item);
    return format && format->backColour ? format->backColour : item.Row().textFont.backColour;
}

COLORREF RowTextColour(const IListLook& look, const CWindowListItem& item, bool isLocked) {
    const TextFontInfo* format = look.FormatOf(item);
    if (format && format->foreColour) return ColourValue(*format->foreColour);
    if (const auto& own = item.Row().textFont.foreColour) return ColourValue(*own);
    return ColourValue(isLocked ? look.Settings().foreColorLock : look.Settings().foreColor);
}

COLORREF PlainBackColour(const IListLook& look, const CWindowListCell& cell, std::optional<OLE_COLOR> ofCell) {
    const ListSettings& settings = look.Settings();
    const CWindowListItem& item = cell.GetItem();
    const std::optional<OLE_COLOR> own = ofCell ? ofCell : RowBackColour(look, item);
    // An element of the skin can't be returned as a colour. Such a row skips the alternate colour
    // too, since own is set, and ends with the colour of the list.
    if (own && !ColourIdentifier(*own)) return ColourValue(*own);
    if (!own && IsAlternateRow(look, item)) return ColourValue(settings.backColorAlternate);
    return ColourValue(IsLocked(look, cell) ? settings.backColorLock : settings.backColor);
}

COLORREF PlainTextColour(const IListLook& look, const CWindowListCell& cell, std::optional<OLE_COLOR> ofCell) {
    return ofCell ? ColourValue(*ofCell) : RowTextColour(look, cell.GetItem(), IsLocked(look, cell));
}
