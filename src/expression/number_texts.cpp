// Numbers as texts: in a format of the host's, as an amount of money, in hexadecimal.
#include <array>
#include <charconv>
#include <cwchar>

#include "expression/functions.h"
#include "expression/literals.h"
#include "platform/decimal_symbol.h"

namespace EXPR {

namespace {

using std::wstring;
using std::wstring_view;

wstring LocaleText(LCTYPE item, const wchar_t* otherwise) {
    wchar_t text[1024];
    return GetLocaleInfoW(LOCALE_USER_DEFAULT, item, text, ARRAYSIZE(text)) ? text : otherwise;
}

// With a point, no exponent and up to six decimals, as the system's formatter reads it.
wstring PlainText(double number) {
    char digits[400];
    char* const end = std::to_chars(digits, std::end(digits), number, std::chars_format::fixed, 6).ptr;
    wstring text(digits, end);
    if (text.find(L'.') != wstring::npos) {
        text.erase(text.find_last_not_of(L'0') + 1);
        if (text.back() == L'.') text.pop_back();
    }
    return text;
}

// The fields of a format, parted by "|". What is left empty is the user's own setting.
class CNumberFormat {
public:
    explicit CNumberFormat(wstring_view fields) {
        for (Field& field : m_fields) {
            const size_t end = fields.find(L'|');
            field.text = fields.substr(0, end);
            fields = end == wstring_view::npos ? wstring_view() : fields.substr(end + 1);
            if (field.text.empty()) field.text = LocaleText(field.setting, field.otherwise);
        }
    }

    NUMBERFMTW Get() {
        return {
            .NumDigits = Number(0),
            .LeadingZero = Number(5),
            .Grouping = Number(2),
            .lpDecimalSep = m_fields[1].text.data(),
            .lpThousandSep = m_fields[3].text.data(),
            .NegativeOrder = Number(4),
        };
    }

private:
    struct Field {
        LCTYPE setting;
        const wchar_t* otherwise;
        wstring text = {};
    };

    UINT Number(size_t field) const { return std::wcstol(m_fields[field].text.c_str(), nullptr, 10); }

    std::array<Field, 6> m_fields = {{
        {LOCALE_IDIGITS, L"2"},
        {LOCALE_SDECIMAL, L"."},
        {LOCALE_SGROUPING, L"3"},
        {LOCALE_STHOUSAND, L""},
        {LOCALE_INEGNUMBER, L"1"},
        {LOCALE_ILZERO, L"1"},
    }};
};

// Not every system checks what it formats: beyond this length, some write over their own memory.
constexpr size_t kLongestFormatted = 200;

bool IsSafe(const NUMBERFMTW& format, const wstring& number) {
    const size_t length = number.size() * (1 + std::wcslen(format.lpThousandSep)) + std::wcslen(format.lpDecimalSep);
    return length <= kLongestFormatted && format.NumDigits <= 9 && format.Grouping <= 32 && format.LeadingZero <= 1 &&
           format.NegativeOrder <= 4;
}

Value Format(Value& operand, Value& fields) {
    const wstring number = PlainText(operand.AsDouble());
    CNumberFormat format(CValueText(fields).View());
    const NUMBERFMTW numberFormat = format.Get();
    wchar_t text[1024];
    if (IsSafe(numberFormat, number) && GetNumberFormatW(0, 0, number.c_str(), &numberFormat, text, ARRAYSIZE(text)))
        return text;
    return Value(operand.AsDouble()).AsText();
}

wstring Currency(wstring_view source) {
    if (source.size() > kLongestFormatted / 2) return wstring(source);
    const wchar_t decimal = DecimalSymbol();
    wstring number(source);
    for (wchar_t& character : number) {
        if (character == decimal) character = L'.';
    }
    wchar_t text[1024];
    const int length =
        GetCurrencyFormatW(LOCALE_USER_DEFAULT, LOCALE_NOUSEROVERRIDE, number.c_str(), nullptr, text, ARRAYSIZE(text));
    return length ? text : wstring(source);
}

// A text is read as a hexadecimal number, anything else is written as one, in whole bytes.
Value Hex(Value& operand) {
    if (operand.IsText()) {
        wstring_view text = ViewOf(operand.Get().bstrVal);
        return ReadHex(text).value_or(0);
    }
    wchar_t text[9];
    std::swprintf(text, ARRAYSIZE(text), L"%lX", operand.AsUnsigned());
    return std::wcslen(text) % 2 ? L"0" + wstring(text) : wstring(text);
}

constexpr Operator kNumberTexts[] = {
    {L"format", 5, 2, Of<Format>},
    {L"currency", 30, 1, OfText<Currency>},
    {L"hex", 30, 1, Of<Hex>},
};

}  // namespace

constinit const Operators NumberTexts = kNumberTexts;

}  // namespace EXPR
