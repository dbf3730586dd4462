/*
 * Finds the date or number behind what a cell shows, and uses it to write a filter anew.
 * RewordFilter treats dates, conditions and chosen entries differently; for chosen entries,
 * RewordChosen looks through the cells for one with the same value and takes over its text. The
 * values run parallel to the entries of the filter.
 */
#include "model/filter_wording.h"

#include <map>
#include <utility>

#include "model/cell_caption.h"
#include "model/column.h"
#include "model/editor/password.h"
#include "model/items.h"
#include "platform/com/converted.h"
#include "platform/com/date.h"
#include "platform/com/number_text.h"
#include "platform/com/variant_text.h"
#include "platform/deferred_deletion.h"

namespace {

// Dates are the same within a second.
std::pair<bool, double> KeyOf(const CVariant& value) {
    // The flag keeps a date from matching a plain number that happens to equal its seconds.
    const bool isDate = value.Type() == VT_DATE;
    return {isDate, isDate ? SecondsFromDate(value.Get().date) : VariantToNumber(value)};
}

// Cells may show more than the value, such as a unit: the first one that has it tells its caption.
void RewordChosen(CWindowListColumnInfo& column, CWindowListItems& items, const std::vector<CVariant>& values) {
    std::vector<std::wstring> captions = column.filter.GetItems();
    // Values and entries are matched by position, so lists of different lengths can't be used.
    if (values.size() != captions.size()) return;
    std::multimap<std::pair<bool, double>, size_t> missing;
    for (size_t i = 0; i < values.size(); i++) {
        if (values[i].IsEmpty()) continue;
        // This wording stays if no cell has the value. Entries with an empty value keep their
        // caption.
        captions[i] = VariantToText(values[i]);
        missing.emplace(KeyOf(values[i]), i);
    }

    PROTECTDELETEDOBJECT protect;  // the host is asked for texts, and may remove items
    // A copy, since the storage may change while texts are asked for.
    const std::vector<CWindowListItem*> all(items.Storage().begin(), items.Storage().end());
    for (auto item = all.begin(); item != all.end() && !missing.empty(); ++item) {
        CWindowListCell* cell = (*item)->GetHandle() ? (*item)->GetCell(column.GetIndex()) : nullptr;
        for (; cell; cell = column.filterList & ovIncludeInnerCells ? cell->GetInner() : nullptr) {
            const CVariant value = GetWordedValue(*cell);
            const auto [first, last] =
                value.IsEmpty() ? std::pair(missing.end(), missing.end()) : missing.equal_range(KeyOf(value));
            for (auto found = first; found != last; ++found) captions[found->second] = GetSeenText(*cell);
            // Entries with an equal key are served together and then taken out, so later cells
            // can't change them and the search ends once nothing is missing.
            missing.erase(first, last);
        }
    }

    column.filter.SetItems(captions);
    // The values are attached after SetItems, to the entries found by their new captions.
    for (size_t i = 0; i < values.size(); i++) {
        if (!values[i].IsEmpty()) column.filter.FindChosen(captions[i])->value = values[i];
    }
}

}  // namespace

CVariant GetWordedValue(CWindowListCell& cell) {
    if (PasswordCharOf(cell)) return {};
    const CVariant value = GetComputedValue(cell);
    if (value.Type() == VT_DATE || IsNumber(value)) return value;
    // A text is looked into only where GetShownValue gives nothing.
    if (value.Type() != VT_BSTR || GetShownValue(cell)) return {};
    // Formulas give texts.
    CVariant number = Converted(value, VT_R8);
    if (!number.IsEmpty()) return number;
    const std::optional<DATE> date = VariantToDate(value);
    return date ? CVariant::Date(*date) : CVariant();
}

void RewordFilter(CWindowListColumnInfo& column, CWindowListItems& items, const std::vector<CVariant>& values) {
    CColumnFilter& filter = column.filter;
    // Setting the same dates again has the filter word them anew.
    if (filter.HasDates()) return filter.SetDates(filter.GetDates());
    if (filter.HasConditions()) return filter.SetNumbers(values);
    if (filter.GetBaseType() == ovFilter) RewordChosen(column, items, values);
}
