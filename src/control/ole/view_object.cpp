/*
 * Draws the control for a container that wants a picture of it, and hands the picture out as a
 * metafile. Draw chooses its way by the technology of the device; GetData records into a metafile
 * of its own through the same DrawIntoMetafile. Extents are in HIMETRIC and the control draws in
 * pixels, so ShownSize stands between the two. Sinks for changes of view and data are kept in the
 * core, not here.
 */
#include "control/ole/view_object.h"

#include <olectl.h>

#include <new>

#include "exchange/pictures/metafile.h"
#include "exchange/pictures/view_picture.h"
#include "platform/com/error.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/himetric.h"

namespace {

// Presents the control to CMetafile as a picture of a given size. It refers to the window without
// owning it, so it may live only as long as the window does.
class CControlPicture final : public IViewPicture {
public:
    CControlPicture(IControlWindow& window, SIZE size) : m_window(window), m_size(size) {}

    SIZE Size() const override { return m_size; }
    bool Paint(HDC dc, const RECT& part) override {
        m_window.Draw(dc, part);
        return true;
    }

private:
    IControlWindow& m_window;
    SIZE m_size;
};

}  // namespace

// The container may have enlarged the window without a word of the extent.
SIZE CViewObject::ShownSize() const {
    // GetWindowRect fails where there is no window, and an empty rectangle counts as not shown; in
    // both cases the extent decides.
    RECT shown;
    const bool isShown = GetWindowRect(m_core.Window().Handle(), &shown) && !IsRectEmpty(&shown);
    return isShown ? SIZE{Width(shown), Height(shown)} : HimetricToPixels(m_core.Extent());
}

// Windows metafiles can't tell how wide a text is, and hold nothing half transparent: they get the finished picture.
void CViewObject::DrawIntoMetafile(HDC dc, const RECT& place) const {
    const auto [width, height] = ShownSize();
    const CMemoryContext picture(width, height);
    // Both callers run this inside Guarded, which turns the exception into their result.
    if (!picture) throw std::bad_alloc();
    m_core.Window().Draw(picture, {0, 0, width, height});
    // HALFTONE averages pixels where the sizes differ, which keeps thin lines visible in a reduced
    // picture.
    SetStretchBltMode(dc, HALFTONE);
    StretchBlt(dc, place.left, place.top, Width(place), Height(place), picture, 0, 0, width, height, SRCCOPY);
}

HRESULT CViewObject::Draw(DWORD aspect, LONG, void*, DVTARGETDEVICE*, HDC, HDC dc, LPCRECTL bounds, LPCRECTL,
                          BOOL(STDMETHODCALLTYPE*)(ULONG_PTR), ULONG_PTR) {
    if (aspect != DVASPECT_CONTENT && aspect != DVASPECT_OPAQUE && aspect != DVASPECT_TRANSPARENT) return DV_E_DVASPECT;
    if (!bounds) return E_INVALIDARG;

    RECT place = {bounds->left, bounds->top, bounds->right, bounds->bottom};
    const int technology = GetDeviceCaps(dc, TECHNOLOGY);
    int state = SaveDC(dc);
    // In a metafile the units belong to whoever plays it, so the place stays in logical units
    // there.
    if (technology != DT_METAFILE) {
        // The container may count in any unit; the control draws in pixels.
        LPtoDP(dc, reinterpret_cast<POINT*>(&place), 2);
        // Must follow LPtoDP, which needs the container's mapping. Where 10 units make a pixel and
        // the origins are 0, a place of 0, 0, 1000, 500 has become 0, 0, 100, 50, which is right
        // only in MM_TEXT with both origins at 0.
        SetMapMode(dc, MM_TEXT);
        SetWindowOrgEx(dc, 0, 0, nullptr);
        SetViewportOrgEx(dc, 0, 0, nullptr);
    }
    const HRESULT result = Guarded([&] {
        if (technology == DT_METAFILE) return DrawIntoMetafile(dc, place);
        if (technology != DT_RASPRINTER) return m_core.Window().Draw(dc, place);
        // As large as on the screen, however fine the printer's dots are.
        const SIZE size = {MulDiv(Width(place), ProcessDPI().CurrentX(), GetDeviceCaps(dc, LOGPIXELSX)),
                           MulDiv(Height(place), ProcessDPI().CurrentY(), GetDeviceCaps(dc, LOGPIXELSY))};
        // With 600 dots per inch on paper and 96 on the screen, a place 3000 dots wide gives a
        // picture 480 pixels wide, which is then played over the whole place.
        CControlPicture picture(m_core.Window(), size);
        CMetafile(picture).Play(dc, place);
    });
    // Reached after an exception too, so the container gets its mapping mode and origins back in
    // any case.
    RestoreDC(dc, state);
    return result;
}

HRESULT CViewObject::SetAdvise(DWORD aspects, DWORD flags, IAdviseSink* sink) {
    // There is one viewer at a time: a new sink replaces the earlier one, and null ends the
    // notices.
    m_core.viewer = {sink, aspects, flags};
    // ADVF_PRIMEFIRST asks for a first notice at once, without waiting for a change.
    if (sink && (flags & ADVF_PRIMEFIRST)) m_core.ViewChanged();
    return S_OK;
}

HRESULT CViewObject::GetAdvise(DWORD* aspects, DWORD* flags, IAdviseSink** sink) {
    // A caller may pass null for whatever it doesn't want to know.
    if (aspects) *aspects = m_core.viewer.aspects;
    if (flags) *flags = m_core.viewer.flags;
    if (sink) m_core.viewer.sink.CopyTo(sink);
    return S_OK;
}

