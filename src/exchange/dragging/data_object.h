// Dragged data as hosts see it, whoever it comes from: texts, bytes in any format, and the names of files.
#pragma once

#include <objidl.h>

#include <string>
#include <vector>

#include "platform/com/automation_object.h"
#include "typelib/ovtrovel.h"

namespace COM {

class COvDataObjectFiles final : public CAutomationObject<IOvDataObjectFiles> {
public:
    std::vector<std::wstring> names;

    STDMETHODIMP get_Item(long index, BSTR* name) override;
    STDMETHODIMP Clear() override;
    STDMETHODIMP get_Count(long* count) override;
    STDMETHODIMP Remove(long index) override;
    STDMETHODIMP Add(BSTR name) override;
    STDMETHODIMP get__NewEnum(IUnknown** enumerator) override;

private:
    bool Has(long index) const { return index >= 0 && static_cast<size_t>(index) < names.size(); }
};

class COvDataObject final : public CAutomationObject<IOvDataObject> {
public:
    COvDataObject() = default;  // holds nothing but a list of files
    explicit COvDataObject(ComPtr<IDataObject> data) : m_data(std::move(data)) {}

    STDMETHODIMP Clear() override;  // only the list of files
    STDMETHODIMP GetData(short format, VARIANT* result) override;
    STDMETHODIMP GetFormat(short format, VARIANT_BOOL* isThere) override;
    STDMETHODIMP SetData(VARIANT value, VARIANT format) override;
    STDMETHODIMP get_Files(IOvDataObjectFiles** files) override;

private:
    COvDataObjectFiles& Files();  // read from the data once; what the host adds afterwards stays

    ComPtr<IDataObject> m_data;
    ComPtr<COvDataObjectFiles> m_files;
};

}  // namespace COM
