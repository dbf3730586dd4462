// What is dragged out of the control: it keeps a copy in each format, and every program that asks gets one of its own.
//
//     auto data = MakeObject<CDragData>();
//     WriteText(*data.Get(), L"Design\t3 days");  // data_blocks.h
//     WriteMedium(*data.Get(), CF_BITMAP, medium);
//     DragOut(*data.Get(), DROPEFFECT_COPY, progress);  // drag_out.h
#pragma once

#include <map>

#include "platform/com/object.h"

class CDragData final : public CComObject<IDataObject> {
public:
    ~CDragData() override;

    bool IsEmpty() const { return m_media.empty(); }

    STDMETHODIMP GetData(FORMATETC* wanted, STGMEDIUM* medium) override;
    STDMETHODIMP GetDataHere(FORMATETC*, STGMEDIUM*) override { return E_NOTIMPL; }
    STDMETHODIMP QueryGetData(FORMATETC* wanted) override;
    STDMETHODIMP GetCanonicalFormatEtc(FORMATETC*, FORMATETC* canonical) override;
    STDMETHODIMP SetData(FORMATETC* format, STGMEDIUM* medium, BOOL takesOver) override;
    STDMETHODIMP EnumFormatEtc(DWORD direction, IEnumFORMATETC** formats) override;
    STDMETHODIMP DAdvise(FORMATETC*, DWORD, IAdviseSink*, DWORD*) override { return OLE_E_ADVISENOTSUPPORTED; }
    STDMETHODIMP DUnadvise(DWORD) override { return OLE_E_ADVISENOTSUPPORTED; }
    STDMETHODIMP EnumDAdvise(IEnumSTATDATA**) override { return OLE_E_ADVISENOTSUPPORTED; }

private:
    const STGMEDIUM* Find(const FORMATETC& wanted) const;

    std::map<CLIPFORMAT, STGMEDIUM> m_media;
};
