/*
 * Turns a ViewState into text and back. WriteState puts the values under names into CNamedValues
 * and compresses the text that this gives; ReadState unpacks it, or takes a text that isn't packed
 * as it stands, and looks the names up again. The tables of names and members serve both
 * directions, so a number added to one is written and read alike. Values outside the tables are
 * named in both functions, which have to be changed together.
 */
#include "exchange/layout/state_text.h"

#include <algorithm>
#include <climits>
#include <cstring>

#include "exchange/layout/named_values.h"
#include "expression/literals.h"
#include "platform/bytes/lzw.h"
#include "platform/split_text.h"

namespace {

// Bounds what a packed text may grow to when decoded: 67,108,864 bytes.
constexpr size_t LargestText = size_t{64} << 20;  // bytes

// Joins a name to a member of the state, so that one loop can write or read all numbers of a
// table.
template <class State>
struct NumberName {
    const wchar_t* name;
    std::optional<long> State::*number;
};

constexpr NumberName<ViewState> NumbersOfView[] = {
    {L"searchcolumnindex", &ViewState::searchColumn},
    {L"treecolumnindex", &ViewState::treeColumn},
    {L"selectcolumnindex", &ViewState::selectColumn},
    {L"focuscolumnindex", &ViewState::focusColumn},
    {L"columns", &ViewState::columnCount},
    {L"hasfilter", &ViewState::isFiltered},
    {L"grouplevels", &ViewState::groupLevels},
    {L"focus", &ViewState::focus},
    {L"hscroll", &ViewState::column},
    {L"vscroll", &ViewState::row},
    {L"vscrolloffset", &ViewState::rowOffset},
};

constexpr NumberName<ViewState::Chart> NumbersOfChart[] = {
    {L"chart.rightpanewidth", &ViewState::Chart::width}, {L"chart.hscroll", &ViewState::Chart::scrollPosition},
    {L"chart.unitscale", &ViewState::Chart::unit},       {L"chart.unitcount", &ViewState::Chart::unitCount},
    {L"chart.unitwidth", &ViewState::Chart::unitWidth},  {L"chart.selectlevel", &ViewState::Chart::selectLevel},
};

// These names start with a dot because PrefixOf goes before them: "c0" and ".width" give
// "c0.width".
constexpr NumberName<ColumnState> NumbersOfColumn[] = {
    {L".position", &ColumnState::position},     {L".visible", &ColumnState::isVisible},
    {L".width", &ColumnState::width},           {L".select", &ColumnState::isSelected},
    {L".filtertype", &ColumnState::filterType},
};

struct TextName {
    const wchar_t* name;
    std::wstring ColumnState::*text;
};
constexpr TextName TextsOfColumn[] = {
    {L".formatlevel", &ColumnState::formatLevel},
    {L".cellformatlevel", &ColumnState::cellFormatLevel},
    {L".filter", &ColumnState::filter},
    {L".key", &ColumnState::key},
};

constexpr const wchar_t *FirstDate = L".filterfirst", *LastDate = L".filterlast", *FilterValues = L".filtervalues";
constexpr const wchar_t *Country = L"country", *CollapsedGroups = L"collapsegroups";

template <class State, size_t count>
void WriteNumbers(CNamedValues& values, const State& state, const NumberName<State> (&names)[count],
                  const std::wstring& prefix = {}) {
    // An unset number is left out and is unset again when read, while 0 is written.
    for (const auto& [name, number] : names) {
        if (state.*number) values.Put(prefix + name, *(state.*number));
    }
}

template <class State, size_t count>
void ReadNumbers(const CNamedValues& values, State& state, const NumberName<State> (&names)[count],
                 const std::wstring& prefix = {}) {
    // Sets every member of the table, to unset where the name is missing or has a value of another
    // kind.
    for (const auto& [name, number] : names) state.*number = values.Number(prefix + name);
}

std::wstring PrefixOf(long column) { return L"c" + std::to_wstring(column); }

// The ranges 1 to 3 and 5 to 5 give "1-3 5".
std::wstring WriteRanges(const std::vector<IndexRange>& ranges) {
    std::wstring text;
    for (const auto& [first, last] : ranges) {
        if (!text.empty()) text += L' ';
        text += std::to_wstring(first);
        if (last != first) text.append(L"-").append(std::to_wstring(last));
    }
    return text;
}

std::optional<long> ReadIndex(std::wstring_view text) {
    const std::optional<double> number = EXPR::ReadNumber(text);
    // Anything left over behind the number makes the whole piece unreadable, so "3x" gives nothing
    // rather than 3.
    if (!number || !text.empty()) return {};
    // Cut before the cast, as a double that is too large for a long must not be converted.
    return static_cast<long>(std::min<double>(*number, LONG_MAX));
}

std::vector<IndexRange> ReadRanges(std::wstring_view text) {
    std::vector<IndexRange> ranges;
    for (const std::wstring_view piece : SplitText(text, L" ")) {
        // Without a dash this is the end of the piece. "5" and "5-" both give 5 to 5, since an end
        // that can't be read falls back to the first; a piece without a readable first is passed
        // over.
        const size_t dash = std::min(piece.find(L'-'), piece.size());
        const std::optional<long> first = ReadIndex(piece.substr(0, dash));
        if (first)
            ranges.push_back({*first, ReadIndex(piece.substr(std::min(dash + 1, piece.size()))).value_or(*first)});
    }
    return ranges;
}

// Column 3 gives "C3:1" ascending and "C3:2" descending.
std::wstring WriteKey(const SortKey& key) {
    return L"C" + std::to_wstring(key.column) + (key.ascending ? L":1" : L":2");
}

std::vector<SortKey> ReadKeys(std::wstring_view text) {
    std::vector<SortKey> keys;
    for (const std::wstring_view piece : SplitText(text, L" ")) {
        const size_t colon = piece.find(L':');
        if (!piece.starts_with(L'C') || colon == piece.npos) continue;
        // In "C3:2" the colon is at 2, so one character from 1 on is the column and the rest
        // behind the colon is the order.
        const std::optional<long> column = ReadIndex(piece.substr(1, colon - 1)),
                                  order = ReadIndex(piece.substr(colon + 1));
        // A missing order or 0 drops the key; any other number than SortAscending sorts
        // descending.
        if (column && order.value_or(0)) keys.push_back({*column, *order == SortAscending});
    }
    return keys;
}

ColumnState ReadColumn(const CNamedValues& values, const std::wstring& prefix) {
    ColumnState column;
    ReadNumbers(values, column, NumbersOfColumn, prefix);
    for (const auto& [name, number] : NumbersOfColumn) {
        // Negative numbers of a column count as not stored. An unset one compares as less than 0
        // as well, and the reset changes nothing there.
        if (column.*number < 0) (column.*number).reset();
    }
    for (const auto& [name, text] : TextsOfColumn) column.*text = values.Text(prefix + name).value_or(L"");
    column.filterDates = {values.Date(prefix + FirstDate), values.Date(prefix + LastDate)};
    column.filterValues = ReadValues(values.Text(prefix + FilterValues).value_or(L""));
    return column;
}

// Only those that the text says something of, whatever their number is said to be.
std::map<long, ColumnState> ReadColumns(const CNamedValues& values, long count) {
    std::map<long, ColumnState> columns;
    for (std::wstring_view name : values.Names()) {
        // Passes over "country", which has no dot. "chart.hscroll" gets further, but "hart" is no
        // index.
        if (!name.starts_with(L'c') || name.find(L'.') == name.npos) continue;
        const std::optional<long> index = ReadIndex(name.substr(1, name.find(L'.') - 1));
        // A column has several names but is read at the first of them, with all its values. An
        // index from count on is ignored.
        if (index && *index < count && !columns.contains(*index))
            columns[*index] = ReadColumn(values, PrefixOf(*index));
    }
    return columns;
}

// Other texts than stored ones would take away the selection and the order, which are given by leaving them out.
bool IsOfView(std::wstring_view name) {
    // One of these names is enough for the text to be taken. "country", "collapsegroups" or
    // columns other than c0 don't suffice alone.
    constexpr std::wstring_view Others[] = {L"multiplesort", L"singlesort", L"filterprompt", L"select", L"collapse"};
    return name.starts_with(L"chart.") || name.starts_with(L"c0.") || std::ranges::count(Others, name) ||
           std::ranges::count(NumbersOfView, name, &NumberName<ViewState>::name);
}

// Nothing for what isn't packed, though it may look so.
std::optional<std::wstring> Unpack(std::wstring_view text) {
    constexpr std::wstring_view Blanks = L" \t\r\n";
    const size_t first = text.find_first_not_of(Blanks);
    if (first == text.npos) return {};
    text = text.substr(first, text.find_last_not_of(Blanks) - first + 1);
    const std::vector<BYTE> bytes = DecodeWholeText(text, LargestText);
    // Fewer bytes than one character mean that the text wasn't packed, and the caller reads it as
    // it is.
    if (bytes.size() < sizeof(wchar_t)) return {};
    // A last odd byte is dropped: 7 bytes give 3 characters of two bytes. The bytes are copied, as
    // they needn't be aligned for wchar_t.
    std::wstring plain(bytes.size() / sizeof(wchar_t), L'\0');
    std::memcpy(plain.data(), bytes.data(), plain.size() * sizeof(wchar_t));
    return plain;
}

}  // namespace

