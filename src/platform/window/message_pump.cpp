#include "platform/window/message_pump.h"

#include "platform/com/host_call.h"

Pumped CMessagePump::Next(MSG& message, DWORD milliseconds) {
    const Pumped waiting = Take(message);
    if (waiting != Pumped::Idle || milliseconds == 0) return waiting;
    m_input.WaitForMessage(milliseconds);
    return Take(message);
}

Pumped CMessagePump::Take(MSG& message) {
    if (!IsWindow(m_window)) return Pumped::Ended;
    if (!PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) return IsWindow(m_window) ? Pumped::Idle : Pumped::Ended;
    if (message.message != WM_QUIT) return Pumped::Message;
    PostQuitMessage(static_cast<int>(message.wParam));
    return Pumped::Ended;
}

void Dispatch(const MSG& message) {
    TranslateMessage(&message);
    CallLoop([&] { DispatchMessageW(&message); });
}

bool TakeCharacter(HWND window, MSG& character) {
    if (!PeekMessageW(&character, window, WM_CHAR, WM_CHAR, PM_REMOVE)) return false;
    if (character.message != WM_QUIT) return true;
    PostQuitMessage(static_cast<int>(character.wParam));
    return false;
}
