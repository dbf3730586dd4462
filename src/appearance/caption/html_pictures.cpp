#include "appearance/caption/html_pictures.h"

#include "platform/com/safe_array.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/picture.h"

namespace {

constexpr ULONG Rows = 2;

// How many names with their pictures an array holds; none when it has another form.
ULONG CountPairs(SAFEARRAY* array) {
    if (!array || SafeArrayGetDim(array) != 2 || ElementType(array) != VT_VARIANT) return 0;
    const SAFEARRAYBOUND* bounds = array->rgsabound;  // the last dimension first
    return bounds[1].cElements == Rows ? bounds[0].cElements : 0;
}

}  // namespace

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
    CVariant result = MakeArray(VT_VARIANT, {Rows, static_cast<ULONG>(m_pictures.size())});
    const CArrayData data(result.Get().parray);
    VARIANT* element = data.As<VARIANT>();
    for (const auto& [key, picture] : m_pictures) {
        *element++ = CVariant(key).Detach();
        *element++ = CVariant(static_cast<IDispatch*>(picture.Get())).Detach();
    }
    return result;
}

void CHTMLPictures::PutPictures(const VARIANT& pictures, TextOrigin origin) {
    ++m_version;
    m_pictures.clear();
    SAFEARRAY* array = ArrayOf(pictures);
    const ULONG count = CountPairs(array);
    if (!count) return;
    const CArrayData data(array);
    const VARIANT* pair = data.As<VARIANT>();
    for (ULONG i = 0; i < count; ++i, pair += Rows) PutPicture(VariantToText(pair[0]), pair[1], origin);
}
