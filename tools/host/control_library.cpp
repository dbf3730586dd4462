/*
 * Loads a library from the program's own folder and gets a control out of it through the class
 * factory that the library's exported entry hands out.
 */
#include "host/control_library.h"

#include <string>

#include "host/faults.h"
#include "platform/com/error.h"
#include "platform/module.h"

static constexpr CLSID kControl = {0xC2B1D944, 0xC3A9, 0x4EF8, {0xA6, 0x04, 0xBD, 0xDA, 0x4C, 0x49, 0x31, 0x82}};

using GetClassObject = HRESULT(WINAPI*)(REFCLSID, REFIID, void**);

static GetClassObject EntryOf(const std::wstring& path) {
    HMODULE library = LoadLibraryW(path.c_str());
    if (!library) throw ComError(HRESULT_FROM_WIN32(GetLastError()), L"Can't load " + path);
    // Set before the first call into the library from here, though its DllMain has already run
    // within LoadLibraryW.
    EndAtFaultsIn(library);
    return reinterpret_cast<GetClassObject>(GetProcAddress(library, "DllGetClassObject"));
}

ComPtr<IUnknown> CreateControl() {
    std::wstring program = ModulePath();
    // "C:\bin\host.exe" leaves "C:\bin\". A path without a backslash leaves nothing, as npos + 1
    // is 0.
    std::wstring path = program.substr(0, program.find_last_of(L'\\') + 1) + L"OvTrovel.DLL";
    GetClassObject getClassObject = EntryOf(path);
    if (!getClassObject) throw ComError(CO_E_DLLNOTFOUND, path + L" makes no objects");
    ComPtr<IClassFactory> factory;
    Check(getClassObject(kControl, __uuidof(IClassFactory), reinterpret_cast<void**>(factory.GetAddressOf())));
    ComPtr<IUnknown> control;
    Check(factory->CreateInstance(nullptr, __uuidof(IUnknown), reinterpret_cast<void**>(control.GetAddressOf())));
    return control;
}
