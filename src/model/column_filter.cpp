/*
 * Holds the filter of one column as a type, an excluding flag and a list of items, and compiles
 * these into forms that are quick to test: sorted values, a pattern, an interval of dates, numeric
 * conditions. Setting the type, the items or a new date separator ends in Compile, so these forms
 * follow the items. A cell is tested with Matches or, for check boxes, with MatchesState; neither
 * applies the excluding flag. Describe turns the same state into words.
 */
#include "model/column_filter.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "platform/com/date.h"
#include "platform/com/variant.h"
#include "platform/com/variant_text.h"
#include "platform/split_text.h"
#include "platform/text_case.h"

namespace {

constexpr std::wstring_view ItemSeparator = L"|";

using Comparison = bool (*)(double, double);

// Wraps a function object as a plain function, so that all comparisons share one pointer type and
// fit into a table.
template <class Compare>
bool Holds(double value, double operand) {
    return Compare()(value, operand);
}

// An operator is looked up in the text of all of them, two characters for each; that gives even ">" and "=" written
// the wrong way round a meaning.
Comparison FindComparison(std::wstring_view name) {
    constexpr std::wstring_view Names = L" < = ><=<>>=";
    constexpr Comparison Comparisons[] = {Holds<std::less<>>,         Holds<std::equal_to<>>,
                                          Holds<std::greater<>>,      Holds<std::less_equal<>>,
                                          Holds<std::not_equal_to<>>, Holds<std::greater_equal<>>};
    // A single character gets a blank in front to fill its pair. "<=" is found at 6 and gives
    // entry 3, less_equal; "=<" is found at 7, and 7 / 2 is 3 as well.
    const size_t at = Names.find(name.size() == 1 ? L' ' + std::wstring(name) : std::wstring(name));
    return at == Names.npos ? nullptr : Comparisons[at / 2];
}

// Without a time it counts whole.
bool IsDay(DATE date) { return std::trunc(date) == date; }

}  // namespace

CColumnFilter::CChosenValues::CChosenValues(const std::vector<std::wstring>& captions, bool matchCapitals)
    : m_matchCapitals(matchCapitals) {
    for (const std::wstring& caption : captions) m_values.push_back({caption});
    // The order must be the one that FindPlace searches by, or its binary search would miss
    // values.
    m_matchCapitals ? std::ranges::sort(m_values, {}, &ChosenValue::caption)
                    : std::ranges::sort(m_values, LessIgnoringCase(), &ChosenValue::caption);
}

size_t CColumnFilter::CChosenValues::FindPlace(std::wstring_view caption) const {
    const auto find = [&](auto isLess) {
        const auto at = std::ranges::lower_bound(m_values, caption, isLess, &ChosenValue::caption);
        // lower_bound stops at the first value not less than the caption. Only if the caption is
        // not less than that value either are the two equal.
        return at == m_values.end() || isLess(caption, at->caption) ? m_values.size() : at - m_values.begin();
    };
    return m_matchCapitals ? find(std::less<std::wstring_view>()) : find(LessIgnoringCase());
}

void CColumnFilter::SetType(long type) {
    // The excluding flag is kept apart from m_type, so SetBaseType and Describe need not mask it
    // out. GetType puts it back.
    m_excludes = type & ovFilterExclude;
    m_type = type & ~ovFilterExclude;
    SplitItems();
}

void CColumnFilter::SetBaseType(FilterTypeEnum type) {
    m_type = (m_type & ~0xFF) | (type & 0xFF);
    SplitItems();
}

void CColumnFilter::SetText(std::wstring_view text) {
    m_items.clear();
    // An empty text normally means no item. For ovFilter it is a value of its own, the empty
    // caption, so the type must be set first for it to count.
    if (!text.empty() || GetBaseType() == ovFilter) m_items.emplace_back(text);
    SplitItems();
}

void CColumnFilter::SetItems(std::vector<std::wstring> items) {
    m_items = std::move(items);
    // Goes past SplitItems so that a "|" inside an item survives. A later SetType or SetBaseType
    // joins and splits the items again.
    Compile();
}

void CColumnFilter::SetDateSeparator(std::wstring_view word) {
    if (m_dateSeparator == word) return;
    m_dateSeparator = word;
    Compile();
}

