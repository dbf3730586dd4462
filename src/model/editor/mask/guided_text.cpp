#include "model/editor/mask/guided_text.h"

#include "model/editor/mask/mask_parser.h"
#include "model/editor/mask/mask_text.h"
#include "model/editor/mask/number_entry.h"
#include "platform/characters.h"

MaskedText ReadMask(std::wstring_view mask, wchar_t maskChar) {
    ParsedMask parsed = ParseMask(mask);
    const bool hasOptions = parsed.options.data();
    MaskedText result{
        .mask = std::wstring(mask.substr(0, hasOptions ? parsed.options.data() - mask.data() - 1 : mask.npos)),
        .options = ParseMaskOptions(parsed.options)};
    const wchar_t empty = result.options.maskChar.value_or(maskChar);
    result.options.padsNumbers = result.options.mustBeDate || IsDigit(empty);
    if (result.options.isNumber) {
        result.text = std::make_unique<CNumberEntry>(FindNumberFormat(parsed.elements, result.options));
    } else if (!parsed.elements.empty()) {
        result.text = std::make_unique<CMaskText>(std::move(parsed), empty);
    }
    return result;
}
