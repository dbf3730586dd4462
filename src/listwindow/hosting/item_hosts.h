// The controls that items host: each has a window over its row.
#pragma once

#include <windows.h>

#include <string>
#include <vector>

#include "model/handle_table.h"

class CRowGeometry;
class CWindowList;
class CWindowListItem;
struct ColumnArea;
struct IListLook;

// A key for the control in an item goes to it before it becomes a message; a Tab that it doesn't want leads back to the
// list. True when either has happened.
bool TakeKeyInItem(CWindowList& list, MSG& key);

// On paper, where these rows stand over the columns: each control paints itself.
void PaintHostedControls(HDC dc, const IListLook& look, const CRowGeometry& rows, const ColumnArea& area);

class CItemHosts {
public:
    explicit CItemHosts(CWindowList& list) : m_list(list) {}

    void Load(CWindowListItem& item, const std::wstring& license);  // makes the control that the item names
    void Place();                                                   // rows or columns moved
    static HWND GetHost(const CWindowListItem& item);  // the window around its control; null while there is none

private:
    CWindowList& m_list;
    std::vector<HITEM> m_items;
};