bool CColumnFilter::IsActive() const {
    switch (GetBaseType()) {
        case ovAll:
            // Letting all pass tests nothing, but excluding all does: then no cell is left.
            return m_excludes;
        case ovDate:
            return HasDates();
        case ovNumeric:
            return HasConditions();
        case ovCheck:
            return TestsState();
        case ovImage:
            return !m_items.empty();
        default:
            return true;
    }
}

// Some types belong to their column; only what they test goes.
bool CColumnFilter::KeepsType() const {
    const FilterTypeEnum type = GetBaseType();
    return type == ovNumeric || type == ovCheck || type == ovImage;
}

// A type that stays loses its text. Others turn into ovAll and keep their text, so a pattern is
// still there when its type is chosen again.
void CColumnFilter::TestNothing() { KeepsType() ? SetText({}) : SetBaseType(ovAll); }

void CColumnFilter::Clear(bool withPattern) {
    m_excludes = false;
    TestNothing();
    if (withPattern) SetText({});
}

std::wstring CColumnFilter::GetText(std::wstring_view separator) const {
    std::wstring text;
    for (const std::wstring& item : m_items) {
        // Compares addresses, not texts: a later item equal to the first still needs its
        // separator.
        if (&item != &m_items.front()) text += separator;
        text += item;
    }
    return text;
}

void CColumnFilter::SplitItems() {
    // A copy of the text is needed, since the pieces split from it are views and m_items is
    // overwritten from them.
    const std::wstring text = GetText();
    // Joining and splitting again lets type and text come in any order: "a|b" is one item for a
    // type up to ovCheck and becomes "a" and "b" for one above it.
    const bool isList = GetBaseType() > ovCheck;
    if (!m_items.empty()) {
        const auto items = isList ? SplitText(text, ItemSeparator) : std::vector<std::wstring_view>{text};
        m_items.assign(items.begin(), items.end());
    }
    Compile();
}

void CColumnFilter::Compile() {
    const std::wstring text = GetText();
    const bool matchCapitals = m_type & ovFilterDoCaseSensitive || GetBaseType() == ovImage;
    // Building the values anew also drops what FindChosen's callers had noted about what they
    // stand for.
    m_chosen = CChosenValues(m_items, matchCapitals);
    m_pattern = CMaskWord(text, L'|', matchCapitals ? CMaskWord::MatchCapitals : CMaskWord::IgnoreCapitals);
    m_dates = GetBaseType() == ovDate ? ReadDateInterval(text, m_dateSeparator) : DateInterval();
    ReadConditions(text);
}

void CColumnFilter::ReadConditions(std::wstring_view text) {
    constexpr std::wstring_view Operators = L"<=>";
    m_conditions.clear();
    if (GetBaseType() != ovNumeric) return;
    while (!(text = TrimBlanks(text)).empty()) {
        // Traced for ">= 10 <20": operand is 2 and end is 6, which gives ">=" with 10 and leaves
        // "<20". Without an operator, as in "5", operand is 0 and "=" is taken. As end is at least
        // 1, each round shortens the text and the loop ends.
        const size_t operand = std::min(text.find_first_not_of(Operators), text.size());
        const size_t end = std::min(text.find_first_of(Operators, operand), text.size());
        const std::wstring name = operand ? std::wstring(text.substr(0, operand)) : L"=";
        const double number = VariantToNumber(CVariant(TrimBlanks(text.substr(operand, end - operand))));
        if (const Comparison holds = FindComparison(name)) m_conditions.push_back({name, holds, number});
        text.remove_prefix(end);
    }
}

void CColumnFilter::SetNumbers(const std::vector<CVariant>& numbers) {
    if (numbers.size() != m_conditions.size()) return;
    std::wstring text;
    for (size_t i = 0; i < numbers.size(); i++) {
        if (i) text += L' ';
        // The text must be complete before SetText, which replaces the conditions read here. For
        // ">=" and "<" with 10 and 20 it is ">= 10 < 20".
        text += m_conditions[i].comparison + L' ' + VariantToText(numbers[i]);
    }
    SetText(text);
    // The text may not have all digits.
    for (size_t i = 0; i < numbers.size(); i++) m_conditions[i].operand = VariantToNumber(numbers[i]);
}

