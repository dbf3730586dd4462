// One row of the tree: its cells, its children and its settings.
#pragma once

#include <memory>
#include <vector>

#include "model/handle_table.h"
#include "model/item_cells.h"
#include "model/ordered_list.h"
#include "model/row_info.h"

class CWindowListItem;
class CWindowListItems;

using CItemList = COrderedList<CWindowListItem>;

struct BarValue;

// What a higher folder keeps for an item: its bars. It ends with the item.
struct IItemExtension {
    virtual ~IItemExtension() = default;

    // For cells that show a property of a bar. Without that bar there is nothing to read or write.
    virtual CVariant GetProperty(const BarValue& value) = 0;
    virtual void SetProperty(const BarValue& value, const VARIANT& to) = 0;
};

class CWindowListItem {
public:
    // CWindowListItems makes and destroys items.
    CWindowListItem(CWindowListItems& items, long cellCount, long height);
    ~CWindowListItem();
    CWindowListItem(const CWindowListItem&) = delete;
    CWindowListItem& operator=(const CWindowListItem&) = delete;

    HITEM GetHandle() const { return m_handle; }  // 0 for the hidden roots and once it is removed
    CWindowListItems& GetItems() const { return m_items; }

    CWindowListCell* GetCell(long column) const { return m_cells.At(column); }  // null when there is none
    const CItemCells& Cells() const { return m_cells; }

    // The item whose lists hold this one: a hidden root for items at the top of the tree. Null for the hidden roots.
    CWindowListItem* GetParent() const { return m_parent; }
    bool IsDescendantOf(const CWindowListItem& item) const;

    // The children in display order: those that passed the last filter, and every one.
    const CItemList& Children() const;
    const CItemList& AllChildren() const;
    // Filters choose which children are shown; the order of rows must be told.
    template <class Test>
    void ShowChildren(Test isShown);
    void ShowAllChildren() {
        if (m_family) m_family->shown.reset();
    }

    bool IsExpanded() const { return m_expanded; }

    const CVariant& GetData() const { return m_data; }
    void SetData(CVariant data);

    const CWindowListRowInfo& Row() const;
    CWindowListRowInfo& EditRow();

    bool IsHeading() const { return m_isHeading; }  // of a group: the host didn't add it, and it goes with the grouping
    bool IsDivider() const { return Row().divider >= 0; }
    bool IsSelectable() const;  // neither forbidden, locked, hidden by the filter nor removed

    std::unique_ptr<IItemExtension> extension;  // most items have none

    long height;
    bool enabled = true;
    bool selectable = true;
    bool sortable = true;
    bool hasChildren = false;  // shows an expand button before there are any

private:
    friend class CGroupView;
    friend class CItemFilter;
    friend class CLockedItems;
    friend class CRowOrder;
    friend class CWindowListItems;
    friend class CWindowListSelection;

    struct Family {
        CItemList all{&CWindowListItem::m_childPlace};
        std::unique_ptr<CItemList> shown;  // only while a filter hides some

        void SetOrder(const std::vector<CWindowListItem*>& order);
    };
    void AddChild(CWindowListItem& child);
    void RemoveChild(CWindowListItem& child);
    void MoveChild(CWindowListItem& child, long position);

    bool m_expanded = false;
    bool m_isHeading = false;
    bool m_matches = false;       // the last filter
    bool m_leadsToMatch = false;  // an item further down does
    HITEM m_handle = 0;
    CWindowListItems& m_items;
    CWindowListItem* m_parent = nullptr;
    std::unique_ptr<Family> m_family;  // none for an item that never had children
    std::unique_ptr<CWindowListRowInfo> m_row;
    CItemCells m_cells;
    CVariant m_data;

    // Where the item stands in the lists that hold it.
    uint32_t m_storagePlace = 0;
    uint32_t m_childPlace = 0;
    uint32_t m_shownChildPlace = 0;
    uint32_t m_rowPlace = 0;
    uint32_t m_selectionPlace = 0;
};

template <class Test>
void CWindowListItem::ShowChildren(Test isShown) {
    if (!m_family) return;
    m_family->shown = std::make_unique<CItemList>(&CWindowListItem::m_shownChildPlace);
    for (CWindowListItem* child : m_family->all) {
        if (isShown(*child)) m_family->shown->Append(*child);
    }
}
