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
    explicit CBarIndex(CWindowListItems& items) : m_items(items), m_places(Order{&items}) {}

    // In the order of the items; locked ones aren't among them.
    CItemBar* Find(const std::wstring& key, long firstItem);  // by its index
    std::vector<CItemBar*> FindAll(const std::wstring& key);

    void Enter(const CWindowListItem& item, const std::wstring& key);
    void Leave(const CWindowListItem& item, const std::wstring& key);
    void Clear() { m_places.clear(); }  // no bar is left
    void Forget();                      // it is built anew

private:
    using Place = std::pair<std::wstring, const CWindowListItem*>;
    struct Order {
        const CWindowListItems* items;
        bool operator()(const Place& one, const Place& other) const;
    };
    using Places = std::set<Place, Order>;
    const Places& GetPlaces();
    static CItemBar* BarAt(Places::const_iterator place);

    CWindowListItems& m_items;
    Places m_places;
    bool m_isBuilt = false;  // nobody pays before the first search
};
