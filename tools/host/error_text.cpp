#include "host/error_text.h"

#include <iterator>

std::wstring TextOfCode(HRESULT code) {
    wchar_t text[512];
    DWORD length = FormatMessageW(FORMAT_MESSAGE_FROM_SYSTEM | FORMAT_MESSAGE_IGNORE_INSERTS, nullptr,
                                  static_cast<DWORD>(code), 0, text, static_cast<DWORD>(std::size(text)), nullptr);
    while (length && iswspace(text[length - 1])) --length;
    if (length) return {text, length};
    swprintf(text, std::size(text), L"Error 0x%08lX", static_cast<unsigned long>(code));
    return text;
}
