#include "exchange/dragging/data_object.h"

#include <richedit.h>

#include "exchange/dragging/data_blocks.h"
#include "platform/bytes/streams.h"
#include "platform/com/converted.h"
#include "platform/com/enumerator.h"
#include "platform/com/host_value.h"
#include "platform/com/member_value.h"
#include "platform/com/safe_array.h"

namespace {

constexpr HRESULT SubscriptOutOfRange = 0x800A0009;
constexpr HRESULT InvalidPropertyValue = 0x800A017C;

// The system gives rich text another number in each session.
CLIPFORMAT SystemFormat(long format) {
    return static_cast<CLIPFORMAT>(format == ovCFRTF ? RegisterClipboardFormatW(CF_RTF) : format);
}

CLIPFORMAT FormatOf(const CHostValue& given) {
    if (given.IsMissing()) return ovCFText;
    const CVariant number = Converted(given, VT_I4);
    const long format = number.Get().lVal;
    if (number.IsEmpty() || format == 0 || format < SHRT_MIN || format > USHRT_MAX)
        throw ComError(InvalidPropertyValue);
    return SystemFormat(format);
}

// An empty cell has an empty text.
std::wstring TextOf(const CHostValue& value) {
    const CVariant text = Converted(value, VT_BSTR);
    if (text.IsEmpty() && value->vt != VT_EMPTY) throw ComError(InvalidPropertyValue);
    return std::wstring(text.IsEmpty() ? L"" : ViewOf(text.Get().bstrVal));
}

std::string FromArray(const VARIANT& value) {
    SAFEARRAY* array = ArrayOf(value);
    const bool isBytes = array && ElementType(array) == VT_UI1 && SafeArrayGetDim(array) == 1 &&
                         array->rgsabound[0].lLbound == 0 && array->rgsabound[0].cElements > 0;
    if (!isBytes) throw ComError(InvalidPropertyValue);
    return {CArrayData(array).As<char>(), array->rgsabound[0].cElements};
}

// Hosts read in the error which class it comes from.
HRESULT Fail(std::wstring_view text) {
    const HRESULT code = FailWithText(DISP_E_EXCEPTION, text);
    ComPtr<IErrorInfo> error;
    ComPtr<ICreateErrorInfo> editable;
    if (GetErrorInfo(0, &error) == S_OK && SUCCEEDED(error.As(&editable))) {
        editable->SetSource(const_cast<LPOLESTR>(L"OvTrovel.OvDataObject"));
        SetErrorInfo(0, error.Get());
    }
    return code;
}

}  // namespace

namespace COM {

HRESULT COvDataObjectFiles::get_Item(long index, BSTR* name) {
    if (!name) return E_POINTER;
    if (!Has(index)) return SubscriptOutOfRange;
    return Guarded([&] { Answer(name, names[index]); });
}

HRESULT COvDataObjectFiles::Clear() {
    names.clear();
    return S_OK;
}

HRESULT COvDataObjectFiles::get_Count(long* count) {
    if (!count) return E_POINTER;
    *count = static_cast<long>(names.size());
    return S_OK;
}

HRESULT COvDataObjectFiles::Remove(long index) {
    if (!Has(index)) return E_POINTER;
    names.erase(names.begin() + index);
    return S_OK;
}

HRESULT COvDataObjectFiles::Add(BSTR name) {
    return Guarded([&] { names.emplace_back(ViewOf(name)); });
}

HRESULT COvDataObjectFiles::get__NewEnum(IUnknown** enumerator) {
    if (!enumerator) return E_POINTER;
    return Guarded([&] { Answer(enumerator, EnumerateVariants({names.begin(), names.end()})); });
}

COvDataObjectFiles& COvDataObject::Files() {
    if (!m_files) {
        auto files = MakeObject<COvDataObjectFiles>();
        if (m_data) files->names = ReadFiles(*m_data.Get());
        m_files = files;
    }
    return *m_files.Get();
}

HRESULT COvDataObject::get_Files(IOvDataObjectFiles** files) {
    if (!files) return E_POINTER;
    return Guarded([&] { Answer(files, ComPtr<IOvDataObjectFiles>(&Files())); });
}

HRESULT COvDataObject::Clear() {
    return Guarded([&] { return Files().Clear(); });
}

HRESULT COvDataObject::GetData(short format, VARIANT* result) {
    if (!m_data || !result) return E_POINTER;
    return Guarded([&] {
        VariantClear(result);
        CVariant value;
        if (format == ovCFText) {
            if (const auto text = ReadText(*m_data.Get())) value = CVariant(*text);
        } else if (const auto bytes = ReadBlock(*m_data.Get(), SystemFormat(format))) {
            value = ArrayOfBytes({reinterpret_cast<const BYTE*>(bytes->data()), bytes->size()});
        } else if (const auto picture = ReadPicture(*m_data.Get(), SystemFormat(format))) {
            value = CVariant(picture.Get());
        }
        if (value.IsEmpty()) return Fail(L"Specified format doesn't match format of data.");
        Answer(result, value);
        return S_OK;
    });
}

HRESULT COvDataObject::GetFormat(short format, VARIANT_BOOL* isThere) {
    if (!m_data || !isThere) return E_POINTER;
    const CLIPFORMAT kind = SystemFormat(format);
    const bool isFound = HasBlock(*m_data.Get(), kind) || HasPicture(*m_data.Get(), kind) ||
                         (format == ovCFText && HasBlock(*m_data.Get(), CF_UNICODETEXT));
    *isThere = isFound ? VARIANT_TRUE : VARIANT_FALSE;
    return S_OK;
}

HRESULT COvDataObject::SetData(VARIANT value, VARIANT format) {
    if (!m_data) return E_POINTER;
    return Guarded([&] {
        const CLIPFORMAT kind = FormatOf(CHostValue(format));
        std::wstring text;
        std::string bytes;
        if (kind == ovCFText) {
            text = TextOf(CHostValue(value));
        } else if (kind != ovCFFiles) {
            bytes = FromArray(value);
        }
        try {
            if (kind == ovCFText) {
                WriteText(*m_data.Get(), text);
            } else if (kind == ovCFFiles) {
                WriteFiles(*m_data.Get(), Files().names);
            } else {
                WriteBlock(*m_data.Get(), kind, bytes);
            }
            return S_OK;
        } catch (const ComError&) {
            return Fail(L"Invalid object use.");
        }
    });
}

}  // namespace COM
