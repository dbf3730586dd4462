// Values on their way between a member of an automation object and its host: each side has its own types.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <new>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

#include "platform/com/bstr.h"
#include "platform/com/com_ptr.h"
#include "platform/com/error.h"
#include "platform/com/variant.h"

// Answer: to the place that the host gave for the result.

template <class Out, class Value>
void Answer(Out* out, const Value& value) {
    if constexpr (std::is_same_v<Out, VARIANT_BOOL> && std::is_same_v<Value, bool>) {
        *out = value ? VARIANT_TRUE : VARIANT_FALSE;
    } else {
        *out = static_cast<Out>(value);
    }
}

inline void Answer(BSTR* out, std::wstring_view text) {
    *out = CBstr(text).Detach();
    if (!*out) throw std::bad_alloc();
}
inline void Answer(BSTR* out, const std::wstring& text) { Answer(out, std::wstring_view(text)); }

// What the host's variable held is cleared.
inline void Answer(VARIANT* out, const CVariant& value) { Check(VariantCopy(out, const_cast<VARIANT*>(&value.Get()))); }

template <class Interface>
void Answer(Interface** out, const ComPtr<Interface>& object) {
    *out = ComPtr<Interface>(object).Detach();
}

// Accept: from the host's argument into a field.

template <class Field, class Given>
void Accept(Field& field, Given given) {
    if constexpr (std::is_same_v<Field, bool>) {
        field = given != 0;
    } else {
        field = static_cast<Field>(given);
    }
}
inline void Accept(std::wstring& field, BSTR given) { field = ViewOf(given); }
inline void Accept(CVariant& field, const VARIANT& given) { field = CVariant(given); }
