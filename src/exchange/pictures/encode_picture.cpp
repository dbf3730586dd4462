/*
 * Turns a view into the bytes of an image file through the Windows Imaging Component.
 * EncodePicture checks the size, sets up an encoder that writes to a stream in memory, and lets
 * one of two writers fill its single frame: GIF gets indexes into a palette, other formats get
 * 24-bit pixels band by band. Both writers take their pixels from the same CPartPainter. The frame
 * has to be committed before the encoder, and both before the stream is read back. Failures leave
 * as exceptions.
 */
#include "exchange/pictures/encode_picture.h"

#include <wincodec.h>

#include <algorithm>
#include <new>

#include "exchange/pictures/colour_table.h"
#include "exchange/pictures/part_painter.h"
#include "exchange/pictures/view_picture.h"
#include "platform/bytes/streams.h"
#include "platform/com/com_ptr.h"
#include "platform/com/error.h"
#include "platform/dpi.h"

namespace {

constexpr LONG LongestSide = 65'500;  // in JPEG and GIF
constexpr LONGLONG LargestBitmap = 0x7FFFFFFF;

void CheckSize(SIZE size, const GUID& format) {
    const bool hasShortSides = format == GUID_ContainerFormatJpeg || format == GUID_ContainerFormatGif;
    const bool isTooLong = hasShortSides && std::max(size.cx, size.cy) > LongestSide;
    // The product is taken in 64 bits, since 30,000 x 20,000 pixels at 4 bytes make 2,400,000,000,
    // which a LONG can't hold. That is over the limit and refused in every format.
    const bool isTooLarge = LONGLONG{size.cx} * size.cy * 4 > LargestBitmap;
    if (size.cx <= 0 || size.cy <= 0 || isTooLong || isTooLarge) throw ComError(E_INVALIDARG);
}

// From more bits than 8, encoders of GIF write files that nobody can read.
void WriteWithPalette(IWICImagingFactory& factory, IWICBitmapFrameEncode& frame, CPartPainter& painter, SIZE size) {
    // The colour table is built from all pixels before the first index is asked for, so this
    // picture is painted in one piece and needs the memory for it.
    const std::span<const DWORD> pixels = painter.Paint({0, 0, size.cx, size.cy});
    CColourTable table(pixels);
    std::vector<BYTE> indexes(pixels.size());
    std::ranges::transform(pixels, indexes.begin(), [&](DWORD pixel) { return table.IndexOf(pixel); });

    ComPtr<IWICPalette> palette;
    Check(factory.CreatePalette(&palette));
    std::vector<WICColor> colours = table.Colours();
    // A WICColor has its alpha in the top byte, so 0x336699 becomes the opaque 0xFF336699.
    for (WICColor& colour : colours) colour |= 0xFF000000;
    Check(palette->InitializeCustom(colours.data(), static_cast<UINT>(colours.size())));
    WICPixelFormatGUID format = GUID_WICPixelFormat8bppIndexed;
    Check(frame.SetPixelFormat(&format));
    Check(frame.SetPalette(palette.Get()));
    // One byte per pixel and no padding: the stride is the width itself.
    Check(frame.WritePixels(size.cy, size.cx, static_cast<UINT>(indexes.size()), indexes.data()));
}

void WriteInBands(IWICBitmapFrameEncode& frame, CPartPainter& painter, SIZE size) {
    WICPixelFormatGUID format = GUID_WICPixelFormat24bppBGR;
    Check(frame.SetPixelFormat(&format));
    // SetPixelFormat may put another format that the encoder prefers into the variable. The bytes
    // below are laid out for BGR alone, so any other answer ends the work.
    if (format != GUID_WICPixelFormat24bppBGR) throw ComError(E_FAIL);
    for (RECT band = {0, 0, size.cx, 0}; band.top < size.cy; band.top = band.bottom) {
        // A width of 2,000 allows 2,097 rows at once, so 5,000 rows go out as 0 to 2,097, 2,097 to
        // 4,194 and 4,194 to 5,000. WritePixels appends, which is why the bands must come from top
        // to bottom.
        band.bottom = std::min(band.top + CPartPainter::RowsAtOnce(size.cx), size.cy);
        std::vector<BYTE> bytes = PixelBytes(painter.Paint(band), ByteOrder::BlueFirst);
        Check(frame.WritePixels(Height(band), size.cx * 3, static_cast<UINT>(bytes.size()), bytes.data()));
    }
}

}  // namespace

std::vector<BYTE> EncodePicture(IViewPicture& picture, const GUID& format) {
    const SIZE size = picture.Size();
    CheckSize(size, format);
    const ComPtr<IStream> stream = StreamOf();
    if (!stream) throw std::bad_alloc();
    ComPtr<IWICImagingFactory> factory;
    Check(CoCreateInstance(CLSID_WICImagingFactory, nullptr, CLSCTX_INPROC_SERVER, IID_PPV_ARGS(&factory)));
    ComPtr<IWICBitmapEncoder> encoder;
    Check(factory->CreateEncoder(format, nullptr, &encoder));
    Check(encoder->Initialize(stream.Get(), WICBitmapEncoderNoCache));
    ComPtr<IWICBitmapFrameEncode> frame;
    Check(encoder->CreateNewFrame(&frame, nullptr));
    Check(frame->Initialize(nullptr));
    Check(frame->SetSize(size.cx, size.cy));
    Check(frame->SetResolution(ProcessDPI().CurrentX(), ProcessDPI().CurrentY()));

    CPartPainter painter(picture);
    format == GUID_ContainerFormatGif ? WriteWithPalette(*factory.Get(), *frame.Get(), painter, size)
                                      : WriteInBands(*frame.Get(), painter, size);
    Check(frame->Commit());
    Check(encoder->Commit());
    // The encoder's writes have moved the stream's position, so it goes back to the start before
    // reading.
    Check(stream->Seek({}, STREAM_SEEK_SET, nullptr));
    const auto bytes = ReadStream(stream.Get());
    if (!bytes) throw ComError(E_FAIL);
    return *bytes;
}
