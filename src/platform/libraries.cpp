#include "platform/libraries.h"

#include <string>

CSystemLibrary::CSystemLibrary(const wchar_t* fileName) {
    wchar_t folder[MAX_PATH];
    UINT length = GetSystemDirectoryW(folder, MAX_PATH);
    m_module = length > 0 && length < MAX_PATH ? LoadLibraryW((std::wstring(folder, length) + L'\\' + fileName).c_str())
                                               : nullptr;
}

CSystemLibrary::~CSystemLibrary() {
    if (m_module) FreeLibrary(m_module);
}
