/*
 * Holds the words for dates and a label and tooltip for each unit, and tells which units have a
 * label. The constructor fills everything through the public setters, so a new calendar has
 * English names and default labels until other texts are set. Lists of names are cut at blanks
 * into arrays of fixed size and joined again for reading. The search for labeled units walks the
 * rows of UnitTable, where a lower row is a coarser unit, and takes an empty label for none.
 */
#include "timescale/calendar/calendar.h"

#include <algorithm>
#include <span>
#include <vector>

#include "platform/split_text.h"

namespace {

struct UnitTexts {
    UnitEnum unit;
    const wchar_t* label;
    const wchar_t* toolTip;
};

// Labels hold a text for each width, from the shortest. Units without a row have none.
constexpr UnitTexts kDefaultTexts[] = {
    {ovYear, L"<%yy%><|>'<%yy%><|><%yyyy%>", L"<%yyyy%>"},
    {ovMonth, L"<|><%m1%><|><%m2%><|><%m3%><|><%mmmm%><|><%m3%> '<%yy%><|><%mmmm%> <%yyyy%>", L"<%mmmm%>/<%yyyy%>"},
    {ovWeek, L"<|><%ww%><|><%m3%> <%d%>, '<%yy%><r><%ww%><|><%mmmm%> <%d%>, <%yyyy%><r><%ww%><||><||>256",
     L"<%mmmm%> <%d%>, <%yyyy%> <%ww%>"},
    {ovDay,
     L"<|><%d1%><|><%d2%><|><%d3%><|><%dddd%><|><%d3%>, <%m3%> <%d%>, '<%yy%>"
     L"<|><%dddd%>, <%mmmm%> <%d%>, <%yyyy%><||><||>4096",
     L"<%dddd%>, <%mmmm%> <%d%>, <%yyyy%>"},
    {ovHour,
     L"<|><%hh%><|><%h%> <%AM/PM%><|><%d3%>, <%m3%> <%d%>, '<%yy%> <%h%> <%AM/PM%>"
     L"<|><%dddd%>, <%mmmm%> <%d%>, <%yyyy%> <%h%> <%AM/PM%><||><||>65536",
     L"<%dddd%>, <%mmmm%> <%d%>, <%yyyy%> <%h%> <%AM/PM%>"},
    {ovMinute,
     L"<|><%nn%><|><%h%>:<%nn%> <%AM/PM%><|><%d3%>, <%m3%> <%d%>, '<%yy%> <%h%>:<%nn%> <%AM/PM%>"
     L"<|><%dddd%>, <%mmmm%> <%d%>, <%yyyy%> <%h%>:<%nn%> <%AM/PM%>",
     L"<%dddd%>, <%mmmm%> <%d%>, <%yyyy%> <%h%>:<%nn%> <%AM/PM%>"},
    {ovSecond,
     L"<|><%ss%><|><%nn%>:<%ss%><|><%h%>:<%nn%>:<%ss%> <%AM/PM%>"
     L"<|><%d3%>, <%m3%> <%d%>, '<%yy%> <%h%>:<%nn%>:<%ss%> <%AM/PM%>"
     L"<|><%dddd%>, <%mmmm%> <%d%>, <%yyyy%> <%h%>:<%nn%>:<%ss%> <%AM/PM%>",
     L"<%dddd%>, <%mmmm%> <%d%>, <%yyyy%> <%h%>:<%nn%>:<%ss%> <%AM/PM%>"},
};

// Surplus words are dropped and missing ones change nothing: `Jan Feb` replaces two months and
// leaves the other ten. An empty text returns early, so it can't blank out the first name.
void SetNames(std::span<std::wstring> names, std::wstring_view text) {
    if (text.empty()) return;
    const std::vector<std::wstring_view> given = SplitText(text, L" ");
    std::copy_n(given.begin(), std::min(given.size(), names.size()), names.begin());
}

std::wstring JoinNames(std::span<const std::wstring> names) {
    std::wstring text;
    for (const std::wstring& name : names) {
        if (!text.empty()) text += L' ';
        text += name;
    }
    return text;
}

const std::wstring& TextOf(const std::map<UnitEnum, std::wstring>& texts, UnitEnum unit) {
    // One lasting empty text, so that a reference can be returned for a unit without an entry and
    // the lookup adds none to the map.
    static const std::wstring none;
    const auto found = texts.find(unit);
    return found == texts.end() ? none : found->second;
}

}  // namespace

