/*
 * Builds the registry entries of each class as a flat list of values, writes them below
 * HKEY_CLASSES_ROOT and registers the type library found in the module. Registration and removal
 * walk the same class table and form their keys with the same helpers, so that removal finds what
 * registration wrote. Either stops at the first class that fails and returns that result, with the
 * work done before it left in place. The type library comes last, after the classes.
 */
#include "control/registration.h"

#include <oleauto.h>

#include <string>
#include <vector>

#include "control/classes.h"
#include "control/ole/ole_object.h"
#include "platform/com/bstr.h"
#include "platform/com/com_ptr.h"
#include "platform/module.h"
#include "typelib/ovtrovel.h"

namespace {

const wchar_t typeLibrary[] = L"{70337FFD-810F-4CDC-B09A-44CDCEE7DF1B}";

// A value below HKEY_CLASSES_ROOT; without a name it is the key's own.
struct RegistryValue {
    std::wstring key;
    const wchar_t* name;
    std::wstring value;
};

std::wstring ClassKey(const ClassRow& row) { return std::wstring(L"CLSID\\") + row.id; }

std::wstring VersionedProgId(const ClassRow& row) { return std::wstring(row.progId) + L".1"; }

// The kind of class decides how much is listed: a property page gets the common entries alone,
// other kinds add their ProgIDs and type library below the CLSID, and a control adds what
// containers look for when they insert it.
std::vector<RegistryValue> ValuesOf(const ClassRow& row) {
    const std::wstring module = ModulePath(), id = ClassKey(row), progId = row.progId, versioned = VersionedProgId(row);
    std::vector<RegistryValue> values = {
        {versioned, nullptr, row.description},
        {versioned + L"\\CLSID", nullptr, row.id},
        {progId, nullptr, row.description},
        {progId + L"\\CLSID", nullptr, row.id},
        {progId + L"\\CurVer", nullptr, versioned},
        {id, nullptr, row.description},
        {id + L"\\Programmable", nullptr, L""},
        {id + L"\\InprocServer32", nullptr, module},
        {id + L"\\InprocServer32", L"ThreadingModel", L"Apartment"},
    };
    auto add = [&](std::initializer_list<RegistryValue> more) { values.insert(values.end(), more); };
    if (row.kind != ClassKind::PropertyPage) {
        add({{id + L"\\ProgID", nullptr, versioned},
             {id + L"\\VersionIndependentProgID", nullptr, progId},
             {id + L"\\TypeLib", nullptr, typeLibrary}});
    }
    if (row.kind == ClassKind::Control) {
        add({{id + L"\\Control", nullptr, L""},
             {id + L"\\Insertable", nullptr, L""},
             {id + L"\\ToolboxBitmap32", nullptr, module + L", 101"},
             {id + L"\\MiscStatus", nullptr, L"0"},
             {id + L"\\MiscStatus\\1", nullptr, std::to_wstring(ControlMiscStatus)},
             {id + L"\\Version", nullptr, L"1.0"},
             {id + L"\\Verb\\0", nullptr, L"&Properties...,0,2"}});
    }
    return values;
}

// A key that isn't there counts as removed, so a first registration and a repeated removal both
// succeed.
HRESULT RemoveKey(const std::wstring& key) {
    LSTATUS status = RegDeleteTreeW(HKEY_CLASSES_ROOT, key.c_str());
    return status == ERROR_FILE_NOT_FOUND ? S_OK : HRESULT_FROM_WIN32(status);
}

HRESULT Register(const ClassRow& row) {
    // Clears the whole class key first, or values of an earlier registration that are no longer in
    // the list would stay. The ProgID keys are only overwritten.
    HRESULT result = RemoveKey(ClassKey(row));
    for (const RegistryValue& value : ValuesOf(row)) {
        if (FAILED(result)) break;
        // The size is in bytes and includes the closing null: "1.0" gives (3 + 1) * 2 = 8.
        result = HRESULT_FROM_WIN32(RegSetKeyValueW(HKEY_CLASSES_ROOT, value.key.c_str(), value.name, REG_SZ,
                                                    value.value.c_str(),
                                                    static_cast<DWORD>((value.value.size() + 1) * sizeof(wchar_t))));
    }
    return result;
}

HRESULT Unregister(const ClassRow& row) {
    for (const std::wstring& key : {VersionedProgId(row), std::wstring(row.progId), ClassKey(row)}) {
        HRESULT result = RemoveKey(key);
        if (FAILED(result)) return result;
    }
    return S_OK;
}

}  // namespace

HRESULT RegisterModule() {
    for (const ClassRow& row : Classes()) {
        HRESULT result = Register(row);
        if (FAILED(result)) return result;
    }
    std::wstring path = ModulePath(), folder = path.substr(0, path.find_last_of(L'\\'));
    ComPtr<ITypeLib> library;
    // REGKIND_NONE only loads the library; registering it is left to the next call, which also
    // takes the module's folder as the help directory.
    HRESULT result = LoadTypeLibEx(path.c_str(), REGKIND_NONE, &library);
    return FAILED(result) ? result : RegisterTypeLib(library.Get(), path.data(), folder.data());
}

HRESULT UnregisterModule() {
    for (const ClassRow& row : Classes()) {
        HRESULT result = Unregister(row);
        if (FAILED(result)) return result;
    }
    CBstr registered;
    // A library that can't be found in the registry leaves nothing to remove, and that counts as
    // success.
    if (FAILED(QueryPathOfRegTypeLib(LIBID_OVTROVELLib, 1, 0, LOCALE_NEUTRAL, registered.Out()))) return S_OK;
    constexpr SYSKIND kind = sizeof(void*) == 8 ? SYS_WIN64 : SYS_WIN32;
    return UnRegisterTypeLib(LIBID_OVTROVELLib, 1, 0, LOCALE_NEUTRAL, kind);
}
