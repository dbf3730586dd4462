/*
 * Decides whether the cells of a column can be searched by their raw values, and makes the shown
 * text for those that cannot.
 */
#include "model/column_texts.h"

#include "model/cell_caption.h"
#include "model/column.h"
#include "model/editor/editor_settings.h"
#include "model/editor/password.h"
#include "model/items.h"

bool ShowsValues(const CWindowListColumnInfo& column, VARTYPE type) {
    return column.computedField.empty() && !column.formatColumn.HasExpression() && !column.fireFormatColumn &&
           (!column.editor || column.editor->ShowsValue(type));
}

bool ShowsTexts(const CWindowListItems& items, const CWindowListColumnInfo& column) {
    return ShowsValues(column, VT_BSTR) && !items.settings.allowCellValueToItemBar &&
           column.defaults.GetLong(ovCellValueFormat) != ovHTML;
}

CColumnTexts::CColumnTexts(const CWindowListItems& items, const CWindowListColumnInfo& column)
    : m_areSecret(column.editor && PasswordCharOf(*column.editor)),
      m_areValues(!m_areSecret && ShowsTexts(items, column)) {}

std::wstring_view CColumnTexts::Make(CWindowListCell& cell) {
    // A cell with attributes of its own may have its own password setting, so it is asked itself.
    const bool isSecret = cell.IsPlain() ? m_areSecret : PasswordCharOf(cell) != 0;
    // The view returned points into m_made, which the next call overwrites.
    return m_made = isSecret ? std::wstring() : GetCaptionText(cell);
}
