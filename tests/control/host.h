// A host of the control: it loads the module, holds the control in a window and hears its events.
#pragma once

#include <windows.h>
#include <ocidl.h>

#include <functional>
#include <string>
#include <vector>

#include "platform/com/automation_object.h"
#include "platform/com/variant.h"
#include "typelib/ovtrovel.h"

// The module beside the tests, and one of its exports.
HMODULE ControlModule();
template <class Function>
Function Export(const char* name) {
    // The cast takes the caller's word for the signature, calling convention included, and a name
    // that isn't exported gives null, so a misspelt name shows up as a crash at the call.
    return reinterpret_cast<Function>(GetProcAddress(ControlModule(), name));
}

ComPtr<IUnknown> CreateObject(REFCLSID id);
bool CanUnload();

// The container's side; the control fills the window.
class CSite final : public CComObject<IOleClientSite, IOleInPlaceSite, IDispatch> {
public:
    explicit CSite(HWND window) : m_window(window) {}

    bool isDesigner = false;
    ComPtr<IDispatch> font;  // of the form; null: it has none to offer
    std::string calls;  // a letter for each step of the activation: in place, UI, out of UI, out of place

    // Success without saving anything, so a control that asks to be saved before it closes can go
    // on.
    STDMETHODIMP SaveObject() override { return S_OK; }
    STDMETHODIMP GetMoniker(DWORD, DWORD, IMoniker**) override { return E_NOTIMPL; }
    STDMETHODIMP GetContainer(IOleContainer**) override { return E_NOINTERFACE; }
    STDMETHODIMP ShowObject() override { return S_OK; }
    STDMETHODIMP OnShowWindow(BOOL) override { return S_OK; }
    STDMETHODIMP RequestNewObjectLayout() override { return E_NOTIMPL; }

    STDMETHODIMP GetWindow(HWND* window) override;
    STDMETHODIMP ContextSensitiveHelp(BOOL) override { return E_NOTIMPL; }
    STDMETHODIMP CanInPlaceActivate() override { return S_OK; }
    STDMETHODIMP OnInPlaceActivate() override { return Note('i'); }
    STDMETHODIMP OnUIActivate() override { return Note('u'); }
    STDMETHODIMP GetWindowContext(IOleInPlaceFrame** frame, IOleInPlaceUIWindow** document, LPRECT place, LPRECT clip,
                                  LPOLEINPLACEFRAMEINFO) override;
    STDMETHODIMP Scroll(SIZE) override { return E_NOTIMPL; }
    STDMETHODIMP OnUIDeactivate(BOOL) override { return Note('U'); }
    STDMETHODIMP OnInPlaceDeactivate() override { return Note('I'); }
    STDMETHODIMP DiscardUndoState() override { return S_OK; }
    STDMETHODIMP DeactivateAndUndo() override { return S_OK; }
    // The wish is accepted but not carried out: the control keeps its place, since nothing here
    // calls SetObjectRects.
    STDMETHODIMP OnPosRectChange(LPCRECT) override { return S_OK; }

    // Names and type information are refused, so a caller has to know the DISPID and go straight
    // to Invoke.
    STDMETHODIMP GetTypeInfoCount(UINT*) override { return E_NOTIMPL; }
    STDMETHODIMP GetTypeInfo(UINT, LCID, ITypeInfo**) override { return E_NOTIMPL; }
    STDMETHODIMP GetIDsOfNames(REFIID, LPOLESTR*, UINT, LCID, DISPID*) override { return E_NOTIMPL; }
    STDMETHODIMP Invoke(DISPID property, REFIID, LCID, WORD, DISPPARAMS*, VARIANT* result, EXCEPINFO*, UINT*) override;

private:
    // Small letters are for entering a state and capitals for leaving it: a control that becomes
    // UI active and then goes back down step by step leaves "iuUI".
    HRESULT Note(char call) {
        calls += call;
        return S_OK;
    }

    HWND m_window;
};

class CEventSink final : public CComObject<IDispatch> {
public:
    // Starts as a function that does nothing, because calling an empty std::function would throw
    // out of Invoke and into the control.
    std::function<void(DISPID event, DISPPARAMS& arguments)> handler = [](DISPID, DISPPARAMS&) {};

    STDMETHODIMP GetTypeInfoCount(UINT*) override { return E_NOTIMPL; }
    STDMETHODIMP GetTypeInfo(UINT, LCID, ITypeInfo**) override { return E_NOTIMPL; }
    STDMETHODIMP GetIDsOfNames(REFIID, LPOLESTR*, UINT, LCID, DISPID*) override { return E_NOTIMPL; }
    STDMETHODIMP Invoke(DISPID event, REFIID, LCID, WORD, DISPPARAMS* arguments, VARIANT*, EXCEPINFO*,
                        UINT*) override {
        // The handler sees the arguments as COM passes them, the last one first in rgvarg, and has
        // no way to report a failure to the control.
        handler(event, *arguments);
        return S_OK;
    }

protected:
    // The event interface is a dispinterface with the vtable of IDispatch, so the same pointer
    // serves for both. A connection point that asks for the sink by the event IID would turn it
    // down without this.
    void* FindInterface(REFIID iid) override {
        return iid == DIID__ITrovelEvents ? static_cast<IDispatch*>(this) : CComObject::FindInterface(iid);
    }
};

// A control in a window of its own.
class CHost {
public:
    CHost();
    ~CHost();

    void Activate(LONG verb = OLEIVERB_INPLACEACTIVATE);
    HWND ControlWindow();
    ComPtr<CEventSink> Listen(std::function<void(DISPID event, DISPPARAMS& arguments)> handler);
    // The result is null if the control lacks the interface, so a caller that uses the pointer at
    // once relies on its being there.
    template <class Interface>
    ComPtr<Interface> As() {
        ComPtr<Interface> found;
        control.As(&found);
        return found;
    }

    // Members are destroyed from the last to the first: a control that is still held by then is
    // released before the site that it may call.
    HWND window;
    ComPtr<CSite> site;
    ComPtr<ITrovel> control;
};
