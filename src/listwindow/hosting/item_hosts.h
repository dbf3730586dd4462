// The controls that items host: each has a window over its row.
#pragma once

#include <string>
#include <vector>

#include "model/handle_table.h"

class CWindowList;
class CWindowListItem;

class CItemHosts {
public:
    explicit CItemHosts(CWindowList& list) : m_list(list) {}

    void Load(CWindowListItem& item, const std::wstring& license);  // makes the control that the item names
    void Place();                                                   // rows or columns moved

private:
    CWindowList& m_list;
    std::vector<HITEM> m_items;
};
