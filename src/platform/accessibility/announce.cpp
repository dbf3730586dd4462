/*
 * Raises window events for listeners and remembers which window the last focus event named, so
 * that WindowWithKeys can tell it.
 */
#include "platform/accessibility/announce.h"

namespace {

struct Keys {
    HWND focus, leadTo;
};
thread_local Keys keys;  // as the focus of the system

void Tell(HWND window, DWORD event, long handle, long child) {
    // Noted even if nobody listens, as WindowWithKeys may be asked later.
    if (event == EVENT_OBJECT_FOCUS) keys = {GetFocus(), window};
    if (IsHeard(window, event)) NotifyWinEvent(event, window, handle, child);
}

}  // namespace

bool IsHeard(HWND window, DWORD event) { return IsWinEventHookInstalled(event) && IsWindowVisible(window); }

void Announce(HWND window, DWORD event, long handle) { Tell(window, event, handle, CHILDID_SELF); }
void AnnouncePart(HWND window, DWORD event, long place, long handle) { Tell(window, event, handle, place + 1); }

HWND WindowWithKeys() {
    const HWND focus = GetFocus();
    // The note lapses once the focus moves or the leading window is hidden.
    const bool leadOn = focus && focus == keys.focus && IsWindowVisible(keys.leadTo) &&
                        GetAncestor(keys.leadTo, GA_ROOT) != GetAncestor(focus, GA_ROOT);
    return leadOn ? keys.leadTo : focus;
}
