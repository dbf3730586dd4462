// The rows as stored views name them: by their place in the order of creation. The headings of groups, which are made
// anew with each grouping, come behind all others, each as its first row does: rows that are added change no place.
#pragma once

#include <unordered_map>
#include <vector>

class CWindowListItem;
class CWindowListItems;

class CRowsOfView {
public:
    enum class Headings { Apart, AsCreated };  // older views counted them among the rows
    explicit CRowsOfView(CWindowListItems& items, Headings headings = Headings::Apart);

    const std::vector<CWindowListItem*>& All() const { return m_rows; }
    long FirstHeading() const { return m_firstHeading; }  // the number of all others
    long PlaceOf(const CWindowListItem& item) const;      // -1 for a locked one

private:
    void AddHeadingsAbove(const CWindowListItem& item);

    CWindowListItems& m_items;
    std::vector<CWindowListItem*> m_rows;
    long m_firstHeading;
    std::unordered_map<const CWindowListItem*, long> m_places;  // only where there are headings
};
