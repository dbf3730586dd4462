/*
 * Stores a cell's value, its format and its rarer attributes, and decides on loading whether the
 * text of a value is a number, a date, a flag or just text. The column's sort type or editor tells
 * the kind where it can; otherwise the text itself is tried. Saving puts numbers and dates through
 * the same reading beforehand and adds a Kind attribute where another kind would come out. KindOf
 * and ReadAs thus serve both directions, and a column needs its sort type and editor before its
 * cells are loaded.
 */
#include "exchange/documents/cells.h"

#include <algorithm>
#include <iterator>
#include <optional>

#include "exchange/documents/attributes.h"
#include "model/cell.h"
#include "model/cell_caption.h"
#include "model/column.h"
#include "model/editor/editor_settings.h"
#include "platform/com/number_text.h"
#include "platform/com/variant_text.h"

namespace documents {

namespace {

using Cell = CWindowListCell;

// What only few cells have.
const Attribute<Cell> CellRows[] = {
    {L"Image", Number, [](Cell& cell) { return CVariant(cell.Attributes().image); },
     [](Cell& cell, const CVariant& value) { cell.EditAttributes().image = VariantToLong(value); }, CVariant(0)},
    {L"Images", Text, [](Cell& cell) { return cell.Attributes().images; },
     [](Cell& cell, const CVariant& value) { cell.EditAttributes().images = value; }},
    {L"State", Number, [](Cell& cell) { return CVariant(cell.GetState()); },
     [](Cell& cell, const CVariant& value) { cell.PutState(VariantToLong(value)); }, CVariant(0)},
    {L"FormatLevel", Text,
     [](Cell& cell) {
         // Tests whether the cell has a format of its own, not whether that is empty: an own but
         // empty one is still given.
         const auto& own = cell.Attributes().formatLevel;
         return own ? CVariant(*own) : CVariant();
     },
     [](Cell& cell, const CVariant& value) { cell.EditAttributes().formatLevel = VariantToText(value); }},
    {L"BackColor", Number, [](Cell& cell) { return UnsignedColour(cell.Attributes().textFont.backColour); },
     [](Cell& cell, const CVariant& value) { cell.EditAttributes().textFont.backColour = VariantToLong(value); }},
    {L"ForeColor", Number, [](Cell& cell) { return UnsignedColour(cell.Attributes().textFont.foreColour); },
     [](Cell& cell, const CVariant& value) { cell.EditAttributes().textFont.foreColour = VariantToLong(value); }},
    {L"Data", Text, [](Cell& cell) { return cell.Attributes().data; },
     [](Cell& cell, const CVariant& value) { cell.EditAttributes().data = value; }},
};

// What the texts of a column mean; where nothing tells it, each by itself.
std::optional<ValueKind> KindOf(const CWindowListColumnInfo& column) {
    // The sort type outranks the editor: a column sorted as numbers but edited as dates gives
    // Number.
    if (column.sortType == SortDate || column.sortType == SortDateTime) return Date;
    if (column.sortType == SortNumeric) return Number;
    // A column without an editor counts as ReadOnly, which tells no kind.
    switch (column.editor ? column.editor->editType : ReadOnly) {
        case DateType:
            return Date;
        case SpinType:
        case ProgressBarType:
        case SliderType:
        case CalculatorType:
            return Number;
        default:
            return std::nullopt;
    }
}

CVariant ReadAs(std::optional<ValueKind> kind, const CVariant& text, const CFormats& formats) {
    // The text has to hold a BSTR, as the type isn't checked here; ReadValue returns before this
    // when there is no text.
    const std::wstring_view characters = ViewOf(text.Get().bstrVal);
    if (!kind) return formats.ReadValue(characters).value_or(text);
    if (kind == Number) return formats.ReadNumberOrText(characters);
    // For the kind Text no date is tried and the text comes back unchanged. So does text in a date
    // column that can't be read as a date, which is kept rather than dropped.
    const auto date = kind == Date ? formats.ReadDate(characters) : std::nullopt;
    return date ? CVariant::Date(*date) : text;
}

// A cell tells its own kind where its text would be taken for another one.
struct OwnKind {
    long number;  // in the document
    ValueKind kind;
};
constexpr const wchar_t* OwnKindName = L"Kind";
// The number is the VARIANT type itself. VT_BOOL has no row, because ReadValue deals with it
// before it searches here.
constexpr OwnKind OwnKinds[] = {{VT_R8, Number}, {VT_DATE, Date}, {VT_BSTR, Text}};

// Folds the number types into VT_R8, so a long and a double count as the same kind and their
// difference alone needs no Kind.
long OwnKindOf(const VARIANT& value) { return IsNumber(value) ? long{VT_R8} : value.vt; }

bool HoldsChecks(const CWindowListColumnInfo& column) {
    return column.editor && column.editor->editType == CheckValueType;
}

bool HidesItsKind(const VARIANT& value, const CWindowListColumnInfo& column, const CFormats& formats) {
    const std::optional<ValueKind> ofColumn = KindOf(column);
    const long own = OwnKindOf(value);
    if (own == VT_BOOL) return !HoldsChecks(column);
    // Text is marked only where the column tells no kind and the formats would read it as
    // something else. In a column of numbers or dates the column decides, and text that reads as
    // such comes back converted.
    if (own == VT_BSTR) return !ofColumn && formats.ReadValue(ViewOf(value.bstrVal));
    if (own != VT_R8 && own != VT_DATE) return false;
    // Tries the round trip: the value is written as text and read as this column would read it. If
    // a number in a date column would return as a date, the kinds differ and VT_R8 is stored with
    // it.
    const CVariant text(formats.Write(value).value_or(std::wstring()));
    return OwnKindOf(ReadAs(ofColumn, text, formats)) != own;
}

CVariant ReadValue(const CElementReader& element, const CWindowListColumnInfo* column) {
    const CVariant text = element.Text(L"Value");
    if (text.IsEmpty() || !column) return text;
    const long told = element.Integer(OwnKindName).value_or(0);
    const bool isTrue = ViewOf(text.Get().bstrVal) == L"-1";
    if (told == VT_BOOL) return CVariant(isTrue);
    if (HoldsChecks(*column) && isTrue) return CVariant(true);  // the number would be neither
    // A told kind outranks the column's. A missing Kind counts as 0, which matches no row, so the
    // column's kind applies.
    const auto own = std::ranges::find(OwnKinds, told, &OwnKind::number);
    return ReadAs(own == std::end(OwnKinds) ? KindOf(*column) : own->kind, text, element.Formats());
}

}  // namespace

void SaveCell(DocumentText& document, Cell& cell) {
    CElementWriter element(document, L"Cell");
    const CVariant value = GetCurrentValue(cell);
    element.Put(L"Value", value);
    const CWindowListColumnInfo* column = cell.GetColumn();
    if (column && HidesItsKind(value, *column, document.formats)) {
        element.Put(OwnKindName, CVariant(OwnKindOf(value)));
    }
    if (const long format = cell.GetValueFormat()) element.Put(L"ValueFormat", CVariant(format));
    // The state is asked for separately, since a cell that is otherwise plain may still have one.
    if (!cell.IsPlain() || cell.GetState()) SaveAttributes(element, cell, CellRows);
}

void LoadCell(const CElementReader& element, Cell& cell) {
    cell.PutValue(ReadValue(element, cell.GetColumn()));
    // A cell with nothing but a value ends here, without a pass through the table.
    if (!element.HasOthersThan(L"Value")) return;
    const long format = element.Integer(L"ValueFormat").value_or(0);
    // Own attributes are edited only if the format differs from the one already in effect; 0
    // counts as not given.
    if (format && format != cell.GetValueFormat()) cell.EditAttributes().valueFormat = format;
    LoadAttributes(element, cell, CellRows);
}

}  // namespace documents
