// The columns of the list as hosts know them: `Columns` of the control.
#pragma once

#include <memory>
#include <vector>

#include "model/automation/column.h"

namespace COM {

class CColumns final : public CAutomationObject<IColumns> {
public:
    explicit CColumns(std::shared_ptr<CListLink> link = std::make_shared<CListLink>()) : m_link(std::move(link)) {}

    STDMETHODIMP get_Count(long* count) override;
    STDMETHODIMP get_Item(VARIANT index, IColumn** column) override;
    STDMETHODIMP get__NewEnum(IUnknown** columns) override;
    STDMETHODIMP Add(BSTR caption, VARIANT* column) override;
    STDMETHODIMP Remove(VARIANT index) override;
    STDMETHODIMP Clear() override;

    // Those that the list is sorted by, and among them those in the sort bar.
    STDMETHODIMP get_ItemBySortPosition(VARIANT position, IColumn** column) override;
    STDMETHODIMP get_SortBarColumnsCount(long* count) override;
    STDMETHODIMP get_SortBarColumn(VARIANT position, IColumn** column) override;

    // The same object for the same column, as long as that is in the list. Null for an index out of range.
    ComPtr<IColumn> ObjectOf(long index);

private:
    template <class Body>
    HRESULT Call(Body body);
    const CSortKeys& SortKeys() const { return m_link->List()->Model().items.SortKeys(); }
    template <class List>
    HRESULT FindSorted(const VARIANT& position, IColumn** column, List list);
    // A text names a column by its caption in any case, or by its key; a number that names none comes back as it is.
    long FindIndex(const VARIANT& index) const;

    std::shared_ptr<CListLink> m_link;
    std::vector<ComPtr<CColumn>> m_objects;  // those that a host has asked for
};

}  // namespace COM
