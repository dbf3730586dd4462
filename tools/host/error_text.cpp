/*
 * Looks for words in its own table, then among the system's messages, and falls back on the bare
 * number, so the text is never empty.
 */
#include "host/error_text.h"

#include <iterator>

// Automation's own codes, for which the system has no text everywhere.
static constexpr struct {
    HRESULT code;
    const wchar_t* text;
} kAutomationTexts[] = {
    {DISP_E_DIVBYZERO, L"Division by zero"},
    {DISP_E_OVERFLOW, L"Overflow"},
    {DISP_E_TYPEMISMATCH, L"Type mismatch"},
    {DISP_E_BADINDEX, L"Subscript out of range"},
    {DISP_E_BADPARAMCOUNT, L"Wrong number of arguments"},
    {DISP_E_UNKNOWNNAME, L"Object doesn't support this property or method"},
    {DISP_E_MEMBERNOTFOUND, L"Object doesn't support this property or method"},
};

std::wstring TextOfCode(HRESULT code) {
    // Comes first, so these codes read the same whatever language the system speaks.
    for (const auto& known : kAutomationTexts) {
        if (known.code == code) return known.text;
    }
    wchar_t text[512];
    DWORD length = FormatMessageW(FORMAT_MESSAGE_FROM_SYSTEM | FORMAT_MESSAGE_IGNORE_INSERTS, nullptr,
                                  static_cast<DWORD>(code), 0, text, static_cast<DWORD>(std::size(text)), nullptr);
    while (length && iswspace(text[length - 1])) --length;
    // White space alone counts as no message. The number then comes out as in "Error 0x80004005".
    if (length) return {text, length};
    swprintf(text, std::size(text), L"Error 0x%08lX", static_cast<unsigned long>(code));
    return text;
}
