// The small window in which the picture editor shows a cell's picture or stored object.
#pragma once

#include <windows.h>
#include <ocidl.h>

#include "platform/com/variant.h"
#include "platform/drawing/stored_object.h"
#include "platform/window/window.h"

class CPictureWindow : public CUnkWindowImpl {
public:
    bool Create(HWND parent, const RECT& rect);

    void SetValue(const VARIANT& value);
    const CVariant& GetValue() const { return m_value; }
    // The size that keeps the picture's proportions at the given width; icons have a width of their own.
    // Other values keep the size that was given.
    SIZE GetPictureExtent(SIZE given) const;

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    void OnPaint();
    void DrawValue(HDC dc, const RECT& rect) const;

    CVariant m_value;
    ComPtr<IPicture> m_picture;   // the value is one of these,
    ComPtr<IOleObject> m_object;  // or neither
};
