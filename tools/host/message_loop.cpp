/*
 * Pumps the thread's messages under different ending conditions: queue empty, time over, handle
 * signalled or window closed. All but HandleAll go through HandleOne, which turns WM_QUIT into an
 * exception that unwinds the waiting script.
 */
#include "host/message_loop.h"

#include "platform/com/error.h"

// A window that always has something to do (an animation) must not hold a script up for ever.
static constexpr ULONGLONG kLongestWaiting = 5000;

void CMessageLoop::Dispatch(MSG& message) {
    if (m_takes(message)) return;
    TranslateMessage(&message);
    DispatchMessageW(&message);
}

bool CMessageLoop::HandleOne(UINT kinds) {
    MSG message;
    if (!PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE | kinds)) return false;
    if (message.message == WM_QUIT) {
        // Taking WM_QUIT off the queue used it up, so it is posted again for any outer loop that
        // has to end as well.
        PostQuitMessage(static_cast<int>(message.wParam));
        throw ComError(E_ABORT, L"The window was closed");
    }
    Dispatch(message);
    return true;
}

void CMessageLoop::HandleWaiting() {
    ULONGLONG end = GetTickCount64() + kLongestWaiting;
    while (HandleOne() && GetTickCount64() < end) {
    }
}

void CMessageLoop::HandleAllButInput() {
    const ULONGLONG end = GetTickCount64() + kLongestWaiting;
    while (HandleOne(PM_QS_POSTMESSAGE | PM_QS_SENDMESSAGE | PM_QS_PAINT) && GetTickCount64() < end) {
    }
}

void CMessageLoop::HandleFor(DWORD milliseconds) {
    ULONGLONG end = GetTickCount64() + milliseconds;
    for (ULONGLONG now = GetTickCount64(); now < end; now = GetTickCount64()) {
        if (!HandleOne()) {
            // Sleeps only for the time left. MWMO_INPUTAVAILABLE also wakes it for messages that
            // were already seen but not removed.
            MsgWaitForMultipleObjectsEx(0, nullptr, static_cast<DWORD>(end - now), QS_ALLINPUT, MWMO_INPUTAVAILABLE);
        }
    }
    HandleWaiting();
}

void CMessageLoop::HandleUntil(HANDLE signalled) {
    while (MsgWaitForMultipleObjectsEx(1, &signalled, INFINITE, QS_ALLINPUT, MWMO_INPUTAVAILABLE) != WAIT_OBJECT_0) {
        HandleOne();
    }
    HandleWaiting();
}

// Here WM_QUIT is the normal end: GetMessageW returns 0 and nothing is thrown.
void CMessageLoop::HandleAll() {
    MSG message;
    while (GetMessageW(&message, nullptr, 0, 0) > 0) Dispatch(message);
}
