// The window messages that the control's windows send each other.
#pragma once

#include <windows.h>

#include <atomic>

// A message known by its name; the system gives the number at the first use.
class CRegisteredMessage {
public:
    constexpr explicit CRegisteredMessage(const wchar_t* name) : m_name(name) {}

    operator UINT() const {
        UINT number = m_number.load(std::memory_order_relaxed);
        if (number == 0) m_number.store(number = RegisterWindowMessageW(m_name), std::memory_order_relaxed);
        return number;
    }

private:
    const wchar_t* m_name;
    mutable std::atomic<UINT> m_number = 0;
};

namespace message {

inline constinit CRegisteredMessage Refresh{L"WM_REFRESH"};  // wParam: what to refresh, as bits
inline constinit CRegisteredMessage RefreshItem{L"WM_REFRESHITEM"};
inline constinit CRegisteredMessage MoveHost{L"WM_MOVEHOST"};  // MAKELONG(left, right), MAKELONG(top, bottom)
inline constinit CRegisteredMessage EditOpen{L"WM_EDITOPEN"};
inline constinit CRegisteredMessage EditClose{L"WM_EDITCLOSE"};
// To a control that edits cells: lParam is the place, the context and the value of a closed one, for it to paint.
inline constinit CRegisteredMessage PaintUserEditor{L"OV_USEREDITORPAINTINPLACE"};
inline constinit CRegisteredMessage InitFrame{L"OV_INITFRAME"};

// Asked of any window that shows skins: how many elements there are, which is the nth, paint one.
inline constinit CRegisteredMessage SkinCount{L"OBN_COUNT"};
inline constinit CRegisteredMessage SkinItem{L"OBN_ITEM"};
inline constinit CRegisteredMessage SkinPaint{L"OBN_PAINT"};

// From a scroll bar to its parent: wParam is the part; lParam the bar's window or, when drawing, the device context.
inline constinit CRegisteredMessage ScrollClick{L"OVSB_CLICK"};
inline constinit CRegisteredMessage ScrollClicking{L"OVSB_CLICKING"};
inline constinit CRegisteredMessage ScrollDrawStart{L"OVSB_OWNERDRAWSTART"};
inline constinit CRegisteredMessage ScrollDrawEnd{L"OVSB_OWNERDRAWEND"};

// Posted by CWindowLockRefresh to its own window.
constexpr UINT ApplyShowChildren = 0x1D37;
constexpr UINT ApplyMoveChildren = 0x1D38;
// Posted by CTypedAhead to the list's window.
constexpr UINT TypedAhead = 0x1D39;

}  // namespace message

// The signed client coordinates that a mouse message carries.
inline POINT PointFromParam(LPARAM lParam) {
    return {static_cast<short>(LOWORD(lParam)), static_cast<short>(HIWORD(lParam))};
}
