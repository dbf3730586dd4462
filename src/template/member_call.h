// Members of any automation object, called by their names.
#pragma once

#include <oaidl.h>
#include <windows.h>

#include <optional>
#include <span>
#include <string_view>

#include "platform/com/variant.h"

class CMember {
public:
    // Nothing when the object has no such member.
    static std::optional<CMember> Find(IDispatch* object, std::wstring_view name);

    // Reads a property or calls a method.
    HRESULT Call(std::span<const CVariant> arguments, CVariant& result) const;
    HRESULT Put(std::span<const CVariant> arguments, const CVariant& value) const;

private:
    CMember(IDispatch& object, DISPID id) : m_object(&object), m_id(id) {}
    HRESULT Invoke(WORD kind, std::span<const CVariant> arguments, const CVariant* value, VARIANT* result) const;

    IDispatch* m_object;
    DISPID m_id;
};
