/*
 * Keeps the bookmarks of items in a vector sorted by item, and finds items by bookmark through a
 * map that FindItem fills on first use.
 */
#include "exchange/recordsets/record_items.h"

#include <algorithm>

#include "platform/bytes/streams.h"
#include "platform/com/variant_text.h"

std::wstring KeyOfBookmark(const CVariant& bookmark) {
    const auto bytes = BytesOf(bookmark);
    return bytes ? std::wstring(bytes->begin(), bytes->end()) : VariantToKey(bookmark);
}

void CRecordItems::Add(HITEM item, const CVariant& bookmark) {
    if (bookmark.IsEmpty()) return;
    // An empty map hasn't been made yet; adding one entry would make FindItem take it for complete
    // and miss the others.
    if (!m_items.empty()) m_items[KeyOfBookmark(bookmark)] = item;
    m_bookmarks.insert(std::ranges::lower_bound(m_bookmarks, item, {}, &Entry::item), {item, bookmark});
}

void CRecordItems::Remove(HITEM item) {
    CVariant* bookmark = FindBookmark(item);
    if (!bookmark) return;
    // The entry stays in the vector with an empty bookmark, which FindBookmark and FindItem both
    // pass over.
    m_items.erase(KeyOfBookmark(*bookmark));
    *bookmark = {};
}

void CRecordItems::Clear() {
    m_items.clear();
    m_bookmarks.clear();
}

CVariant* CRecordItems::FindBookmark(HITEM item) {
    const auto at = std::ranges::lower_bound(m_bookmarks, item, {}, &Entry::item);
    return at == m_bookmarks.end() || at->item != item || at->bookmark.IsEmpty() ? nullptr : &at->bookmark;
}

HITEM CRecordItems::FindItem(const CVariant& bookmark) {
    if (m_items.empty()) {
        for (const auto& [item, known] : m_bookmarks) {
            if (!known.IsEmpty()) m_items[KeyOfBookmark(known)] = item;
        }
    }
    const auto found = m_items.find(KeyOfBookmark(bookmark));
    return found == m_items.end() ? 0 : found->second;
}
