/*
 * Finds the character that hides a text, from the kind of editor and its settings, and builds the
 * text a user sees with it.
 */
#include "model/editor/password.h"

#include <algorithm>
#include <iterator>

#include "model/cell.h"
#include "model/cell_caption.h"
#include "model/column.h"
#include "model/editor/editor_settings.h"

namespace {

constexpr EditTypeEnum TextFields[] = {EditType, ButtonType, LinkEditType};
constexpr EditTypeEnum MaskFields[] = {MaskType, DropDownType, PickEditType, SpinType, DateType, FontType};

bool IsOneOf(EditTypeEnum type, const auto& types) { return std::ranges::find(types, type) != std::end(types); }

}  // namespace

wchar_t PasswordCharOf(const CEditorSettings& editor) {
    const bool hasMask = IsOneOf(editor.editType, MaskFields);
    if (!hasMask && !IsOneOf(editor.editType, TextFields)) return 0;
    // The mask's own option wins over the editor's, even when it is 0 and so hides nothing.
    if (hasMask && editor.Mask().options.password) return *editor.Mask().options.password;
    return editor.options.GetBool(ovEditPassword) ? editor.options.GetCharacter(ovEditPasswordChar) : L'\0';
}

// Filters ask it for every row: the editor is looked at without being held.
wchar_t PasswordCharOf(const CWindowListCell& cell) {
    // A cell's own editor stands in for that of the column entirely: when it hides nothing, the
    // column isn't asked.
    if (const auto& own = cell.Attributes().editor) return PasswordCharOf(*own);
    const CWindowListColumnInfo* column = cell.GetSplitRoot().GetColumn();
    return column && column->editor ? PasswordCharOf(*column->editor) : L'\0';
}

std::wstring GetSeenText(CWindowListCell& cell) {
    const wchar_t password = PasswordCharOf(cell);
    const std::wstring text = GetCaptionText(cell);
    // Keeps the length of the caption, one character for each wchar_t.
    return password ? std::wstring(text.size(), password) : text;
}
