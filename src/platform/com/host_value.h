// A value that a host handed in, as it meant it: scripts pass references to their variables in place of the values.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include "platform/com/variant.h"

class CHostValue {
public:
    explicit CHostValue(const VARIANT& given) : m_value(&given) {
        if (m_value->vt == (VT_BYREF | VT_VARIANT)) m_value = m_value->pvarVal;
        if (!(m_value->vt & VT_BYREF)) return;
        m_copy = CVariant(*m_value);
        m_value = &m_copy.Get();
    }
    CHostValue(const CHostValue&) = delete;
    CHostValue& operator=(const CHostValue&) = delete;

    const VARIANT& Get() const { return *m_value; }
    operator const VARIANT&() const { return *m_value; }
    const VARIANT* operator->() const { return m_value; }

    // An optional argument that was left out, or an empty variable.
    bool IsMissing() const { return m_value->vt == VT_EMPTY || m_value->vt == VT_ERROR; }

private:
    const VARIANT* m_value;
    CVariant m_copy;
};
