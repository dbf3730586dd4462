#include "exchange/documents/cells.h"

#include "exchange/documents/attributes.h"
#include "model/cell.h"
#include "model/cell_caption.h"
#include "model/column.h"
#include "model/editor/editor_settings.h"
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

CVariant ReadValue(const CElementReader& element, const CWindowListColumnInfo* column) {
    CVariant text = element.Text(L"Value");
    if (text.IsEmpty() || !column) return text;
    const std::wstring_view characters = ViewOf(text.Get().bstrVal);
    const EditTypeEnum editType = column->editor ? column->editor->editType : ReadOnly;
    const bool isDate = column->sortType == SortDate || column->sortType == SortDateTime || editType == DateType;
    if (isDate) {
        const auto date = element.Formats().ReadDate(characters);
        return date ? CVariant::Date(*date) : text;
    }
    if (editType == CheckValueType && characters == L"-1") return CVariant(true);  // the number would be neither
    return column->sortType == SortNumeric ? element.Formats().ReadNumberOrText(characters) : text;
}

}  // namespace

void SaveCell(DocumentText& document, Cell& cell) {
    CElementWriter element(document, L"Cell");
    element.Put(L"Value", GetCurrentValue(cell));
    if (const long format = cell.GetValueFormat()) element.Put(L"ValueFormat", CVariant(format));
    if (!cell.IsPlain() || cell.GetState()) SaveAttributes(element, cell, CellRows);
}

void LoadCell(const CElementReader& element, Cell& cell) {
    cell.PutValue(ReadValue(element, cell.GetColumn()));
    if (!element.HasOthersThan(L"Value")) return;
    const long format = element.Integer(L"ValueFormat").value_or(0);
    if (format && format != cell.GetValueFormat()) cell.EditAttributes().valueFormat = format;
    LoadAttributes(element, cell, CellRows);
}

}  // namespace documents
