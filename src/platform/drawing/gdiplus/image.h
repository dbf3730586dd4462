// An image of any format that GDI+ reads, and the way to write it in another.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/com/com_ptr.h"
#include "platform/drawing/gdiplus/session.h"

namespace gdiplus {

class CImage {
public:
    // A failed load leaves no image.
    bool LoadFromStream(IStream* stream);  // from where the stream stands; it isn't needed afterwards
    bool LoadFromBitmap(HBITMAP bitmap, HPALETTE palette = nullptr);

    // An image as it was loaded, byte for byte; a bitmap as PNG.
    bool SaveToStream(IStream* stream) const;
    // In the format of the extension, or PNG when nothing writes that one.
    bool SaveToFileAs(const std::wstring& path, std::wstring_view extension) const;
    bool SaveToStreamAs(IStream* stream, std::wstring_view extension) const;

    explicit operator bool() const { return m_image != nullptr; }
    Gdiplus::Image* Get() const { return m_image.get(); }
    SIZE Size() const;  // in pixels

private:
    bool Attach(std::unique_ptr<Gdiplus::Image> image);

    CGDIPlus m_session;
    ComPtr<IStream> m_source;  // GDI+ reads from it as long as the image lives
    std::unique_ptr<Gdiplus::Image> m_image;
};

}  // namespace gdiplus
