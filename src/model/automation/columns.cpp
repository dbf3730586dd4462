/*
 * Gives hosts the list's columns as objects, and adds, removes and clears them. The methods work
 * inside Call, which supplies the columns of the list. An index or a name becomes a number in
 * FindIndex, and ObjectOf turns that into an object, which it remembers in m_objects to hand out
 * again. The two lookups by sorting share FindSorted and differ only in the keys that they pick.
 */
#include "model/automation/columns.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "platform/com/enumerator.h"
#include "platform/com/variant_text.h"
#include "platform/refresh.h"
#include "platform/text_case.h"

namespace COM {

// FindIndex and SortKeys use the list without testing for it, so they belong inside a body that
// runs here.
template <class Body>
HRESULT CColumns::Call(Body body) {
    return m_link->Call([&](IListView& list) { return Guarded([&] { return body(list.Model().columns); }); });
}

ComPtr<IColumn> CColumns::ObjectOf(long index) {
    auto column = m_link->List() ? m_link->List()->Model().columns.Share(index) : nullptr;
    if (!column) return {};
    const auto known = std::find_if(m_objects.begin(), m_objects.end(),
                                    [&](const auto& object) { return &object->Column() == column.get(); });
    if (known != m_objects.end()) return *known;
    // Those of removed columns go, but last: what such a column holds may call the control as it ends.
    const std::vector<ComPtr<CColumn>> before = std::exchange(m_objects, {});
    // A removed column belongs to no columns any more, which marks its object as one to let go.
    const auto isInList = [](const auto& object) { return object->Column().GetColumns(); };
    std::ranges::copy_if(before, std::back_inserter(m_objects), isInList);
    // The object joins m_objects before the old ones are released at the end of the method, so a
    // call that comes in then finds the collection complete.
    return m_objects.emplace_back(MakeObject<CColumn>(std::move(column), m_link));
}

long CColumns::FindIndex(const VARIANT& given) const {
    const CHostValue name(given);
    const CWindowListColumns& columns = m_link->List()->Model().columns;
    for (long i = 0; name->vt == VT_BSTR && i < columns.GetCount(); i++) {
        const CWindowListColumnInfo& column = *columns.GetColumn(i);
        const std::wstring_view text = ViewOf(name->bstrVal);
        // An empty text can match an empty caption but not an empty key; otherwise it would name
        // the first column without a key. With several matches, the lowest index wins.
        if (EqualsIgnoringCase(column.caption, text) || (!text.empty() && column.key == text)) return i;
    }
    return VariantToLong(name, name->vt == VT_EMPTY ? 0 : -1);  // a script's variable that was never set counts as 0
}

template <class List>
HRESULT CColumns::FindSorted(const VARIANT& position, IColumn** column, List list) {
    if (!column) return E_POINTER;
    *column = nullptr;
    return Call([&](CWindowListColumns&) {
        const std::vector<SortKey> keys = list(SortKeys());
        const size_t index = VariantToLong(CHostValue(position));  // one below 0 is beyond the end
        // A position beyond the keys isn't an error: the call succeeds and the column stays null.
        if (index < keys.size()) *column = ObjectOf(keys[index].column).Detach();
    });
}

HRESULT CColumns::get_Count(long* count) {
    if (!count) return E_POINTER;
    return Call([&](CWindowListColumns& columns) { *count = columns.GetCount(); });
}

HRESULT CColumns::get_Item(VARIANT index, IColumn** column) {
    if (!column) return E_POINTER;
    *column = nullptr;
    return Call([&](CWindowListColumns&) { *column = ObjectOf(FindIndex(index)).Detach(); });
}

HRESULT CColumns::get__NewEnum(IUnknown** enumerator) {
    if (!enumerator) return E_POINTER;
    return Call([&](CWindowListColumns& columns) {
        std::vector<CVariant> objects;
        // The enumerator gets the columns of this moment, so one added during a host's loop
        // doesn't turn up in it.
        for (long i = 0; i < columns.GetCount(); i++) objects.emplace_back(ObjectOf(i).Get());
        *enumerator = EnumerateVariants(std::move(objects)).Detach();
    });
}

HRESULT CColumns::Add(BSTR caption, VARIANT* object) {
    if (!object) return E_POINTER;
    return Call([&](CWindowListColumns& columns) {
        const CRefreshScope refresh(m_link->List()->RefreshLock(), Refresh::Layout);
        const auto column = columns.NewColumn(ViewOf(caption));
        Answer(object, CVariant(ObjectOf(column->GetIndex()).Get()));
    });
}

HRESULT CColumns::Remove(VARIANT index) {
    return Call([&](CWindowListColumns& columns) {
        // Holds the column while it is taken out of the list. An index that names none is ignored
        // without a refresh.
        const auto column = columns.Share(FindIndex(index));
        if (!column) return;
        const CRefreshScope refresh(m_link->List()->RefreshLock(), Refresh::Layout);
        columns.RemoveColumn(*column);
    });
}

HRESULT CColumns::Clear() {
    return Call([&](CWindowListColumns&) {
        // Comes first, while the columns and rows that the record belongs to are still there. The
        // call below then clears the whole model, not just the columns.
        m_link->List()->FinishRecord();
        const CRefreshScope refresh(m_link->List()->RefreshLock(), Refresh::Layout);
        m_link->List()->Model().Clear();
    });
}

HRESULT CColumns::get_ItemBySortPosition(VARIANT position, IColumn** column) {
    return FindSorted(position, column, [](const CSortKeys& keys) { return keys.GetOrder(); });
}

HRESULT CColumns::get_SortBarColumn(VARIANT position, IColumn** column) {
    return FindSorted(position, column, [](const CSortKeys& keys) { return keys.Keys(); });
}

HRESULT CColumns::get_SortBarColumnsCount(long* count) {
    if (!count) return E_POINTER;
    return Call([&](CWindowListColumns&) { *count = static_cast<long>(SortKeys().Keys().size()); });
}

}  // namespace COM
