// A BSTR that is freed with its owner, and the way between BSTR and std::wstring.
#pragma once

#include <windows.h>
#include <oleauto.h>

#include <string>
#include <string_view>
#include <utility>

class CBstr {
public:
    CBstr() = default;
    explicit CBstr(std::wstring_view text) : m_text(SysAllocStringLen(text.data(), static_cast<UINT>(text.size()))) {}
    CBstr(const CBstr& other) : CBstr(other.View()) {}
    CBstr(CBstr&& other) noexcept : m_text(other.Detach()) {}
    ~CBstr() { SysFreeString(m_text); }

    CBstr& operator=(CBstr other) noexcept {
        std::swap(m_text, other.m_text);
        return *this;
    }

    BSTR Get() const { return m_text; }
    std::wstring_view View() const { return {m_text ? m_text : L"", SysStringLen(m_text)}; }
    std::wstring Text() const { return std::wstring(View()); }

    // The caller frees what it gets.
    BSTR Detach() { return std::exchange(m_text, nullptr); }

    // For functions that fill a BSTR*: what was held is freed first.
    BSTR* Out() {
        SysFreeString(Detach());
        return &m_text;
    }

private:
    BSTR m_text = nullptr;
};

inline std::wstring_view ViewOf(BSTR text) { return {text ? text : L"", SysStringLen(text)}; }
