// Cells that show a property of a bar are told when it changes, as if the user had edited them.
#pragma once

#include <set>
#include <utility>
#include <vector>

#include "bars/item/item_bar.h"

class CWindowListItems;

class CBoundCells {
public:
    explicit CBoundCells(CWindowListItems& items) : m_items(items) {}

    void PropertyChanged(CItemBar& bar, long property);
    void DatesChanged(CItemBar& bar, const BarDates& before);
    bool AreIn(const CWindowListItem& item) const;  // whatever its bars are, or were

    // While cells are told of a property: what they make of it never returns to the bar.
    bool AreToldOf(const CItemBar& bar, long property) const { return m_told.contains({&bar, property}); }

private:
    using Told = std::set<std::pair<const CItemBar*, long>>;
    class CTelling;

    void Tell(CItemBar& bar, const std::vector<long>& properties);

    CWindowListItems& m_items;
    Told m_told;
};
