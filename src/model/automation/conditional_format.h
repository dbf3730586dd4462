// A conditional format as hosts know it: `ConditionalFormats(key)`. It can be read and changed also after its removal.
#pragma once

#include <memory>

#include "model/formats/conditional_expression.h"
#include "platform/com/automation_object.h"
#include "platform/com/member_value.h"

namespace COM {

class CConditionalFormats;

// A setting that hosts read and store as it is.
#define FORMAT_SETTING(type, name, field)                                                    \
    STDMETHODIMP get_##name(type* value) override {                                          \
        return Read(value, [&] { return m_format->field; });                                 \
    }                                                                                        \
    STDMETHODIMP put_##name(type value) override {                                           \
        return Change([&](CConditionalExpression& format) { Accept(format.field, value); }); \
    }

// The lowest bit sets a style.
#define FORMAT_STYLE(name, field)                                                              \
    STDMETHODIMP get_##name(VARIANT_BOOL* value) override {                                    \
        return Read(value, [&] { return m_format->text.field; });                              \
    }                                                                                          \
    STDMETHODIMP put_##name(VARIANT_BOOL value) override {                                     \
        return Change([&](CConditionalExpression& format) { format.text.field = value & 1; }); \
    }

// Reading a colour that isn't set leaves the host's variable as it was.
#define FORMAT_COLOUR(name, field)                                                    \
    STDMETHODIMP get_##name(OLE_COLOR* value) override {                              \
        return Read(value, [&] { return m_format->field.value_or(*value); });         \
    }                                                                                 \
    STDMETHODIMP put_##name(OLE_COLOR value) override {                               \
        return Change([&](CConditionalExpression& format) { format.field = value; }); \
    }                                                                                 \
    STDMETHODIMP Clear##name() override {                                             \
        return Change([&](CConditionalExpression& format) { format.field.reset(); }); \
    }

class CConditionalFormat final : public CAutomationObject<IConditionalFormat> {
public:
    explicit CConditionalFormat(std::wstring_view key = {}, CConditionalFormats* owner = nullptr)
        : m_key(key), m_owner(owner) {}

    std::shared_ptr<const CConditionalExpression> Format() const { return m_format; }
    void Leave() { m_owner = nullptr; }  // its collection doesn't hold it any more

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
    template <class Out, class Answering>
    HRESULT Read(Out* out, Answering answer) {
        if (!out) return E_POINTER;
        return Guarded([&] { Answer(out, answer()); });
    }
    template <class Changing>
    HRESULT Change(Changing change) {
        return Guarded([&] {
            auto format = std::make_shared<CConditionalExpression>(*m_format);
            change(*format);
            m_format = std::move(format);
            TellOwner();
        });
    }
    void TellOwner();

    std::shared_ptr<const CConditionalExpression> m_format = std::make_shared<const CConditionalExpression>();
    const std::wstring m_key;
    CConditionalFormats* m_owner;
};

#undef FORMAT_SETTING
#undef FORMAT_STYLE
#undef FORMAT_COLOUR

}  // namespace COM
