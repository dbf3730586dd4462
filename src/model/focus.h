// The item and the column that have the focus: the cell that keys act on.
#pragma once

#include "model/observers.h"
#include "platform/changes.h"

class CWindowListItems;

class CListFocus final : private IItemObserver, private IColumnObserver {
public:
    explicit CListFocus(CWindowListItems& items);
    ~CListFocus();

    // The first item of the list while none has the focus; null for an empty list.
    CWindowListItem* GetItem() const;
    bool HasItem() const { return m_item; }
    bool IsOn(const CWindowListItem& item) const { return &item == m_item; }
    void SetItem(CWindowListItem* item);  // tells the owner when it is another one

    long GetColumn() const { return m_column; }
    void SetColumn(long column);

    CChanges& Changes() { return m_changes; }

private:
    // The focus moves to the next row, else to the one before. Hosts aren't told.
    void ForgetItem(CWindowListItem& item) override;
    void ForgetAllItems() override { m_item = nullptr; }
    void ColumnAdded() override {}
    void ColumnRemoved(long index) override;
    void AfterColumnRemoved() override;

    CWindowListItems& m_items;
    CWindowListItem* m_item = nullptr;
    long m_column = 0;
    bool m_columnWasRemoved = false;
    CChanges m_changes;
};

// Several changes of item and column as one.
struct CFocusChanged : CChange {
    explicit CFocusChanged(CListFocus& focus) : CChange(focus.Changes()) {}
};
