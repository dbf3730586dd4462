// Tells when somebody changes a font object that the control shows.
#pragma once

#include <ocidl.h>

#include <functional>

#include "platform/com/object.h"

class CFontWatch {
public:
    explicit CFontWatch(std::function<void()> changed) : m_sink(MakeObject<CSink>(std::move(changed))) {}
    ~CFontWatch() { Watch(nullptr); }
    CFontWatch(const CFontWatch&) = delete;
    CFontWatch& operator=(const CFontWatch&) = delete;

    void Watch(IUnknown* font);                               // and no longer the one before
    void Tell() const { m_sink->OnChanged(DISPID_UNKNOWN); }  // as a change of it does

private:
    class CSink final : public CComObject<IPropertyNotifySink> {
    public:
        explicit CSink(std::function<void()> changed) : m_changed(std::move(changed)) {}
        STDMETHODIMP OnChanged(DISPID) override {
            m_changed();
            return S_OK;
        }
        STDMETHODIMP OnRequestEdit(DISPID) override { return S_OK; }

    private:
        std::function<void()> m_changed;
    };

    ComPtr<CSink> m_sink;
    ComPtr<IConnectionPoint> m_changes;  // of the font; null for one that doesn't tell
    DWORD m_cookie = 0;
};
