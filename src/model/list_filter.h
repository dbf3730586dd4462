// The filter of the list: which items pass the filters of the columns, joined as the host's criteria ask.
#pragma once

#include <memory>
#include <vector>

#include "expression/general_expression.h"
#include "typelib/ovtrovel.h"

class CWindowListColumnInfo;
class CWindowListColumns;
class CWindowListItem;
class CWindowListItems;

class CListFilter {
public:
    CListFilter(CWindowListColumns& columns, CWindowListItems& items) : m_columns(columns), m_items(items) {}

    // "%0 or not %2": what the filters of these columns say. Those that it doesn't name must all pass.
    EXPR::CGeneralExpression criteria{{}, EXPR::CriteriaLanguage};
    FilterIncludeEnum include = ovItemsWithoutChilds;

    bool IsOn() const { return !m_filtered.empty(); }

    void TakeFilters();   // those that the columns have now stay in force until the next time
    void ClearFilters();  // of all columns
    void Forget();        // without filters until they are taken again
    void ChooseItems();   // again, after items have come or changed

private:
    void ShowMatches();

    CWindowListColumns& m_columns;
    CWindowListItems& m_items;
    std::vector<std::shared_ptr<CWindowListColumnInfo>> m_filtered;
};
