// Libraries of the system that the control can do without, loaded from the system folder and from nowhere else.
#pragma once

#include <windows.h>

class CSystemLibrary {
public:
    explicit CSystemLibrary(const wchar_t* fileName);  // "uxtheme.dll"
    ~CSystemLibrary();
    CSystemLibrary(const CSystemLibrary&) = delete;
    CSystemLibrary& operator=(const CSystemLibrary&) = delete;

    bool IsLoaded() const { return m_module != nullptr; }

    // Null when the library is missing or has no such function:
    //     auto isActive = theme.Find<BOOL(WINAPI*)()>("IsThemeActive");
    template <class Function>
    Function Find(const char* name) const {
        return m_module ? reinterpret_cast<Function>(GetProcAddress(m_module, name)) : nullptr;
    }

private:
    HMODULE m_module;
};
