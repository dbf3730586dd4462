#include "editors/text/date_field.h"

#include <cmath>

#include "model/editor/editor_settings.h"
#include "model/editor/mask/mask_date.h"
#include "platform/com/variant_text.h"

bool CDateField::AllowsNone() const { return Host().Settings().options.GetBool(ovDateAllowNullDate); }

bool CDateField::Open(HWND frame, const RECT& place, const VARIANT& value) {
    m_first = CVariant(value);
    if (!CMaskField::Open(frame, place, value)) return false;
    m_proposes = !VariantToDate(value) && !GetText().empty();
    if (!m_proposes) m_first = GetValue();
    return true;
}

// Where there is no date and must be one, it begins with the current one.
std::wstring CDateField::ShownText(const VARIANT& value) {
    m_unseenTime = 0;
    if (AllowsNone() && VariantToText(value).empty()) return CMaskField::ShownText(CVariant());
    const std::wstring shown = CMaskField::ShownText(CVariant::Date(VariantToDateOrNow(value)));
    const std::optional<DATE> own = HasMask() ? VariantToDate(value) : std::nullopt;
    if (own && ReadDate(Text()) == std::floor(*own)) m_unseenTime = *own - std::floor(*own);
    return shown;
}

std::optional<DATE> CDateField::ReadTyped() const {
    if (!HasMask()) return VariantToDate(CMaskField::GetValue());
    const std::optional<DATE> date = ReadDate(Text());
    return date ? date : ReadShortDate(Text());
}

CVariant CDateField::GetValue() const {
    if (IsEmpty()) return AllowsNone() ? CVariant() : m_first;
    const std::optional<DATE> date = ReadTyped();
    return date ? CVariant::Date(*date + m_unseenTime) : m_first;
}
