#include "model/column_texts.h"

#include "model/cell_caption.h"
#include "model/column.h"
#include "model/editor/editor_settings.h"
#include "model/items.h"

bool ShowsValues(const CWindowListColumnInfo& column) {
    return column.computedField.empty() && !column.formatColumn.HasExpression() && !column.fireFormatColumn &&
           (!column.editor || column.editor->ShowsValue());
}

CColumnTexts::CColumnTexts(const CWindowListItems& items, const CWindowListColumnInfo& column)
    : m_areValues(ShowsValues(column) && !items.settings.allowCellValueToItemBar &&
                  column.defaults.GetLong(ovCellValueFormat) != ovHTML) {}

std::wstring_view CColumnTexts::Make(CWindowListCell& cell) { return m_made = GetCaptionText(cell); }
