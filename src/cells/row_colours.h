// The colours that cells without their own take from their row, for whoever paints rows or draws over a cell.
#pragma once

#include <windows.h>
#include <ocidl.h>

#include <optional>

class CWindowListCell;
class CWindowListItem;
struct IListLook;

bool IsAlternateRow(const IListLook& look, const CWindowListItem& item);  // every other row has a colour of the list
std::optional<OLE_COLOR> RowBackColour(const IListLook& look, const CWindowListItem& item);
COLORREF RowTextColour(const IListLook& look, const CWindowListItem& item, bool isLocked);  // in a column that stays

// What lies behind a cell that isn't selected. Where that is an element of the skin, the list's own colour.
COLORREF PlainBackColour(const IListLook& look, const CWindowListCell& cell, std::optional<OLE_COLOR> ofCell);
COLORREF PlainTextColour(const IListLook& look, const CWindowListCell& cell, std::optional<OLE_COLOR> ofCell);
