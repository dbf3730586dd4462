/*
 * Writes the columns of a list with caption, width, position and a table of settings, and adds new
 * columns from such elements. Saving goes by index and stores the position beside it, because the
 * place where a column is shown is separate from its index. Loading keeps the two apart as well:
 * it first creates the columns in the order of the document, and only then moves them to their
 * positions. Columns that are already in the list are not removed here.
 */
#include "exchange/documents/columns.h"

#include <algorithm>

#include "exchange/documents/attributes.h"
#include "model/column_tree.h"
#include "model/editor/editor_settings.h"
#include "platform/com/variant_text.h"

namespace documents {

namespace {

using Column = CWindowListColumnInfo;

// What the column gives to its cells.
template <DefColumnEnum property>
Attribute<Column> CellDefault(const wchar_t* name, ValueKind kind, CVariant usual) {
    // The value is passed on as it is, so the kind given by the row decides what type the default
    // has after loading.
    return {name, kind, [](Column& column) { return column.defaults.Get(property); },
            [](Column& column, const CVariant& value) { column.defaults.Set(property, value); }, std::move(usual)};
}
template <DefColumnEnum property>
Attribute<Column> CellFlag(const wchar_t* name, bool usual) {
    // Loading turns the number into a boolean before storing it, so the default holds a real flag
    // and not the number from the document.
    return {
        name, Number, [](Column& column) { return FlagValue(column.defaults.GetBool(property)); },
        [](Column& column, const CVariant& value) { column.defaults.Set(property, CVariant(VariantToBool(value))); },
        FlagValue(usual)};
}

// Its text isn't stored: a pattern or a list of values without one would match nothing.
void LoadFilterType(CColumnFilter& filter, long type) {
    // The type has to be set first, since the base type and the question whether the filter is
    // active both depend on it.
    filter.SetType(type);
    const FilterTypeEnum base = filter.GetBaseType();
    // Three base types work without a text: all, blanks and non-blanks. For any other, a filter
    // that has become active is cleared again, so that it doesn't hide the rows.
    const bool needsText = base != ovAll && base != ovBlanks && base != ovNonBlanks;
    if (needsText && filter.IsActive()) filter.Clear(false);
}

// CellValueToItemBarProperty has -1 as its usual value, because 0 is already a bar property,
// ovBarName. LevelKey is handed over as a variant, without a conversion to text.
const Attribute<Column> ColumnAttributes[] = {
    TextField<&Column::htmlCaption>(L"HTMLCaption"),
    NumberField<&Column::headerImage>(L"Image", CVariant(0)),
    {L"Visible", Number, [](Column& column) { return FlagValue(IsShownByItself(column)); },
     [](Column& column, const CVariant& value) { column.visible = VariantToBool(value); }, FlagValue(true)},
    {L"LevelKey", Text, [](Column& column) { return column.levelKey; },
     [](Column& column, const CVariant& value) { column.levelKey = value; }},
    FlagField<&Column::partialCheck>(L"PartialCheck", FlagValue(false)),
    FlagField<&Column::displayFilterButton>(L"DisplayFilterButton", FlagValue(false)),
    FlagField<&Column::displayFilterPattern>(L"DisplayFilterPattern", FlagValue(true)),
    {L"FilterType", Number, [](Column& column) { return CVariant(column.filter.GetType()); },
     [](Column& column, const CVariant& value) { LoadFilterType(column.filter, VariantToLong(value)); }, CVariant(0)},
    NumberField<&Column::filterList>(L"FilterList", CVariant(0)),
    FlagField<&Column::filterOnType>(L"FilterOnType", FlagValue(false)),
    FlagField<&Column::displayFilterDate>(L"DisplayFilterDate", FlagValue(false)),
    CellFlag<ovCellHasCheckBox>(L"CheckBox", false),
    CellFlag<ovCellSingleLine>(L"SingleLine", true),
    CellDefault<ovCellValueFormat>(L"ValueFormat", Number, CVariant(0)),
    {L"EditType", Number, [](Column& column) { return CVariant(static_cast<long>(column.editor->editType)); },
     [](Column& column, const CVariant& value) {
         if (column.editor) column.editor->SetType(static_cast<EditTypeEnum>(VariantToLong(value)));
     },
     CVariant(0)},
    NumberField<&Column::sortType>(L"SortType", CVariant(0)),
    CellDefault<ovCellValueToItemBarProperty>(L"CellValueToItemBarProperty", Number, CVariant(-1)),
    CellDefault<ovCellValueToItemBarKey>(L"CellValueToItemBarKey", Text, {}),
    TextField<&Column::formatLevel>(L"FormatLevel"),
    CellDefault<ovCellFormatLevel>(L"CellFormatLevel", Text, {}),
    {L"FormatColumn", Text, [](Column& column) { return CVariant(column.formatColumn.GetExpression()); },
     [](Column& column, const CVariant& value) { column.formatColumn.SetExpression(VariantToText(value)); },
     CVariant(L"")},
};

// A created column with the place it shall take, held until the others exist. The shared pointer
// keeps the object valid even if a handler takes the column out of the list meanwhile.
struct NewColumn {
    std::shared_ptr<Column> column;
    long position;
};

// Handlers of the event that it has come may remove it.
NewColumn LoadColumn(const CElementReader& element, CWindowListColumns& columns) {
    const auto column = columns.NewColumn(VariantToText(element.Text(L"Caption")));
    LoadAttributes(element, *column, ColumnAttributes);
    constexpr long Narrowest = 3;
    // Both a missing width and a 0 leave the new column the width it came with. Other values are
    // raised to at least 3: a 1 becomes 3, an 80 stays.
    const long width = element.Integer(L"Width").value_or(0);
    if (width) column->width = std::max(width, Narrowest);
    // Without a position the column gets the count of columns at this moment, asked after it was
    // created.
    return {column, element.Integer(L"Position").value_or(columns.GetCount())};
}

}  // namespace

void SaveColumns(DocumentText& document, const Plan& plan) {
    CElementWriter element(document, L"Columns");
    element.Put(L"AllowCellValueToItemBar", FlagValue(plan.list.items.settings.allowCellValueToItemBar));
    // Runs before the loop, so that position and visibility of every column are written from the
    // same settled state.
    SettleFamilies(plan.list.columns);
    // Goes by index and not by position, as the cells of an item are stored in the order of the
    // indexes too.
    for (long index = 0; index < plan.list.columns.GetCount(); index++) {
        Column& column = *plan.list.columns.GetColumn(index);
        CElementWriter of(document, L"Column");
        of.PutUnlessEmpty(L"Caption", column.caption);
        of.Put(L"Position", CVariant(column.GetPosition()));
        of.Put(L"Width", CVariant(column.width));
        SaveAttributes(of, column, ColumnAttributes);
    }
}

void LoadColumns(const CElementReader& element, const Plan& plan) {
    // Assigned even where the attribute is absent, so the setting of the former list doesn't carry
    // over.
    const CVariant isBound = element.Value(L"AllowCellValueToItemBar", Number);
    plan.list.items.settings.allowCellValueToItemBar = VariantToBool(isBound);
    // Moving waits until the columns are all there, since a position may lie beyond those created
    // so far.
    std::vector<NewColumn> added;
    element.ForEach(L"Column", [&](const CElementReader& of) { added.push_back(LoadColumn(of, plan.list.columns)); });
    // From the first place on: no column then moves one that stands where it belongs.
    std::ranges::stable_sort(added, {}, &NewColumn::position);
    // The index is asked anew for each move. With A, B and C for the places 2, 0 and 1, B goes
    // first and gives B A C, then C gives B C A, and A already stands at 2. The sort is stable, so
    // columns with equal positions are handled in the order of the document.
    for (const NewColumn& each : added) plan.list.columns.MoveColumn(each.column->GetIndex(), each.position);
}

}  // namespace documents
