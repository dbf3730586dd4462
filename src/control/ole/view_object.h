// The control as a picture: containers draw it where it has no window, print it, and copy it as a metafile.
#pragma once

#include "control/ole/control_core.h"
#include "platform/com/object.h"

// Keeps no state of its own: size, window and sinks are read from the core, which must outlive it.
// The optional services of both interfaces that the control lacks answer E_NOTIMPL.
class CViewObject final : public CComPart<IViewObjectEx, IDataObject> {
public:
    CViewObject(CComIdentity& control, CControlCore& core) : CComPart(control), m_core(core) {}

    STDMETHODIMP Draw(DWORD aspect, LONG, void*, DVTARGETDEVICE*, HDC, HDC dc, LPCRECTL bounds, LPCRECTL,
                      BOOL(STDMETHODCALLTYPE*)(ULONG_PTR), ULONG_PTR) override;
    // Without a colour set the container learns of no palette to prepare for the drawing.
    STDMETHODIMP GetColorSet(DWORD, LONG, void*, DVTARGETDEVICE*, HDC, LOGPALETTE**) override { return E_NOTIMPL; }
    // The picture can't be frozen, so each Draw shows the control as it is at that moment.
    STDMETHODIMP Freeze(DWORD, LONG, void*, DWORD*) override { return E_NOTIMPL; }
    STDMETHODIMP Unfreeze(DWORD) override { return E_NOTIMPL; }
    STDMETHODIMP SetAdvise(DWORD aspects, DWORD flags, IAdviseSink* sink) override;
    STDMETHODIMP GetAdvise(DWORD* aspects, DWORD* flags, IAdviseSink** sink) override;
    STDMETHODIMP GetExtent(DWORD aspect, LONG, DVTARGETDEVICE*, LPSIZEL extent) override;
    STDMETHODIMP GetRect(DWORD, LPRECTL) override { return E_NOTIMPL; }
    STDMETHODIMP GetViewStatus(DWORD* status) override;
    STDMETHODIMP QueryHitPoint(DWORD aspect, LPCRECT bounds, POINT point, LONG, DWORD* hit) override;
    STDMETHODIMP QueryHitRect(DWORD aspect, LPCRECT bounds, LPCRECT rect, LONG, DWORD* hit) override;
    STDMETHODIMP GetNaturalExtent(DWORD aspect, LONG, DVTARGETDEVICE*, HDC, DVEXTENTINFO* wanted,
                                  LPSIZEL extent) override;

    // Allocates the medium and leaves it to the caller. GetDataHere, which would fill a medium of
    // the caller's, isn't offered.
    STDMETHODIMP GetData(FORMATETC* format, STGMEDIUM* medium) override;
    STDMETHODIMP GetDataHere(FORMATETC*, STGMEDIUM*) override { return E_NOTIMPL; }
    STDMETHODIMP QueryGetData(FORMATETC* format) override;
    STDMETHODIMP GetCanonicalFormatEtc(FORMATETC*, FORMATETC*) override { return E_NOTIMPL; }
    // Data only leaves the control and is never put into it this way.
    STDMETHODIMP SetData(FORMATETC*, STGMEDIUM*, BOOL) override { return E_NOTIMPL; }
    // The formats can't be listed, so a container has to ask with QueryGetData.
    STDMETHODIMP EnumFormatEtc(DWORD, IEnumFORMATETC**) override { return E_NOTIMPL; }
    STDMETHODIMP DAdvise(FORMATETC* format, DWORD flags, IAdviseSink* sink, DWORD* cookie) override;
    STDMETHODIMP DUnadvise(DWORD cookie) override;
    STDMETHODIMP EnumDAdvise(IEnumSTATDATA** listeners) override;

private:
    SIZE ShownSize() const;  // in pixels
    // Takes the place in logical units of the device context, and throws if there is no memory for
    // the bitmap, so callers need Guarded.
    void DrawIntoMetafile(HDC dc, const RECT& place) const;

    CControlCore& m_core;
};
