#include "platform/com/error.h"

#include <new>

#include "platform/com/bstr.h"
#include "platform/com/com_ptr.h"

HRESULT FailWithText(HRESULT code, std::wstring_view text) {
    ComPtr<ICreateErrorInfo> creator;
    ComPtr<IErrorInfo> information;
    if (SUCCEEDED(CreateErrorInfo(&creator)) && SUCCEEDED(creator.As(&information))) {
        creator->SetDescription(CBstr(text).Get());
        creator->SetSource(const_cast<LPOLESTR>(L"Kimbaret.Trovel"));
        SetErrorInfo(0, information.Get());
    }
    return code;
}

HRESULT FailAsMissing(HRESULT code, std::wstring_view names) {
    return FailWithText(code, L"Not found: " + std::wstring(names) + L".");
}

HRESULT CodeOfException() noexcept {
    try {
        throw;
    } catch (const ComError& error) {
        return error.Text().empty() ? error.Code() : FailWithText(error.Code(), error.Text());
    } catch (const std::bad_alloc&) {
        return E_OUTOFMEMORY;
    } catch (...) {
        return E_FAIL;
    }
}
