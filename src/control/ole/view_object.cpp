#include "control/ole/view_object.h"

#include <olectl.h>

#include "platform/com/error.h"
#include "platform/drawing/himetric.h"

HRESULT CViewObject::Draw(DWORD aspect, LONG, void*, DVTARGETDEVICE*, HDC, HDC dc, LPCRECTL bounds, LPCRECTL,
                          BOOL(STDMETHODCALLTYPE*)(ULONG_PTR), ULONG_PTR) {
    if (aspect != DVASPECT_CONTENT && aspect != DVASPECT_OPAQUE && aspect != DVASPECT_TRANSPARENT) return DV_E_DVASPECT;
    if (!bounds) return E_INVALIDARG;

    RECT place = {bounds->left, bounds->top, bounds->right, bounds->bottom};
    const bool isMetafile = GetDeviceCaps(dc, TECHNOLOGY) == DT_METAFILE;
    int state = SaveDC(dc);
    if (!isMetafile) {
        // The container may count in any unit; the control draws in pixels.
        LPtoDP(dc, reinterpret_cast<POINT*>(&place), 2);
        SetMapMode(dc, MM_TEXT);
        SetWindowOrgEx(dc, 0, 0, nullptr);
        SetViewportOrgEx(dc, 0, 0, nullptr);
    }
    const HRESULT result = Guarded([&] { m_core.Window().Draw(dc, place); });
    RestoreDC(dc, state);
    return result;
}

HRESULT CViewObject::SetAdvise(DWORD aspects, DWORD flags, IAdviseSink* sink) {
    m_core.viewer = {sink, aspects, flags};
    if (sink && (flags & ADVF_PRIMEFIRST)) m_core.ViewChanged();
    return S_OK;
}

HRESULT CViewObject::GetAdvise(DWORD* aspects, DWORD* flags, IAdviseSink** sink) {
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

HRESULT CViewObject::GetViewStatus(DWORD* status) {
    if (!status) return E_POINTER;
    *status = VIEWSTATUS_OPAQUE | VIEWSTATUS_SOLIDBKGND;
    return S_OK;
}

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
    RECT common;
    *hit = IntersectRect(&common, bounds, rect) ? HITRESULT_HIT : HITRESULT_OUTSIDE;
    return S_OK;
}

HRESULT CViewObject::GetNaturalExtent(DWORD aspect, LONG, DVTARGETDEVICE*, HDC, DVEXTENTINFO* wanted, LPSIZEL extent) {
    if (!wanted || !extent) return E_POINTER;
    if (aspect != DVASPECT_CONTENT || wanted->dwExtentMode != DVEXTENT_CONTENT) return E_FAIL;
    *extent = CControlCore::NaturalExtent;
    return S_OK;
}

HRESULT CViewObject::QueryGetData(FORMATETC* format) {
    if (!format) return E_POINTER;
    return format->tymed & TYMED_MFPICT ? S_OK : DV_E_TYMED;
}

HRESULT CViewObject::GetData(FORMATETC* format, STGMEDIUM* medium) {
    if (!format || !medium) return E_POINTER;
    *medium = {};
    if (!(format->tymed & TYMED_MFPICT)) return DV_E_TYMED;

    const SIZE extent = m_core.Extent(), size = HimetricToPixels(extent);
    HDC dc = CreateMetaFileW(nullptr);
    if (!dc) return E_UNEXPECTED;
    SetWindowOrgEx(dc, 0, 0, nullptr);
    SetWindowExtEx(dc, size.cx, size.cy, nullptr);
    const HRESULT drawn = Guarded([&] { m_core.Window().Draw(dc, {0, 0, size.cx, size.cy}); });
    HMETAFILE metafile = CloseMetaFile(dc);
    if (FAILED(drawn)) DeleteMetaFile(metafile);
    if (FAILED(drawn) || !metafile) return FAILED(drawn) ? drawn : E_UNEXPECTED;

    HGLOBAL memory = GlobalAlloc(GMEM_MOVEABLE | GMEM_SHARE, sizeof(METAFILEPICT));
    if (!memory) {
        DeleteMetaFile(metafile);
        return STG_E_MEDIUMFULL;
    }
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
