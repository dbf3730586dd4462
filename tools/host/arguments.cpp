/*
 * Reads what scripts pass and carries their answers back to callers that passed references to
 * plain types. The constructor of CReferencedArguments puts variants of its own in place of such
 * references, the script writes to these, and StoreBack() then converts what changed to the
 * caller's type. Conversions use a fixed English locale, so results don't depend on the user's
 * settings.
 */
#include "host/arguments.h"

#include <cstring>
#include <utility>

#include "host/check.h"
#include "platform/com/bstr.h"
#include "platform/com/error.h"
#include "platform/com/variant_types.h"

static constexpr LCID kEnglish = MAKELCID(MAKELANGID(LANG_ENGLISH, SUBLANG_ENGLISH_US), SORT_DEFAULT);

static HRESULT Convert(const VARIANT& value, VARTYPE type, CVariant& converted) {
    return VariantChangeTypeEx(converted.Out(), const_cast<VARIANT*>(&value), kEnglish, VARIANT_ALPHABOOL, type);
}

static CVariant Converted(const VARIANT& value, VARTYPE type) {
    CVariant converted;
    Check(Convert(value, type, converted));
    return converted;
}

int CArguments::Number(size_t index) const { return Converted((*this)[index], VT_I4).Get().lVal; }

std::wstring CArguments::Text(size_t index) const { return index < Count() ? TextOf((*this)[index]) : std::wstring(); }

std::wstring TextOf(const VARIANT& value) {
    CVariant plain(value);
    // Null and an empty object reference have no conversion to text, so they are named before one
    // is tried.
    if (plain.Type() == VT_NULL) return L"Null";
    if (plain.Type() == VT_DISPATCH && !plain.Get().pdispVal) return L"Nothing";
    return std::wstring(ViewOf(Converted(plain, VT_BSTR).Get().bstrVal));
}

static bool IsPlainReference(const VARIANT& value) {
    return (value.vt & VT_BYREF) && value.vt != (VT_BYREF | VT_VARIANT);
}

CReferencedArguments::CReferencedArguments(const DISPPARAMS& original)
    : m_original(original),
      m_values(original.cArgs),
      m_references(original.rgvarg, original.rgvarg + original.cArgs),
      m_passed(original) {
    for (UINT i = 0; i < original.cArgs; ++i) {
        if (!IsPlainReference(original.rgvarg[i])) continue;
        m_values[i] = CVariant(original.rgvarg[i]);
        m_references[i].vt = VT_BYREF | VT_VARIANT;
        // This points into m_values, which therefore must keep its size from here on. The copy in
        // m_before is what StoreBack() compares with.
        m_references[i].pvarVal = const_cast<VARIANT*>(&m_values[i].Get());
    }
    m_before = m_values;
    m_passed.rgvarg = m_references.data();
}

static size_t SizeOf(VARTYPE type) {
    const bool isPointer = type == VT_BSTR || type == VT_DISPATCH || type == VT_UNKNOWN;
    return isPointer ? sizeof(void*) : NumberSize(type);
}

// What the variable held goes into `value`, which frees it.
static void Exchange(const VARIANT& reference, CVariant& value) {
    // Both sides have the same type by now, so swapping raw bytes is enough. A string that the
    // caller's variable held ends up in `value` and is freed with it.
    VARIANT inside = value.Detach();
    char held[8];
    size_t size = SizeOf(inside.vt);
    std::memcpy(held, reference.byref, size);
    std::memcpy(reference.byref, &inside.byref, size);
    std::memcpy(&inside.byref, held, size);
    *value.Out() = inside;
}

HRESULT CReferencedArguments::StoreBack() {
    HRESULT result = S_OK;
    for (UINT i = 0; i < m_original.cArgs; ++i) {
        const VARIANT& reference = m_original.rgvarg[i];
        if (!IsPlainReference(reference) || AreSame(m_values[i], m_before[i])) continue;
        CVariant value;
        // For a reference to a VT_I4, an answer of "7" becomes the number 7. A failure is
        // remembered, but the remaining arguments are still stored.
        HRESULT converted = Convert(m_values[i], static_cast<VARTYPE>(reference.vt & ~VT_BYREF), value);
        if (SUCCEEDED(converted)) {
            Exchange(reference, value);
        } else {
            result = converted;
        }
    }
    return result;
}
