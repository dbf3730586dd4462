// The filter of the list: which items pass the filters of the columns, joined as the host's criteria ask, and have the
// words that the user types.
#pragma once

#include <memory>
#include <vector>

#include "expression/general_expression.h"
#include "model/filter_captions.h"
#include "model/observers.h"
#include "model/prompt_filter.h"
#include "platform/country_watch.h"
#include "typelib/ovtrovel.h"

class CWindowListColumnInfo;
class CWindowListColumns;
class CWindowListItem;
class CWindowListItems;

class CListFilter final : private IColumnObserver {
public:
    CListFilter(CWindowListColumns& columns, CWindowListItems& items);
    ~CListFilter();

    // "%0 or not %2": what the filters of these columns say. Those that it doesn't name must all pass.
    EXPR::CGeneralExpression criteria{{}, EXPR::CriteriaLanguage};
    FilterIncludeEnum include = ovItemsWithoutChilds;

    CPromptFilter prompt;
    bool isPromptShown = false;  // hidden, it filters no list by itself
    CFilterCaptions captions;

    bool IsOn() const { return !m_filtered.empty() || (isPromptShown && prompt.HasWords()); }
    bool IsShown() const { return !m_filtered.empty() || isPromptShown; }  // the list has a filter bar
    std::wstring Describe() const;                                         // empty when no column is filtered

    void FollowCountry();  // dates and numbers stay the same where it words them anew
    void TakeFilters();    // those that the columns have now stay in force until the next time
    void ClearFilters();   // of all columns
    void Forget();         // without filters until they are taken again
    void ChooseItems();    // again, after items have come or changed

private:
    void ColumnAdded() override {}
    void ColumnRemoved(long) override {}
    void ColumnsRenumbered(long removed) override { prompt.ColumnRemoved(removed); }
    void AfterColumnRemoved() override;  // items that its filter has hidden come back
    void ShowMatches();

    CWindowListColumns& m_columns;
    CWindowListItems& m_items;
    std::vector<std::shared_ptr<CWindowListColumnInfo>> m_filtered;
    CCountryWatch m_country;
};
