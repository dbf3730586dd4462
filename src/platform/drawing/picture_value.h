// The picture in a cell's value: an object that is one, or what a database stored in a field of bytes.
#pragma once

#include <windows.h>
#include <ocidl.h>

#include "platform/bytes/text_origin.h"
#include "platform/com/com_ptr.h"

class CPictureValue {
public:
    CPictureValue() = default;
    CPictureValue(const VARIANT& value, TextOrigin origin);

    // The size that keeps the picture's proportions at the given width; icons have a width of their own.
    // Other values keep the size that was given.
    SIZE GetExtent(SIZE given) const;
    void Draw(HDC dc, const RECT& rect) const;  // all of it

private:
    ComPtr<IPicture> m_picture;   // the value is one of these,
    ComPtr<IOleObject> m_object;  // or neither
};
