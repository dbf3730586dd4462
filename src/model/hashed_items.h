// Items by the hash of something that they hold. Those with the same hash are kept as they are stored.
#pragma once

#include <cstddef>
#include <set>

class CWindowListItem;
class CWindowListItems;

class CHashedItems {
public:
    explicit CHashedItems(const CWindowListItems& items) : m_entries(Order{&items}) {}

    void Insert(size_t hash, CWindowListItem& item) { m_entries.insert({hash, &item}); }
    void Erase(size_t hash, CWindowListItem& item) { m_entries.erase({hash, &item}); }
    void Clear() { m_entries.clear(); }

    // From an item on, the first one with the hash that matches; null when there is none.
    template <class Matches>
    CWindowListItem* Find(size_t hash, CWindowListItem& from, Matches matches) const {
        for (auto at = m_entries.lower_bound({hash, &from}); at != m_entries.end() && at->hash == hash; ++at) {
            if (matches(*at->item)) return at->item;
        }
        return nullptr;
    }

private:
    struct Entry {
        size_t hash;
        CWindowListItem* item;
    };
    struct Order {
        const CWindowListItems* items;
        bool operator()(const Entry& a, const Entry& b) const;
    };

    std::set<Entry, Order> m_entries;
};
