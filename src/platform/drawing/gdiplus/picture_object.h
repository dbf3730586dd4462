// Images that only GDI+ reads, PNG among them, as OLE pictures that hosts and the control take like any other.
#pragma once

#include <windows.h>
#include <ocidl.h>
#include <olectl.h>

#include "platform/com/object.h"
#include "platform/drawing/gdiplus/image.h"

namespace gdiplus {

class CPictureDispEx : public CComObject<IPictureDisp, IPicture, IPersistStream> {
public:
    CImage& Image() { return m_image; }

    STDMETHODIMP get_Type(SHORT* type) override;
    STDMETHODIMP get_Width(OLE_XSIZE_HIMETRIC* width) override;
    STDMETHODIMP get_Height(OLE_YSIZE_HIMETRIC* height) override;
    STDMETHODIMP get_Attributes(DWORD* attributes) override;
    STDMETHODIMP Render(HDC dc, LONG x, LONG y, LONG width, LONG height, OLE_XPOS_HIMETRIC sourceX,
                        OLE_YPOS_HIMETRIC sourceY, OLE_XSIZE_HIMETRIC sourceWidth, OLE_YSIZE_HIMETRIC sourceHeight,
                        LPCRECT bounds) override;
    STDMETHODIMP SaveAsFile(IStream* stream, BOOL saveCopy, LONG* size) override;

    // Stored as one of the system's own pictures, which it becomes or stays when it is read.
    STDMETHODIMP GetClassID(CLSID* id) override;
    STDMETHODIMP IsDirty() override { return S_FALSE; }
    STDMETHODIMP Load(IStream*) override { return E_NOTIMPL; }
    STDMETHODIMP Save(IStream* stream, BOOL clearDirty) override;
    STDMETHODIMP GetSizeMax(ULARGE_INTEGER* size) override;

    // There is no GDI object behind the picture, and nothing in it changes.
    STDMETHODIMP get_Handle(OLE_HANDLE*) override { return E_FAIL; }
    STDMETHODIMP get_hPal(OLE_HANDLE*) override { return E_FAIL; }
    STDMETHODIMP set_hPal(OLE_HANDLE) override { return E_FAIL; }
    STDMETHODIMP get_CurDC(HDC*) override { return E_FAIL; }
    STDMETHODIMP SelectPicture(HDC, HDC*, OLE_HANDLE*) override { return E_FAIL; }
    STDMETHODIMP get_KeepOriginalFormat(BOOL*) override { return E_FAIL; }
    STDMETHODIMP put_KeepOriginalFormat(BOOL) override { return E_FAIL; }
    STDMETHODIMP PictureChanged() override { return E_FAIL; }

    STDMETHODIMP GetTypeInfoCount(UINT*) override { return E_NOTIMPL; }
    STDMETHODIMP GetTypeInfo(UINT, LCID, ITypeInfo**) override { return E_NOTIMPL; }
    STDMETHODIMP GetIDsOfNames(REFIID, LPOLESTR*, UINT, LCID, DISPID*) override { return E_NOTIMPL; }
    STDMETHODIMP Invoke(DISPID, REFIID, LCID, WORD, DISPPARAMS*, VARIANT*, EXCEPINFO*, UINT*) override {
        return E_NOTIMPL;
    }

private:
    CImage m_image;
};

// For an IPicture, IPictureDisp or IUnknown of the image in the stream.
HRESULT CreatePictureFromStream(IStream* stream, REFIID iid, void** picture);

}  // namespace gdiplus
