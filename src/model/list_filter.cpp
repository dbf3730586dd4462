/*
 * Decides which items of the list are shown. TakeFilters collects the columns whose filters are
 * active, and ChooseItems sends the items through these or shows them all. A cell is tested by its
 * check state, by chosen captions, by its value as a date or number, or else by its text. The
 * criteria join the answers of the columns, and the typed words are looked for last. A column
 * whose filter becomes active later counts only after the next TakeFilters. Hosts may step in
 * while captions are computed, so columns are shared and settings copied for the walk.
 */
#include "model/list_filter.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "expression/filter_criteria.h"
#include "model/cell_caption.h"
#include "model/check_states.h"
#include "model/column_texts.h"
#include "model/columns.h"
#include "model/editor/editor_settings.h"
#include "model/editor/password.h"
#include "model/filter_description.h"
#include "model/filter_wording.h"
#include "model/items.h"
#include "model/list_owner.h"
#include "platform/com/converted.h"
#include "platform/com/number_text.h"
#include "platform/com/variant_text.h"

namespace {

std::wstring FilteredText(const CWindowListColumnInfo& column, CWindowListCell& cell) {
    const FilterTypeEnum type = column.filter.GetBaseType();
    if (type == ovImage) return std::to_wstring(cell.Attributes().image);
    // Conditions are for the number, not for what the host's handler makes of it.
    const bool isForValue = type == ovNumeric && column.fireFormatColumn && !PasswordCharOf(cell);
    if (isForValue) return VariantToText(GetComputedValue(cell));
    return GetSeenText(cell);
}

// Dates and numbers are tested as such, however they are worded, and so are texts that are one: typed ones, and those
// that a formula gave. But entries of a list are known by their captions.
std::optional<bool> MatchesValue(const CColumnFilter& filter, CWindowListCell& cell) {
    // No answer isn't a failed match: Matches then goes on to the text as it is seen, so the value
    // of a password cell isn't tested here.
    if (PasswordCharOf(cell)) return std::nullopt;
    const CVariant value = GetComputedValue(cell);
    if (filter.HasDates() && value.Type() == VT_DATE) return filter.MatchesDate(value.Get().date);
    const bool isText = value.Type() == VT_BSTR;
    // A number under a date filter gets no answer either, so a 5 is tested by its text and not
    // read as a day.
    if (!isText && (filter.HasDates() || !IsNumber(value))) return std::nullopt;

    const auto editor = cell.GetEditor();
    if (editor && !editor->ShowsValue() && editor->FindEntry(value)) return std::nullopt;
    if (filter.HasDates()) {
        const std::optional<DATE> date = VariantToDate(value);
        return date ? std::optional(filter.MatchesDate(*date)) : std::nullopt;
    }
    const CVariant number = Converted(value, VT_R8);
    return number.IsEmpty() ? std::nullopt : std::optional(filter.MatchesNumber(number.Get().dblVal));
}

// A chosen caption takes its value from the first cell found to show it; once it has one, later
// cells stop at the early return. The caption is looked up twice because a handler may change the
// filter while the value is computed, and the first pointer could then dangle.
bool IsChosen(CColumnFilter& filter, CWindowListCell& cell) {
    const std::wstring caption = GetSeenText(cell);
    const ChosenValue* const chosen = filter.FindChosen(caption);
    if (!chosen || chosen->value) return chosen;
    const CVariant value = GetWordedValue(cell);
    if (ChosenValue* const still = filter.FindChosen(caption)) still->value = value;  // unless a handler changed it
    return true;
}

bool Matches(CWindowListColumnInfo& column, CWindowListCell& cell) {
    CColumnFilter& filter = column.filter;
    const auto matches = [&] {
        if (filter.TestsState()) return filter.MatchesState(GetCheckState(cell));
        if (filter.GetBaseType() == ovFilter) return IsChosen(filter, cell);
        const auto answer = filter.HasDates() || filter.HasConditions() ? MatchesValue(filter, cell) : std::nullopt;
        return answer ? *answer : filter.Matches(FilteredText(column, cell));
    };
    // An excluding filter turns the answer round: a match gives true != true, and the cell fails.
    return matches() != filter.Excludes();
}

// One matching cell is enough, be it the outer or an inner one. An item without a cell in the
// column fails, even where the filter excludes.
bool Passes(CWindowListColumnInfo& column, const CWindowListItem& item) {
    CWindowListCell* cell = item.GetCell(column.GetIndex());
    const bool withInner = column.filterList & ovIncludeInnerCells;
    for (; cell; cell = withInner ? cell->GetInner() : nullptr) {
        if (Matches(column, *cell)) return true;
    }
    return false;
}

// Looks for what was typed in the columns that the host wants searched, or in all where none of them is there.
class CPromptSearch {
public:
    CPromptSearch(const CPromptFilter& prompt, const CWindowListItems& items) : m_prompt(prompt) {
        const CWindowListColumns& columns = items.GetColumns();
        const std::vector<long>& searched = prompt.SearchedColumns();
        const bool isAny = std::ranges::any_of(searched, [&](long index) { return columns.IsValidIndex(index); });
        for (long i = 0; i < columns.GetCount(); i++) {
            if (!isAny || std::ranges::count(searched, i)) m_texts.push_back({i, {items, *columns.GetColumn(i)}});
        }
    }

