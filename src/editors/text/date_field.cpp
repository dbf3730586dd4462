#include "editors/text/date_field.h"

#include "model/editor/editor_settings.h"
#include "platform/com/variant_text.h"

namespace {

// "1/9/2024" becomes "01/09/2024".
std::wstring PadSingleDigits(std::wstring_view text, wchar_t leading) {
    const auto isDigit = [&](size_t at) { return at < text.size() && text[at] >= L'0' && text[at] <= L'9'; };
    std::wstring padded;
    for (size_t i = 0; i < text.size(); i++) {
        if (isDigit(i) && !isDigit(i - 1) && !isDigit(i + 1)) padded += leading;
        padded += text[i];
    }
    return padded;
}

}  // namespace

bool CDateField::AllowsNone() const { return Host().Settings().options.GetBool(ovDateAllowNullDate); }

bool CDateField::Open(HWND frame, const RECT& place, const VARIANT& value) {
    if (!CMaskField::Open(frame, place, value)) return false;
    m_first = GetValue();
    return true;
}

// Where there is no date and must be one, it begins with the current one.
std::wstring CDateField::ShownText(const VARIANT& value) {
    if (AllowsNone() && VariantToText(value).empty()) return CMaskField::ShownText(CVariant());
    const CVariant date = CVariant::Date(VariantToDateOrNow(value));
    if (!HasMask() || !Options().leading) return CMaskField::ShownText(date);
    return CMaskField::ShownText(CVariant(PadSingleDigits(VariantToText(date), *Options().leading)));
}

CVariant CDateField::GetValue() const {
    if (IsEmpty()) return AllowsNone() ? CVariant() : m_first;
    const std::optional<DATE> date = VariantToDate(CMaskField::GetValue());
    return date ? CVariant::Date(*date) : m_first;
}
