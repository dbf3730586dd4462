// How the cells of a column, or a single one, are edited, as the host set it up. The editor that is open reads it.
#pragma once

#include <memory>

#include "model/editor/editor_buttons.h"
#include "model/editor/editor_items.h"
#include "model/editor/editor_options.h"
#include "model/editor/mask/mask_parser.h"
#include "model/hosted_control.h"

class CEditorSettings {
public:
    explicit CEditorSettings(CEditorOptions options = {}) : options(std::move(options)) {}

    EditTypeEnum editType = ReadOnly;  // hosts may store a number that names none
    void SetType(EditTypeEnum type);   // a list of colours begins with the usual ones
    InplaceAppearanceEnum appearance = NoApp;
    InplaceAppearanceEnum popupAppearance = ShadowApp;
    bool locked = false;  // opens, but nothing can be typed
    long numeric = ovAllChars;
    bool partialCheck = false;

    // Read once: every cell that is painted, filtered or edited goes by it.
    const ParsedMask& Mask() const;
    void SetMask(std::wstring_view text);
    char maskChar = '_';

    CEditorItems items;
    CEditorButtons buttons;
    long buttonWidth = GetSystemMetrics(SM_CXHSCROLL);
    CEditorOptions options;

    long dropDownRows = 7;
    long dropDownMinWidth = 164;
    DropDownWidthType dropDownAutoWidth = ovDropDownAutoWidth;
    AlignmentEnum dropDownAlignment = LeftAlignment;
    bool dropDownVisible = true;  // its button

    std::wstring controlID;  // of a control that edits the cells
    std::wstring license;
    std::shared_ptr<IHostedControl> control;  // null when there is none of that name

    bool CanEdit() const;  // false for what only shows something, such as a progress bar
    // What a cell shows for a value, such as the caption of an entry of a drop-down list.
    CVariant GetCaption(const VARIANT& value) const;
    bool ShowsValue(VARTYPE type = VT_BSTR) const;  // as it is: most cells needn't ask for more

    // The entry of the list that a cell's value stands for, and the value that a cell gets for an entry: its caption,
    // where cells show their value as it is.
    std::optional<long> FindEntry(const VARIANT& value) const;
    CVariant ValueOfEntry(long entry) const;

private:
    std::shared_ptr<const ParsedMask> m_mask;  // null for an empty one
};
