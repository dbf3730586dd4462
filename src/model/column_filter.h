// What the filter of one column lets through, as the host or the drop-down list gave it.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "expression/mask_word.h"
#include "model/date_interval.h"
#include "platform/com/variant.h"
#include "typelib/ovtrovel.h"

// The words that the list puts into the description of a filter.
struct FilterWords {
    std::wstring_view blank, nonBlank, andWord, checked, unchecked, notWord;
};

// One of the values that a filter lets through, by its caption. The first cell that passes tells what that stands for:
// a date or a number, or an empty value for a text.
struct ChosenValue {
    std::wstring caption;
    std::optional<CVariant> value = {};
};

class CColumnFilter {
public:
    // The type as hosts write it may carry the flags `ovFilterDoCaseSensitive` and `ovFilterExclude`.
    void SetType(long type);
    void SetBaseType(FilterTypeEnum type);  // the flags stay
    void SetExcludes(bool excludes) { m_excludes = excludes; }
    long GetType() const { return m_type | (m_excludes ? ovFilterExclude : 0); }
    FilterTypeEnum GetBaseType() const { return static_cast<FilterTypeEnum>(m_type & 0xFF); }
    bool Excludes() const { return m_excludes; }

    // Values are separated by "|"; type and text may be set in any order.
    void SetText(std::wstring_view text);
    void SetItems(std::vector<std::wstring> items);  // as they are, "|" included
    std::wstring GetText(std::wstring_view separator = L"|") const;
    const std::vector<std::wstring>& GetItems() const { return m_items; }

    bool IsActive() const;  // without anything to test it lets all pass
    void TestNothing();
    void Clear(bool withPattern);

    // Whether a cell passes, before `Excludes` turns the answer around.
    bool Matches(std::wstring_view caption) const;
    bool MatchesState(long checkState) const;
    bool MatchesDate(DATE date) const;
    bool MatchesNumber(double number) const;
    bool TestsState() const { return GetBaseType() == ovCheck && HasFirstItem(); }  // MatchesState decides
    bool HasDates() const { return m_dates.IsSet(); }
    const DateInterval& GetDates() const { return m_dates; }
    void SetDates(const DateInterval& dates) { SetText(WriteDateInterval(dates, m_dateSeparator)); }
    bool HasConditions() const { return GetBaseType() == ovNumeric && !m_conditions.empty(); }
    void SetNumbers(const std::vector<CVariant>& numbers);  // one for each condition, as this country writes them
    ChosenValue* FindChosen(std::wstring_view caption) { return m_chosen.Find(caption); }  // for `ovFilter`
    // The numbers of the conditions, or what the chosen values stand for as far as that is known.
    std::vector<CVariant> GetValues();

    std::wstring Describe(std::wstring_view columnCaption, const FilterWords& words) const;

    // The word between the first and the last date, as in "1/1/2026 to 1/31/2026".
    void SetDateSeparator(std::wstring_view word);

private:
    struct Condition {
        std::wstring comparison;
        bool (*holds)(double value, double operand);
        double operand;
    };
    // Many values are looked through for every item of the list.
    class CChosenValues {
    public:
        CChosenValues() = default;
        CChosenValues(const std::vector<std::wstring>& captions, bool matchCapitals);
        bool Contain(std::wstring_view caption) const { return FindPlace(caption) < m_values.size(); }
        ChosenValue* Find(std::wstring_view caption) {
            const size_t place = FindPlace(caption);
            return place < m_values.size() ? &m_values[place] : nullptr;
        }

    private:
        size_t FindPlace(std::wstring_view caption) const;  // the end where there is none

        std::vector<ChosenValue> m_values;  // in the order of their captions
        bool m_matchCapitals = false;
    };
    bool HasFirstItem() const { return !m_items.empty() && !m_items.front().empty(); }
    bool KeepsType() const;
    void SplitItems();
    void Compile();
    void ReadConditions(std::wstring_view text);

    long m_type = ovAll;
    bool m_excludes = false;
    std::vector<std::wstring> m_items;
    std::wstring m_dateSeparator = L"to";

    // What the items mean for the type.
    CChosenValues m_chosen;
    CMaskWord m_pattern;
    DateInterval m_dates;  // only for a filter of dates
    std::vector<Condition> m_conditions;
};

// The entries that a host adds to the drop-down list of a filter: "Big||>100|||Small||<10".
struct CustomFilterEntry {
    std::wstring caption;
    std::wstring filter;  // the caption again when none is given
};
std::vector<CustomFilterEntry> ReadCustomFilter(std::wstring_view text);
