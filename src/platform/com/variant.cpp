/*
 * Builds, copies and clears the VARIANT that a CVariant owns. Each constructor starts from an
 * empty value and sets the type together with the matching union member; texts are copied and
 * objects get a reference, so that clearing gives back just what was taken.
 */
#include "platform/com/variant.h"

#include <new>

CVariant::CVariant(long value) : CVariant() {
    m_value.vt = VT_I4;
    m_value.lVal = value;
}

CVariant::CVariant(double value) : CVariant() {
    m_value.vt = VT_R8;
    m_value.dblVal = value;
}

CVariant::CVariant(bool value) : CVariant() {
    m_value.vt = VT_BOOL;
    m_value.boolVal = value ? VARIANT_TRUE : VARIANT_FALSE;
}

CVariant::CVariant(std::wstring_view text) : CVariant() {
    // The length is passed along, so null characters inside the text survive.
    BSTR copy = SysAllocStringLen(text.data(), static_cast<UINT>(text.size()));
    if (!copy) throw std::bad_alloc();
    m_value.vt = VT_BSTR;
    m_value.bstrVal = copy;
}

CVariant::CVariant(IDispatch* object) : CVariant() {
    m_value.vt = VT_DISPATCH;
    m_value.pdispVal = object;
    if (object) object->AddRef();
}

CVariant::CVariant(IUnknown* object) : CVariant() {
    m_value.vt = VT_UNKNOWN;
    m_value.punkVal = object;
    if (object) object->AddRef();
}

CVariant CVariant::Date(DATE date) {
    // DATE is a double, so the constructor for numbers stores it and only the type has to change.
    CVariant result(date);
    result.m_value.vt = VT_DATE;
    return result;
}

CVariant CVariant::Missing() {
    CVariant result;
    result.m_value.vt = VT_ERROR;
    result.m_value.scode = DISP_E_PARAMNOTFOUND;
    return result;
}

CVariant::CVariant(const VARIANT& value) {
    // Types up to VT_DATE own nothing and are no references, so copying the bits is enough.
    if (IsPlain(value)) {
        m_value = value;
    } else if (VariantCopyInd(&m_value, const_cast<VARIANT*>(&value)) == E_OUTOFMEMORY) {
        throw std::bad_alloc();
    }
}

CVariant::CVariant(const CVariant& other) : CVariant(other.m_value) {}

VARIANT* CVariant::Out() {
    // Without this, a function that overwrites the VARIANT would leak the text or object in it.
    VariantClear(&m_value);
    return &m_value;
}