std::wstring WriteState(const ViewState& state) {
    CNamedValues values;
    WriteNumbers(values, state, NumbersOfView);
    for (const auto& [index, column] : state.columns) {
        WriteNumbers(values, column, NumbersOfColumn, PrefixOf(index));
        for (const auto& [name, text] : TextsOfColumn) values.PutUnlessEmpty(PrefixOf(index) + name, column.*text);
        const DateInterval& dates = column.filterDates;
        if (dates.first) values.PutDate(PrefixOf(index) + FirstDate, *dates.first);
        if (dates.last) values.PutDate(PrefixOf(index) + LastDate, *dates.last);
        const auto isEmpty = [](const CVariant& value) { return value.IsEmpty(); };
        // True for no values at all, too. The country is written only along with filter values, as
        // their wording depends on it.
        if (std::ranges::all_of(column.filterValues, isEmpty)) continue;
        values.Put(PrefixOf(index) + FilterValues, WriteValues(column.filterValues));
        if (state.country) values.Put(Country, *state.country);
    }
    std::wstring keys;
    for (const SortKey& key : state.sortKeys) keys += (keys.empty() ? L"" : L" ") + WriteKey(key);
    values.PutUnlessEmpty(L"multiplesort", keys);
    if (state.headerKey) values.Put(L"singlesort", WriteKey(*state.headerKey));
    // Written even if empty: that tells a prompt shown without words from none.
    if (state.prompt) values.Put(L"filterprompt", *state.prompt);
    values.PutUnlessEmpty(L"select", WriteRanges(state.selected));
    // An empty list is left out, and ReadState takes the missing name for an empty list again.
    if (state.collapsed) values.PutUnlessEmpty(L"collapse", WriteRanges(*state.collapsed));
    // Written even if empty, because its presence tells that headings were counted apart from the
    // rows.
    if (state.collapsedGroups) values.Put(CollapsedGroups, WriteRanges(*state.collapsedGroups));

    WriteNumbers(values, state.chart, NumbersOfChart);
    if (state.chart.firstDate) values.PutDate(L"chart.firstvisibledate", *state.chart.firstDate);
    std::wstring dates;
    for (const DATE date : state.chart.selectedDates) dates += (dates.empty() ? L"" : L",") + WriteDate(date);
    values.Put(L"chart.selectdates", dates);

    const std::wstring text = values.ToText();
    // Packs the characters as they lie in memory; Unpack copies them back the same way.
    return EncodeCompressedText({reinterpret_cast<const BYTE*>(text.data()), text.size() * sizeof(wchar_t)});
}