std::vector<CVariant> CColumnFilter::GetValues() {
    std::vector<CVariant> values;
    for (const Condition& condition : m_conditions) values.emplace_back(condition.operand);
    if (GetBaseType() != ovFilter) return values;
    // FindChosen finds each item, because Compile built the chosen values from these same items.
    // The result keeps the order of the items, not the sorted one.
    for (const std::wstring& item : m_items) values.push_back(FindChosen(item)->value.value_or(CVariant()));
    return values;
}

bool CColumnFilter::Matches(std::wstring_view caption) const {
    switch (GetBaseType()) {
        case ovAll:
        // A caption says nothing about a check box, so MatchesState has to decide for this type.
        case ovCheck:
            return true;
        case ovBlanks:
            return caption.empty();
        case ovNonBlanks:
            return !caption.empty();
        case ovPattern:
            return m_pattern.Match(caption);
        case ovDate: {
            // A caption that cannot be read as a date does not pass.
            const std::optional<DATE> date = VariantToDate(CVariant(caption));
            return date && MatchesDate(*date);
        }
        case ovNumeric:
            return MatchesNumber(VariantToNumber(CVariant(caption)));
        default:
            return m_chosen.Contain(caption);
    }
}

bool CColumnFilter::MatchesDate(DATE date) const {
    // Before 1900 the time of a date runs against its days.
    return HasDates() && (!m_dates.first || SecondsFromDate(date) >= SecondsFromDate(*m_dates.first)) &&
           (!m_dates.last ||
            SecondsFromDate(IsDay(*m_dates.last) ? std::trunc(date) : date) <= SecondsFromDate(*m_dates.last));
}

bool CColumnFilter::MatchesNumber(double number) const {
    // Conditions are joined by "and"; without any, every number passes.
    return std::ranges::all_of(
        m_conditions, [number](const Condition& condition) { return condition.holds(number, condition.operand); });
}

bool CColumnFilter::MatchesState(long checkState) const {
    // There must be an item, so ask TestsState first. Both sides are reduced to zero or not, so a
    // partial state of 2 passes for the item "1".
    return (checkState != 0) == (VariantToLong(CVariant(m_items.front())) != 0);
}

std::wstring CColumnFilter::Describe(std::wstring_view columnCaption, const FilterWords& words) const {
    const std::wstring column = L'[' + std::wstring(columnCaption) + L']';
    const std::wstring equals = column + (m_excludes ? L" # " : L" = ");
    const auto state = [&](std::wstring_view word) { return std::wstring(word) + L'(' + column + L')'; };
    switch (m_type) {
        case ovAll:
            return m_excludes ? column + L" = ''" : L"";
        case ovBlanks:
            return state(m_excludes ? words.nonBlank : words.blank);
        case ovNonBlanks:
            return state(m_excludes ? words.blank : words.nonBlank);
        case ovDate:
            return HasDates() ? equals + GetText(L"| ") : L"";
        case ovImage:
            return m_items.empty() ? L"" : equals + GetText(L"| ");
        case ovCheck:
            // Excluding flips the word: the item "0" does not match state 1, and excluding it
            // therefore reads as checked.
            return TestsState() ? state(MatchesState(1) != m_excludes ? words.checked : words.unchecked) : L"";
        case ovNumeric: {
            std::wstring text;
            for (const Condition& condition : m_conditions) {
                // The word goes in without blanks around it, so it has to bring its own.
                if (!text.empty()) text += words.andWord;
                text += column + L' ' + condition.comparison + L' ' + NumberToText(condition.operand);
            }
            const bool isNegated = m_excludes && !words.notWord.empty();
            return isNegated ? std::wstring(words.notWord) + L' ' + text : text;
        }
        default:
            return equals + L'\'' + GetText(L"| ") + L'\'';
    }
}

std::vector<CustomFilterEntry> ReadCustomFilter(std::wstring_view text) {
    std::vector<CustomFilterEntry> entries;
    if (text.empty()) return entries;
    // The longer separator must be split first, as it contains the shorter one.
    for (std::wstring_view entry : SplitText(text, L"|||")) {
        const std::vector<std::wstring_view> parts = SplitText(entry, L"||");
        entries.push_back({std::wstring(parts[0]), std::wstring(parts.size() > 1 ? parts[1] : parts[0])});
    }
    return entries;
}
