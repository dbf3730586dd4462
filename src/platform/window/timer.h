// Calls back after a while, from the message loop of the thread. It needs no window.
#pragma once

#include <windows.h>

#include <functional>

class CTimer {
public:
    explicit CTimer(std::function<void()> due) : m_due(std::move(due)) {}
    ~CTimer() { Stop(); }
    CTimer(const CTimer&) = delete;
    CTimer& operator=(const CTimer&) = delete;

    void Start(DWORD milliseconds);  // once; a wait that is under way begins anew
    void Stop();
    bool IsRunning() const { return m_identifier != 0; }

private:
    static void CALLBACK OnTimer(HWND, UINT, UINT_PTR identifier, DWORD);

    std::function<void()> m_due;
    UINT_PTR m_identifier = 0;
};
