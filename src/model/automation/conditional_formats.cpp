/*
 * Keeps the formats in a map sorted by key and hands the list a fresh copy of the whole set
 * through FormatChanged when one is removed, all are cleared or the columns are renumbered. For
 * its whole life the collection is registered as an observer of the list's columns. Each format is
 * built with a pointer to the collection and is told to leave before the collection lets go of it.
 */
#include "model/automation/conditional_formats.h"

#include <iterator>

#include "model/list_model.h"
#include "model/list_owner.h"
#include "platform/com/enumerator.h"
#include "platform/com/host_value.h"
#include "platform/com/variant_text.h"

namespace COM {

CConditionalFormats::CConditionalFormats(std::shared_ptr<CListLink> link) : m_link(std::move(link)) {
    if (IListView* list = m_link ? m_link->List() : nullptr) list->Model().columns.Observers().Add(*this);
}

CConditionalFormats::~CConditionalFormats() {
    if (IListView* list = m_link ? m_link->List() : nullptr) list->Model().columns.Observers().Remove(*this);
    // A host may still hold some of these formats, and they would otherwise outlive the collection
    // they point to.
    for (const auto& [key, format] : m_formats) format->Leave();
}

void CConditionalFormats::FormatChanged() {
    IListView* list = m_link ? m_link->List() : nullptr;
    if (!list) return;
    ConditionalExpressions formats;
    // Keys are compared as texts, so "10" goes to the list before "2".
    for (const auto& [key, format] : m_formats) formats.push_back(format->Format());
    list->Model().formats.SetFormats(formats);
    // Rows are as high as their texts need.
    list->Model().items.GetOwner().RefreshAll(Refresh::Layout);
}

void CConditionalFormats::ColumnsRenumbered(long removed) {
    bool hasChanged = false;
    // `|=` doesn't stop at the first true, so the later formats hear of the removed column too.
    for (const auto& [key, format] : m_formats) hasChanged |= format->ColumnRemoved(removed);
    if (hasChanged) FormatChanged();
}

HRESULT CConditionalFormats::get_Count(long* count) {
    if (!count) return E_POINTER;
    *count = static_cast<long>(m_formats.size());
    return S_OK;
}

// A text is a key, a number a place in their order.
HRESULT CConditionalFormats::get_Item(VARIANT key, IConditionalFormat** format) {
    if (!format) return E_POINTER;
    *format = nullptr;
    return Guarded([&] {
        const CHostValue name(key);
        auto found = m_formats.end();
        // The text "1" looks for that key, while the number 1 gives the second format in key
        // order. If nothing fits, the null set above remains.
        if (name->vt == VT_BSTR) {
            found = m_formats.find(std::wstring(ViewOf(name->bstrVal)));
        } else if (const long place = VariantToLong(name, -1); place >= 0 && place < std::ssize(m_formats)) {
            found = std::next(m_formats.begin(), place);
        }
        if (found != m_formats.end()) found->second.CopyTo(format);
    });
}

HRESULT CConditionalFormats::get__NewEnum(IUnknown** formats) {
    if (!formats) return E_POINTER;
    return Guarded([&] {
        std::vector<CVariant> objects;
        for (const auto& [key, format] : m_formats) objects.emplace_back(format.Get());
        *formats = EnumerateVariants(std::move(objects)).Detach();
    });
}

HRESULT CConditionalFormats::Add(BSTR expression, VARIANT key, IConditionalFormat** format) {
    if (!format) return E_POINTER;
    *format = nullptr;
    return Guarded([&] {
        const std::wstring name = VariantToText(CHostValue(key), std::to_wstring(m_formats.size()));
        if (m_formats.contains(name)) return E_FAIL;
        const auto added = MakeObject<CConditionalFormat>(name, this);
        // The format is in the map before its expression is set, so a FormatChanged during
        // put_Expression already finds it there.
        m_formats.emplace(name, added);
        Check(added->put_Expression(expression));
        return added.CopyTo(format);
    });
}

HRESULT CConditionalFormats::Remove(VARIANT key) {
    return Guarded([&] {
        // Here a number isn't a place as in get_Item: 3 is turned into text and names the key "3".
        const auto found = m_formats.find(VariantToText(CHostValue(key)));
        if (found == m_formats.end()) return;
        found->second->Leave();
        m_formats.erase(found);
        FormatChanged();
    });
}

HRESULT CConditionalFormats::Clear() {
    return Guarded([&] {
        for (const auto& [key, format] : m_formats) format->Leave();
        m_formats.clear();
        FormatChanged();
    });
}

}  // namespace COM