HRESULT CViewObject::GetExtent(DWORD, LONG, DVTARGETDEVICE*, LPSIZEL extent) {
    if (!extent) return E_POINTER;
    *extent = m_core.Extent();
    return S_OK;
}

// Promises that the control covers its whole rectangle, so the container needn't paint behind it.
HRESULT CViewObject::GetViewStatus(DWORD* status) {
    if (!status) return E_POINTER;
    *status = VIEWSTATUS_OPAQUE | VIEWSTATUS_SOLIDBKGND;
    return S_OK;
}

// PtInRect leaves out the right and bottom edges: in bounds of 0, 0, 100, 50 the point 99, 49 hits
// and 100, 50 doesn't. Unlike QueryHitRect, a hit is also passed on to the window.
HRESULT CViewObject::QueryHitPoint(DWORD aspect, LPCRECT bounds, POINT point, LONG, DWORD* hit) {
    if (!bounds || !hit) return E_POINTER;
    if (aspect != DVASPECT_CONTENT) return E_FAIL;
    *hit = PtInRect(bounds, point) ? HITRESULT_HIT : HITRESULT_OUTSIDE;
    if (*hit == HITRESULT_HIT) m_core.Window().OnHitTest();
    return S_OK;
}

HRESULT CViewObject::QueryHitRect(DWORD aspect, LPCRECT bounds, LPCRECT rect, LONG, DWORD* hit) {
    if (!bounds || !rect || !hit) return E_POINTER;
    if (aspect != DVASPECT_CONTENT) return E_FAIL;
    // Rectangles that merely touch at an edge have an empty intersection and count as outside.
    RECT common;
    *hit = IntersectRect(&common, bounds, rect) ? HITRESULT_HIT : HITRESULT_OUTSIDE;
    return S_OK;
}

HRESULT CViewObject::GetNaturalExtent(DWORD aspect, LONG, DVTARGETDEVICE*, HDC, DVEXTENTINFO* wanted, LPSIZEL extent) {
    if (!wanted || !extent) return E_POINTER;
    // The other mode, in which the container proposes a size to be adjusted, is refused.
    if (aspect != DVASPECT_CONTENT || wanted->dwExtentMode != DVEXTENT_CONTENT) return E_FAIL;
    *extent = CControlCore::NaturalExtent;
    return S_OK;
}

HRESULT CViewObject::QueryGetData(FORMATETC* format) {
    if (!format) return E_POINTER;
    // Judged by the medium alone: a request that lists TYMED_MFPICT among others is accepted.
    return format->tymed & TYMED_MFPICT ? S_OK : DV_E_TYMED;
}

HRESULT CViewObject::GetData(FORMATETC* format, STGMEDIUM* medium) {
    if (!format || !medium) return E_POINTER;
    *medium = {};
    if (!(format->tymed & TYMED_MFPICT)) return DV_E_TYMED;

    const SIZE extent = m_core.Extent(), size = ShownSize();
    HDC dc = CreateMetaFileW(nullptr);
    if (!dc) return E_UNEXPECTED;
    // Makes one logical unit a pixel of the shown size; whoever plays the metafile scales it with
    // a viewport.
    SetWindowOrgEx(dc, 0, 0, nullptr);
    SetWindowExtEx(dc, size.cx, size.cy, nullptr);
    const HRESULT drawn = Guarded([&] { DrawIntoMetafile(dc, {0, 0, size.cx, size.cy}); });
    // Closed after a failed drawing too: that ends the device context and gives the handle that
    // can be deleted.
    HMETAFILE metafile = CloseMetaFile(dc);
    if (FAILED(drawn)) DeleteMetaFile(metafile);
    if (FAILED(drawn) || !metafile) return FAILED(drawn) ? drawn : E_UNEXPECTED;

    HGLOBAL memory = GlobalAlloc(GMEM_MOVEABLE | GMEM_SHARE, sizeof(METAFILEPICT));
    if (!memory) {
        DeleteMetaFile(metafile);
        return STG_E_MEDIUMFULL;
    }
    // From here the metafile belongs to the medium, and ReleaseStgMedium frees both. The extent in
    // HIMETRIC is the size suggested to the receiver.
    auto* picture = static_cast<METAFILEPICT*>(GlobalLock(memory));
    *picture = {MM_ANISOTROPIC, extent.cx, extent.cy, metafile};
    GlobalUnlock(memory);
    medium->tymed = TYMED_MFPICT;
    medium->hMetaFilePict = memory;
    return S_OK;
}

HRESULT CViewObject::DAdvise(FORMATETC* format, DWORD flags, IAdviseSink* sink, DWORD* cookie) {
    auto& listeners = m_core.dataListeners;
    HRESULT result = listeners ? S_OK : CreateDataAdviseHolder(&listeners);
    // Passes itself as the source, from which the holder can fetch data at once for
    // ADVF_PRIMEFIRST.
    return SUCCEEDED(result) ? listeners->Advise(this, format, flags, sink, cookie) : result;
}

HRESULT CViewObject::DUnadvise(DWORD cookie) {
    return m_core.dataListeners ? m_core.dataListeners->Unadvise(cookie) : OLE_E_NOCONNECTION;
}

HRESULT CViewObject::EnumDAdvise(IEnumSTATDATA** listeners) {
    if (!listeners) return E_POINTER;
    *listeners = nullptr;
    return m_core.dataListeners ? m_core.dataListeners->EnumAdvise(listeners) : E_FAIL;
}
