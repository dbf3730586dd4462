// The backgrounds that a host gives single rows of the chart. Few rows have one.
#pragma once

#include <olectl.h>

#include <optional>
#include <unordered_map>

#include "model/handle_table.h"
#include "model/observers.h"

class CRowColours final : private IItemObserver {
public:
    std::optional<OLE_COLOR> Of(const CWindowListItem& item) const;
    void Set(CWindowListItem& item, OLE_COLOR colour);
    void Clear(const CWindowListItem& item);

private:
    void ForgetItem(CWindowListItem& item) override { Clear(item); }
    void ForgetAllItems() override { m_colours.clear(); }

    std::unordered_map<HITEM, OLE_COLOR> m_colours;
    bool m_isObserving = false;  // until items and chart end, one after the other
};
