#include "exchange/arrays/put_items.h"

#include <string>

#include "exchange/arrays/array_depth.h"
#include "model/automation/list_view.h"
#include "model/list_model.h"
#include "platform/com/error.h"
#include "platform/com/safe_array.h"
#include "platform/refresh.h"

namespace {

[[noreturn]] void Fail(std::wstring_view text) { throw ComError(DISP_E_EXCEPTION, std::wstring(text)); }

SAFEARRAY* NeedArray(const VARIANT& value) {
    if (SAFEARRAY* array = ArrayOf(value)) return array;
    Fail(L"The PutItems failed. It requires a vector or array of basic types as int, string or VARIANT.");
}

// A host's array as rows of values; it is one only if it fits the list.
class CArrayRows {
public:
    CArrayRows(const VARIANT& value, long columnsOfList)
        : m_array(NeedArray(value)), m_columns(CountColumns(columnsOfList)), m_type(CheckedType()), m_data(m_array) {}

    ULONG Count() const { return m_array->rgsabound[0].cElements; }
    ULONG Columns() const { return m_columns; }
    CVariant At(ULONG row, ULONG column) const { return ReadElement(m_type, Place(row, column)); }

    // The array that stands in place of a row; null for a row of values.
    const VARIANT* Nested(ULONG row) const {
        if (m_type != VT_VARIANT || m_columns == 0) return nullptr;
        const auto* first = static_cast<const VARIANT*>(Place(row, 0));
        return IsArray(*first) ? first : nullptr;
    }

private:
    ULONG CountColumns(long columnsOfList) const {
        const UINT dimensions = SafeArrayGetDim(m_array);
        if (dimensions > 2) {
            Fail(L"The array dimension excedes 2. The array's dimension is " + std::to_wstring(dimensions) + L".");
        }
        const ULONG columns = dimensions == 2 ? m_array->rgsabound[1].cElements : 1;
        if (columns > static_cast<ULONG>(columnsOfList)) {
            Fail(L"The array requires more columns. The control should have at least " + std::to_wstring(columns) +
                 L" columns.");
        }
        return columns;
    }

    VARTYPE CheckedType() const {
        const VARTYPE type = ElementType(m_array);
        if (type == VT_EMPTY) Fail(L"The type of element's array isn't a valid type.");
        if (!IsCellType(type)) {
            Fail(
                L"The type of element's array isn't a valid type. The element's type can be: Variant, String, Integer, "
                L"Long, Double, Float, or Date");
        }
        return type;
    }

    const void* Place(ULONG row, ULONG column) const {
        return m_data.As<BYTE>() + (size_t{row} * m_columns + column) * SafeArrayGetElemsize(m_array);
    }

    SAFEARRAY* m_array;
    ULONG m_columns;
    VARTYPE m_type;
    CArrayData m_data;
};

void CheckRows(const VARIANT& value, long columnsOfList, int depth = 0) {
    if (depth == MaxArrayDepth) Fail(L"The arrays are nested too deep.");
    const CArrayRows rows(value, columnsOfList);
    for (ULONG row = 0; row < rows.Count(); row++) {
        if (const VARIANT* children = rows.Nested(row)) CheckRows(*children, columnsOfList, depth + 1);
    }
}

// Handlers of AddItem may remove items and columns, and change the elements of the array.
void AddRows(CWindowListItems& items, const VARIANT& value, HITEM parent) {
    const CArrayRows rows(value, items.GetColumns().GetCount());
    HITEM last = parent;
    for (ULONG row = 0; row < rows.Count(); row++) {
        if (parent && !items.IsValidItem(parent)) return;
        if (const VARIANT* children = rows.Nested(row)) {
            AddRows(items, *children, last);
            continue;
        }
        items.InsertItem(items.FindItem(parent), {}, [&](CWindowListItem& item) {
            last = item.GetHandle();
            for (ULONG column = 0; column < rows.Columns(); column++) {
                if (CWindowListCell* cell = item.GetCell(column)) cell->PutValue(rows.At(row, column));
            }
        });
    }
}

}  // namespace

void PutItems(IListView& list, const VARIANT& array, HITEM parent) {
    CWindowListItems& items = list.Model().items;
    CheckRows(array, items.GetColumns().GetCount());
    const CRefreshScope refresh(list.RefreshLock(), Refresh::Layout);
    AddRows(items, array, items.IsValidItem(parent) ? parent : 0);
    items.SortKeys().areItemsNew = true;
    if (list.Model().filter.IsOn()) list.Model().filter.ChooseItems();
}
