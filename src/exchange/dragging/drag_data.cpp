#include "exchange/dragging/drag_data.h"

#include <shlobj.h>

#include <vector>

#include "platform/com/error.h"

namespace {

// Copies by what the medium is: a block of bytes may stand under any format.
HRESULT CopyMedium(CLIPFORMAT format, const STGMEDIUM& from, STGMEDIUM& to) {
    CLIPFORMAT kind = 0;
    switch (from.tymed) {
        case TYMED_HGLOBAL:
            kind = CF_TEXT;
            break;
        case TYMED_GDI:
            kind = format == CF_PALETTE ? CF_PALETTE : CF_BITMAP;
            break;
        case TYMED_ENHMF:
            kind = CF_ENHMETAFILE;
            break;
        default:
            return DV_E_TYMED;
    }
    to = {};
    to.hGlobal = OleDuplicateData(from.hGlobal, kind, GMEM_MOVEABLE);
    if (!to.hGlobal) return E_OUTOFMEMORY;
    to.tymed = from.tymed;
    return S_OK;
}

}  // namespace

CDragData::~CDragData() {
    for (auto& [format, medium] : m_media) ReleaseStgMedium(&medium);
}

// Many ask for a block of bytes, whatever the format is: a picture comes in its own medium all the same.
const STGMEDIUM* CDragData::Find(const FORMATETC& wanted) const {
    const auto found = m_media.find(wanted.cfFormat);
    const bool fits = found != m_media.end() && wanted.dwAspect == DVASPECT_CONTENT &&
                      (wanted.tymed & (found->second.tymed | TYMED_HGLOBAL));
    return fits ? &found->second : nullptr;
}

HRESULT CDragData::GetData(FORMATETC* wanted, STGMEDIUM* medium) {
    if (!wanted || !medium) return E_POINTER;
    *medium = {};
    const STGMEDIUM* held = Find(*wanted);
    return held ? CopyMedium(wanted->cfFormat, *held, *medium) : E_FAIL;
}

HRESULT CDragData::QueryGetData(FORMATETC* wanted) {
    if (!wanted) return E_POINTER;
    return Find(*wanted) ? S_OK : E_FAIL;
}

HRESULT CDragData::GetCanonicalFormatEtc(FORMATETC*, FORMATETC* canonical) {
    if (!canonical) return E_POINTER;
    canonical->ptd = nullptr;
    return E_NOTIMPL;
}

HRESULT CDragData::SetData(FORMATETC* format, STGMEDIUM* medium, BOOL takesOver) {
    if (!format || !medium) return E_POINTER;
    return Guarded([&] {
        STGMEDIUM copy;
        const HRESULT result = CopyMedium(format->cfFormat, *medium, copy);
        if (FAILED(result)) return result;
        STGMEDIUM& held = m_media[format->cfFormat];
        ReleaseStgMedium(&held);
        held = copy;
        if (takesOver) ReleaseStgMedium(medium);
        return S_OK;
    });
}

HRESULT CDragData::EnumFormatEtc(DWORD direction, IEnumFORMATETC** formats) {
    if (!formats) return E_POINTER;
    *formats = nullptr;
    if (direction != DATADIR_GET) return E_FAIL;
    return Guarded([&] {
        std::vector<FORMATETC> offered;
        for (const auto& [format, medium] : m_media)
            offered.push_back({format, nullptr, DVASPECT_CONTENT, -1, medium.tymed});
        return SHCreateStdEnumFmtEtc(static_cast<UINT>(offered.size()), offered.data(), formats);
    });
}
