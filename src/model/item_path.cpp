#include "model/item_path.h"

#include "model/columns.h"
#include "model/items.h"
#include "platform/deferred_deletion.h"

namespace {

// Captions may be computed by the host, which may remove items meanwhile: they are kept by their handles.
template <class Items>
CWindowListItem* FindAmong(const Items& candidates, CWindowListItems& items, long column, std::wstring_view caption) {
    PROTECTDELETEDOBJECT protect;
    for (CWindowListItem* item : candidates) {
        CWindowListCell* cell = item->GetCell(column);
        if (cell && HasCaption(*cell, caption) && items.IsValidItem(item->GetHandle())) return item;
    }
    return nullptr;
}

}  // namespace

std::wstring GetFullPath(CWindowListItem& item) {
    CWindowListItems& items = item.GetItems();
    PROTECTDELETEDOBJECT protect;
    std::wstring path;
    for (CWindowListItem* at = &item; at; at = items.GetParent(*at)) {
        CWindowListCell* cell = at->GetCell(items.settings.searchColumn);
        if (!cell) return {};
        path = GetCaptionText(*cell) + (at == &item ? L"" : items.settings.pathSeparator) + path;
    }
    return path;
}

CWindowListItem* FindPath(CWindowListItems& items, std::wstring_view path) {
    const std::wstring separator = items.settings.pathSeparator;
    const long column = items.settings.searchColumn;
    if (path.empty() || separator.empty() || !items.GetColumns().IsValidIndex(column)) return nullptr;

    CWindowListItem* at = &items.Root();
    while (true) {
        const size_t end = path.find(separator);
        at = FindChildByCaption(*at, column, path.substr(0, end));
        if (!at || end == path.npos) return at;
        path.remove_prefix(end + separator.size());
    }
}

CWindowListItem* FindChildByCaption(const CWindowListItem& parent, long column, std::wstring_view caption) {
    if (caption.empty()) return nullptr;
    return FindAmong(parent.Children().Elements(), parent.GetItems(), column, caption);
}

CWindowListItem* FindCaption(CWindowListItems& items, std::wstring_view caption, long column, long start) {
    std::vector<CWindowListItem*> candidates = items.Storage().Elements();
    const size_t skipped = std::clamp<size_t>(std::max(start, 0L), 0, candidates.size());
    candidates.erase(candidates.begin(), candidates.begin() + skipped);
    return FindAmong(candidates, items, column, caption);
}
