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
    ULONG count = 0;
    for (const auto* item = next(root); item; item = next(*item)) count++;
    if (count == 0) return {};

    CArrayWriter array = columns == 1 ? CArrayWriter({count}) : CArrayWriter({columns, count});
    for (const auto* item = next(root); item; item = next(*item)) {
        for (ULONG column = 0; column < columns; column++) array.Add(item->GetCell(column)->GetValue());
    }
    return std::move(array).Finish();
}

CVariant TreeOf(const CWindowListItem& parent, int depth = 0) {
    if (depth == MaxArrayDepth) throw ComError(DISP_E_EXCEPTION, L"The items are nested too deep for an array.");
    ULONG count = 0;
    for (const CWindowListItem* child : parent.Children()) count += child->Children().IsEmpty() ? 1 : 2;
    if (count == 0) return {};

    CArrayWriter array({count});
    for (const CWindowListItem* child : parent.Children()) {
        array.Add(child->GetCell(0)->GetValue());
        if (!child->Children().IsEmpty()) array.Add(TreeOf(*child, depth + 1));
    }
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
