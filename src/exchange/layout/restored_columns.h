// Which columns of a list are meant by the columns of a stored state: those with the same keys, else the same indexes.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "exchange/layout/view_state.h"

class CColumnFilter;
class CWindowListColumnInfo;
class CWindowListColumns;
class CWindowListItems;

class CRestoredColumns {
public:
    CRestoredColumns(CWindowListColumns& columns, const ViewState& state);

    // With their order, but without the rows that their filters let through. The word stands between two dates there.
    void Restore(std::wstring_view dateSeparator);
    // Where they name dates and numbers as another country does.
    void RewordFilters(CWindowListItems& items) const;
    // Once the list is grouped: that hides columns, too, and shows them again when it is over.
    void RestoreHidden();
    // Once the list is as wide as it stays: columns that share its width would be sized anew.
    void RestoreWidths();
    // -1 for one that isn't there any more.
    long Find(long stored) const;

private:
    struct Target {
        std::shared_ptr<CWindowListColumnInfo> column;
        ColumnState state;
    };
    void MatchKeys();
    void RestoreOne(CWindowListColumnInfo& column, const ColumnState& state);
    static void RestoreFilter(CColumnFilter& filter, const ColumnState& state);
    void RestoreOrder();
    std::wstring Renumber(const std::wstring& formatLevel) const;

    CWindowListColumns& m_columns;
    const bool m_isOld;                // it may call columns hidden that its groups hid
    std::map<long, Target> m_targets;  // by the index in the state; none: nothing is said of the columns
};
