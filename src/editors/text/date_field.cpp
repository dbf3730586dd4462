#include "editors/text/date_field.h"

#include "model/editor/editor_settings.h"
#include "model/editor/mask/mask_date.h"
#include "platform/com/variant_text.h"

bool CDateField::AllowsNone() const { return Host().Settings().options.GetBool(ovDateAllowNullDate); }

bool CDateField::Open(HWND frame, const RECT& place, const VARIANT& value) {
    m_first = CVariant(value);
    if (!CMaskField::Open(frame, place, value)) return false;
    m_first = GetValue();
    return true;
}

// Where there is no date and must be one, it begins with the current one.
std::wstring CDateField::ShownText(const VARIANT& value) {
    const bool isNone = AllowsNone() && VariantToText(value).empty();
    return CMaskField::ShownText(isNone ? CVariant() : CVariant::Date(VariantToDateOrNow(value)));
}

CVariant CDateField::GetValue() const {
    if (HasMask() ? Text().IsEmpty() : GetText().empty()) return AllowsNone() ? CVariant() : m_first;
    const std::optional<DATE> date = HasMask() ? ReadDate(Text()) : VariantToDate(CMaskField::GetValue());
    return date ? CVariant::Date(*date) : m_first;
}
