/*
 * Loads a script file as wide text and picks its engine by extension. ReadScript looks for a mark
 * first, then tries UTF-8, then the system's code page.
 */
#include "host/script_file.h"

#include <windows.h>

#include <cstring>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "platform/com/error.h"

// The first call only measures, the second fills the text. A failed conversion measures 0 and
// gives an empty text.
static std::wstring Decoded(const std::string& bytes, UINT codePage, DWORD flags) {
    int size = static_cast<int>(bytes.size());
    int length = MultiByteToWideChar(codePage, flags, bytes.data(), size, nullptr, 0);
    std::wstring text(static_cast<size_t>(length), L'\0');
    MultiByteToWideChar(codePage, flags, bytes.data(), size, text.data(), length);
    return text;
}

std::wstring ReadScript(const std::wstring& path) {
    std::ifstream file(std::filesystem::path(path), std::ios::binary);
    if (!file) throw ComError(HRESULT_FROM_WIN32(ERROR_FILE_NOT_FOUND), L"Can't read the file");
    std::string bytes((std::istreambuf_iterator<char>(file)), {});
    if (bytes.starts_with("\xFF\xFE")) {
        // Counts whole characters after the mark: 7 bytes give (7 - 2) / 2 = 2, and the odd last
        // byte is dropped.
        std::wstring text((bytes.size() - 2) / 2, L'\0');
        std::memcpy(text.data(), bytes.data() + 2, text.size() * 2);
        return text;
    }
    if (bytes.starts_with("\xEF\xBB\xBF")) bytes.erase(0, 3);
    // The flag makes one invalid byte fail the whole text, which brings in the code page.
    std::wstring text = Decoded(bytes, CP_UTF8, MB_ERR_INVALID_CHARS);
    return text.empty() ? Decoded(bytes, CP_ACP, 0) : text;
}

const wchar_t* LanguageOf(const std::wstring& path) {
    return _wcsicmp(std::filesystem::path(path).extension().c_str(), L".js") == 0 ? L"JScript" : L"VBScript";
}
