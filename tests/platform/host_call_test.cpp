/*
 * Checks when an exception raised inside CallHost reaches the host. The vectored handler sees it
 * twice: first where it is raised, which it lets pass, then when it is raised again, which it
 * counts in told. A loop of the host gets it at once, while a message box or a loop inside
 * CallLoop must not, and the count is 1 after the host's next loop in each case.
 */
#include "platform/com/host_call.h"

#include <windows.h>
#include <gtest/gtest.h>

#include <functional>
#include <utility>

namespace {

constexpr DWORD OfHandler = 0xE0000001;
bool isInHandler = false;
int told = 0;

// The program goes on once it has been told.
LONG CALLBACK OnException(EXCEPTION_POINTERS* exception) {
    const bool isOurs = exception->ExceptionRecord->ExceptionCode == OfHandler;
    // The exchange clears the flag, so just the first sight of each raise is passed on to the
    // handlers further out.
    if (!isOurs || std::exchange(isInHandler, false)) return EXCEPTION_CONTINUE_SEARCH;
    ++told;
    return EXCEPTION_CONTINUE_EXECUTION;
}

void RaiseInHandler() {
    isInHandler = true;
    RaiseException(OfHandler, 0, 0, nullptr);
}

void HandleMessages() {
    MSG message;
    // Keeps polling for 150 ms, as the message that brings the exception need not be in the queue
    // yet.
    for (const ULONGLONG end = GetTickCount64() + 150; GetTickCount64() < end; Sleep(5)) {
        while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) DispatchMessageW(&message);
    }
}

void CALLBACK CloseMessageBox(HWND, UINT, UINT_PTR timer, DWORD) {
    // A timer without a window repeats until it is killed, under the number the system gave it.
    KillTimer(nullptr, timer);
    EndDialog(FindWindowW(nullptr, L"Of a handler"), IDOK);
}

void ShowMessageBox() {
    SetTimer(nullptr, 0, 150, &CloseMessageBox);
    MessageBoxW(nullptr, L"Done", L"Of a handler", MB_OK);
}

}  // namespace

TEST(HostCall, PassesExceptionsOnInTheNextLoopOfTheHost) {
    // TRUE puts this handler before the other vectored ones, and these run before handlers on the
    // stack.
    void* const watch = AddVectoredExceptionHandler(TRUE, &OnException);
    const struct {
        const char* name;
        std::function<void()> run;
        int toldMeanwhile;
    } loops[] = {
        {"a dialog of the program", HandleMessages, 1},
        {"a message box", ShowMessageBox, 0},
        {"a loop of the control", [] { CallLoop([] { HandleMessages(); }); }, 0},
    };
    for (const auto& loop : loops) {
        told = 0;
        CallHost([&] {
            CallHost([] { RaiseInHandler(); });
            loop.run();
            EXPECT_EQ(told, loop.toldMeanwhile) << loop.name;
        });
        HandleMessages();
        EXPECT_EQ(told, 1) << loop.name;
    }
    RemoveVectoredExceptionHandler(watch);
}
