/*
 * Keeps colours by item handle, and observes the items from the first colour on, so that an entry
 * goes when its item does.
 */
#include "chartpane/row_colours.h"

#include "model/items.h"

std::optional<OLE_COLOR> CRowColours::Of(const CWindowListItem& item) const {
    const auto found = m_colours.find(item.GetHandle());
    return found == m_colours.end() ? std::nullopt : std::optional(found->second);
}

void CRowColours::Set(CWindowListItem& item, OLE_COLOR colour) {
    if (!m_isObserving) item.GetItems().Observers().Add(*this);
    m_isObserving = true;
    m_colours[item.GetHandle()] = colour;
}

void CRowColours::Clear(const CWindowListItem& item) { m_colours.erase(item.GetHandle()); }
