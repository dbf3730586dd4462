/*
 * Asks the container for its ambient properties and passes on changes of the control. A new extent
 * marks the control dirty, then tells the data listeners, then has the view drawn again.
 */
#include "control/ole/control_core.h"

#include <olectl.h>

CVariant CControlCore::Ambient(DISPID property) const {
    CVariant value;
    DISPPARAMS none = {};
    if (auto ambients = SiteAs<IDispatch>())
        ambients->Invoke(property, IID_NULL, LOCALE_USER_DEFAULT, DISPATCH_PROPERTYGET, &none, value.Out(), nullptr,
                         nullptr);
    return value;
}

bool CControlCore::IsDesignMode() const {
    CVariant userMode = Ambient(DISPID_AMBIENT_USERMODE);
    // Without a site or an answer the variant isn't a VT_BOOL, and the control counts as running.
    return userMode.Type() == VT_BOOL && userMode.Get().boolVal == VARIANT_FALSE;
}

void CControlCore::SetExtent(SIZE extent) {
    if (extent.cx == m_extent.cx && extent.cy == m_extent.cy) return;
    m_extent = extent;
    m_isDirty = true;
    DataChanged();
    ViewChanged();
}

void CControlCore::ViewChanged() {
    if (m_window.Handle()) {
        InvalidateRect(m_window.Handle(), nullptr, TRUE);
    } else if (viewer.sink) {
        // The local reference keeps the sink alive, and a viewer that wants one call is cleared
        // first, so that a change made during the call doesn't tell it twice.
        ComPtr<IAdviseSink> sink = viewer.sink;
        if (viewer.flags & ADVF_ONLYONCE) viewer = {};
        sink->OnViewChange(DVASPECT_CONTENT, -1);
    }
}

void CControlCore::DataChanged() {
    ComPtr<IDataObject> data;
    if (dataListeners && SUCCEEDED(m_control.Controlling()->QueryInterface(IID_PPV_ARGS(data.GetAddressOf()))))
        dataListeners->SendOnDataChange(data.Get(), 0, 0);
}
