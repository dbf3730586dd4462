// An automation object that writes down what a template does with it.
#pragma once

#include <string>
#include <vector>

#include "platform/com/object.h"
#include "platform/com/variant_text.h"
#include "platform/text_case.h"

class CRecordedObject final : public CComObject<IDispatch> {
public:
    CRecordedObject(std::wstring name, std::wstring& record) : m_name(std::move(name)), m_record(record) {}

    STDMETHODIMP GetTypeInfoCount(UINT*) override { return E_NOTIMPL; }
    STDMETHODIMP GetTypeInfo(UINT, LCID, ITypeInfo**) override { return E_NOTIMPL; }

    STDMETHODIMP GetIDsOfNames(REFIID, LPOLESTR* names, UINT, LCID, DISPID* id) override {
        const auto& known = Members();
        for (*id = 0; *id < static_cast<DISPID>(known.size()); ++*id) {
            // Only the collection can be added to.
            if (EqualsIgnoringCase(known[*id], names[0]))
                return *id > 1 || m_name == L"List" ? S_OK : DISP_E_UNKNOWNNAME;
        }
        return DISP_E_UNKNOWNNAME;
    }

    STDMETHODIMP Invoke(DISPID id, REFIID, LCID, WORD kind, DISPPARAMS* given, VARIANT* result, EXCEPINFO*,
                        UINT*) override {
        const std::wstring member = Members()[id];
        if (member == L"Add" && given->cArgs > 1) return DISP_E_BADPARAMCOUNT;
        if (member == L"Font" && kind == DISPATCH_PROPERTYPUT) return DISP_E_MEMBERNOTFOUND;
        if (member == L"_NewEnum") return S_OK;

        std::wstring arguments;
        const UINT values = kind & (DISPATCH_PROPERTYPUT | DISPATCH_PROPERTYPUTREF) ? 1 : 0;
        for (UINT i = given->cArgs; i-- > values;) arguments += L" " + TextOf(given->rgvarg[i]);
        m_record += m_name + L"." + member + arguments + (values ? L"=" + TextOf(given->rgvarg[0]) : L"") + L"; ";
        if (member == L"Broken") return DISP_E_EXCEPTION;
        if (!result) return S_OK;
        if (member == L"List" || member == L"Child") *result = CVariant(Make(member)).Detach();
        if (member == L"Add") *result = CVariant(Make(L"Added")).Detach();
        if (member == L"Nothing") *result = CVariant(static_cast<IDispatch*>(nullptr)).Detach();
        if (member == L"Count") *result = CVariant(3).Detach();
        return S_OK;
    }

private:
    static const std::vector<std::wstring>& Members() {
        static const std::vector<std::wstring> members = {L"Add",   L"_NewEnum", L"List",    L"Child", L"Count",
                                                          L"Width", L"Font",     L"Nothing", L"Broken"};
        return members;
    }
    std::wstring TextOf(const VARIANT& value) const {
        return value.vt == VT_DISPATCH ? static_cast<CRecordedObject*>(value.pdispVal)->m_name : VariantToText(value);
    }
    IDispatch* Make(const std::wstring& name) {
        m_made.push_back(MakeObject<CRecordedObject>(name, m_record));
        return m_made.back().Get();
    }

    const std::wstring m_name;
    std::wstring& m_record;
    std::vector<ComPtr<CRecordedObject>> m_made;
};
