// Takes what the user drags over a window, from this program or another one.
#pragma once

#include <windows.h>
#include <ole2.h>

#include <memory>

#include "platform/com/com_ptr.h"
#include "platform/com/ole_scope.h"
#include "typelib/ovtrovel.h"

struct DragPoint {
    DWORD keys;   // MK_LBUTTON and its like
    POINT point;  // in client pixels
};

// The answer is what a drop there would do, or did.
struct IDropListener {
    virtual ~IDropListener() = default;

    virtual DWORD OnDragOver(IOvDataObject& data, ovOLEDragOverEnum state, const DragPoint& at, DWORD allowed) = 0;
    virtual DWORD OnDrop(IOvDataObject& data, const DragPoint& at, DWORD chosen) = 0;
};

// A window that takes drops, until this ends or the window does.
class CDropWindow {
public:
    explicit CDropWindow(IDropListener& listener) : m_listener(listener) {}
    ~CDropWindow() { Revoke(); }
    CDropWindow(const CDropWindow&) = delete;
    CDropWindow& operator=(const CDropWindow&) = delete;

    HRESULT Register(HWND window);
    void Revoke();

private:
    class CTarget;
    static LRESULT CALLBACK Watch(HWND window, UINT message, WPARAM wParam, LPARAM lParam, UINT_PTR id, DWORD_PTR data);

    IDropListener& m_listener;
    HWND m_window = nullptr;
    std::unique_ptr<COleScope> m_ole;
    ComPtr<IDropTarget> m_target;  // a CTarget
};
