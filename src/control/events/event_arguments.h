// How each kind of event parameter becomes the VARIANT that a sink gets, and how the sink's changes come back.
#pragma once

#include <oaidl.h>

#include <type_traits>

#include "platform/com/variant.h"

// A value.
template <class Parameter>
class CEventArgument {
public:
    explicit CEventArgument(Parameter value) : m_value(Convert(value)) {}
    const VARIANT& Get() const { return m_value.Get(); }

private:
    static CVariant Convert(Parameter value) {
        if constexpr (std::is_same_v<Parameter, short>) {
            VARIANT number;
            number.vt = VT_I2;
            number.iVal = value;
            return CVariant(number);
        } else if constexpr (std::is_same_v<Parameter, DATE>) {
            return CVariant::Date(value);
        } else if constexpr (std::is_enum_v<Parameter>) {
            return CVariant(static_cast<long>(value));
        } else {
            return CVariant(value);
        }
    }

    CVariant m_value;
};

// A variable of the control that the host reads and writes where it stands.
class CEventReference {
public:
    CEventReference(VARTYPE type, void* variable) {
        m_reference.vt = type | VT_BYREF;
        m_reference.byref = variable;
    }
    const VARIANT& Get() const { return m_reference; }

private:
    VARIANT m_reference;
};

template <>
class CEventArgument<short&> : public CEventReference {
public:
    explicit CEventArgument(short& variable) : CEventReference(VT_I2, &variable) {}
};

template <>
class CEventArgument<long&> : public CEventReference {
public:
    explicit CEventArgument(long& variable) : CEventReference(VT_I4, &variable) {}
};

template <>
class CEventArgument<VARIANT&> : public CEventReference {
public:
    explicit CEventArgument(VARIANT& variable) : CEventReference(VT_VARIANT, &variable) {}
};

// The host knows a boolean as 16 bits; it comes back when the event has ended.
template <>
class CEventArgument<bool&> : public CEventReference {
public:
    explicit CEventArgument(bool& variable)
        : CEventReference(VT_BOOL, &m_value), m_variable(variable), m_value(variable ? VARIANT_TRUE : VARIANT_FALSE) {}
    ~CEventArgument() { m_variable = m_value != VARIANT_FALSE; }
    CEventArgument(const CEventArgument&) = delete;

private:
    bool& m_variable;
    VARIANT_BOOL m_value;
};
