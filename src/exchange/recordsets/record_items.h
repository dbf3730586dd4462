// Which item of the list stands for which record, by the bookmarks of the records.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "model/handle_table.h"
#include "platform/com/variant.h"

// Some libraries mark records by numbers, others by bytes.
std::wstring KeyOfBookmark(const CVariant& bookmark);

class CRecordItems {
public:
    void Add(HITEM item, const CVariant& bookmark);
    void Remove(HITEM item);
    void Clear();

    CVariant* FindBookmark(HITEM item);        // null for an item that belongs to no record
    HITEM FindItem(const CVariant& bookmark);  // 0 for a record that isn't shown

private:
    struct Entry {
        HITEM item;
        CVariant bookmark;
    };

    std::vector<Entry> m_bookmarks;                   // by the numbers of their items; empty for those that have gone
    std::unordered_map<std::wstring, HITEM> m_items;  // by bookmarks; made when a record is first looked for
};
