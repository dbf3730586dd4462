// A conditional format as hosts know it: `ConditionalFormats(key)`. It can be read and changed also after its removal.
#pragma once

#include <memory>

#include "model/formats/conditional_expression.h"
#include "platform/com/automation_object.h"
#include "platform/com/property.h"

namespace COM {

class CConditionalFormats;

// A setting that hosts read and store as it is.
#define FORMAT_SETTING(type, name, field) PROPERTY(type, name, m_format->field, Accept(Edit().field, value), Paint)

// The lowest bit sets a style.
#define FORMAT_STYLE(name, field) \
    PROPERTY(VARIANT_BOOL, name, m_format->text.field, Edit().text.field = value & 1, Paint)

// Reading a colour that isn't set leaves the host's variable as it was.
#define FORMAT_COLOUR(name, field)                                                           \
    PROPERTY(OLE_COLOR, name, m_format->field.value_or(*value), Edit().field = value, Paint) \
    STDMETHODIMP Clear##name() override {                                                    \
        return Change(Paint, [&] { Edit().field.reset(); });                                 \
    }

class CConditionalFormat final : public CAutomationObject<IConditionalFormat>, private CMembers {
public:
    explicit CConditionalFormat(std::wstring_view key = {}, CConditionalFormats* owner = nullptr)
        : m_key(key), m_owner(owner) {}

    std::shared_ptr<const CConditionalExpression> Format() const { return m_format; }
    void Leave() { m_owner = nullptr; }  // its collection doesn't hold it any more
    bool ColumnRemoved(long index);      // true when it is for another column now, or for none

    STDMETHODIMP get_Expression(BSTR* text) override;
    STDMETHODIMP put_Expression(BSTR text) override;
    STDMETHODIMP get_Valid(VARIANT_BOOL* isValid) override;
    STDMETHODIMP get_Key(VARIANT* key) override;
    FORMAT_SETTING(VARIANT_BOOL, Enabled, enabled)
    FORMAT_SETTING(FormatApplyToEnum, ApplyTo, applyTo)

    FORMAT_STYLE(Bold, bold)
    FORMAT_STYLE(Italic, italic)
    FORMAT_STYLE(StrikeOut, strikeout)
    FORMAT_STYLE(Underline, underline)
    FORMAT_COLOUR(BackColor, text.backColour)
    FORMAT_COLOUR(ForeColor, text.foreColour)
    STDMETHODIMP get_Font(IFontDisp** font) override;
    STDMETHODIMP put_Font(IFontDisp* font) override;
    STDMETHODIMP putref_Font(IFontDisp* font) override;

    FORMAT_SETTING(BSTR, ApplyToBars, applyToBars)
    FORMAT_COLOUR(BarColor, barColour)
    FORMAT_COLOUR(BarOverviewColor, barOverviewColour)

private:
    void Changed(::Refresh) override;
    CConditionalExpression& Edit();  // what cells use at this moment stays as it is

    std::shared_ptr<CConditionalExpression> m_format = std::make_shared<CConditionalExpression>();
    const std::wstring m_key;
    CConditionalFormats* m_owner;
};

#undef FORMAT_SETTING
#undef FORMAT_STYLE
#undef FORMAT_COLOUR

}  // namespace COM
