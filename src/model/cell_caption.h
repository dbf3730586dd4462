// What a cell shows: its value, turned into a caption by its editor, a formula, a format and the host.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "expression/computed_fields.h"
#include "platform/com/variant.h"

class CWindowListCell;

// What the cells of a list share for their captions.
struct CaptionWork {
    CComputedFields fields;
    std::vector<const CWindowListCell*> computing;  // the cells whose captions are being computed, from the outermost
};

// The value, or the property of a bar that the cell shows in its place.
CVariant GetEffectiveValue(CWindowListCell& cell);

// The value that a host reads. A computed column follows its row at once, painted or not.
CVariant GetCurrentValue(CWindowListCell& cell);

// The displayed value. Without `format` only the editor and computed fields take part.
// A cell whose value is asked for while it is being computed answers 0.
CVariant GetCaption(CWindowListCell& cell, bool format);

// The displayed value as plain text, without markup.
std::wstring GetCaptionText(CWindowListCell& cell);
bool HasCaption(CWindowListCell& cell, std::wstring_view text);  // capitals or not

// The value as the formulas of other cells read it: computed, but neither formatted nor put into words by its editor.
CVariant GetComputedValue(CWindowListCell& cell);
