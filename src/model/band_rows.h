// The rows of a band by their places from 0, also those that are scrolled out.
#pragma once

#include "model/items.h"
#include "model/row_geometry.h"

class CBandRows {
public:
    CBandRows(CWindowListItems& items, RowBand band) : m_items(items), m_band(band) {}

    long Count() const { return IsLocked() ? Locked().Count() : m_items.Rows().Count(); }
    CWindowListItem* At(long place) const { return IsLocked() ? Locked().At(place) : m_items.Rows().At(place); }
    long PlaceOf(const CWindowListItem& item) const {  // -1 for one that isn't there
        return IsLocked() ? Locked().IndexOf(item) : m_items.Rows().RowOf(item);
    }

private:
    bool IsLocked() const { return m_band != RowBand::Scrolled; }
    const CItemList& Locked() const { return LockedItems(m_items, m_band); }

    CWindowListItems& m_items;
    RowBand m_band;
};
