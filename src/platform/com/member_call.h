// Members of any automation object, called by their names.
#pragma once

#include <windows.h>
#include <oaidl.h>

#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "platform/com/bstr.h"
#include "platform/com/variant.h"

class CMember {
public:
    // Nothing when the object has no such member.
    static std::optional<CMember> Find(IDispatch* object, std::wstring_view name) {
        if (!object || name.empty()) return {};
        const CBstr text(name);
        LPOLESTR names = text.Get();
        DISPID id = DISPID_UNKNOWN;
        if (FAILED(object->GetIDsOfNames(IID_NULL, &names, 1, LOCALE_USER_DEFAULT, &id))) return {};
        return CMember(*object, id);
    }

    // Reads a property or calls a method. `failure` takes the object's own words where it fails.
    HRESULT Call(std::span<const CVariant> arguments, CVariant& result, EXCEPINFO* failure = nullptr) const {
        return Invoke(DISPATCH_METHOD | DISPATCH_PROPERTYGET, arguments, nullptr, result.Out(), failure);
    }

    HRESULT Put(std::span<const CVariant> arguments, const CVariant& value, EXCEPINFO* failure = nullptr) const {
        const HRESULT result = Invoke(DISPATCH_PROPERTYPUT, arguments, &value, nullptr, failure);
        // Some properties only take references to objects. One that ran and failed isn't run again.
        if (SUCCEEDED(result) || result == DISP_E_EXCEPTION) return result;
        return Invoke(DISPATCH_PROPERTYPUTREF, arguments, &value, nullptr, failure);
    }

private:
    CMember(IDispatch& object, DISPID id) : m_object(&object), m_id(id) {}

    HRESULT Invoke(WORD kind, std::span<const CVariant> arguments, const CVariant* value, VARIANT* result,
                   EXCEPINFO* failure) const {
        // From the last to the first, the new value before them. The values stay their owners'.
        std::vector<VARIANT> passed;
        if (value) passed.push_back(value->Get());
        for (size_t i = arguments.size(); i-- > 0;) passed.push_back(arguments[i].Get());
        DISPID newValue = DISPID_PROPERTYPUT;
        DISPPARAMS parameters = {passed.data(), value ? &newValue : nullptr, static_cast<UINT>(passed.size()),
                                 value ? 1u : 0u};
        return m_object->Invoke(m_id, IID_NULL, LOCALE_USER_DEFAULT, kind, &parameters, result, failure, nullptr);
    }

    IDispatch* m_object;
    DISPID m_id;
};
