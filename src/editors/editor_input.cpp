/*
 * Puts one procedure in front of an editor's windows, so that their mouse, key and focus messages
 * reach the list's input as well as the window itself. Keys wait for their turn, mouse positions
 * are translated to the list's client area, and other messages pass straight through. The list
 * travels as the subclass data, so it must live as long as the messages that use it.
 */
#include "editors/editor_input.h"

#include <commctrl.h>

#include "listwindow/input/list_input.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "platform/com/com_ptr.h"
#include "platform/float_settings.h"
#include "platform/window/messages.h"

namespace {

// The host hears of a press before the editor acts on it, and of all else afterwards.
LRESULT CALLBACK Take(HWND window, UINT message, WPARAM wParam, LPARAM lParam, UINT_PTR id, DWORD_PTR data) {
    if (message == WM_NCDESTROY) RemoveWindowSubclass(window, &Take, id);
    auto& list = *reinterpret_cast<CWindowList*>(data);
    const bool isKey = message >= WM_KEYFIRST && message <= WM_SYSKEYUP;
    const bool isMouse = message >= WM_MOUSEMOVE && message <= WM_MBUTTONDBLCLK;
    if (message == WM_GETDLGCODE && wParam == VK_TAB && !list.Notifications().UsesTabKey()) return 0;  // the form's
    if (!isKey && !isMouse && message != WM_SETFOCUS) return DefSubclassProc(window, message, wParam, lParam);
    const CQuietFloats quiet;
    const ComPtr<IUnknown> holder = list.Notifications().Holder();
    // Handlers that run inside these calls may destroy the list, so the watch is asked before the
    // list is used again.
    const CWindowWatch watch(list);
    if (message == WM_SETFOCUS) {
        const LRESULT result = DefSubclassProc(window, message, wParam, lParam);
        if (!watch.IsGone()) list.Input().TellFocus(window);
        return result;
    }
    if (isKey) {
        const CTypedAhead::CTurn turn(list.Input().TypedAhead(), {window, message, wParam, lParam});
        return turn.HasCome() ? DefSubclassProc(window, message, wParam, lParam) : 0;
    }
    POINT point = PointFromParam(lParam);
    MapWindowPoints(window, list.GetWindow(), &point, 1);
    const bool isPrimary = message == WM_LBUTTONDOWN || message == WM_LBUTTONDBLCLK;
    const UINT told = isPrimary ? list.Input().KindOfPress(point) : message;
    const bool isPress = told == WM_LBUTTONDOWN || told == WM_RBUTTONDOWN || told == WM_MBUTTONDOWN;
    if (isPress) list.Input().TellMouse(told, point);
    // Telling a press can close the editor; its window then no longer exists to take the message.
    if (!IsWindow(window)) return 0;
    const LRESULT result = DefSubclassProc(window, message, wParam, lParam);
    if (!isPress && !watch.IsGone()) list.Input().TellMouse(told, point);
    return result;
}

BOOL CALLBACK Watch(HWND window, LPARAM list) { return SetWindowSubclass(window, &Take, 0, list); }

}  // namespace

void WatchInputOf(HWND window, CWindowList& list) { Watch(window, reinterpret_cast<LPARAM>(&list)); }

// The editor's own window isn't included, but windows nested deeper are. The enumeration ends at
// the first window that can't be subclassed.
void WatchInputInside(HWND editor, CWindowList& list) {
    EnumChildWindows(editor, &Watch, reinterpret_cast<LPARAM>(&list));
}
