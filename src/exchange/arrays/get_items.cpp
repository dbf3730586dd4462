#include "exchange/arrays/get_items.h"

#include <vector>

#include "exchange/arrays/array_depth.h"
#include "model/columns.h"
#include "model/items.h"
#include "platform/com/error.h"
#include "platform/com/safe_array.h"

namespace {

// Fills a new array from its first element to its last.
class CArrayWriter {
public:
    explicit CArrayWriter(std::initializer_list<ULONG> sizes)
        : m_array(MakeArray(VT_VARIANT, sizes)), m_data(ArrayOf(m_array)), m_next(m_data.As<VARIANT>()) {}

    void Add(CVariant value) { *m_next++ = value.Detach(); }
    CVariant Finish() && { return std::move(m_array); }

private:
    CVariant m_array;
    CArrayData m_data;
    VARIANT* m_next;
};

// Computing it may fire events, whose handlers may remove items and columns.
CVariant ValueOf(const CWindowListItem& item, long column) {
    CWindowListCell* cell = item.GetCell(column);
    return cell ? GetCurrentValue(*cell) : CVariant();
}

CVariant HandlesOf(const CWindowListItem& root) {
    std::vector<HITEM> shown;
    for (const auto* item = GetNextVisible(root); item; item = GetNextVisible(*item)) {
        shown.push_back(item->GetHandle());
    }
    CArrayWriter array({static_cast<ULONG>(shown.size())});
    for (HITEM item : shown) array.Add(CVariant(item));
    return std::move(array).Finish();
}

CVariant ValuesOf(const CWindowListItem& root, ULONG columns) {
    const auto next = [&](const CWindowListItem& item) { return GetNextInTree(item, root, ChildList::Shown); };
    std::vector<const CWindowListItem*> items;
    for (const auto* item = next(root); item; item = next(*item)) items.push_back(item);
    const ULONG count = static_cast<ULONG>(items.size());
    if (count == 0) return {};

    CArrayWriter array = columns == 1 ? CArrayWriter({count}) : CArrayWriter({columns, count});
    for (const CWindowListItem* item : items) {
        const CRowReading row(item->GetItems().captions);
        for (ULONG column = 0; column < columns; column++) array.Add(ValueOf(*item, column));
    }
    return std::move(array).Finish();
}

CVariant TreeOf(const CWindowListItem& parent, int depth = 0) {
    if (depth == MaxArrayDepth) throw ComError(DISP_E_EXCEPTION, L"The items are nested too deep for an array.");
    std::vector<CVariant> values;
    for (const CWindowListItem* child : parent.Children().Elements()) {
        values.push_back(ValueOf(*child, 0));
        if (!child->Children().IsEmpty()) values.push_back(TreeOf(*child, depth + 1));
    }
    if (values.empty()) return {};

    CArrayWriter array({static_cast<ULONG>(values.size())});
    for (CVariant& value : values) array.Add(std::move(value));
    return std::move(array).Finish();
}

}  // namespace

CVariant GetItems(CWindowListItems& items, long layout) {
    const ULONG columns = items.GetColumns().GetCount();
    if (columns == 0) return {};
    if (layout == ArrayOfHandles) return HandlesOf(items.Root());
    if (columns == 1 && layout != ArrayOfValues) return TreeOf(items.Root());
    return ValuesOf(items.Root(), columns);
}
