// The entry points of the module.
#include "platform/module.h"

#include <windows.h>
#include <olectl.h>

#include "control/classes.h"
#include "control/registration.h"
#include "platform/com/error.h"
#include "platform/com/type_library.h"

extern "C" BOOL WINAPI DllMain(HINSTANCE, DWORD reason, void* processEnds) {
    // While the process ends, other modules may be gone already.
    if (reason == DLL_PROCESS_DETACH && !processEnds) CloseTypeLibrary();
    return TRUE;
}

// S_FALSE keeps the module loaded; S_OK lets COM unload it.
STDAPI DllCanUnloadNow() { return IsModuleInUse() ? S_FALSE : S_OK; }

STDAPI DllGetClassObject(REFCLSID id, REFIID iid, void** object) {
    if (!object) return E_POINTER;
    *object = nullptr;
    const ClassRow* row = FindClass(id);
    // An unknown class and an unknown interface fail differently: the first gives
    // CLASS_E_CLASSNOTAVAILABLE, the second whatever the factory's QueryInterface answers. On
    // success the caller owns the reference which that call added.
    return row ? row->factory->QueryInterface(iid, object) : CLASS_E_CLASSNOTAVAILABLE;
}

STDAPI DllRegisterServer() { return Guarded(RegisterModule); }

STDAPI DllUnregisterServer() { return Guarded(UnregisterModule); }
