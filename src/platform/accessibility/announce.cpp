#include "platform/accessibility/announce.h"

void Announce(HWND window, DWORD event, long handle) {
    if (window && IsWinEventHookInstalled(event)) NotifyWinEvent(event, window, handle, CHILDID_SELF);
}
