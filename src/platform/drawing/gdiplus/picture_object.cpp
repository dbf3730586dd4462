/*
 * Presents a CImage as an OLE picture: sizes go out in HIMETRIC, while the image itself is
 * measured in pixels. CreatePictureFromStream makes the object and fills it, after which the
 * interface methods only read the image. Rendering maps the bottom-up source rectangle of OLE to
 * the top-down one of GDI+ and takes a detour through a bitmap for raster printers. Persisting
 * writes a head with the byte count and then the image file, and the maximum size is found by
 * doing just that into a temporary stream.
 */
#include "platform/drawing/gdiplus/picture_object.h"

#include "platform/bytes/streams.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"
#include "platform/drawing/gdiplus/graphics.h"
#include "platform/drawing/himetric.h"
#include "platform/drawing/stored_picture.h"

namespace gdiplus {

namespace {

// Lets the getters share the check for a null result pointer and the conversion to the type of the
// caller.
template <class Value, class Answer>
HRESULT Give(Value* out, Answer answer) {
    if (!out) return E_POINTER;
    *out = static_cast<Value>(answer);
    return S_OK;
}

}  // namespace

// Without an image the answer is 0, which is PICTYPE_NONE.
STDMETHODIMP CPictureDispEx::get_Type(SHORT* type) {
    // The two numberings agree: 1 is a bitmap, 2 a metafile.
    return Give(type, m_image ? m_image.Get()->GetType() : Gdiplus::ImageTypeUnknown);
}

STDMETHODIMP CPictureDispEx::get_Width(OLE_XSIZE_HIMETRIC* width) {
    return Give(width, PixelsToHimetric(m_image.Size()).cx);
}

STDMETHODIMP CPictureDispEx::get_Height(OLE_YSIZE_HIMETRIC* height) {
    return Give(height, PixelsToHimetric(m_image.Size()).cy);
}

STDMETHODIMP CPictureDispEx::get_Attributes(DWORD* attributes) {
    // The low flags of an image mean what the attributes of a picture do: scalable, and with transparent parts.
    return Give(attributes, m_image ? m_image.Get()->GetFlags() : 0);
}

STDMETHODIMP CPictureDispEx::Render(HDC dc, LONG x, LONG y, LONG width, LONG height, OLE_XPOS_HIMETRIC sourceX,
                                    OLE_YPOS_HIMETRIC sourceY, OLE_XSIZE_HIMETRIC sourceWidth,
                                    OLE_YSIZE_HIMETRIC sourceHeight, LPCRECT) {
    if (!m_image) return S_OK;
    // The source counts from the bottom up: its y is the top edge when its height is negative.
    const SIZE from = HimetricToPixels({sourceX, sourceY});
    const SIZE extent = HimetricToPixels({sourceWidth, sourceHeight});
    // For a whole picture 100 pixels high the caller passes the full height as y and its negative
    // as the height: the top becomes 100 - 100 = 0 and the height -(-100) = 100.
    const Gdiplus::Rect source(from.cx, m_image.Size().cy - from.cy, extent.cx, -extent.cy);

    auto draw = [&](HDC target, LONG left, LONG top) {
        CGraphics graphics(target, Gdiplus::SmoothingModeDefault);
        // Pixels that grow mix with their neighbours: beyond the edges these are mirror images, not empty ones.
        Gdiplus::ImageAttributes edges;
        edges.SetWrapMode(Gdiplus::WrapModeTileFlipXY);
        // At the original size no pixel is interpolated, so the edges need no special treatment.
        const bool isScaled = source.Width != width || source.Height != height;
        graphics.DrawImage(m_image.Get(), Gdiplus::Rect(left, top, width, height), source.X, source.Y, source.Width,
                           source.Height, Gdiplus::UnitPixel, isScaled ? &edges : nullptr);
    };
    if (GetDeviceCaps(dc, TECHNOLOGY) != DT_RASPRINTER) {
        draw(dc, x, y);
        return S_OK;
    }
    // Printers don't blend: what is transparent becomes white.
    CMemoryContext paper(width, height);
    FillSolid(paper, {0, 0, width, height}, RGB(255, 255, 255));
    draw(paper, 0, 0);
    BitBlt(dc, x, y, width, height, paper, 0, 0, SRCCOPY);
    return S_OK;
}

STDMETHODIMP CPictureDispEx::SaveAsFile(IStream* stream, BOOL, LONG* size) {
    if (!stream || !m_image.SaveToStream(stream)) return E_POINTER;
    STATSTG status = {};
    // This is the length of the whole stream, with anything that stood in it before. If the stream
    // can't tell, the size is left as it was and the call still succeeds.
    if (size && SUCCEEDED(stream->Stat(&status, STATFLAG_NONAME))) *size = static_cast<LONG>(status.cbSize.QuadPart);
    return S_OK;
}

HRESULT CPictureDispEx::GetClassID(CLSID* id) { return Give(id, PictureClass); }

HRESULT CPictureDispEx::Save(IStream* stream, BOOL) {
    // The head stands in front of the data but holds its length, so the image is first saved to
    // memory. An image file of 1000 bytes is written as the head with size 1000 and then those
    // 1000 bytes.
    ComPtr<IStream> file = StreamOf();
    if (!stream || !file || !m_image.SaveToStream(file.Get())) return E_FAIL;
    file->Seek({}, STREAM_SEEK_SET, nullptr);
    const auto bytes = ReadStream(file.Get());
    if (!bytes) return E_OUTOFMEMORY;
    const StoredPictureHead head = {StoredPictureHead::Mark, static_cast<DWORD>(bytes->size())};
    const HRESULT result = stream->Write(&head, sizeof(head), nullptr);
    return FAILED(result) ? result : stream->Write(bytes->data(), head.size, nullptr);
}

HRESULT CPictureDispEx::GetSizeMax(ULARGE_INTEGER* size) {
    ComPtr<IStream> stream = StreamOf();
    if (!size || !stream) return E_POINTER;
    const HRESULT result = Save(stream.Get(), FALSE);
    // After saving, the position in the temporary stream is the number of bytes written, head
    // included.
    return FAILED(result) ? result : stream->Seek({}, STREAM_SEEK_CUR, size);
}

HRESULT CreatePictureFromStream(IStream* stream, REFIID iid, void** picture) {
    if (!stream || !picture) return E_POINTER;
    *picture = nullptr;
    // Checked before anything is read, so a refused interface leaves the stream where it stood.
    if (iid != __uuidof(IPicture) && iid != __uuidof(IPictureDisp) && iid != __uuidof(IUnknown)) return E_NOINTERFACE;
    ComPtr<CPictureDispEx> object = MakeObject<CPictureDispEx>();
    // QueryInterface adds the caller's reference; the local one ends with the scope. After a
    // failed load that was the only one, so the object is freed and the result stays null.
    return object->Image().LoadFromStream(stream) ? object->QueryInterface(iid, picture) : E_OUTOFMEMORY;
}

}  // namespace gdiplus
