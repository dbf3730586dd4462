#include "exchange/dragging/rows_as_text.h"

#include <algorithm>

#include "cells/format_levels/format_levels.h"
#include "listwindow/header/header_levels.h"
#include "listwindow/header/hidden_columns.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/window_look.h"
#include "model/editor/password.h"
#include "model/list_model.h"

namespace {

std::wstring InOneField(std::wstring text) {
    std::replace_if(
        text.begin(), text.end(), [](wchar_t c) { return c == L'\t' || c == L'\r' || c == L'\n'; }, L' ');
    return text;
}

// The one whose header stands over the column on that level, counted from the lowest; -1 for none.
long ColumnAbove(const CHeaderLevels& levels, long column, long level) {
    const long above = level - levels.RaiseOf(column);
    if (above <= 0) return above ? -1 : column;
    const std::vector<long> parents = levels.Families().ParentsOf(column);
    return above <= std::ssize(parents) ? parents[above - 1] : -1;
}

// Those whose texts the user sees: where a column's cells show others as their parts, these.
std::vector<std::shared_ptr<CWindowListColumnInfo>> ColumnsToCopy(CWindowList& list) {
    const CWindowListColumns& all = list.Model().columns;
    std::vector<std::shared_ptr<CWindowListColumnInfo>> columns;
    for (const auto* column = all.NextVisible(nullptr); column; column = all.NextVisible(column)) {
        const auto parts = list.Look().FormatLevels().Parse(column->defaults.GetText(ovCellFormatLevel));
        for (const long index : parts ? FieldsOf(*parts) : std::vector{column->GetIndex()}) {
            if (all.IsValidIndex(index)) columns.push_back(all.Share(index));
        }
    }
    return columns;
}

}  // namespace

// Reading cells may fire events, whose handlers may remove rows and columns.
std::wstring RowsAsText(CListWithChart& view, const std::vector<HITEM>& rows) {
    CListModel& model = view.List().Model();
    const std::vector<std::shared_ptr<CWindowListColumnInfo>> columns = ColumnsToCopy(view.List());
    std::wstring text;
    const auto addLine = [&](const auto& fieldOf) {
        for (const auto& column : columns) {
            if (&column != &columns.front()) text += L'\t';
            text += InOneField(fieldOf(*column));
        }
        text += L'\n';
    };
    const RECT header = view.List().Layout().Areas().header;
    if (!IsRectEmpty(&header)) {
        // Those that others have opened into stand below them, each on its level.
        const ListSettings& settings = view.List().Look().settings;
        const CHeaderLevels levels(model.columns, view.List().Look().FormatLevels(), settings.rightToLeft);
        const bool hasFamilies = !levels.Families().IsEmpty();
        for (long level = hasFamilies ? levels.Count() - 1 : 0; level >= 0; level--) {
            long before = -1;
            addLine([&](const CWindowListColumnInfo& column) {
                if (!hasFamilies) return PlainCaption(column);
                const long there = ColumnAbove(levels, column.GetIndex(), level);
                const bool isNew = there >= 0 && std::exchange(before, there) != there;
                return isNew ? PlainCaption(*model.columns.GetColumn(there)) : std::wstring();
            });
        }
    }
    for (const HITEM row : rows) {
        if (!model.items.FindItem(row)) continue;
        addLine([&](const CWindowListColumnInfo& column) {
            const CWindowListItem* item = model.items.FindItem(row);
            CWindowListCell* cell = item ? item->GetCell(column.GetIndex()) : nullptr;
            return cell ? GetSeenText(*cell) : std::wstring();
        });
    }
    return text;
}
