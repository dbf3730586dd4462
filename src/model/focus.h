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
    void SetItem(CWindowListItem* item);  // as the user or the host wants it; tells the owner when it is another one
    // From one that goes or isn't seen any more: nobody has chosen this one.
    void PassTo(CWindowListItem* item);
    void PassToColumn(long column);

    // What is typed edits and checks the item. It must be seen, must be one that can be selected, and must be meant:
    // not after the focus was passed to it, until somebody chooses a row; nor after a press elsewhere, until the user
    // comes back with a key.
    bool TakesTyping() const;
    bool IsChosen() const { return m_choice == Choice::Made; }  // by the user or the host
    // The user presses that item, before anything comes of it: where he or a program then leads the focus is meant.
    void TurnTo(const CWindowListItem& item) { m_choice = IsOn(item) ? Choice::Made : Choice::Left; }
    void ComeBack();

    long GetColumn() const { return m_column; }
    void SetColumn(long column);

    CChanges& Changes() { return m_changes; }  // of item and column

private:
    void MoveTo(CWindowListItem* item);
    // The focus moves to the next row, else to the one before. Hosts aren't told.
    void ForgetItem(CWindowListItem& item) override;
    void ForgetAllItems() override { m_item = nullptr; }
    void ColumnAdded() override {}
    void ColumnRemoved(long index) override;
    void AfterColumnRemoved() override;

    CWindowListItems& m_items;
    CWindowListItem* m_item = nullptr;
    // Passed: from a row that has gone. Left: the user has pressed elsewhere.
    enum class Choice { None, Passed, Left, Made } m_choice = Choice::None;
    long m_column = 0;
    bool m_columnWasRemoved = false;
    CChanges m_changes;
};
