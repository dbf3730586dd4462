#include "platform/accessibility/announce.h"

static void Tell(HWND window, DWORD event, long handle, long child) {
    if (IsWinEventHookInstalled(event) && IsWindowVisible(window)) NotifyWinEvent(event, window, handle, child);
}

void Announce(HWND window, DWORD event, long handle) { Tell(window, event, handle, CHILDID_SELF); }
void AnnouncePart(HWND window, DWORD event, long place, long handle) { Tell(window, event, handle, place + 1); }
