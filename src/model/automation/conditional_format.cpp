/*
 * Lets hosts read and change one conditional format. A store goes through Edit, which puts a
 * changed copy in place of the format, so whoever got the earlier one from Format() keeps it
 * unchanged. Changed then tells the collection, unless the format has left it.
 */
#include "model/automation/conditional_format.h"

#include "model/automation/conditional_formats.h"
#include "model/automation/font_copy.h"

namespace COM {

void CConditionalFormat::Changed(::Refresh) {
    if (m_owner) m_owner->FormatChanged();
}

CConditionalExpression& CConditionalFormat::Edit() {
    m_format = std::make_shared<CConditionalExpression>(*m_format);
    return *m_format;
}

bool CConditionalFormat::ColumnRemoved(long index) {
    constexpr long Nothing = -2;
    if (m_format->applyTo < index) return false;
    // When column 3 goes, a format for 5 is for 4 from now on and one for 3 gets -2. Those for 2
    // or for a negative number returned above.
    Edit().applyTo = m_format->applyTo == index ? Nothing : m_format->applyTo - 1;
    return true;
}

HRESULT CConditionalFormat::get_Expression(BSTR* text) {
    return Read(text, [&] { return m_format->expression.GetExpression(); });
}

HRESULT CConditionalFormat::put_Expression(BSTR text) {
    return Change(Paint, [&] { Edit().expression.SetExpression(std::wstring(ViewOf(text))); });
}

HRESULT CConditionalFormat::get_Valid(VARIANT_BOOL* isValid) {
    return Read(isValid, [&] { return m_format->expression.HasExpression(); });
}

HRESULT CConditionalFormat::get_Key(VARIANT* key) {
    return Read(key, [&] { return CVariant(m_key); });
}

HRESULT CConditionalFormat::get_Font(IFontDisp** font) {
    return Read(font, [&] { return m_format->text.font; });
}

// Stores a copy, so later changes to the host's font don't reach the format; putref_Font keeps the
// given object.
HRESULT CConditionalFormat::put_Font(IFontDisp* font) { return putref_Font(CopyFont(font).Get()); }

HRESULT CConditionalFormat::putref_Font(IFontDisp* font) {
    return Change(Paint, [&] { Edit().text.font = font; });
}

}  // namespace COM
