/*
 * An item keeps its children in one list of all and, while a filter hides some, in a second list
 * of those shown. Changes to children go to both lists, and the tree numbers and checked cells are
 * told. Family and row settings are made when first needed; until then, readers get shared empty
 * ones.
 */
#include "model/item.h"

#include <algorithm>
#include <iterator>

#include "model/items.h"

CWindowListItem::CWindowListItem(CWindowListItems& items, long cellCount, long height)
    : height(height), m_items(items), m_cells(*this, cellCount) {}

CWindowListItem::~CWindowListItem() = default;

bool CWindowListItem::IsDescendantOf(const CWindowListItem& item) const {
    for (const CWindowListItem* above = m_parent; above; above = above->m_parent) {
        if (above == &item) return true;
    }
    return false;
}

bool CWindowListItem::IsSelectable() const {
    return selectable && m_handle && !m_items.Locked().IsLocked(*this) && !m_items.Filter().Hides(*this);
}

const CItemList& CWindowListItem::AllChildren() const {
    static const CItemList none{&CWindowListItem::m_childPlace};
    return m_family ? m_family->all : none;
}

const CItemList& CWindowListItem::Children() const {
    return m_family && m_family->shown ? *m_family->shown : AllChildren();
}

void CWindowListItem::AddChild(CWindowListItem& child) {
    m_items.TreeNumbers().Forget();
    if (!m_family) m_family = std::make_unique<Family>();
    m_family->all.Append(child);
    // A child that comes while a filter is on is shown without being tested.
    if (m_family->shown) m_family->shown->Append(child);
    child.m_parent = this;
    m_items.CheckedCells().ChildAdded(*this, child);
}

void CWindowListItem::RemoveChild(CWindowListItem& child) {
    m_items.TreeNumbers().Forget();
    m_family->all.Remove(child);
    if (m_family->shown) m_family->shown->Remove(child);
    child.m_parent = nullptr;
    m_items.CheckedCells().ChildRemoved(*this, child);
}

void CWindowListItem::Family::SetOrder(const std::vector<CWindowListItem*>& order) {
    if (shown) {
        std::vector<CWindowListItem*> stillShown;
        // Picked before Assign rewrites the list that Contains asks.
        const auto isShown = [this](CWindowListItem* child) { return shown->Contains(*child); };
        std::copy_if(order.begin(), order.end(), std::back_inserter(stillShown), isShown);
        shown->Assign(stillShown);
    }
    all.Assign(order);
}

// A place among the shown ones is in front of the same row among all of them.
void CWindowListItem::MoveChild(CWindowListItem& child, long position) {
    auto& [all, shown] = *m_family;
    if (!shown) return all.Move(child, position);
    const bool isShown = shown->Contains(child);
    if (isShown) shown->Move(child, position);
    // With A, B, C, D, where B is hidden, moving D to place 1 makes the shown ones A, D, C. The
    // next shown row is C, so D goes in front of C among all: A, B, D, C.
    const CWindowListItem* next = isShown ? shown->Next(child) : shown->At(position);
    all.Remove(child);
    // At the end, the child doesn't shift the index of the row that it goes in front of. Without
    // such a row it stays there.
    all.Append(child);
    if (next) all.Move(child, all.IndexOf(*next));
}

void CWindowListItem::SetData(CVariant data) {
    // The index is told on both sides of the swap, as it needs the old data to be still in place
    // here and the new data below.
    m_items.DataIndex().DataChanging(*this);
    std::swap(m_data, data);
    m_items.DataIndex().DataChanged(*this);
    // The old data ends last: an object of the host's may call the list as it does.
}

const CWindowListRowInfo& CWindowListItem::Row() const {
    static const CWindowListRowInfo untouched;
    // A reference to these shared defaults doesn't follow a later EditRow, which makes a row of
    // the item's own.
    return m_row ? *m_row : untouched;
}

CWindowListRowInfo& CWindowListItem::EditRow() {
    if (!m_row) m_row = std::make_unique<CWindowListRowInfo>();
    return *m_row;
}