    // The prompt pulls one text at a time, so columns beyond the point where it stops asking are
    // never worded. Columns in which the item has no cell are stepped over, and an empty answer
    // means that no text is left.
    bool Passes(const CWindowListItem& item) {
        auto next = m_texts.begin();
        return m_prompt.Passes([&]() -> std::optional<std::wstring_view> {
            while (next != m_texts.end()) {
                Column& column = *next++;
                if (CWindowListCell* cell = item.GetCell(column.index)) return column.texts.Of(*cell);
            }
            return std::nullopt;
        });
    }

private:
    struct Column {
        long index;
        CColumnTexts texts;
    };

    const CPromptFilter m_prompt;
    std::vector<Column> m_texts;
};

}  // namespace

CListFilter::CListFilter(CWindowListColumns& columns, CWindowListItems& items) : m_columns(columns), m_items(items) {
    m_columns.Observers().Add(*this);
}

// The columns hold a bare pointer to this observer, so they must outlive the filter.
CListFilter::~CListFilter() { m_columns.Observers().Remove(*this); }

std::wstring CListFilter::Describe() const { return DescribeFilter(m_filtered, criteria, captions); }

void CListFilter::FollowCountry() {
    if (!m_country.HasChanged()) return;
    m_items.GetOwner().RefreshAll(Refresh::Layout);  // every date and number is written in another way
    for (long i = 0; i < m_columns.GetCount(); i++) {
        const std::shared_ptr<CWindowListColumnInfo> column = m_columns.Share(i);  // cells may ask the host
        RewordFilter(*column, m_items, column->filter.GetValues());
    }
}

void CListFilter::TakeFilters() {
    // This comes first, as it may reword the very filters that are taken below.
    FollowCountry();
    Forget();
    for (long i = 0; i < m_columns.GetCount(); i++) {
        CColumnFilter& filter = m_columns.GetColumn(i)->filter;
        filter.SetDateSeparator(captions[ovFilterBarDateTo]);
        if (filter.IsActive()) m_filtered.push_back(m_columns.Share(i));
    }
}

// A removed column ends here, and what it holds may call the list as it does.
void CListFilter::Forget() { const auto released = std::exchange(m_filtered, {}); }

void CListFilter::AfterColumnRemoved() {
    // The share keeps a removed column alive, but it no longer belongs to any columns, and that
    // marks it here.
    const auto isGone = [](const auto& column) { return !column->GetColumns(); };
    if (std::erase_if(m_filtered, isGone)) ChooseItems();
}

// The items stay as they were chosen until somebody calls ChooseItems.
void CListFilter::ClearFilters() {
    Forget();
    for (long i = 0; i < m_columns.GetCount(); i++) {
        CWindowListColumnInfo& column = *m_columns.GetColumn(i);
        column.filter.Clear(column.filterOnType);
    }
}

void CListFilter::ChooseItems() {
    IsOn() ? ShowMatches() : m_items.Filter().ShowAll();
    m_items.GetOwner().AfterFilter();
}

void CListFilter::ShowMatches() {
    // Copies: computing a caption may fire an event, and the host may filter anew there.
    CPromptSearch search(prompt, m_items);
    m_items.Filter().Apply(include, [&, columns = m_filtered, criteria = criteria](CWindowListItem& item) {
        if (m_items.Locked().IsLocked(item)) return false;  // it stays, and isn't counted
        if (columns.empty()) return search.Passes(item);
        EXPR::CVariantVariables answers;
        for (const auto& column : columns) {
            // A handler may have removed the column during the walk; it has no say any more.
            if (!column->GetColumns()) continue;
            const bool passes = Passes(*column, item);
            // Without an expression one failure settles it. With one, the other columns are still
            // needed: under "%0 or not %2" an item that fails both passes.
            if (!passes && !criteria.HasExpression()) return false;
            answers.Set(column->GetIndex(), passes);
        }
        return PassesFilters(criteria, answers) && search.Passes(item);
    });
}
