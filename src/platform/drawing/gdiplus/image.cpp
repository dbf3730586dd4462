/*
 * Holds one GDI+ image together with the stream it was decoded from. Loading passes through
 * Attach, which accepts the new image or leaves none; the stream is kept only after a successful
 * load. Saving copies that stream when there is one, and otherwise encodes the image. A GDI+
 * session lives as a member declared first, so it ends after the image and its stream are gone.
 */
#include "platform/drawing/gdiplus/image.h"

#include "platform/bytes/streams.h"

namespace gdiplus {

namespace {

constexpr CLSID PngEncoder = {0x557CF406, 0x1A04, 0x11D3, {0x9A, 0x73, 0x00, 0x00, 0xF8, 0x1E, 0xF3, 0x2E}};

}  // namespace

bool CImage::LoadFromStream(IStream* stream) {
    const auto bytes = ReadStream(stream);
    if (!bytes || bytes->empty()) return Attach(nullptr);
    ComPtr<IStream> source = StreamOf(*bytes);
    const bool loaded = Attach(std::make_unique<Gdiplus::Image>(source.Get()));
    // Has to follow Attach, which clears the stream of the image before.
    if (loaded) m_source = source;
    return loaded;
}

bool CImage::LoadFromBitmap(HBITMAP bitmap, HPALETTE palette) {
    return Attach(bitmap ? std::make_unique<Gdiplus::Bitmap>(bitmap, palette) : nullptr);
}

bool CImage::Attach(std::unique_ptr<Gdiplus::Image> image) {
    // GDI+ constructors report failure through the status only. The old image goes here, before
    // the stream it may still read from is released below.
    m_image = image && image->GetLastStatus() == Gdiplus::Ok ? std::move(image) : nullptr;
    m_source.Reset();
    return m_image != nullptr;
}

bool CImage::SaveToStream(IStream* stream) const {
    if (!m_source) return SaveToStreamAs(stream, L"png");
    // GDI+ goes on reading from where it was.
    ULARGE_INTEGER everything, before;
    // More than a stream can hold, so the copy runs to the end.
    everything.QuadPart = ~0ull;
    if (!stream || FAILED(m_source->Seek({}, STREAM_SEEK_CUR, &before))) return false;
    const bool isCopied = SUCCEEDED(m_source->Seek({}, STREAM_SEEK_SET, nullptr)) &&
                          SUCCEEDED(m_source->CopyTo(stream, everything, nullptr, nullptr));
    LARGE_INTEGER back;
    back.QuadPart = static_cast<LONGLONG>(before.QuadPart);
    m_source->Seek(back, STREAM_SEEK_SET, nullptr);
    return isCopied;
}

bool CImage::SaveToStreamAs(IStream* stream, std::wstring_view extension) const {
    const CLSID encoder = FindEncoder(extension).value_or(PngEncoder);
    return m_image && stream && m_image->Save(stream, &encoder, nullptr) == Gdiplus::Ok;
}

bool CImage::SaveToFileAs(const std::wstring& path, std::wstring_view extension) const {
    // Encoding into memory first means that the file isn't touched when the encoder fails.
    ComPtr<IStream> stream = StreamOf();
    if (!SaveToStreamAs(stream.Get(), extension)) return false;
    stream->Seek({}, STREAM_SEEK_SET, nullptr);
    const auto bytes = ReadStream(stream.Get());
    return bytes && WriteWholeFile(path, *bytes);
}

SIZE CImage::Size() const {
    if (!m_image) return {};
    return {static_cast<LONG>(m_image->GetWidth()), static_cast<LONG>(m_image->GetHeight())};
}

}  // namespace gdiplus
