// How selected rows and cells stand out, and the row under the mouse: where, and in which colours.
#pragma once

#include <windows.h>
#include <ocidl.h>

#include <optional>

class CWindowListCell;
class CWindowListItem;
struct ColumnArea;
struct IListLook;

struct RowSelection {
    bool isOn = false;
    bool coversRow = false;        // otherwise it shows in one cell
    OLE_COLOR back = 0;            // may name an element of the skin
    std::optional<COLORREF> text;  // none where texts keep their colours
    COLORREF disabledText = 0;     // for those that are greyed elsewhere
};

RowSelection GetRowSelection(const IListLook& look, const CWindowListItem& item, COLORREF background);
bool IsInSelection(const IListLook& look, const CWindowListCell& cell);  // of a selected row

// It covers the background, shines through, or lies over it as a grid.
void FillSelection(const IListLook& look, HDC dc, const RECT& rect, OLE_COLOR colour);
// The same for all of the row that is selected.
void FillRowSelection(const IListLook& look, HDC dc, const RECT& row, const ColumnArea& area, OLE_COLOR colour);
