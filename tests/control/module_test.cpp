/*
 * Tests the module from outside, through its exports: what it writes to the registry and removes
 * again, when it may be unloaded, and which classes it makes. The registry helpers turn a missing
 * key into a plain answer, so the same checks work before and after the removal. The tests of
 * unloading depend on the order of release: interface pointers must be gone before the module is.
 */
#include <gtest/gtest.h>

#include "control/host.h"

namespace {

std::wstring ClassesRootValue(const std::wstring& key) {
    wchar_t text[300];
    DWORD size = sizeof(text);
    // Reads the default value of the key, with the size in bytes: 600 for 300 characters. A
    // missing key, a value that isn't a string and one that is too long all give "(none)".
    return RegGetValueW(HKEY_CLASSES_ROOT, key.c_str(), nullptr, RRF_RT_REG_SZ, nullptr, text, &size) == ERROR_SUCCESS
               ? text
               : L"(none)";
}

bool HasClassesRootKey(const wchar_t* key) {
    HKEY opened = nullptr;
    bool found = RegOpenKeyExW(HKEY_CLASSES_ROOT, key, 0, KEY_READ, &opened) == ERROR_SUCCESS;
    if (found) RegCloseKey(opened);
    return found;
}

}  // namespace

TEST(Module, RegistersWhatHostsLookForAndRemovesItAgain) {
    const std::wstring control = L"CLSID\\{C2B1D944-C3A9-4EF8-A604-BDDA4C493182}";
    // Changes the real registry, so the test needs the right to write there, and the class stays
    // registered if an ASSERT stops it before the removal.
    ASSERT_EQ(Export<HRESULT(WINAPI*)()>("DllRegisterServer")(), S_OK);

    EXPECT_EQ(ClassesRootValue(L"Kimbaret.Trovel\\CurVer"), L"Kimbaret.Trovel.1");
    EXPECT_EQ(ClassesRootValue(control + L"\\MiscStatus\\1"), L"131473");
    EXPECT_EQ(ClassesRootValue(control + L"\\Verb\\0"), L"&Properties...,0,2");
    CLSID id;
    ComPtr<ITrovel> created;
    ASSERT_EQ(CLSIDFromProgID(L"Kimbaret.Trovel", &id), S_OK);
    EXPECT_EQ(CoCreateInstance(id, nullptr, CLSCTX_INPROC_SERVER, IID_PPV_ARGS(created.GetAddressOf())), S_OK);
    // No object of the class is left when its registration goes.
    created.Reset();

    ASSERT_EQ(Export<HRESULT(WINAPI*)()>("DllUnregisterServer")(), S_OK);
    for (const wchar_t* key : {L"Kimbaret.Trovel", L"Kimbaret.Trovel.1", control.c_str(), L"OvTrovel.Column",
                               L"TypeLib\\{70337FFD-810F-4CDC-B09A-44CDCEE7DF1B}\\1.0"})
        EXPECT_FALSE(HasClassesRootKey(key)) << key;
    // The removal takes whole keys with what is below them; it must stop at its own and leave the
    // parent that other classes share.
    EXPECT_TRUE(HasClassesRootKey(L"CLSID"));
    EXPECT_EQ(Export<HRESULT(WINAPI*)()>("DllUnregisterServer")(), S_OK) << "nothing is left to remove";
}

TEST(Module, StaysLoadedWhileSomebodyNeedsIt) {
    // True only if the tests that ran before in this process have left no object behind.
    EXPECT_TRUE(CanUnload());
    {
        auto control = CreateObject(CLSID_Trovel);
        EXPECT_FALSE(CanUnload());
    }
    EXPECT_TRUE(CanUnload());
}

TEST(Module, LeavesTheProcessWhenItIsUnloaded) {
    wchar_t original[MAX_PATH], folder[MAX_PATH];
    GetModuleFileNameW(ControlModule(), original, MAX_PATH);
    GetTempPathW(MAX_PATH, folder);
    // A copy is a module of its own for Windows. The one under test stays loaded for the other
    // tests, so its departure couldn't be observed.
    const std::wstring copy = std::wstring(folder) + L"OvTrovelCopy.DLL";
    ASSERT_TRUE(CopyFileW(original, copy.c_str(), FALSE));

    HMODULE module = LoadLibraryW(copy.c_str());
    auto getClassObject = reinterpret_cast<LPFNGETCLASSOBJECT>(GetProcAddress(module, "DllGetClassObject"));
    {
        // The block makes the pointers end before FreeLibrary: releasing them afterwards would
        // call code that is no longer in memory.
        ComPtr<IClassFactory> factory;
        ComPtr<ITrovel> control;
        CVariant version;
        ASSERT_EQ(getClassObject(CLSID_Trovel, IID_PPV_ARGS(factory.GetAddressOf())), S_OK);
        ASSERT_EQ(factory->CreateInstance(nullptr, IID_PPV_ARGS(control.GetAddressOf())), S_OK);
        DISPPARAMS none = {};
        EXPECT_EQ(control->Invoke(44, IID_NULL, 0, DISPATCH_PROPERTYGET, &none, version.Out(), nullptr, nullptr), S_OK);
    }
    EXPECT_TRUE(FreeLibrary(module));
    // No handle is found once the last reference to the module is gone; one that the module kept
    // on itself would show here. The file, too, can be deleted only after that.
    EXPECT_EQ(GetModuleHandleW(copy.c_str()), nullptr);
    DeleteFileW(copy.c_str());
}

TEST(Module, MakesObjectsThatBelongToNoList) {
    ComPtr<IColumn> column;
    ComPtr<IColumns> columns;
    ComPtr<IItems> items;
    ASSERT_EQ(CreateObject(CLSID_Column).As(&column), S_OK);
    ASSERT_EQ(CreateObject(CLSID_Columns).As(&columns), S_OK);
    ASSERT_EQ(CreateObject(CLSID_Items).As(&items), S_OK);
    long value = 0;
    // A column has properties of its own and answers without a list, here with its initial width;
    // the collections below have nothing to count.
    EXPECT_EQ(column->get_Width(&value), S_OK);
    EXPECT_EQ(value, 64);
    EXPECT_EQ(columns->get_Count(&value), CO_E_OBJNOTCONNECTED);
    EXPECT_TRUE(FAILED(items->get_ItemCount(&value)));

    ComPtr<INotes> notes;
    ComPtr<INote> note;
    ASSERT_EQ(CreateObject(CLSID_Notes).As(&notes), S_OK);
    ASSERT_EQ(CreateObject(CLSID_Note).As(&note), S_OK);
    EXPECT_EQ(notes->get_Count(&value), CO_E_OBJNOTCONNECTED);
    EXPECT_EQ(note->put_LinkWidth(2), CO_E_OBJNOTCONNECTED);
}

TEST(Module, MakesNothingOfAClassThatItDoesNotHave) {
    ComPtr<IUnknown> made;
    // The header names this class, yet the module has no factory for it and must say so with the
    // error that COM expects.
    EXPECT_EQ(Export<LPFNGETCLASSOBJECT>("DllGetClassObject")(CLSID_Template, IID_PPV_ARGS(made.GetAddressOf())),
              CLASS_E_CLASSNOTAVAILABLE);
}
