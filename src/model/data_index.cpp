#include "model/data_index.h"

#include <algorithm>
#include <functional>
#include <string_view>

#include "model/items.h"
#include "platform/com/variant_text.h"

namespace {

bool IsObject(const VARIANT& value) {
    return value.vt == VT_DISPATCH || value.vt == VT_UNKNOWN;
}

// The types must be the same: the number 5 isn't the text "5".
bool IsSame(const VARIANT& a, const VARIANT& b) {
    if (a.vt != b.vt) return false;
    if (a.vt == VT_EMPTY || a.vt == VT_NULL) return true;
    if (IsObject(a)) return a.punkVal == b.punkVal;
    const HRESULT order = VarCmp(const_cast<VARIANT*>(&a), const_cast<VARIANT*>(&b), LOCALE_USER_DEFAULT, 0);
    return SUCCEEDED(order) ? order == static_cast<HRESULT>(VARCMP_EQ) : VariantToNumber(a) == VariantToNumber(b);
}

// Texts that the user's locale takes for equal have the same sort key, though not always the same characters.
size_t HashText(std::wstring_view text) {
    if (text.empty()) return 0;
    const auto key = [&](char* buffer, int size) {
        return LCMapStringEx(LOCALE_NAME_USER_DEFAULT, LCMAP_SORTKEY, text.data(), static_cast<int>(text.size()),
                             reinterpret_cast<wchar_t*>(buffer), size, nullptr, nullptr, 0);
    };
    std::string bytes(text.size() * 4 + 16, 0);
    int length = key(bytes.data(), static_cast<int>(bytes.size()));
    if (!length) {
        bytes.resize(key(nullptr, 0));
        length = key(bytes.data(), static_cast<int>(bytes.size()));
    }
    return std::hash<std::string_view>()(std::string_view(bytes.data(), length));
}

size_t HashOf(const VARIANT& value) {
    if (IsObject(value)) return std::hash<void*>()(value.punkVal);
    if (value.vt == VT_BSTR) return HashText({value.bstrVal ? value.bstrVal : L"", SysStringLen(value.bstrVal)});
    return std::hash<double>()(VariantToNumber(value)) + value.vt;
}

}  // namespace

CDataIndex::CDataIndex(CWindowListItems& items) : m_items(items) {
    m_items.Observers().Add(*this);
}
CDataIndex::~CDataIndex() {
    m_items.Observers().Remove(*this);
}

CWindowListItem* CDataIndex::Find(const VARIANT& data, long start) {
    start = std::max(start, 0L);
    // Items without data are many and stand everywhere: the next one is near.
    if (data.vt == VT_EMPTY) {
        CWindowListItem* item = m_items.GetItemAt(start);
        while (item && !item->GetData().IsEmpty()) item = m_items.Storage().Next(*item);
        return item;
    }
    if (!m_isBuilt) Build();
    const auto entries = m_entries.find(HashOf(data));
    if (entries == m_entries.end()) return nullptr;
    const auto isSame = [&](CWindowListItem* item) { return IsSame(item->GetData(), data); };
    const auto end = entries->second.end();
    const auto found = std::find_if(PlaceOf(entries->second, start), end, isSame);
    return found == end ? nullptr : *found;
}

void CDataIndex::Build() {
    m_isBuilt = true;
    for (CWindowListItem* item : m_items.Storage()) Enter(*item);
}

CDataIndex::Entries::iterator CDataIndex::PlaceOf(Entries& entries, long index) const {
    const auto before = [&](CWindowListItem* item, long index) { return m_items.IndexOf(*item) < index; };
    return std::lower_bound(entries.begin(), entries.end(), index, before);
}

void CDataIndex::Enter(CWindowListItem& item) {
    if (!m_isBuilt || item.GetData().IsEmpty() || !m_items.Storage().Contains(item)) return;
    Entries& entries = m_entries[HashOf(item.GetData())];
    entries.insert(PlaceOf(entries, m_items.IndexOf(item)), &item);
}

void CDataIndex::Leave(CWindowListItem& item) {
    if (!m_isBuilt || item.GetData().IsEmpty() || !m_items.Storage().Contains(item)) return;
    const auto entries = m_entries.find(HashOf(item.GetData()));
    if (entries == m_entries.end()) return;
    std::erase(entries->second, &item);
    if (entries->second.empty()) m_entries.erase(entries);
}
