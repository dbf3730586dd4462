/*
 * Answers searches from a hash table of the items' data, which is filled at the first search and
 * from then on follows the items as their observer. Items without data stay out of it and are
 * found by walking the storage. Whoever changes an item's data has to call DataChanging before and
 * DataChanged after, as an entry is found again only by the hash of the data it was entered with.
 */
#include "model/data_index.h"

#include <algorithm>
#include <functional>
#include <string>

#include "model/items.h"
#include "platform/com/bstr.h"
#include "platform/com/same_value.h"
#include "platform/com/variant_text.h"
#include "platform/text_order.h"

namespace {

bool IsObject(const VARIANT& value) { return value.vt == VT_DISPATCH || value.vt == VT_UNKNOWN; }

// Texts that the user's locale takes for equal have the same sort key, though not always the same characters.
size_t HashText(std::wstring_view text) {
    std::string key;
    AppendSortKey(key, text, 0);
    return std::hash<std::string>()(key);
}

size_t HashOf(const VARIANT& value) {
    if (IsObject(value)) return std::hash<void*>()(value.punkVal);
    if (value.vt == VT_BSTR) return HashText(ViewOf(value.bstrVal));
    // The type counts too: 1 as a long and 1 as a double are different data.
    return std::hash<double>()(VariantToNumber(value)) + value.vt;
}

}  // namespace

CDataIndex::CDataIndex(CWindowListItems& items) : m_items(items), m_entries(items) { m_items.Observers().Add(*this); }
CDataIndex::~CDataIndex() { m_items.Observers().Remove(*this); }

CWindowListItem* CDataIndex::Find(const VARIANT& data, long start) {
    CWindowListItem* first = m_items.GetItemAt(std::max(start, 0L));
    // Items without data are many and stand everywhere: the next one is near.
    if (data.vt == VT_EMPTY) {
        while (first && !first->GetData().IsEmpty()) first = m_items.Storage().Next(*first);
        return first;
    }
    if (!first) return nullptr;
    if (!m_isBuilt) Build();
    // Different data may share a hash, so IsSameValue decides.
    return m_entries.Find(HashOf(data), *first,
                          [&](CWindowListItem& item) { return IsSameValue(item.GetData(), data); });
}

void CDataIndex::Build() {
    // Set first, as Holds turns every item away until then.
    m_isBuilt = true;
    for (CWindowListItem* item : m_items.Storage()) Enter(*item);
}

void CDataIndex::ItemsReordered() {
    m_entries.Clear();
    if (m_isBuilt) Build();
}

bool CDataIndex::Holds(const CWindowListItem& item) const {
    // Data set on an item outside the storage is left to ItemAdded.
    return m_isBuilt && !item.GetData().IsEmpty() && m_items.Storage().Contains(item);
}

void CDataIndex::Enter(CWindowListItem& item) {
    if (Holds(item)) m_entries.Insert(HashOf(item.GetData()), item);
}

void CDataIndex::Leave(CWindowListItem& item) {
    if (Holds(item)) m_entries.Erase(HashOf(item.GetData()), item);
}
