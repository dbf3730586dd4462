/*
 * Writes one line to a standard stream, as UTF-16 to a console and otherwise as UTF-8 bytes.
 */
#include "host/output.h"

void Print(DWORD stream, std::wstring line) {
    line += L'\n';
    HANDLE file = GetStdHandle(stream);
    DWORD mode, written;
    // This call fails for files and pipes, which is how they are told from a console.
    if (GetConsoleMode(file, &mode)) {
        WriteConsoleW(file, line.data(), static_cast<DWORD>(line.size()), &written, nullptr);
        return;
    }
    int length = static_cast<int>(line.size());
    int size = WideCharToMultiByte(CP_UTF8, 0, line.data(), length, nullptr, 0, nullptr, nullptr);
    std::string bytes(static_cast<size_t>(size), '\0');
    WideCharToMultiByte(CP_UTF8, 0, line.data(), length, bytes.data(), size, nullptr, nullptr);
    WriteFile(file, bytes.data(), static_cast<DWORD>(size), &written, nullptr);
}
