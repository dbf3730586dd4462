/*
 * Keeps one list of captions and shows it to hosts as parallel lists, one for each property.
 * FieldOf finds the number that a property stands for; its null sends Get and Set to the texts
 * instead. Texts alone decide how many captions there are, so they have to be set before the
 * numbers.
 */
#include "bars/item/extra_captions.h"

#include <algorithm>

#include "model/automation/host_array.h"
#include "platform/com/host_value.h"
#include "platform/com/variant_text.h"
#include "typelib/ovtrovel.h"

namespace {

using Number = long ExtraCaption::*;

Number FieldOf(long property) {
    switch (property) {
        case ovBarExtraCaptionHAlign:
            return &ExtraCaption::hAlign;
        case ovBarExtraCaptionVAlign:
            return &ExtraCaption::vAlign;
        case ovBarExtraCaptionHOffset:
            return &ExtraCaption::hOffset;
        case ovBarExtraCaptionVOffset:
            return &ExtraCaption::vOffset;
        default:
            return nullptr;  // the texts
    }
}

}  // namespace

CVariant CExtraCaptions::Get(long property) const {
    const Number field = FieldOf(property);
    if (!field && m_captions.empty()) return {};
    std::vector<CVariant> values;
    for (const ExtraCaption& caption : m_captions) {
        values.push_back(field ? CVariant(caption.*field) : CVariant(caption.text));
    }
    return values.size() == 1 ? values.front() : MakeArray(values);
}

void CExtraCaptions::Set(long property, const VARIANT& values) {
    const Number field = FieldOf(property);
    if (!field) return SetTexts(values);
    if (CHostValue(values).IsMissing()) return;
    const std::vector<CVariant> numbers = ReadValues(values);
    // The shorter list decides: one number for three captions changes the first, and a fourth
    // number is dropped.
    for (size_t i = 0; i < std::min(numbers.size(), m_captions.size()); i++) {
        m_captions[i].*field = VariantToLong(numbers[i]);
    }
}

void CExtraCaptions::SetTexts(const VARIANT& texts) {
    const std::vector<CVariant> values = ReadValues(texts);
    // Captions that stay keep their places; added ones start with the defaults of ExtraCaption.
    m_captions.resize(values.size());
    for (size_t i = 0; i < values.size(); i++) m_captions[i].text = VariantToText(values[i]);
    // A single empty text means no captions, while one among several keeps its position.
    if (m_captions.size() == 1 && m_captions.front().text.empty()) m_captions.clear();
}