CCalendar::CCalendar() {
    SetMonthNames(L"January February March April May June July August September October November December");
    SetWeekDays(L"Sunday Monday Tuesday Wednesday Thursday Friday Saturday");
    SetAMPM(L"AM PM");
    // In the order of UnitTable, because GetUnitName takes the name at the row of the unit.
    SetUnitNames(L"Year|½Year|¼Year|Month|Third|Week|Day|Hour|Min|Sec");
    for (const UnitTexts& texts : kDefaultTexts) {
        SetLabel(texts.unit, texts.label);
        SetLabelToolTip(texts.unit, texts.toolTip);
    }
}

// The remainder keeps the sign of a negative number, so max is needed to stay inside the array:
// month 13 gives 12 % 12 = 0, and month 0 gives -1, which becomes 0. Both are the first name.
const std::wstring& CCalendar::MonthName(int month) const { return m_monthNames[std::max(0, (month - 1) % 12)]; }
const std::wstring& CCalendar::WeekDayName(int day) const { return m_weekDayNames[std::max(0, day % 7)]; }
const std::wstring& CCalendar::HalfDayName(int hour) const { return m_halfDayNames[hour < 12 ? 0 : 1]; }

void CCalendar::SetMonthNames(std::wstring_view names) { SetNames(m_monthNames, names); }
std::wstring CCalendar::GetMonthNames() const { return JoinNames(m_monthNames); }
void CCalendar::SetWeekDays(std::wstring_view names) { SetNames(m_weekDayNames, names); }
std::wstring CCalendar::GetWeekDays() const { return JoinNames(m_weekDayNames); }
void CCalendar::SetAMPM(std::wstring_view names) { SetNames(m_halfDayNames, names); }
std::wstring CCalendar::GetAMPM() const { return JoinNames(m_halfDayNames); }

void CCalendar::SetLabel(UnitEnum unit, std::wstring_view label) { m_labels[unit] = label; }
const std::wstring& CCalendar::GetLabel(UnitEnum unit) const { return TextOf(m_labels, unit); }
void CCalendar::SetLabelToolTip(UnitEnum unit, std::wstring_view label) { m_toolTips[unit] = label; }
const std::wstring& CCalendar::GetLabelToolTip(UnitEnum unit) const { return TextOf(m_toolTips, unit); }

int CCalendar::GetLabeledUnitCount() const {
    // A label set to an empty text keeps its entry in the map, so the size of the map would count
    // too many.
    return static_cast<int>(std::ranges::count_if(m_labels, [](const auto& label) { return !label.second.empty(); }));
}

std::optional<UnitEnum> CCalendar::GetFirstLabeledUnit() const { return FindLabeledUnit(0, 1); }

std::optional<UnitEnum> CCalendar::GetNextLabeledUnit(UnitEnum unit) const {
    // For a value that is no unit the search begins past the last row and finds nothing.
    return FindLabeledUnit(static_cast<int>(IndexOfUnit(unit)) + 1, 1);
}

std::optional<UnitEnum> CCalendar::GetPrevLabeledUnit(UnitEnum unit) const {
    const size_t row = IndexOfUnit(unit);
    // Without this check a value that is no unit would start the search at the last row and give
    // the finest labeled unit.
    if (row == UnitTable.size()) return {};
    return FindLabeledUnit(static_cast<int>(row) - 1, -1);
}

// Leaving the table at either end stops the search, so callers may pass -1 or a row past the last.
// With the default labels the unit after ovMonth, row 3, is ovWeek, row 5, as ovThirdMonth between
// them has no label.
std::optional<UnitEnum> CCalendar::FindLabeledUnit(int row, int step) const {
    for (; row >= 0 && row < static_cast<int>(UnitTable.size()); row += step) {
        if (HasLabel(UnitTable[row].unit)) return UnitTable[row].unit;
    }
    return {};
}

// The view points into m_unitNames, so it must not be kept beyond the next SetUnitNames.
std::wstring_view CCalendar::GetUnitName(UnitEnum unit) const {
    const size_t row = IndexOfUnit(unit);
    const std::vector<std::wstring_view> names = SplitText(m_unitNames, L"|");
    return row < names.size() ? names[row] : std::wstring_view();
}
