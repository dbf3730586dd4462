#include "appearance/caption/html_pictures.h"

#include "platform/com/bstr.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/picture.h"

namespace {

constexpr ULONG Rows = 2;

// The names and pictures of an array, one behind the other, locked while it lives.
class CLockedPairs {
public:
    explicit CLockedPairs(const VARIANT& value) {
        if (!(value.vt & VT_ARRAY)) return;
        SAFEARRAY* array = value.vt & VT_BYREF ? *value.pparray : value.parray;
        VARTYPE type = VT_EMPTY;
        if (!array || SafeArrayGetDim(array) != 2 || FAILED(SafeArrayGetVartype(array, &type)) || type != VT_VARIANT)
            return;
        LONG first = 0, last = 0;
        SafeArrayGetLBound(array, 1, &first);
        SafeArrayGetUBound(array, 1, &last);
        if (last - first + 1 != Rows) return;
        SafeArrayGetLBound(array, 2, &first);
        SafeArrayGetUBound(array, 2, &last);
        if (FAILED(SafeArrayAccessData(array, reinterpret_cast<void**>(&m_data)))) return;
        m_array = array;
        m_count = last - first + 1;
    }
    ~CLockedPairs() {
        if (m_array) SafeArrayUnaccessData(m_array);
    }
    CLockedPairs(const CLockedPairs&) = delete;
    CLockedPairs& operator=(const CLockedPairs&) = delete;

    LONG Count() const { return m_count; }
    const VARIANT& Key(LONG index) const { return m_data[index * Rows]; }
    const VARIANT& Picture(LONG index) const { return m_data[index * Rows + 1]; }

private:
    SAFEARRAY* m_array = nullptr;
    VARIANT* m_data = nullptr;
    LONG m_count = 0;
};

}  // namespace

bool CHTMLPictures::LessNoCase::operator()(const std::wstring& a, const std::wstring& b) const {
    return CompareStringOrdinal(a.data(), static_cast<int>(a.size()), b.data(), static_cast<int>(b.size()), TRUE) ==
           CSTR_LESS_THAN;
}

void CHTMLPictures::PutPicture(const std::wstring& key, const VARIANT& value, TextOrigin origin) {
    ++m_version;
    if (key.empty()) {
        m_pictures.clear();
    } else if (ComPtr<IPictureDisp> picture = PictureFromValue(value, origin)) {
        m_pictures.insert_or_assign(key, picture);
    } else {
        m_pictures.erase(key);
    }
}

IPictureDisp* CHTMLPictures::FindPicture(const std::wstring& key) const {
    const auto found = m_pictures.find(key);
    return found == m_pictures.end() ? nullptr : found->second.Get();
}

CVariant CHTMLPictures::GetPictures() const {
    SAFEARRAYBOUND bounds[] = {{Rows, 0}, {static_cast<ULONG>(m_pictures.size()), 0}};
    SAFEARRAY* array = SafeArrayCreate(VT_VARIANT, 2, bounds);
    CVariant result;
    if (!array) return result;
    VARIANT& value = *result.Out();
    value.vt = VT_ARRAY | VT_VARIANT;
    value.parray = array;

    VARIANT* data = nullptr;
    if (FAILED(SafeArrayAccessData(array, reinterpret_cast<void**>(&data)))) return result;
    for (const auto& [key, picture] : m_pictures) {
        *data++ = CVariant(key).Detach();
        *data++ = CVariant(static_cast<IDispatch*>(picture.Get())).Detach();
    }
    SafeArrayUnaccessData(array);
    return result;
}

void CHTMLPictures::PutPictures(const VARIANT& pictures, TextOrigin origin) {
    ++m_version;
    m_pictures.clear();
    const CLockedPairs pairs(pictures);
    for (LONG i = 0; i < pairs.Count(); ++i) PutPicture(VariantToText(pairs.Key(i), {}), pairs.Picture(i), origin);
}
