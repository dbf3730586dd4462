/*
 * Turns a request into an exception at the next EndHandler. The vectored handler lets that one
 * pass on to the frames above; when the same code is raised again, it is counted and execution
 * goes on.
 */
#include "host/handler_exception.h"

#include <windows.h>

#include <utility>

namespace {

constexpr DWORD OfHandler = 0xE0000001;
bool isAsked = false, isInHandler = false;
long caught = 0;

LONG CALLBACK OnException(EXCEPTION_POINTERS* exception) {
    if (exception->ExceptionRecord->ExceptionCode != OfHandler) return EXCEPTION_CONTINUE_SEARCH;
    if (std::exchange(isInHandler, false)) return EXCEPTION_CONTINUE_SEARCH;
    ++caught;
    return EXCEPTION_CONTINUE_EXECUTION;
}

}  // namespace

void RaiseWithHandler() {
    static const void* const watch = AddVectoredExceptionHandler(TRUE, &OnException);
    isAsked = watch != nullptr;
}

void EndHandler() {
    // Cleared first, as RaiseException may not come back here.
    if (!std::exchange(isAsked, false)) return;
    isInHandler = true;
    RaiseException(OfHandler, 0, 0, nullptr);
}

long CountOfCaughtExceptions() { return caught; }
