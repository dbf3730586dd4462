// The rows as stored views name them: by their place in the order of creation. The headings of groups, which are made
// anew with each grouping, come behind all others, in the order of the tree.
#pragma once

#include <unordered_map>
#include <vector>

class CWindowListItem;
class CWindowListItems;

class CRowsOfView {
public:
    explicit CRowsOfView(CWindowListItems& items);

    const std::vector<CWindowListItem*>& All() const { return m_rows; }
    long PlaceOf(const CWindowListItem& item) const;  // -1 for a locked one

private:
    CWindowListItems& m_items;
    std::vector<CWindowListItem*> m_rows;
    std::unordered_map<const CWindowListItem*, long> m_places;  // only where there are headings
};
