// What the members of Items share: how hosts name items, columns and cells, and what a member answers when there is
// none. One interface has them all; each topic beside this file adds its own, and bars/automation/items.h lists the
// topics.
#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

#include "model/automation/list_link.h"
#include "model/list_model.h"
#include "model/list_owner.h"
#include "platform/com/automation_object.h"
#include "platform/com/host_value.h"
#include "platform/com/property.h"
#include "platform/refresh.h"

namespace COM {

class CItemsBase : public CAutomationObject<IItems>, protected CMembers {
public:
    explicit CItemsBase(std::shared_ptr<CListLink> link = std::make_shared<CListLink>()) : m_link(std::move(link)) {}

protected:
    // Bodies may ask for the list and its parts. Any failure is E_HANDLE.
    HRESULT Run(const std::function<HRESULT()>& body) override;
    IListView& List() const { return *m_link->List(); }
    const std::shared_ptr<CListLink>& Link() const { return m_link; }
    CWindowListItems& Items() const { return List().Model().items; }
    CWindowListColumns& Columns() const { return List().Model().columns; }

    CWindowListItem* FindItem(HITEM item) const;  // 0 stands for the default item
    CWindowListItem* FindItem(const VARIANT& item) const;

    struct ColumnName {
        long index;      // -1 for a caption or a key that no column has
        bool isNoIndex;  // the number lies beyond the columns: it may be a cell's
    };
    ColumnName FindColumn(const VARIANT& column) const;  // a missing one is the first
    CWindowListCell* FindCell(const VARIANT& item, const VARIANT& column) const;

    // Members about one item. `read` and `change` get the item; a member of its class does as well. Its row alone is
    // painted, unless others move by the change.
    template <class Out, class Reading>
    HRESULT ReadItem(HITEM item, Out* out, Reading read);
    template <class Changing>
    HRESULT ChangeItem(HITEM item, Changing change, Refresh kind = Refresh::Paint);
    template <class Changing>  // all when there is no default item either
    HRESULT ChangeItemOrAll(HITEM item, Changing change, Refresh kind = Refresh::Paint);

    // Members about one cell; without one they do nothing.
    template <class Out, class Reading>
    HRESULT ReadCell(const VARIANT& item, const VARIANT& column, Out* out, Reading read);
    template <class Changing>
    HRESULT ChangeCell(const VARIANT& item, const VARIANT& column, Changing change);

    // Changes the value as if the user had edited the cell.
    void EditValue(CWindowListCell& cell, const VARIANT& value) { Items().GetOwner().EditValue(cell, value); }

    void RefreshItem(CWindowListItem& item);  // if a handler hasn't removed it meanwhile

    // The item's own, else the list's.
    OLE_COLOR GetBackColour(const CWindowListItem& item) const;
    OLE_COLOR GetForeColour(const CWindowListItem& item) const;

    static HITEM HandleOf(const CWindowListItem* item) { return item ? item->GetHandle() : 0; }

    HITEM m_defaultItem = 0;

private:
    std::shared_ptr<CListLink> m_link;
};

template <class Out, class Reading>
HRESULT CItemsBase::ReadItem(HITEM item, Out* out, Reading read) {
    if (!out) return E_POINTER;
    return Call([&] {
        CWindowListItem* found = FindItem(item);
        if (!found) return E_POINTER;
        Answer(out, std::invoke(read, *found));
        return S_OK;
    });
}

template <class Changing>
HRESULT CItemsBase::ChangeItem(HITEM item, Changing change, Refresh kind) {
    return Call([&] {
        CWindowListItem* found = FindItem(item);
        if (!found) return E_HANDLE;
        change(*found);
        kind >= Refresh::Rows ? Items().GetOwner().RefreshAll(kind) : RefreshItem(*found);
        return S_OK;
    });
}

template <class Changing>
HRESULT CItemsBase::ChangeItemOrAll(HITEM item, Changing change, Refresh kind) {
    if (item || m_defaultItem) return ChangeItem(item, change, kind);
    return Call([&] {
        const CRefreshScope refresh(List().RefreshLock(), kind);
        for (CWindowListItem* each : Items().Storage().Elements()) {
            if (each->GetHandle()) change(*each);  // handlers of events may remove items
        }
    });
}

template <class Out, class Reading>
HRESULT CItemsBase::ReadCell(const VARIANT& item, const VARIANT& column, Out* out, Reading read) {
    if (!out) return E_POINTER;
    return Call([&] {
        if (CWindowListCell* cell = FindCell(item, column)) Answer(out, std::invoke(read, *cell));
    });
}

template <class Changing>
HRESULT CItemsBase::ChangeCell(const VARIANT& item, const VARIANT& column, Changing change) {
    return Call([&] {
        CWindowListCell* cell = FindCell(item, column);
        if (!cell) return;
        change(*cell);
        RefreshItem(cell->GetItem());
    });
}

}  // namespace COM
