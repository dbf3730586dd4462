/*
 * Watches one library with a vectored handler, which runs before the handlers on the stack, so
 * none of those can swallow the fault first.
 */
#include "host/faults.h"

#include <cstdint>
#include <sstream>

#include "host/output.h"

static HMODULE watched;

static LONG CALLBACK OnException(EXCEPTION_POINTERS* exception) {
    const EXCEPTION_RECORD& record = *exception->ExceptionRecord;
    HMODULE module = nullptr;
    GetModuleHandleExW(GET_MODULE_HANDLE_EX_FLAG_FROM_ADDRESS | GET_MODULE_HANDLE_EX_FLAG_UNCHANGED_REFCOUNT,
                       static_cast<const wchar_t*>(record.ExceptionAddress), &module);
    if (record.ExceptionCode != EXCEPTION_ACCESS_VIOLATION || module != watched) return EXCEPTION_CONTINUE_SEARCH;
    // Counts from where the library was loaded: 0x10001234 in one at 0x10000000 gives 0x1234.
    const auto place = reinterpret_cast<uintptr_t>(record.ExceptionAddress) - reinterpret_cast<uintptr_t>(module);
    std::wostringstream text;
    text << L"The control failed at 0x" << std::hex << place << L" of its library";
    Print(STD_ERROR_HANDLE, text.str());
    TerminateProcess(GetCurrentProcess(), 1);
    return EXCEPTION_CONTINUE_SEARCH;
}

void EndAtFaultsIn(HMODULE library) {
    // Added once; a later call only changes which library is watched.
    if (!watched) AddVectoredExceptionHandler(TRUE, &OnException);
    watched = library;
}
