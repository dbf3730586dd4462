// What a cell asks the editor that it or its column has, whoever builds editors.
#pragma once

#include "platform/com/variant.h"
#include "typelib/ovtrovel.h"

struct ICellEditor {
    virtual ~ICellEditor() = default;

    virtual EditTypeEnum GetEditType() const = 0;
    virtual bool CanEdit() const = 0;  // false for what only shows something, such as a progress bar
    // What the cell shows for a value, such as the caption of an entry of a drop-down list.
    virtual CVariant GetCaption(const VARIANT& value) const = 0;
    virtual CVariant GetOption(EditorOptionEnum option) const = 0;
};
