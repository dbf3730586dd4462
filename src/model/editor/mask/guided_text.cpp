/*
 * Picks the object that guides typing for a parsed mask: a number entry, a text with places, or
 * none when the mask is empty.
 */
#include "model/editor/mask/guided_text.h"

#include "model/editor/mask/mask_text.h"
#include "model/editor/mask/number_entry.h"
#include "platform/characters.h"

MaskedText MakeMaskedText(const ParsedMask& mask, wchar_t maskChar) {
    MaskedText result{.mask = mask.text.substr(0, mask.length), .options = mask.options};
    const wchar_t empty = result.options.maskChar.value_or(maskChar);
    result.options.padsNumbers = result.options.mustBeDate || IsDigit(empty);
    // Asked first, so a number needs no elements in the mask.
    if (result.options.isNumber) {
        result.text = std::make_unique<CNumberEntry>(FindNumberFormat(mask.elements, result.options));
    } else if (!mask.elements.empty()) {
        result.text = std::make_unique<CMaskText>(mask, empty);
    }
    return result;
}
