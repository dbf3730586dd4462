// A kind of window, registered with the system at its first use and withdrawn when the module unloads.
#pragma once

#include <windows.h>

struct WindowClassTraits {
    const wchar_t* name;
    UINT style = 0;
    int background = 0;  // a system colour plus 1 (COLOR_WINDOW + 1), or 0: the window erases itself
    const wchar_t* cursor = IDC_ARROW;
    const wchar_t* basedOn = nullptr;  // a class of the system, "EDIT", that answers what the window leaves alone
};

// One static object for each kind of window. Each window of it keeps a pointer to its object.
class CWindowClass {
public:
    explicit CWindowClass(const WindowClassTraits& traits);
    ~CWindowClass();
    CWindowClass(const CWindowClass&) = delete;
    CWindowClass& operator=(const CWindowClass&) = delete;

    ATOM Atom() const { return m_atom; }
    WNDPROC DefaultProcedure() const { return m_default; }

    static void* ObjectOf(HWND window);
    static void SetObject(HWND window, void* object);

private:
    ATOM m_atom = 0;
    WNDPROC m_default = DefWindowProcW;
};
