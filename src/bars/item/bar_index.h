// Finds the items that have a bar of some key, without looking at every item.
#pragma once

#include <set>
#include <string>
#include <utility>
#include <vector>

#include "model/handle_table.h"

class CItemBar;
class CWindowListItem;
class CWindowListItems;

class CBarIndex {
public:
    explicit CBarIndex(CWindowListItems& items) : m_items(items) {}

    // In the order of the items; locked ones aren't among them.
    CItemBar* Find(const std::wstring& key, long firstItem);  // by its index
    std::vector<CItemBar*> FindAll(const std::wstring& key);

    void Enter(const CWindowListItem& item, const std::wstring& key);
    void Leave(const CWindowListItem& item, const std::wstring& key);
    void Clear() { m_places.clear(); }

private:
    // Items get their handles in the order in which they are stored.
    using Places = std::set<std::pair<std::wstring, HITEM>>;
    const Places& GetPlaces();
    CItemBar* BarAt(Places::const_iterator place) const;

    CWindowListItems& m_items;
    Places m_places;
    bool m_isBuilt = false;  // nobody pays before the first search
};
