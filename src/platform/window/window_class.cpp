#include "platform/window/window_class.h"

#include "platform/module.h"
#include "platform/window/window.h"

namespace {

// The pointer is the last of the window's extra bytes: a class of the system may use the first ones itself.
int ObjectSlot(HWND window) {
    return static_cast<int>(GetClassLongPtrW(window, GCL_CBWNDEXTRA)) - static_cast<int>(sizeof(void*));
}

}  // namespace

CWindowClass::CWindowClass(const WindowClassTraits& traits) {
    WNDCLASSEXW kind = {};
    kind.cbSize = sizeof(kind);
    if (traits.basedOn && GetClassInfoExW(nullptr, traits.basedOn, &kind)) m_default = kind.lpfnWndProc;
    kind.style = (kind.style & ~CS_GLOBALCLASS) | traits.style;
    kind.lpfnWndProc = CUnkWindowImpl::Procedure;
    kind.cbWndExtra += sizeof(void*);
    kind.hInstance = ModuleInstance();
    kind.hCursor = LoadCursorW(nullptr, traits.cursor);
    if (!traits.basedOn) kind.hbrBackground = reinterpret_cast<HBRUSH>(static_cast<INT_PTR>(traits.background));
    kind.lpszClassName = traits.name;
    m_atom = RegisterClassExW(&kind);
}

CWindowClass::~CWindowClass() { UnregisterClassW(MAKEINTATOM(m_atom), ModuleInstance()); }

void* CWindowClass::ObjectOf(HWND window) {
    return reinterpret_cast<void*>(GetWindowLongPtrW(window, ObjectSlot(window)));
}

void CWindowClass::SetObject(HWND window, void* object) {
    SetWindowLongPtrW(window, ObjectSlot(window), reinterpret_cast<LONG_PTR>(object));
}
