// Handles the messages of this thread's windows while a script waits.
#pragma once

#include <windows.h>

#include <functional>

class CMessageLoop {
public:
    // `takes` sees each message first and says whether that was all it needs.
    explicit CMessageLoop(std::function<bool(MSG&)> takes) : m_takes(std::move(takes)) {}

    // These throw once the window has been closed: nothing is left for a script to work with.
    void HandleWaiting();
    void HandleAllButInput();  // which is for whoever waits for the user in a loop of his own
    void HandleFor(DWORD milliseconds);
    void HandleUntil(HANDLE signalled);

    // Until the window is closed.
    void HandleAll();

private:
    bool HandleOne(UINT kinds = 0);  // false when none is waiting; by PM_QS_…, 0 for all
    void Dispatch(MSG& message);

    std::function<bool(MSG&)> m_takes;
};
