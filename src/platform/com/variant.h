// A VARIANT that clears itself, made from and read as the plain types.
#pragma once

#include <windows.h>
#include <oleauto.h>

#include <string_view>
#include <utility>

class CVariant {
public:
    CVariant() = default;
    explicit CVariant(int value) : CVariant(static_cast<long>(value)) {}
    explicit CVariant(long value);
    explicit CVariant(double value);
    explicit CVariant(bool value);
    explicit CVariant(std::wstring_view text);
    explicit CVariant(const wchar_t* text) : CVariant(std::wstring_view(text)) {}
    explicit CVariant(IDispatch* object);  // adds its own reference
    explicit CVariant(IUnknown* object);   // adds its own reference
    static CVariant Date(DATE date);
    static CVariant Missing();  // what an omitted optional argument holds

    // A copy that holds its own value: references are followed (VariantCopyInd).
    explicit CVariant(const VARIANT& value);
    CVariant(const CVariant& other);
    CVariant(CVariant&& other) noexcept : m_value(other.Detach()) {}
    ~CVariant() {
        if (!IsPlain(m_value)) VariantClear(&m_value);
    }
    CVariant& operator=(CVariant other) noexcept {
        std::swap(m_value, other.m_value);
        return *this;
    }

    VARTYPE Type() const { return m_value.vt; }
    bool IsEmpty() const { return m_value.vt == VT_EMPTY; }
    bool HoldsObjects() const {  // or may hold some
        return m_value.vt == VT_DISPATCH || m_value.vt == VT_UNKNOWN || (m_value.vt & VT_ARRAY);
    }
    const VARIANT& Get() const { return m_value; }
    operator const VARIANT&() const { return m_value; }

    // For functions that fill a VARIANT*: what was held is cleared first.
    VARIANT* Out();
    // The caller clears what it gets.
    VARIANT Detach() { return std::exchange(m_value, VARIANT{}); }

private:
    // Lists hold hundreds of thousands of these: numbers need nothing from the system to be copied and cleared.
    static bool IsPlain(const VARIANT& value) { return value.vt <= VT_DATE; }

    VARIANT m_value = {};
};
