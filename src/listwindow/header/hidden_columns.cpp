#include "listwindow/header/hidden_columns.h"

#include <algorithm>
#include <utility>

#include "appearance/caption/plain_text.h"
#include "model/columns.h"
#include "model/items.h"
#include "platform/text_case.h"

std::wstring PlainCaption(const CWindowListColumnInfo& column) {
    return column.htmlCaption.empty() ? column.caption : PlainTextOf(column.htmlCaption);
}

std::vector<CWindowListColumnInfo*> HiddenColumns(CWindowListItems& items, SortOrderEnum order,
                                                  std::wstring_view typed) {
    std::vector<std::pair<std::wstring, CWindowListColumnInfo*>> found;
    const CWindowListColumns& columns = items.GetColumns();
    for (long index = 0; index < columns.GetCount(); index++) {
        CWindowListColumnInfo* column = columns.GetColumn(index);
        if (column->visible || !column->allowDragging || items.SortKeys().Find(index)) continue;
        std::wstring caption = PlainCaption(*column);
        if (!EqualsIgnoringCase(std::wstring_view(caption).substr(0, typed.size()), typed)) continue;
        found.push_back({std::move(caption), column});
    }
    const auto captionOf = [](const auto& entry) -> const std::wstring& { return entry.first; };
    if (order == SortAscending) std::ranges::stable_sort(found, std::less(), captionOf);
    if (order == SortDescending) std::ranges::stable_sort(found, std::greater(), captionOf);
    std::vector<CWindowListColumnInfo*> hidden;
    for (const auto& entry : found) hidden.push_back(entry.second);
    return hidden;
}
