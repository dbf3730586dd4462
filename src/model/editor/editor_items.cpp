/*
 * Holds the items of an editor by value, with their order in m_order and two ways to look them up,
 * m_keys and m_captions. Add and Remove change all four together, and the searches rely on that.
 * Adding a value again replaces its item and puts it last. A key belongs to one item, while
 * several may share a caption.
 */
#include "model/editor/editor_items.h"

#include <algorithm>
#include <tuple>

#include "platform/com/bstr.h"
#include "platform/com/variant_text.h"
#include "platform/letters.h"
#include "platform/text_case.h"

void CEditorItems::Add(long value, std::wstring_view caption, long image, std::optional<long> parent) {
    EditorItem item;
    // Copied before Remove destroys the old item: a new caption without a bar keeps the key.
    if (const EditorItem* before = Get(value)) item.key = before->key;
    if (const size_t bar = caption.find(L'|'); bar != std::wstring_view::npos) {
        item.key = caption.substr(0, bar);
        caption.remove_prefix(bar + 1);
        // A key that comes with another value takes the old item away: after "A|One" for 1, adding
        // "A|Two" for 2 leaves only 2.
        if (const auto other = m_keys.find(item.key); other != m_keys.end()) Remove(other->second);
    }
    Remove(value);
    item.caption = caption;
    item.image = image;
    m_hasImages |= image != 0;
    item.parent = parent;
    if (!item.key.empty()) m_keys[item.key] = value;
    m_captions.emplace(item.caption, value);
    m_items[value] = std::move(item);
    m_order.push_back(value);
}

void CEditorItems::Remove(long value) {
    const auto found = m_items.find(value);
    if (found == m_items.end()) return;
    m_keys.erase(found->second.key);
    // Other items with the same caption keep their entries.
    for (auto [at, end] = m_captions.equal_range(found->second.caption); at != end;) {
        at = at->second == value ? m_captions.erase(at) : std::next(at);
    }
    m_items.erase(found);
    std::erase(m_order, value);
}

void CEditorItems::Clear() {
    m_items.clear();
    m_keys.clear();
    m_captions.clear();
    m_order.clear();
}

void CEditorItems::Sort(bool ascending) {
    std::ranges::stable_sort(m_order, [&](long a, long b) {
        const EditorItem &left = m_items[a], &right = m_items[b];
        // Parents ascend in both directions; only the captions under the same parent turn around.
        if (left.parent != right.parent) return left.parent < right.parent;  // those at the top come first
        return ascending ? left.caption < right.caption : right.caption < left.caption;
    });
}

void CEditorItems::ExpandAll() {
    for (auto& [value, item] : m_items) item.isExpanded = true;
}

bool CEditorItems::HasParents() const {
    return std::ranges::any_of(m_items, [](const auto& each) { return each.second.parent.has_value(); });
}

EditorItem* CEditorItems::Get(long value) {
    const auto found = m_items.find(value);
    return found == m_items.end() ? nullptr : &found->second;
}

std::optional<long> CEditorItems::Find(const VARIANT& name) const {
    if (name.vt != VT_BSTR) {
        const long value = VariantToLong(name);
        return Get(value) ? std::optional(value) : std::nullopt;
    }
    std::wstring_view text = ViewOf(name.bstrVal);
    // A leading > asks for any capitals: ">anna" finds "Anna".
    const bool anyCapitals = text.starts_with(L'>');
    if (anyCapitals) text.remove_prefix(1);
    std::optional<long> lowest;
    for (const auto& [value, item] : m_items) {
        const bool isSame = anyCapitals ? EqualsIgnoringCase(item.caption, text) : item.caption == text;
        if (isSame && (!lowest || value < *lowest)) lowest = value;
    }
    return lowest;
}

std::optional<long> CEditorItems::FindCaption(std::wstring_view caption) const {
    const auto [first, end] = m_captions.equal_range(caption);
    // The last added of equal captions, where Find takes the lowest value.
    return first == end ? std::nullopt : std::optional(std::prev(end)->second);
}

CVariant CEditorItems::FindText(const VARIANT& name) const {
    const std::optional<long> value = Find(name);
    if (!value) return {};
    // A caption gives its value, and a value its caption.
    return name.vt == VT_BSTR ? CVariant(*value) : CVariant(Get(*value)->caption);
}

long CEditorItems::ValueOf(const VARIANT& cell) const {
    if (m_keys.empty()) return VariantToLong(cell);
    // Keys come before numbers: with the key "2" on the item of value 5, a cell "2" means 5.
    const auto key = m_keys.find(VariantToText(cell));
    return key == m_keys.end() ? VariantToLong(cell) : key->second;
}

std::optional<long> CEditorItems::FindByPrefix(std::wstring_view text) const {
    // Only a better match replaces the best one, so the first in order wins a tie. With nothing
    // shared, or an empty text, there is none.
    size_t most = 0;
    std::optional<long> best;
    for (const long value : m_order) {
        const size_t same = SharedLetters(Get(value)->caption, text);
        if (same > most) most = same, best = value;
        if (most == text.size()) break;
    }
    return best;
}

std::optional<long> CEditorItems::Neighbour(long value, bool forward) const {
    const auto at = std::ranges::find(m_order, value);
    if (at == m_order.end()) return std::nullopt;
    const size_t count = m_order.size();
    // Wraps at both ends: of 3 items, the one before the first is (0 + 2) % 3 = 2. Adding count -
    // 1 instead of taking 1 away keeps the sum from falling below zero.
    return m_order[(at - m_order.begin() + (forward ? 1 : count - 1)) % count];
}