std::optional<ViewState> ReadState(std::wstring_view text) {
    const std::optional<std::wstring> unpacked = Unpack(text);
    const CNamedValues values(unpacked ? *unpacked : text);
    if (std::ranges::none_of(values.Names(), IsOfView)) return {};

    ViewState state;
    ReadNumbers(values, state, NumbersOfView);
    // The count must have been read before. Without "columns" it is 0, and no column is taken from
    // the text.
    state.columns = ReadColumns(values, state.columnCount.value_or(0));
    state.sortKeys = ReadKeys(values.Text(L"multiplesort").value_or(L""));
    // Overrules "grouplevels", which was read above.
    if (values.Number(L"ungrouped").value_or(0)) state.groupLevels = 0;  // in older texts
    const std::vector<SortKey> header = ReadKeys(values.Text(L"singlesort").value_or(L""));
    if (!header.empty()) state.headerKey = header.front();
    state.country = values.Text(Country);
    state.prompt = values.Text(L"filterprompt");
    state.selected = ReadRanges(values.Text(L"select").value_or(L""));
    const std::optional<std::wstring> collapsed = values.Text(L"collapse");
    // A missing name gives an empty list, so that nothing is collapsed. Only a name with an empty
    // text makes the list unset.
    state.collapsed = ReadRanges(collapsed.value_or(L""));
    if (collapsed && collapsed->empty()) state.collapsed.reset();  // all stay as they are
    if (const auto groups = values.Text(CollapsedGroups)) state.collapsedGroups = ReadRanges(*groups);

    ReadNumbers(values, state.chart, NumbersOfChart);
    state.chart.firstDate = values.Date(L"chart.firstvisibledate");
    const std::wstring dates = values.Text(L"chart.selectdates").value_or(L"");
    for (const std::wstring_view date : SplitText(dates, L",")) {
        // ReadDate would turn an empty piece into the present date.
        if (!date.empty()) state.chart.selectedDates.push_back(ReadDate(date));
    }
    return state;
}
