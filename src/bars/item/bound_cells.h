// Cells that show a property of a bar are told when it changes, as if the user had edited them.
#pragma once

#include <set>
#include <vector>

#include "bars/item/item_bar.h"

class CWindowListItems;

class CBoundCells {
public:
    explicit CBoundCells(CWindowListItems& items) : m_items(items) {}

    void PropertyChanged(CItemBar& bar, long property);
    void DatesChanged(CItemBar& bar, const BarDates& before);
    bool AreIn(const CWindowListItem& item) const;  // whatever its bars are, or were

private:
    void Tell(CItemBar& bar, const std::vector<long>& properties);

    CWindowListItems& m_items;
    std::set<long> m_telling;  // a cell that sets the property in turn isn't told again
};
