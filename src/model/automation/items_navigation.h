// Ways through the tree of items, and what changes its shape: expanding, moving, sorting.
#pragma once

#include "model/automation/items_base.h"

namespace COM {

class CItemsNavigation : public virtual CItemsBase {
public:
    STDMETHODIMP get_RootCount(long* count) override;
    STDMETHODIMP get_RootItem(long position, HITEM* item) override;
    STDMETHODIMP get_ChildCount(HITEM item, long* count) override;
    STDMETHODIMP get_ItemChild(HITEM item, HITEM* child) override;
    STDMETHODIMP get_ItemParent(HITEM item, HITEM* parent) override;
    STDMETHODIMP get_NextSiblingItem(HITEM item, HITEM* next) override;
    STDMETHODIMP get_PrevSiblingItem(HITEM item, HITEM* previous) override;

    // In display order: what lies in collapsed items is passed over.
    STDMETHODIMP get_NextVisibleItem(HITEM item, HITEM* next) override;
    STDMETHODIMP get_PrevVisibleItem(HITEM item, HITEM* previous) override;

    // What the window shows now.
    STDMETHODIMP get_FirstVisibleItem(HITEM* item) override;
    STDMETHODIMP get_LastVisibleItem(VARIANT partially, HITEM* item) override;
    STDMETHODIMP get_VisibleCount(long* count) override;
    STDMETHODIMP get_VisibleItemCount(long* count) override;
    STDMETHODIMP get_IsItemVisible(HITEM item, VARIANT_BOOL* isVisible) override;
    STDMETHODIMP EnsureVisibleItem(HITEM item) override;

    STDMETHODIMP get_ExpandItem(HITEM item, VARIANT_BOOL* isExpanded) override;
    STDMETHODIMP put_ExpandItem(HITEM item, VARIANT_BOOL expand) override;
    STDMETHODIMP get_ItemHasChildren(HITEM item, VARIANT_BOOL* hasChildren) override;
    STDMETHODIMP put_ItemHasChildren(HITEM item, VARIANT_BOOL hasChildren) override;

    STDMETHODIMP SortChildren(HITEM item, VARIANT column, VARIANT_BOOL ascending) override;
    STDMETHODIMP get_GroupItem(HITEM item, long* column) override;
    STDMETHODIMP SetParent(HITEM item, HITEM newParent) override;
    STDMETHODIMP get_AcceptSetParent(HITEM item, HITEM newParent, VARIANT_BOOL* accepts) override;
};

}  // namespace COM
