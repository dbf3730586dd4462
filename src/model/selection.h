// Which items of a list are selected, in the order in which they were.
#pragma once

#include "model/item.h"
#include "model/observers.h"
#include "platform/changes.h"

// Every call tells the owner once when it changed something: at its end, so that a handler may do anything.
class CWindowListSelection final : private IItemObserver {
public:
    explicit CWindowListSelection(CWindowListItems& items);
    ~CWindowListSelection();

    long GetCount() const { return m_selected.Count(); }
    CWindowListItem* At(long index) const { return m_selected.At(index); }  // null for an index out of range
    bool IsSelected(const CWindowListItem& item) const { return m_selected.Contains(item); }
    const CItemList& Items() const { return m_selected; }

    // At most one item is selected. Switched on, the one selected first stays.
    bool GetSingleSel() const { return m_isSingle; }
    void SetSingleSel(bool isSingle);

    // These move the focus too. What may not be selected stays as it is.
    void Select(CWindowListItem& item);
    void Unselect(CWindowListItem& item);
    void SelectRange(CWindowListItem& first, CWindowListItem& last);  // the rows that are seen between them included
    // From what was selected first, or from the focus where that isn't seen. The range becomes all that is selected.
    void SelectFromAnchor(CWindowListItem& last);

    // These do nothing where only one item can be selected. Items inside of collapsed ones aren't selected.
    void SelectAll();
    void UnselectAll();

    void Clear();

    // Though nothing has changed: hosts fill the form of a row anew that way. Not while they hear of the selection.
    void TellAgain();

    CWindowListItems& GetItems() const { return m_items; }
    CChanges& Changes() { return m_changes; }

private:
    void ForgetItem(CWindowListItem& item) override;
    void ForgetAllItems() override;

    void Add(CWindowListItem& item);
    void Remove(CWindowListItem& item);

    CWindowListItems& m_items;
    CItemList m_selected{&CWindowListItem::m_selectionPlace};
    bool m_isSingle = true;
    bool m_isTelling = false;
    CChanges m_changes;
};

// Several calls as one change.
class CSelectionChange : public CChange {
public:
    explicit CSelectionChange(CWindowListSelection& selection);

private:
    CChange m_refresh;  // ends before the event
};
