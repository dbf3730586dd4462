/*
 * Makes, copies, converts and compares the values of formulas with the automation library's
 * VARIANT functions. m_owns says whether a value must clear its VARIANT: plain numbers and lent
 * values need not. Conversions to numbers, booleans and dates share one helper and fall back to a
 * default, whereas making a text that is too long, or a list without memory, throws. CValueText
 * gives comparisons and AsText the characters, and CListItems opens the array of a list for
 * printing, counting and reading.
 */
#include "expression/value.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <new>
#include <stdexcept>

#include "platform/com/date.h"
#include "platform/com/variant_text.h"

namespace EXPR {

namespace {

// Refuses VT_EMPTY itself because the library would turn it into 0, which as a date is 30 December
// 1899 and not the current one. The callers ask only for kinds without memory of their own, so
// `converted` is never cleared.
bool Converts(const VARIANT& value, VARTYPE type, VARIANT& converted) {
    VariantInit(&converted);
    return value.vt != VT_EMPTY && value.vt != VT_ERROR &&
           SUCCEEDED(VariantChangeType(&converted, const_cast<VARIANT*>(&value), 0, type));
}

// A list of fewer than two items prints none.
std::wstring ListText(const CComVariantExpression& value) {
    // Arrays of other item types or with several dimensions also come here, and CListItems would
    // show them as empty.
    if (!value.IsList() || SafeArrayGetDim(value.Get().parray) != 1) return L"[...]";
    std::wstring text = L"[";
    const CListItems items(value);
    for (size_t i = 0; items.Count() > 1 && i < items.Count(); ++i) {
        CVariant item;
        const CComVariantExpression source = items[i];
        if (FAILED(VariantChangeType(item.Out(), const_cast<VARIANT*>(&source.Get()), 0, VT_BSTR))) continue;
        if (i > 0) text += L',';
        text += ViewOf(item.Get().bstrVal);
    }
    return text + L"]";
}

}  // namespace

CComVariantExpression::CComVariantExpression(std::wstring_view text) {
    // Tested before anything is allocated; exactly 16777216 characters still pass.
    if (text.size() > LongestText) throw std::length_error("the text of a formula is too long");
    m_value = CVariant(text).Detach();
    m_owns = true;
}

CComVariantExpression CComVariantExpression::Null() {
    CComVariantExpression result;
    result.m_value.vt = VT_NULL;
    return result;
}

// A DATE is a double in the same bytes of the VARIANT, so only the kind has to be changed
// afterwards.
CComVariantExpression CComVariantExpression::Date(DATE date) {
    CComVariantExpression result(date);
    result.m_value.vt = VT_DATE;
    return result;
}

CComVariantExpression CComVariantExpression::List(const std::vector<CComVariantExpression>& items) {
    SAFEARRAY* array = SafeArrayCreateVector(VT_VARIANT, 0, static_cast<ULONG>(items.size()));
    if (!array) throw std::bad_alloc();
    CComVariantExpression result;
    result.m_value.vt = VT_ARRAY | VT_VARIANT;
    result.m_value.parray = array;
    // Owned before the items are copied: should a copy throw, the destructor frees the array with
    // the items already in it.
    result.m_owns = true;
    VARIANT* target = static_cast<VARIANT*>(array->pvData);
    for (const CComVariantExpression& item : items) *target++ = CVariant(item.m_value).Detach();
    return result;
}

// Arrays and references have kinds above VT_RECORD, so they take the second branch like texts and
// objects.
CComVariantExpression::CComVariantExpression(const VARIANT& value) {
    if (IsPlain(value.vt)) {
        m_value = value;
    } else {
        m_value = CVariant(value).Detach();
        m_owns = true;
    }
}

// What this value owns must be freed before Take() overwrites the pointer to it. `value` is read
// after that, so it must not lie in a list owned by this one.
void CComVariantExpression::LendSlowly(const VARIANT& value) {
    *this = value.vt & VT_BYREF ? CComVariantExpression(value) : CComVariantExpression();
    if (!(value.vt & VT_BYREF)) Take(value);
}

// AsDouble() has dealt with VT_R8 already; these kinds save a call of the library. True counts as
// -1.
double CComVariantExpression::ConvertToDouble() const {
    switch (m_value.vt) {
        case VT_I4:
            return m_value.lVal;
        case VT_DATE:
            return m_value.date;
        case VT_BOOL:
            return m_value.boolVal;
    }
    VARIANT converted;
    return Converts(m_value, VT_R8, converted) ? converted.dblVal : 0.0;
}

// The limits lie one beyond the range because the cast cuts: 2147483647.9 still gives 2147483647,
// and -2147483648.5 gives -2147483648. NaN fails both comparisons and ends as the smallest number
// too, so the cast never sees a number it can't hold.
long CComVariantExpression::AsLong() const {
    constexpr long smallest = std::numeric_limits<long>::min();
    const double number = AsDouble();
    return number > smallest - 1.0 && number < -static_cast<double>(smallest) ? static_cast<long>(number) : smallest;
}

long CComVariantExpression::AsRoundedLong() const {
    VARIANT converted;
    return Converts(m_value, VT_I4, converted) ? converted.lVal : 0;
}

unsigned long CComVariantExpression::AsUnsigned() const {
    VARIANT converted;
    return Converts(m_value, VT_UI4, converted) ? converted.ulVal : 0;
}

bool CComVariantExpression::AsBool() const {
    if (m_value.vt == VT_BOOL) return m_value.boolVal != VARIANT_FALSE;
    VARIANT converted;
    return Converts(m_value, VT_BOOL, converted) && converted.boolVal != VARIANT_FALSE;
}

DATE CComVariantExpression::AsDate() const {
    if (m_value.vt == VT_DATE) return m_value.date;
    VARIANT converted;
    return Converts(m_value, VT_DATE, converted) ? converted.date : CurrentDate();
}

std::wstring CComVariantExpression::AsText() const { return std::wstring(CValueText(*this).View()); }

// The texts "1" and "01" differ, though their numbers are the same. Null and the empty value
// convert to 0 and so equal it.
bool CComVariantExpression::IsEqual(const CComVariantExpression& other) const {
    if (!IsText() && !other.IsText()) return AsDouble() == other.AsDouble();
    return CValueText(*this).View() == CValueText(other).View();
}

// Texts go by character codes: "10" is less than "9", while the number 10 is not less than 9.
bool CComVariantExpression::IsLess(const CComVariantExpression& other) const {
    if (!IsText() && !other.IsText()) return AsDouble() < other.AsDouble();
    return CValueText(*this).View() < CValueText(other).View();
}

// Lists within lists are counted through Size(): the items "abc" and 5 make 2 * 64 + 3 = 131.
unsigned long long CComVariantExpression::ListSize() const {
    const CListItems items(*this);
    unsigned long long size = items.Count() * ItemSize;
    for (size_t i = 0; i < items.Count(); ++i) size += items[i].Size();
    return size;
}

// m_view points either into the value's own text or into m_converted, which is why the object
// can't be copied.
CValueText::CValueText(const CComVariantExpression& value) {
    if (value.IsText()) {
        m_view = ViewOf(value.Get().bstrVal);
        return;
    }
    m_converted = value.Type() & VT_ARRAY ? ListText(value) : VariantToText(value.Get());
    m_view = m_converted;
}

// The array stays locked until the destructor, and a locked array can't be destroyed. m_array is
// set only once the lock is held, so the destructor releases nothing that was never locked.
CListItems::CListItems(const CComVariantExpression& value) {
    if (!value.IsList()) return;
    SAFEARRAY* array = value.Get().parray;
    void* items = nullptr;
    if (SafeArrayGetDim(array) != 1 || FAILED(SafeArrayAccessData(array, &items))) return;
    m_array = array;
    m_items = static_cast<const VARIANT*>(items);
    m_count = array->rgsabound[0].cElements;
}

CListItems::~CListItems() {
    if (m_array) SafeArrayUnaccessData(m_array);
}

}  // namespace EXPR
