// What the control's OLE interfaces share: its container, its size, and who hears that it has changed.
#pragma once

#include <windows.h>
#include <oleidl.h>

#include "control/ole/control_window.h"
#include "platform/com/object.h"
#include "platform/com/variant.h"

class CControlCore {
public:
    CControlCore(CComIdentity& control, IControlWindow& window) : m_control(control), m_window(window) {}

    IControlWindow& Window() const { return m_window; }

    void SetSite(IOleClientSite* site) { m_site = site; }
    IOleClientSite* Site() const { return m_site.Get(); }
    // Null when the container doesn't offer it.
    template <class Interface>
    ComPtr<Interface> SiteAs() const {
        ComPtr<Interface> found;
        if (m_site) m_site.As(&found);
        return found;
    }
    // What the container tells all its controls; empty when it doesn't say.
    CVariant Ambient(DISPID property) const;
    bool IsDesignMode() const;  // in a form designer

    // In HIMETRIC, hundredths of a millimetre: two inches until the container gives a size.
    static constexpr SIZE NaturalExtent = {5080, 5080};
    SIZE Extent() const { return m_extent; }
    void SetExtent(SIZE extent);

    bool IsDirty() const { return m_isDirty; }
    void SetDirty(bool isDirty) { m_isDirty = isDirty; }

    void ViewChanged();  // the control looks different: its window repaints, or the container has it drawn again
    void DataChanged();  // so does a picture that somebody took of it

    // Who hears of it.
    struct Viewer {
        ComPtr<IAdviseSink> sink;
        DWORD aspects = 0;
        DWORD flags = 0;
    };
    Viewer viewer;
    ComPtr<IDataAdviseHolder> dataListeners;  // null until somebody listens

private:
    CComIdentity& m_control;
    IControlWindow& m_window;
    ComPtr<IOleClientSite> m_site;
    SIZE m_extent = NaturalExtent;
    bool m_isDirty = false;
};
