/*
 * Gathers the distinct texts of a column for its filter list. FindItems picks the items by the low
 * bits of filterList, then the cells of each are read, with their inner cells if asked for. The
 * set decides whether a text is new, while the vector keeps the order of the items until it is
 * sorted.
 */
#include "model/filter_values.h"

#include <algorithm>
#include <string_view>
#include <unordered_set>

#include "model/column.h"
#include "model/column_texts.h"
#include "model/items.h"
#include "platform/deferred_deletion.h"

namespace {

// The headings of groups have no values of their own.
std::vector<CWindowListItem*> FindItems(CWindowListItems& items, long kind) {
    std::vector<CWindowListItem*> found;
    const auto add = [&](CWindowListItem& item) {
        if (!item.IsHeading()) found.push_back(&item);
    };
    const CWindowListItem& root = items.Root();
    switch (kind) {
        case ovNoItems:
            break;
        case ovVisibleItems:
            // The rows end where At gives null.
            for (long row = 0; CWindowListItem* item = items.Rows().At(row); row++) add(*item);
            break;
        case ovRootItems:
            return GetChildrenWithoutHeadings(root);
        default:
            for (auto* at = root.AllChildren().First(); at; at = GetNextInTree(*at, root, ChildList::All)) {
                // Kinds without a case of their own take the whole tree; for ovLeafItems an item
                // with children is passed over.
                if (kind != ovLeafItems || !at->AllChildren().Count()) add(*at);
            }
    }
    return found;
}

// Most texts are there already: looking one up makes no copy.
struct TextHash {
    using is_transparent = void;
    size_t operator()(std::wstring_view text) const { return std::hash<std::wstring_view>()(text); }
};

}  // namespace

std::vector<std::wstring> CollectFilterValues(const CWindowListColumnInfo& column, CWindowListItems& items) {
    PROTECTDELETEDOBJECT protect;  // the host is asked for texts, and may remove items
    const bool isImage = column.filter.GetBaseType() == ovImage;
    const bool withInner = column.filterList & ovIncludeInnerCells && !isImage;
    std::unordered_set<std::wstring, TextHash, std::equal_to<>> known;
    std::vector<std::wstring> values;
    CColumnTexts texts(items, column);
    std::wstring number;
    for (CWindowListItem* item : FindItems(items, column.filterList & ItemsOfFilterList)) {
        // An item may have been removed while the texts of earlier ones were read. It then has no
        // handle, and its cells aren't touched.
        CWindowListCell* cell = item->GetHandle() ? item->GetCell(column.GetIndex()) : nullptr;
        for (; cell; cell = withInner ? cell->GetInner() : nullptr) {
            const long image = isImage ? cell->Attributes().image : 0;
            if (image) number = std::to_wstring(image);
            // An image number of 0 counts as no image and gives an empty text, which is skipped
            // below.
            const std::wstring_view text = !isImage ? texts.Of(*cell) : image ? std::wstring_view(number) : L"";
            if (text.empty() || known.contains(text)) continue;
            values.emplace_back(text);
            known.insert(values.back());
        }
    }

    if (!(column.filterList & (ovSortItemsAsc | ovSortItemsDesc))) return values;
    const auto isLess = [&](const std::wstring& a, const std::wstring& b) {
        // The shorter number is the smaller one: 9 comes before 10, which plain text order would
        // turn round.
        return isImage && a.size() != b.size() ? a.size() < b.size() : a < b;  // images in the order of their numbers
    };
    std::ranges::sort(values, isLess);
    // Ascending wins when both bits are set.
    if (!(column.filterList & ovSortItemsAsc)) std::ranges::reverse(values);
    return values;
}
