// What painting and measuring rows, cells and headers needs of the list around them.
#pragma once

#include <string_view>

#include "appearance/look.h"
#include "cells/closed_cells.h"
#include "cells/list_settings.h"

class CFormatLevels;
class CWindowListCell;
class CWindowListItem;
class CWindowListItems;
struct TextFontInfo;

// The list window implements it; tests give a fake. Nothing here changes the list.
struct IListLook : ILook {
    virtual const ListSettings& Settings() const = 0;
    virtual CWindowListItems& Items() const = 0;
    virtual CFormatLevels& FormatLevels() const = 0;

    virtual bool HasFocus() const = 0;  // the keyboard is with the list; slow to ask for each cell
    virtual bool IsSelected(const CWindowListItem& item) const = 0;
    virtual const CWindowListItem* FocusItem() const = 0;
    virtual long FocusColumn() const = 0;
    virtual long LevelsDeeper() const { return 0; }  // in the tree than the rows stand, while they are dragged there
    virtual const CWindowListItem* HotItem() const { return nullptr; }  // the mouse is over it, and it shall show that
    virtual bool IsHotLink(const CWindowListCell& cell) const { return false; }
    // What the user typed to find the cell, which it shall mark; empty for all others.
    virtual std::wstring_view TypedText(const CWindowListCell& cell) const { return {}; }

    virtual IClosedCells& ClosedCells() const { return IClosedCells::WithoutEditors(); }
    virtual bool HasPicture() const { return false; }                             // behind the rows that scroll
    virtual bool HasChart() const { return false; }                               // beside the list
    virtual long GroupColumnOf(const CWindowListItem& item) const { return -1; }  // of the row that heads a group

    // What the conditional formats give an item or a cell at the moment; null for nothing.
    virtual const TextFontInfo* FormatOf(const CWindowListItem& item) const { return nullptr; }
    virtual const TextFontInfo* FormatOf(const CWindowListCell& cell) const { return nullptr; }
};
