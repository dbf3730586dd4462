/*
 * Narrows a search for a caption to the items that may show it, by hashing the texts of a column's
 * cells. Search builds the index of a column once enough items have been searched there; from then
 * on Leave and Enter keep it in step, called around each change of a cell. Cells whose caption
 * can't be told from their value share the key OtherCaption and are candidates in each search. The
 * results are only candidates: the caller still has to compare.
 */
#include "model/caption_index.h"

#include <algorithm>
#include <functional>
#include <optional>
#include <string>

#include "model/cell_caption.h"
#include "model/column_texts.h"
#include "model/columns.h"
#include "model/items.h"
#include "platform/com/variant_text.h"

namespace {

constexpr int64_t SearchesWorthIt = 10;  // of all items: about what it costs to read all cells
constexpr long FewOthers = 8;            // one of so many
constexpr long FewItems = 100;           // are looked at as fast as the index is asked
constexpr size_t OtherCaption = 0;

// As captions are compared: capitals or not.
size_t HashText(std::wstring text) {
    CharUpperBuffW(text.data(), static_cast<DWORD>(text.size()));
    // Makes each hash odd, so that no text gets the key 0 of OtherCaption. Hashes 6 and 7 then
    // share a key, which costs a comparison but loses no item.
    return std::hash<std::wstring>()(text) | 1;
}

// None where nothing is shown.
std::optional<size_t> HashOf(const CWindowListCell& cell) {
    if (!cell.IsPlain()) return OtherCaption;
    const VARIANT& value = cell.GetValue();
    if (value.vt == VT_EMPTY) return std::nullopt;
    return value.vt == VT_BSTR || value.vt == VT_I4 ? HashText(VariantToText(value)) : OtherCaption;
}

}  // namespace

CCaptionIndex::CCaptionIndex(CWindowListItems& items) : m_items(items) { m_items.Observers().Add(*this); }
// The items have to outlive the index, which still reaches for their observers here.
CCaptionIndex::~CCaptionIndex() { m_items.Observers().Remove(*this); }

std::vector<CWindowListItem*> CCaptionIndex::Candidates(long column, std::wstring_view caption, long start) {
    CWindowListItem* from = m_items.GetItemAt(start);
    // Also keeps begin() + start below within the elements.
    if (!from) return {};
    const CHashedItems* known = Search(column, caption, m_items.GetItemCount());
    if (!known) {
        const std::vector<CWindowListItem*> all = m_items.Storage().Elements();
        return {all.begin() + start, all.end()};
    }
    CWindowListItem* found = known->Find(HashText(std::wstring(caption)), *from, [&](CWindowListItem& item) {
        return HasCaption(*item.GetCell(column), caption);
    });
    std::vector<CWindowListItem*> candidates;
    // Nothing behind the match can be the first one, so the walk ends there. With a match at 50
    // and others at 10, 30 and 70, the candidates are 10, 30 and 50.
    known->Find(OtherCaption, *from, [&](CWindowListItem& item) {
        const bool isBehind = found && m_items.Storage().IsBefore(*found, item);
        if (!isBehind) candidates.push_back(&item);
        return isBehind;
    });
    if (found) candidates.push_back(found);
    return candidates;
}

std::vector<CWindowListItem*> CCaptionIndex::CandidatesBelow(const CWindowListItem& parent, long column,
                                                             std::wstring_view caption) {
    const CItemList& children = parent.Children();
    const CHashedItems* known = children.Count() > FewItems ? Search(column, caption, children.Count()) : nullptr;
    if (!known) return children.Elements();
    CWindowListItem& first = *m_items.Storage().First();
    std::vector<CWindowListItem*> candidates;
    const auto take = [&](CWindowListItem& item) {
        if (children.Contains(item)) candidates.push_back(&item);
    };
    long alike = 0;
    const auto takeFew = [&](CWindowListItem& item) {
        take(item);
        // Counts items elsewhere in the list too. The 101st with this hash ends the walk, and all
        // children are returned instead.
        return ++alike > FewItems;
    };
    if (known->Find(HashText(std::wstring(caption)), first, takeFew)) return children.Elements();
    known->Find(OtherCaption, first, [&](CWindowListItem& item) {
        take(item);
        return false;
    });
    // They were found in storage order, by two walks.
    std::ranges::sort(candidates, [&](const auto* a, const auto* b) { return children.IsBefore(*a, *b); });
    return candidates;
}

const CHashedItems* CCaptionIndex::Search(long index, std::wstring_view caption, long count) {
    const CWindowListColumnInfo* info = m_items.GetColumns().GetColumn(index);
    // Empty cells are never entered, so the index can't answer for an empty caption.
    if (!info || caption.empty() || !ShowsTexts(m_items, *info)) return nullptr;
    Column& column = m_columns.try_emplace(index, m_items).first->second;
    column.searched += count;
    // With 1000 items the limit is 10000: the tenth search of the whole list builds the index, or
    // the fiftieth among 200 children.
    if (!column.isBuilt && column.searched >= SearchesWorthIt * m_items.GetItemCount()) {
        // Set before the loop, as Enter skips columns that aren't built.
        column.isBuilt = true;
        for (CWindowListItem* item : m_items.Storage()) Enter(*item->GetCell(index));
    }
    // Among 1000 items up to 125 others are accepted; with 126 the caller looks at all items,
    // though the index is kept.
    return column.isBuilt && column.others <= count / FewOthers ? &column.items : nullptr;
}

CCaptionIndex::Column* CCaptionIndex::Find(const CWindowListCell& cell) {
    const auto found = m_columns.find(cell.GetColumnIndex());
    const bool isKnown =
        found != m_columns.end() && found->second.isBuilt && m_items.Storage().Contains(cell.GetItem());
    return isKnown ? &found->second : nullptr;
}

void CCaptionIndex::Enter(const CWindowListCell& cell) {
    Column* column = Find(cell);
    const auto hash = column ? HashOf(cell) : std::nullopt;
    if (!hash) return;
    column->items.Insert(*hash, cell.GetItem());
    column->others += *hash == OtherCaption;
}

// Has to run while the cell still has its old value: the key is worked out from it again, and a
// new value would leave the old entry behind.
void CCaptionIndex::Leave(const CWindowListCell& cell) {
    Column* column = Find(cell);
    const auto hash = column ? HashOf(cell) : std::nullopt;
    if (!hash) return;
    column->items.Erase(*hash, cell.GetItem());
    column->others -= *hash == OtherCaption;
}

void CCaptionIndex::ForgetItem(CWindowListItem& item) {
    for (auto& [index, column] : m_columns) {
        if (const CWindowListCell* cell = item.GetCell(index)) Leave(*cell);
    }
}
