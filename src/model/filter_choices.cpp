/*
 * Lists what a column's filter can be set to, tells which entries the filter stands at now, and
 * turns a choice or a typed text into a filter. The special entries are added first, to m_captions
 * and m_special alike. So an index below the size of m_special is one of them, and a higher one,
 * less that size, counts the host's entries. The order in the constructor has to stay that way.
 */
#include "model/filter_choices.h"

#include "model/column.h"
#include "model/filter_captions.h"
#include "model/filter_values.h"
#include "platform/text_case.h"

CFilterChoices::CFilterChoices(CWindowListColumnInfo& column, CWindowListItems& items, const CFilterCaptions& captions)
    : m_filter(column.filter) {
    const FilterTypeEnum type = m_filter.GetBaseType();
    // A numeric filter lists nothing and is only typed.
    if (type == ovNumeric) return;
    AddSpecial(captions[ovFilterBarAll], ovAll);
    if (type == ovCheck) {
        AddSpecial(captions[ovFilterBarChecked], ovCheck, L"1");
        AddSpecial(captions[ovFilterBarUnchecked], ovCheck, L"0");
        return;
    }
    if (column.filterList & ovShowBlanks && type != ovImage) {
        AddSpecial(captions[ovFilterBarBlanks], ovBlanks);
        AddSpecial(captions[ovFilterBarNonBlanks], ovNonBlanks);
    }
    if ((column.filterList & ItemsOfFilterList) == ovNoItems) return;
    m_ofHost = ReadCustomFilter(column.customFilter);
    for (const CustomFilterEntry& entry : m_ofHost) m_captions.push_back(entry.caption);
    // Entries of the host take the place of the column's values, which then needn't be collected.
    if (!m_ofHost.empty()) return;
    std::vector<std::wstring> values = CollectFilterValues(column, items);
    m_captions.insert(m_captions.end(), std::move_iterator(values.begin()), std::move_iterator(values.end()));
}

// A host leaves one out by taking its caption away.
void CFilterChoices::AddSpecial(const std::wstring& caption, FilterTypeEnum type, std::wstring_view text) {
    if (caption.empty()) return;
    m_captions.push_back(caption);
    m_special.push_back({type, std::wstring(text)});
}

bool CFilterChoices::IsChosen(const Special& entry) const {
    const FilterTypeEnum type = m_filter.GetBaseType();
    const bool isChecked = m_filter.GetText() == L"1";
    // A check or image filter keeps its type while it is off, so that counts as all, too.
    if (entry.type == ovAll) return type == ovAll || ((type == ovCheck || type == ovImage) && !m_filter.IsActive());
    return entry.type == type && (type != ovCheck || (m_filter.IsActive() && isChecked == (entry.text == L"1")));
}

std::vector<size_t> CFilterChoices::GetChosen() const {
    const FilterTypeEnum type = m_filter.GetBaseType();
    const bool isOfValues = (type == ovFilter || type == ovImage) && !m_filter.GetItems().empty();
    const std::wstring text = m_filter.GetText();
    const auto isChosen = [&](size_t entry) {
        if (entry < m_special.size()) return IsChosen(m_special[entry]);
        // Without any items no value is marked, whatever Matches would say.
        if (!AreOfHost()) return isOfValues && m_filter.Matches(m_captions[entry]);
        return type == ovPattern && EqualsIgnoringCase(m_ofHost[entry - m_special.size()].filter, text);
    };
    std::vector<size_t> chosen;
    for (size_t i = 0; i < m_captions.size(); i++) {
        if (isChosen(i)) chosen.push_back(i);
    }
    return chosen;
}

std::wstring CFilterChoices::GetText() const {
    const FilterTypeEnum type = m_filter.GetBaseType();
    const bool isTyped = type == ovPattern || type == ovDate || type == ovNumeric;
    // A pattern that belongs to an entry of the host shows as that entry, not as typed text.
    return isTyped && GetChosen().empty() ? m_filter.GetText() : std::wstring();
}

void CFilterChoices::Choose(const std::vector<size_t>& entries) {
    if (entries.empty()) return m_filter.TestNothing();
    // The first entry decides. A special one or one of the host is taken alone; only values go
    // together. The indexes should ascend, as from GetChosen, since a special one further back
    // would be taken for a value.
    const size_t first = entries.front();
    if (first < m_special.size()) {
        const Special& entry = m_special[first];
        if (entry.type == ovAll) return m_filter.TestNothing();
        m_filter.SetBaseType(entry.type);
        if (!entry.text.empty()) m_filter.SetText(entry.text);
    } else if (AreOfHost()) {
        m_filter.SetBaseType(ovPattern);
        m_filter.SetText(m_ofHost[first - m_special.size()].filter);
    } else {
        std::vector<std::wstring> values;
        for (const size_t entry : entries) values.push_back(m_captions[entry]);
        // An image filter takes its values without changing its type.
        if (m_filter.GetBaseType() != ovImage) m_filter.SetBaseType(ovFilter);
        m_filter.SetItems(std::move(values));
    }
}

void CFilterChoices::TakeText(std::wstring_view text, bool isDate) {
    if (isDate) {
        m_filter.SetBaseType(ovDate);
    } else if (m_filter.GetBaseType() != ovNumeric) {
        // A numeric filter stays one: the text is its rule, not a pattern.
        m_filter.SetBaseType(ovPattern);
    }
    m_filter.SetText(text);
}

std::wstring GetTypedFilter(const CWindowListColumnInfo& column) {
    if (column.filter.GetBaseType() != ovPattern) return {};
    std::wstring text = column.filter.GetText();
    // Takes off what FilterAsTyped put on: "*ab*" is "ab" again where the column searches for
    // parts. A lone "*" is empty after the first step, so the second finds nothing.
    if (text.ends_with(L'*')) text.pop_back();
    if (column.autoSearch == ovContains && text.starts_with(L'*')) text.erase(0, 1);
    return text;
}

void FilterAsTyped(CWindowListColumnInfo& column, std::wstring_view text) {
    // No text means no filter; as a pattern it would become "*" or "**".
    if (text.empty()) return column.filter.SetBaseType(ovAll);
    column.filter.SetBaseType(ovPattern);
    column.filter.SetText((column.autoSearch == ovContains ? L"*" : L"") + std::wstring(text) + L"*");
}
