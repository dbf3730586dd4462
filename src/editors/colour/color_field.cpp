/*
 * Edits a colour as masked text: ShownText turns the number into text, and GetValue reads it back
 * through the same convertor, so both follow one mask.
 */
#include "editors/colour/color_field.h"

#include "model/editor/editor_settings.h"
#include "platform/com/variant_text.h"

namespace {

MaskedText MaskOf(const CEditorSettings& settings) {
    MaskedText mask = MakeMaskedText(CColorConvertor::MaskOf(settings.Mask()), CColorConvertor::MaskChar);
    mask.options.mode = TextMode::Shown;  // its value isn't a text
    return mask;
}

}  // namespace

CColorField::CColorField(IEditorHost& host)
    : CMaskField(host, MaskOf(host.Settings())), m_convertor(host.Settings().Mask()) {}

CVariant CColorField::GetValue() const { return CVariant(static_cast<long>(m_convertor.TextToColor(GetText()))); }

std::wstring CColorField::ShownText(const VARIANT& value) {
    // The base class gets text instead of the number, because its mask works on characters.
    return CMaskField::ShownText(CVariant(m_convertor.ColorToText(VariantToLong(value))));
}
