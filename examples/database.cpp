// A table of a database in a window: the control reads the records itself, and what is edited is written back.
//
//     database.exe "Provider=Microsoft.ACE.OLEDB.12.0;Data Source=plan.accdb" "SELECT * FROM Tasks"
//
// tools/build win32 database leaves it beside the library, in build/win32. For another compiler, ovtrovel.h and
// ovtrovel_i.c in build/win32/src/typelib/typelib/ are all that it needs.
#include <windows.h>

#include <comdef.h>

#include <vector>

#include "typelib/ovtrovel.h"

// The system's own container for controls.
static const HMODULE atl = LoadLibraryExW(L"atl.dll", nullptr, LOAD_LIBRARY_SEARCH_SYSTEM32);
static const auto AtlAxWinInit = reinterpret_cast<BOOL(WINAPI*)()>(GetProcAddress(atl, "AtlAxWinInit"));
static const auto AtlAxGetControl =
    reinterpret_cast<HRESULT(WINAPI*)(HWND window, IUnknown** control)>(GetProcAddress(atl, "AtlAxGetControl"));
static constexpr UINT WM_FORWARDMSG = 0x037F;

_COM_SMARTPTR_TYPEDEF(IUnknown, __uuidof(IUnknown));
_COM_SMARTPTR_TYPEDEF(IDispatch, __uuidof(IDispatch));
_COM_SMARTPTR_TYPEDEF(ITrovel, __uuidof(ITrovel));
_COM_SMARTPTR_TYPEDEF(IChart, __uuidof(IChart));

// What failed says why in the error object of its thread.
static void Check(HRESULT result) {
    if (SUCCEEDED(result)) return;
    IErrorInfo* why = nullptr;
    GetErrorInfo(0, &why);
    throw _com_error(result, why);
}

// Calls a member by its name, or sets a property. Automation wants the last argument first.
static void Call(IDispatch* object, const wchar_t* member, WORD kind, std::vector<_variant_t> lastFirst) {
    DISPID id = 0, value = DISPID_PROPERTYPUT;
    LPOLESTR name = const_cast<LPOLESTR>(member);
    Check(object->GetIDsOfNames(IID_NULL, &name, 1, LOCALE_USER_DEFAULT, &id));
    DISPPARAMS given = {lastFirst.data(), nullptr, static_cast<UINT>(lastFirst.size()), 0};
    if (kind == DISPATCH_PROPERTYPUT) {
        given.rgdispidNamedArgs = &value;
        given.cNamedArgs = 1;
    }
    Check(object->Invoke(id, IID_NULL, LOCALE_USER_DEFAULT, kind, &given, nullptr, nullptr, nullptr));
}

static IDispatchPtr OpenRecords(const wchar_t* connection, const wchar_t* query) {
    constexpr long inMemory = 3, freelyMoved = 3, lockedWhenWritten = 3;
    IDispatchPtr records;
    Check(records.CreateInstance(L"ADODB.Recordset"));
    Call(records, L"CursorLocation", DISPATCH_PROPERTYPUT, {inMemory});
    Call(records, L"Open", DISPATCH_METHOD, {lockedWhenWritten, freelyMoved, connection, query});
    return records;
}

// The control makes a column for each field, an item for each record, and keeps the records while it shows them.
static void Show(ITrovel* control, IDispatch* records) {
    IChartPtr chart;
    Check(control->get_Chart(&chart));
    Check(chart->put_PaneWidth(VARIANT_TRUE, 0));  // the list alone
    Check(control->putref_DataSource(records));
}

// Until the window is closed. The control sees the keys first: it has its own for editing and moving about.
static void Run(HWND window) {
    MSG message;
    while (IsWindow(window) && GetMessageW(&message, nullptr, 0, 0) > 0) {
        if (SendMessageW(window, WM_FORWARDMSG, 0, reinterpret_cast<LPARAM>(&message))) continue;
        TranslateMessage(&message);
        DispatchMessageW(&message);
    }
}

int wmain(int count, wchar_t** arguments) {
    if (count != 3) {
        fputws(L"database.exe CONNECTION QUERY\n", stderr);
        return 2;
    }
    OleInitialize(nullptr);
    int result = 0;
    try {
        AtlAxWinInit();
        const HWND window = CreateWindowW(L"AtlAxWin", L"Kimbaret.Trovel", WS_OVERLAPPEDWINDOW, CW_USEDEFAULT,
                                          CW_USEDEFAULT, 800, 500, nullptr, nullptr, nullptr, nullptr);
        IUnknownPtr hosted;
        Check(AtlAxGetControl(window, &hosted));
        Show(ITrovelPtr(hosted), OpenRecords(arguments[1], arguments[2]));
        hosted = nullptr;
        SetWindowTextW(window, arguments[2]);
        ShowWindow(window, SW_SHOWNORMAL);
        Run(window);
    } catch (const _com_error& error) {
        const _bstr_t text = error.Description();
        fwprintf(stderr, L"%ls\n", text.length() ? static_cast<const wchar_t*>(text) : error.ErrorMessage());
        result = 1;
    }
    OleUninitialize();
    return result;
}
