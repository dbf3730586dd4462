#include "model/editor/password.h"

#include <algorithm>
#include <iterator>

#include "model/cell.h"
#include "model/cell_caption.h"
#include "model/editor/editor_settings.h"
#include "model/editor/mask/mask_options.h"
#include "model/editor/mask/mask_parser.h"

namespace {

constexpr EditTypeEnum TextFields[] = {EditType, ButtonType, LinkEditType};
constexpr EditTypeEnum MaskFields[] = {MaskType, DropDownType, PickEditType, SpinType, DateType, FontType};

bool IsOneOf(EditTypeEnum type, const auto& types) { return std::ranges::find(types, type) != std::end(types); }

}  // namespace

wchar_t PasswordCharOf(const CEditorSettings& editor) {
    const bool hasMask = IsOneOf(editor.editType, MaskFields);
    if (!hasMask && !IsOneOf(editor.editType, TextFields)) return 0;
    if (hasMask && !editor.mask.empty()) {
        if (const auto own = ParseMaskOptions(ParseMask(editor.mask).options).password) return *own;
    }
    return editor.options.GetBool(ovEditPassword) ? editor.options.GetCharacter(ovEditPasswordChar) : L'\0';
}

wchar_t PasswordCharOf(const CWindowListCell& cell) {
    const auto editor = cell.GetEditor();
    return editor ? PasswordCharOf(*editor) : L'\0';
}

std::wstring GetSeenText(CWindowListCell& cell) {
    const wchar_t password = PasswordCharOf(cell);
    const std::wstring text = GetCaptionText(cell);
    return password ? std::wstring(text.size(), password) : text;
}
