// What the drop-down filter of a column offers, which of it holds now, and what a choice makes of the filter.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "model/column_filter.h"

class CFilterCaptions;
class CWindowListColumnInfo;
class CWindowListItems;

class CFilterChoices {
public:
    CFilterChoices(CWindowListColumnInfo& column, CWindowListItems& items, const CFilterCaptions& captions);

    // First the special entries, as "(All)", then the values of the column, or what the host offers in their place.
    const std::vector<std::wstring>& Captions() const { return m_captions; }
    size_t SpecialCount() const { return m_special.size(); }
    bool AreOfHost() const { return !m_ofHost.empty(); }  // one of them at a time

    std::vector<size_t> GetChosen() const;
    std::wstring GetText() const;  // unless an entry stands for it

    void Choose(const std::vector<size_t>& entries);  // none filters nothing
    void TakeText(std::wstring_view text, bool isDate);

private:
    struct Special {
        FilterTypeEnum type;
        std::wstring text;
    };
    void AddSpecial(const std::wstring& caption, FilterTypeEnum type, std::wstring_view text = {});
    bool IsChosen(const Special& entry) const;

    CColumnFilter& m_filter;
    std::vector<std::wstring> m_captions;
    std::vector<Special> m_special;
    std::vector<CustomFilterEntry> m_ofHost;
};

// A column that filters while one types shows what begins with the text, or has it anywhere.
std::wstring GetTypedFilter(const CWindowListColumnInfo& column);
void FilterAsTyped(CWindowListColumnInfo& column, std::wstring_view text);
