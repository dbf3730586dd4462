/*
 * Reads a cell's value once, in the constructor, as a picture or else as an OLE object, and then
 * measures or draws what it found. A value that is neither draws nothing.
 */
#include "platform/drawing/picture_value.h"

#include <ole2.h>

#include "platform/drawing/picture.h"
#include "platform/drawing/stored_object.h"

CPictureValue::CPictureValue(const VARIANT& value, TextOrigin origin) {
    if (value.vt == VT_DISPATCH) {
        if (value.pdispVal) value.pdispVal->QueryInterface(IID_PPV_ARGS(&m_picture));
    } else if (const ComPtr<IPictureDisp> stored = LoadStoredPicture(value)) {
        stored.As(&m_picture);
    } else {
        m_object = CreateStoredObject(value, origin);
    }
}

SIZE CPictureValue::GetExtent(SIZE given) const {
    constexpr int IconWidth = 32;
    if (!m_picture) return given;
    SHORT type = PICTYPE_NONE;
    m_picture->get_Type(&type);
    if (type == PICTYPE_ICON) given.cx = IconWidth;
    const SIZE size = PictureSize(m_picture.Get());
    // Width 100 for a picture of 200 by 50 gives height 25.
    if (size.cx > 0) given.cy = given.cx * size.cy / size.cx;
    return given;
}

void CPictureValue::Draw(HDC dc, const RECT& rect) const {
    if (m_picture) {
        RenderPicture(dc, rect, m_picture.Get());
    } else if (m_object) {
        OleDraw(m_object.Get(), DVASPECT_CONTENT, dc, &rect);
    }
}
