// The text of a colour in its cell, as "&H000000FF&": each digit that is typed changes the colour.
#pragma once

#include "editors/mask/mask_field.h"
#include "model/editor/mask/color_convertor.h"

class CColorField final : public CMaskField {
public:
    explicit CColorField(IEditorHost& host);
    CVariant GetValue() const override;

protected:
    std::wstring ShownText(const VARIANT& value) override;

private:
    CColorConvertor m_convertor;
};
