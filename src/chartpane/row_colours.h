// The backgrounds that a host gives single rows of the chart. Few rows have one.
#pragma once

#include <olectl.h>

#include <optional>
#include <unordered_map>

#include "model/items.h"

class CRowColours final : private IItemObserver {
public:
    std::optional<OLE_COLOR> Of(const CWindowListItem& item) const {
        const auto found = m_colours.find(item.GetHandle());
        return found == m_colours.end() ? std::nullopt : std::optional(found->second);
    }
    void Set(CWindowListItem& item, OLE_COLOR colour) {
        if (!m_isObserving) item.GetItems().Observers().Add(*this);
        m_isObserving = true;
        m_colours[item.GetHandle()] = colour;
    }
    void Clear(const CWindowListItem& item) { m_colours.erase(item.GetHandle()); }

private:
    void ForgetItem(CWindowListItem& item) override { Clear(item); }
    void ForgetAllItems() override { m_colours.clear(); }

    std::unordered_map<HITEM, OLE_COLOR> m_colours;
    bool m_isObserving = false;  // the items end before the chart does
};
