// A value of the formula language: a VARIANT that converts itself to whatever an operator needs and never fails.
#pragma once

#include <windows.h>
#include <oleauto.h>

#include <string>
#include <string_view>
#include <vector>

#include "platform/com/bstr.h"
#include "platform/com/variant.h"

namespace EXPR {

class CComVariantExpression {
public:
    // A formula can double a text with every evaluation.
    static constexpr size_t LongestText = 1 << 24;
    static constexpr size_t ItemSize = 64;  // what an item of a list takes beside its characters

    CComVariantExpression() : CComVariantExpression(VT_EMPTY, 0) {}
    CComVariantExpression(int value) : CComVariantExpression(VT_I4, value) {}
    CComVariantExpression(long value) : CComVariantExpression(VT_I4, value) {}
    CComVariantExpression(unsigned long value) : CComVariantExpression(VT_UI4, value) {}
    CComVariantExpression(bool value) : CComVariantExpression(VT_BOOL, value ? VARIANT_TRUE : VARIANT_FALSE) {}
    CComVariantExpression(double value) { m_value.vt = VT_R8, m_value.dblVal = value; }
    CComVariantExpression(std::wstring_view text);  // throws beyond LongestText
    CComVariantExpression(const std::wstring& text) : CComVariantExpression(std::wstring_view(text)) {}
    CComVariantExpression(const wchar_t* text) : CComVariantExpression(std::wstring_view(text)) {}
    CComVariantExpression(const void*) = delete;  // else any pointer would be a boolean
    static CComVariantExpression Null();
    static CComVariantExpression Date(DATE date);
    static CComVariantExpression List(const std::vector<CComVariantExpression>& items);

    explicit CComVariantExpression(const VARIANT& value);
    CComVariantExpression(const CComVariantExpression& other) : CComVariantExpression(other.m_value) {}
    CComVariantExpression(CComVariantExpression&& other) noexcept : m_owns(other.m_owns) {
        Take(other.m_value);
        other.Forget();
    }
    ~CComVariantExpression() {
        if (m_owns) VariantClear(&m_value);
    }
    CComVariantExpression& operator=(const CComVariantExpression& other) {
        return *this = CComVariantExpression(other);
    }
    CComVariantExpression& operator=(CComVariantExpression&& other) noexcept {
        if (this == &other) return *this;
        if (m_owns) VariantClear(&m_value);
        Take(other.m_value);
        m_owns = other.m_owns;
        other.Forget();
        return *this;
    }

    // Shows `value` without a copy of its own: it must stay as it is while the formula is evaluated.
    // Whoever copies the result gets a value of its own.
    void Lend(const VARIANT& value) {
        if (m_owns || (value.vt & VT_BYREF)) return LendSlowly(value);
        Take(value);
    }
    // For a value that leaves the evaluation: copies what was only lent.
    void Own() {
        if (!m_owns && !IsPlain(m_value.vt)) *this = CComVariantExpression(m_value);
    }

    VARTYPE Type() const { return m_value.vt; }
    bool IsNull() const { return m_value.vt == VT_NULL; }
    bool IsText() const { return m_value.vt == VT_BSTR; }
    bool IsList() const { return m_value.vt == (VT_ARRAY | VT_VARIANT); }
    const VARIANT& Get() const { return m_value; }
    CVariant ToVariant() const { return CVariant(m_value); }

    // In characters, as budgets count; 0 for whatever takes no room to speak of.
    unsigned long long Size() const { return IsText() ? TextSize() : IsList() ? ListSize() : 0; }

    // What can't be converted is 0, false, the empty text, or the current date and time.
    double AsDouble() const { return m_value.vt == VT_R8 ? m_value.dblVal : ConvertToDouble(); }
    long AsLong() const;         // cut towards zero; -2147483648 when out of range
    long AsRoundedLong() const;  // the nearest, halves to the even one; 0 when out of range
    unsigned long AsUnsigned() const;
    bool AsBool() const;
    DATE AsDate() const;
    std::wstring AsText() const;

    // Texts are compared by their characters as soon as one side is a text, anything else by its number.
    bool IsEqual(const CComVariantExpression& other) const;
    bool IsLess(const CComVariantExpression& other) const;
    bool IsGreater(const CComVariantExpression& other) const { return other.IsLess(*this); }

private:
    // Integers of every size begin at the same byte.
    CComVariantExpression(VARTYPE type, LONGLONG value) { m_value.vt = type, m_value.llVal = value; }

    // Whether a kind holds nothing but its number, so that a plain copy of the VARIANT will do.
    static bool IsPlain(VARTYPE type) {
        return type != VT_BSTR && type != VT_DISPATCH && type != VT_UNKNOWN && type < VT_RECORD;
    }
    // Only the parts in use: the processor waits when it reads as a whole what was just written in parts.
    void Take(const VARIANT& value) {
        m_value.vt = value.vt;
        m_value.llVal = value.llVal;
        if (value.vt == VT_DECIMAL || value.vt == VT_RECORD) m_value = value;
    }
    void LendSlowly(const VARIANT& value);
    double ConvertToDouble() const;
    unsigned long long ListSize() const;
    // Every step of a formula asks: the number of bytes stands before the characters.
    size_t TextSize() const {
        return m_value.bstrVal ? reinterpret_cast<const UINT*>(m_value.bstrVal)[-1] / sizeof(wchar_t) : 0;
    }
    void Forget() {
        m_value.vt = VT_EMPTY;
        m_owns = false;
    }

    VARIANT m_value;
    bool m_owns = false;  // false for plain numbers too: they need no clearing
};

// The characters of a value, converted only when it isn't a text already. The value must outlive it.
class CValueText {
public:
    explicit CValueText(const CComVariantExpression& value);
    CValueText(const CValueText&) = delete;
    CValueText& operator=(const CValueText&) = delete;
    std::wstring_view View() const { return m_view; }

private:
    std::wstring m_converted;
    std::wstring_view m_view;
};

// The items of a list, whatever its lower bound; none for any other value. The value must outlive it.
class CListItems {
public:
    explicit CListItems(const CComVariantExpression& value);
    ~CListItems();
    CListItems(const CListItems&) = delete;
    CListItems& operator=(const CListItems&) = delete;

    size_t Count() const { return m_count; }
    CComVariantExpression operator[](size_t index) const {
        CComVariantExpression item;
        item.Lend(m_items[index]);
        return item;
    }

private:
    SAFEARRAY* m_array = nullptr;
    const VARIANT* m_items = nullptr;
    size_t m_count = 0;
};

}  // namespace EXPR
