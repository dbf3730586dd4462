// Failures as a host sees them: no exception leaves the module, each becomes the code and the text of an HRESULT.
#pragma once

#include <windows.h>
#include <oleauto.h>

#include <exception>
#include <string>
#include <string_view>
#include <type_traits>

#include "platform/float_settings.h"

// Thrown where a member must fail with a certain code, and a text where the host should read one.
class ComError : public std::exception {
public:
    explicit ComError(HRESULT code, std::wstring text = {}) : m_code(code), m_text(std::move(text)) {}

    HRESULT Code() const { return m_code; }
    const std::wstring& Text() const { return m_text; }

private:
    HRESULT m_code;
    std::wstring m_text;
};

inline void Check(HRESULT result) {
    if (FAILED(result)) throw ComError(result);
}

// Leaves the text as the error information of this thread and returns the code.
HRESULT FailWithText(HRESULT code, std::wstring_view text);
HRESULT FailAsMissing(HRESULT code, std::wstring_view names);  // of what the host asked for

// The code for the exception that is being handled.
HRESULT CodeOfException() noexcept;

// For destructors and the like, within a call: no exception gets out. The body may return an HRESULT or nothing.
template <class Body>
HRESULT Contained(Body&& body, HRESULT (*codeOfFailure)() noexcept = CodeOfException) noexcept {
    try {
        if constexpr (std::is_void_v<std::invoke_result_t<Body>>) {
            body();
            return S_OK;
        } else {
            return body();
        }
    } catch (...) {
        return codeOfFailure();
    }
}

// Runs the body of a COM member: `return Guarded([&] { … });`
template <class Body>
HRESULT Guarded(Body&& body, HRESULT (*codeOfFailure)() noexcept = CodeOfException) noexcept {
    const CQuietFloats quiet;
    return Contained(body, codeOfFailure);
}
