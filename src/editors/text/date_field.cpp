#include "editors/text/date_field.h"

#include "model/editor/editor_settings.h"
#include "platform/com/date.h"
#include "platform/com/typed_date.h"

bool CDateField::AllowsNone() const { return Host().Settings().options.GetBool(ovDateAllowNullDate); }

bool CDateField::Open(HWND frame, const RECT& place, const VARIANT& value) {
    if (!CMaskField::Open(frame, place, value)) return false;
    m_proposes = VariantToText(value).empty() && !GetText().empty();
    if (m_proposes) m_first = CVariant(value);
    return true;
}

// Where there is no date and must be one, it begins with the current one. A word stays until a date is typed.
std::wstring CDateField::ShownText(const VARIANT& value) {
    if (const auto date = VariantToDate(value)) {
        const std::wstring shown = CMaskField::ShownText(CVariant::Date(*date));
        m_before = *date;
        return shown;
    }
    if (!VariantToText(value).empty()) return CMaskField::ShownText(HasMask() ? CVariant() : CVariant(value));
    if (AllowsNone()) return CMaskField::ShownText(CVariant());
    const std::wstring shown = CMaskField::ShownText(CVariant::Date(CurrentDate()));
    m_before = 0;
    return shown;
}

std::optional<DATE> CDateField::ReadTyped() const {
    return HasMask() ? ReadMasked() : ReadTypedDate(CMaskField::GetValue(), m_before);
}

CVariant CDateField::GetValue() const {
    if (IsEmpty()) return AllowsNone() ? CVariant() : m_first;
    const std::optional<DATE> date = ReadTyped();
    return date ? CVariant::Date(*date) : m_first;
}
