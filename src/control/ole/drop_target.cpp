/*
 * Registers a window with OLE as a drop target and turns the system's calls into calls of a
 * listener. DragEnter wraps the data and keeps it for the drag; each step offers the allowed
 * effects and cuts the listener's answer down to one of them, which Drop later passes on as the
 * chosen one. Revoke cuts the target off from the listener, since the system may hold the target
 * for longer.
 */
#include "control/ole/drop_target.h"

#include <commctrl.h>

#include "exchange/dragging/data_object.h"

namespace {

// Hosts may leave several of the allowed effects. A source that reads "moved" among them deletes its data, so that the
// copy goes first.
DWORD OneOf(DWORD effects, DWORD allowed) {
    // The first match wins: copy and move together give copy if both are allowed, and move if copy
    // isn't. The scroll flag is kept beside a match, but dropped when nothing matches.
    for (const DWORD effect : {DROPEFFECT_COPY, DROPEFFECT_MOVE, DROPEFFECT_LINK}) {
        if (effects & allowed & effect) return effect | (effects & DROPEFFECT_SCROLL);
    }
    return DROPEFFECT_NONE;
}

}  // namespace

// The system holds it as long as the window is registered, and may call it later than that.
class CDropWindow::CTarget final : public CComObject<IDropTarget> {
public:
    CTarget(HWND window, IDropListener& listener) : m_window(window), m_listener(&listener) {}

    // Calls that come after this find no listener and answer DROPEFFECT_NONE.
    void Forget() { m_listener = nullptr; }

    STDMETHODIMP DragEnter(IDataObject* data, DWORD keys, POINTL point, DWORD* effect) override {
        if (!data || !effect) return E_POINTER;
        return Guarded([&] {
            // DragOver isn't given the data, so the wrapper is kept until DragLeave or Drop.
            m_data = MakeObject<COM::COvDataObject>(ComPtr<IDataObject>(data));
            Tell(ovOLEDragEnter, keys, point, *effect);
        });
    }
    STDMETHODIMP DragOver(DWORD keys, POINTL point, DWORD* effect) override {
        if (!effect) return E_POINTER;
        return Guarded([&] { Tell(ovOLEDragOver, keys, point, *effect); });
    }
    STDMETHODIMP DragLeave() override {
        return Guarded([&] {
            // Moved out first, so that the drag is over for this object before the listener runs,
            // while the local reference keeps the data alive.
            const ComPtr<IOvDataObject> data = std::move(m_data);
            if (data && m_listener) m_listener->OnDragOver(*data.Get(), ovOLEDragLeave, {}, DROPEFFECT_NONE);
        });
    }
    STDMETHODIMP Drop(IDataObject*, DWORD keys, POINTL point, DWORD* effect) override {
        if (!effect) return E_POINTER;
        return Guarded([&] {
            // The effect is none until the listener has answered, so that a drop nobody took
            // doesn't look like a move to the source.
            const DWORD allowed = std::exchange(*effect, DROPEFFECT_NONE);
            const ComPtr<IOvDataObject> data = std::move(m_data);
            if (data && m_listener)
                *effect = OneOf(m_listener->OnDrop(*data.Get(), At(keys, point), m_chosen), allowed);
        });
    }

private:
    DragPoint At(DWORD keys, POINTL screen) const {
        POINT point = {screen.x, screen.y};
        ScreenToClient(m_window, &point);
        return {keys, point};
    }
    void Tell(ovOLEDragOverEnum state, DWORD keys, POINTL point, DWORD& effect) {
        const DWORD allowed = std::exchange(effect, DROPEFFECT_NONE);
        const ComPtr<IOvDataObject> data = m_data;
        if (data && m_listener)
            effect = OneOf(m_listener->OnDragOver(*data.Get(), state, At(keys, point), allowed), allowed);
        // Drop hands this to the listener as the effect settled on last.
        m_chosen = effect;
    }

    HWND m_window;
    IDropListener* m_listener;
    ComPtr<IOvDataObject> m_data;  // of the present drag
    DWORD m_chosen = DROPEFFECT_NONE;
};

// The window may end without its owner, together with the host's form.
LRESULT CALLBACK CDropWindow::Watch(HWND window, UINT message, WPARAM wParam, LPARAM lParam, UINT_PTR, DWORD_PTR data) {
    if (message == WM_DESTROY) reinterpret_cast<CDropWindow*>(data)->Revoke();
    return DefSubclassProc(window, message, wParam, lParam);
}

HRESULT CDropWindow::Register(HWND window) {
    Revoke();
    // The members are set after RegisterDragDrop has worked. A failure before that leaves this
    // object unregistered, and the local scope ends by itself.
    auto ole = std::make_unique<COleScope>();
    if (FAILED(ole->Result())) return ole->Result();
    const auto target = MakeObject<CTarget>(window, m_listener);
    const HRESULT result = RegisterDragDrop(window, target.Get());
    if (FAILED(result)) return result;
    SetWindowSubclass(window, &Watch, reinterpret_cast<UINT_PTR>(this), reinterpret_cast<DWORD_PTR>(this));
    m_window = window;
    m_target = target;
    m_ole = std::move(ole);
    return S_OK;
}

void CDropWindow::Revoke() {
    // A target stands for a registration, so a second call, such as the destructor's after
    // WM_DESTROY, does nothing.
    if (!m_target) return;
    static_cast<CTarget*>(m_target.Get())->Forget();
    m_target.Reset();
    RemoveWindowSubclass(m_window, &Watch, reinterpret_cast<UINT_PTR>(this));
    RevokeDragDrop(m_window);
    // Last, because RevokeDragDrop still needs OLE on this thread.
    m_ole.reset();
}
