/*
 * Turns bytes, files, texts, streams and handles into OLE pictures, and pictures back into bytes.
 * Whatever arrives as file bytes passes through LoadPictureFromBytes, which checks them, mends
 * enhanced metafiles and chooses between the system's loader and GDI+. SavePicture goes the other
 * way, and CopyPicture is one after the other. Bitmap and metafile handles become pictures without
 * that detour, and there the ownership of the handle decides the order of steps.
 */
#include "platform/drawing/picture.h"

#include <cstring>

#include "platform/bytes/lzw.h"
#include "platform/bytes/streams.h"
#include "platform/com/bstr.h"
#include "platform/com/error.h"
#include "platform/com/host_value.h"
#include "platform/drawing/bitmap_source.h"
#include "platform/drawing/file_check/file_bytes.h"
#include "platform/drawing/file_check/metafile_check.h"
#include "platform/drawing/file_check/picture_check.h"
#include "platform/drawing/gdiplus/picture_object.h"
#include "platform/drawing/himetric.h"
#include "platform/drawing/stored_picture.h"

namespace {

// Null for a null object as well as for one that is no picture, so callers need a single test.
ComPtr<IPicture> AsPicture(IUnknown* object) {
    ComPtr<IPicture> picture;
    if (object) object->QueryInterface(IID_PPV_ARGS(&picture));
    return picture;
}

// Bitmaps of other kinds are drawn by the system, but can't be saved and loaded again.
bool KeepsPixelsInMemory(HBITMAP bitmap) {
    DIBSECTION section = {};
    // GetObjectW fills a whole DIBSECTION just for bitmaps whose pixels lie in memory; for device
    // bitmaps it returns the smaller size of a BITMAP.
    return GetObjectW(bitmap, sizeof(section), &section) == sizeof(section) && section.dsBm.bmBitsPixel >= 24;
}

CGdiBitmap CopyToMemory(HBITMAP bitmap) {
    BITMAP size = {};
    if (!GetObjectW(bitmap, sizeof(size), &size)) return {};
    CMemoryContext copy(size.bmWidth, size.bmHeight);
    BitBlt(copy, 0, 0, size.bmWidth, size.bmHeight, CBitmapSource(bitmap), 0, 0, SRCCOPY);
    return copy.DetachBitmap();
}

// Builds a 24 bit BMP file: both headers, then the pixels as GetDIBits converts them. Transparency
// is lost on this way.
std::optional<std::vector<BYTE>> BitmapFileOf(HBITMAP bitmap) {
    BITMAP size = {};
    if (!GetObjectW(bitmap, sizeof(size), &size)) return {};
    BITMAPINFOHEADER header = {};
    header.biSize = sizeof(header);
    header.biWidth = size.bmWidth;
    header.biHeight = size.bmHeight;
    header.biPlanes = 1;
    header.biBitCount = 24;
    // Rows of a BMP end on a multiple of four bytes: 5 pixels take 15 bytes and are stored in 16.
    const DWORD rowBytes = (size.bmWidth * 3 + 3) / 4 * 4;
    header.biSizeImage = rowBytes * size.bmHeight;

    BITMAPFILEHEADER file = {};
    file.bfType = 0x4D42;  // "BM"
    file.bfOffBits = sizeof(file) + sizeof(header);
    file.bfSize = file.bfOffBits + header.biSizeImage;

    std::vector<BYTE> bytes(file.bfSize);
    std::memcpy(bytes.data(), &file, sizeof(file));
    std::memcpy(bytes.data() + sizeof(file), &header, sizeof(header));
    BITMAPINFO info = {header, {}};
    // The positive height in the header asks for rows from the bottom up, the usual order in a BMP
    // file.
    if (!GetDIBits(CScreenContext(), bitmap, 0, size.bmHeight, bytes.data() + file.bfOffBits, &info, DIB_RGB_COLORS)) {
        return {};
    }
    return bytes;
}

// Some systems put it before the file.
void DropStoredHead(std::vector<BYTE>& bytes) {
    // The size is compared too, since erasing a whole head from fewer bytes would run past their
    // end.
    if (CFileBytes(bytes).Long(0) == StoredPictureHead::Mark && bytes.size() >= sizeof(StoredPictureHead)) {
        bytes.erase(bytes.begin(), bytes.begin() + sizeof(StoredPictureHead));
    }
}

// Where the system's own loader reads PNG at all, it loses what is half transparent. TIFF it takes for something else.
bool IsForGdiPlus(std::span<const BYTE> bytes) {
    // The first four bytes of each kind of file, the first one lowest: PNG begins with 89 50 4E
    // 47. TIFF has two marks, one for each byte order.
    constexpr DWORD Png = 0x474E5089, Tiff = 0x002A4949, TiffOfOthers = 0x2A004D4D;
    const DWORD mark = CFileBytes(bytes).Long(0);
    return mark == Png || mark == Tiff || mark == TiffOfOthers;
}

}  // namespace

ComPtr<IPictureDisp> LoadPictureFromBytes(std::span<const BYTE> bytes) {
    ComPtr<IPictureDisp> picture;
    // The check stands before both loaders, so neither gets bytes that it refused.
    if (!IsSoundPicture(bytes)) return picture;
    std::vector<BYTE> metafile;
    if (IsEnhancedMetafile(CFileBytes(bytes))) {
        // The given bytes are read-only, so the mending works on a copy. That copy is declared
        // outside the block because `bytes` points into it from here on.
        metafile.assign(bytes.begin(), bytes.end());
        MendRestores(metafile);
        bytes = metafile;
    }
    ComPtr<IStream> stream = StreamOf(bytes);
    if (!stream) return picture;
    // The system's loader goes first, except for PNG and TIFF; what it refuses, GDI+ may still
    // read. FALSE makes the picture keep its original format, which lets SavePicture write that
    // out again.
    if (!IsForGdiPlus(bytes) &&
        SUCCEEDED(OleLoadPicture(stream.Get(), static_cast<LONG>(bytes.size()), FALSE, __uuidof(IPictureDisp),
                                 reinterpret_cast<void**>(picture.ReleaseAndGetAddressOf())))) {
        return picture;
    }
    // The first loader may have read part of the stream before it failed.
    stream->Seek({}, STREAM_SEEK_SET, nullptr);
    gdiplus::CreatePictureFromStream(stream.Get(), IID_PPV_ARGS(picture.ReleaseAndGetAddressOf()));
    return picture;
}

ComPtr<IPictureDisp> LoadPictureFromFile(const std::wstring& path) {
    const auto bytes = ReadWholeFile(path);
    return bytes ? LoadPictureFromBytes(*bytes) : nullptr;
}

ComPtr<IPictureDisp> LoadPictureFromText(std::wstring_view text) {
    const auto bytes = DecodeText(text);
    return bytes ? LoadPictureFromBytes(*bytes) : nullptr;
}

ComPtr<IPictureDisp> ReadStoredPicture(IStream& stream) {
    StoredPictureHead head = {};
    ULONG read = 0;
    Check(stream.Read(&head, sizeof(head), &read));
    const auto file = head.mark == StoredPictureHead::Mark ? ReadBytes(stream, head.size) : std::nullopt;
    // A wrong mark, or a file that can't be read in the length the head gives, throws; a file that
    // was read but is no sound picture gives null further down.
    if (!file) throw ComError(STG_E_READFAULT);
    // Length 0 is valid and means that no picture was set: the caller gets an empty picture
    // object, not the null of a damaged one.
    if (!file->empty()) return LoadPictureFromBytes(*file);
    ComPtr<IPictureDisp> empty;
    Check(OleCreatePictureIndirect(nullptr, __uuidof(IPictureDisp), TRUE,
                                   reinterpret_cast<void**>(empty.GetAddressOf())));
    return empty;
}

ComPtr<IPictureDisp> PictureFromValue(const VARIANT& given, TextOrigin origin) {
    const CHostValue value(given);
    ComPtr<IPictureDisp> picture;
    if (value->vt == VT_BSTR) {
        const std::wstring text(ViewOf(value->bstrVal));
        // Just a host's text may name a file; text of another origin is never used as a path. If
        // no picture comes from the path, the same text is tried as encoded bytes.
        if (origin == TextOrigin::Host) picture = LoadPictureFromFile(text);
        if (!picture) picture = LoadPictureFromText(text);
    } else if ((value->vt == VT_DISPATCH || value->vt == VT_UNKNOWN) && value->punkVal) {
        value->punkVal->QueryInterface(IID_PPV_ARGS(&picture));
    } else if (const auto bytes = BytesOf(value)) {
        picture = LoadPictureFromBytes(*bytes);
    }
    return picture;
}

ComPtr<IPictureDisp> PictureFromBitmap(CGdiBitmap bitmap) {
    // Without pixels in memory the picture could be drawn but not saved, so such a bitmap is
    // replaced by a copy.
    if (!KeepsPixelsInMemory(bitmap)) bitmap = CopyToMemory(bitmap);
    if (!bitmap) return {};
    PICTDESC description = {};
    description.cbSizeofstruct = sizeof(description);
    description.picType = PICTYPE_BITMAP;
    description.bmp.hbitmap = bitmap;
    ComPtr<IPictureDisp> picture;
    if (SUCCEEDED(OleCreatePictureIndirect(&description, __uuidof(IPictureDisp), TRUE,
                                           reinterpret_cast<void**>(picture.GetAddressOf())))) {
        // TRUE above gave the handle to the picture, which will delete it. Detaching before
        // success was known would leak the bitmap on failure; not detaching would delete it twice.
        bitmap.Detach();
    }
    return picture;
}

ComPtr<IPictureDisp> PictureFromMetafile(HENHMETAFILE metafile) {
    PICTDESC description = {};
    description.cbSizeofstruct = sizeof(description);
    description.picType = PICTYPE_ENHMETAFILE;
    // The picture will own its handle, so it gets a copy and the caller keeps the original. If no
    // picture comes about, the copy is deleted here.
    description.emf.hemf = CopyEnhMetaFileW(metafile, nullptr);
    if (!description.emf.hemf) return {};
    ComPtr<IPictureDisp> picture;
    if (FAILED(OleCreatePictureIndirect(&description, __uuidof(IPictureDisp), TRUE,
                                        reinterpret_cast<void**>(picture.GetAddressOf())))) {
        DeleteEnhMetaFile(description.emf.hemf);
    }
    return picture;
}

SIZE PictureSize(IUnknown* object) {
    SIZE himetric = {};
    ComPtr<IPicture> picture = AsPicture(object);
    // If either measure fails the size is empty, never half filled.
    if (!picture || FAILED(picture->get_Width(&himetric.cx)) || FAILED(picture->get_Height(&himetric.cy))) return {};
    return HimetricToPixels(himetric);
}

void RenderPicture(HDC dc, const RECT& rect, IPicture* picture) {
    if (!picture) return;
    SIZE size = {};
    picture->get_Width(&size.cx);
    picture->get_Height(&size.cy);
    const CSavedContext saved(dc);
    const SIZE own = HimetricToPixels(size);
    // One shrunken side is enough. GDI asks for the brush origin to be set after switching to
    // HALFTONE; the saved context brings both settings back.
    if (Width(rect) < own.cx || Height(rect) < own.cy) {
        SetStretchBltMode(dc, HALFTONE);  // otherwise all its dark lines come together
        SetBrushOrgEx(dc, 0, 0, nullptr);
    }
    // Heights in HIMETRIC count upwards, so the source starts at size.cy and runs by -size.cy;
    // otherwise the picture would stand on its head.
    picture->Render(dc, rect.left, rect.top, Width(rect), Height(rect), 0, size.cy, size.cx, -size.cy, nullptr);
}

std::optional<std::vector<BYTE>> SavePicture(IUnknown* object) {
    ComPtr<IPicture> picture = AsPicture(object);
    ComPtr<IStream> stream = StreamOf();
    if (!picture || !stream) return {};
    LONG size = 0;
    if (SUCCEEDED(picture->SaveAsFile(stream.Get(), TRUE, &size))) {
        // Writing left the stream at its end; without going back, nothing would be read.
        stream->Seek({}, STREAM_SEEK_SET, nullptr);
        auto bytes = ReadStream(stream.Get());
        if (bytes) DropStoredHead(*bytes);
        // Saving can succeed and still write nothing; then the bitmap's handle is tried below.
        if (bytes && !bytes->empty()) return bytes;
    }
    // Pictures made from a bitmap have no file of their own.
    SHORT type = PICTYPE_NONE;
    OLE_HANDLE handle = 0;
    picture->get_Type(&type);
    // The handle still belongs to the picture and must not be deleted here. Other types have no
    // fallback and give nothing.
    if (type != PICTYPE_BITMAP || FAILED(picture->get_Handle(&handle))) return {};
    return BitmapFileOf(static_cast<HBITMAP>(LongToHandle(handle)));
}

ComPtr<IPictureDisp> CopyPicture(IPictureDisp* picture) {
    const auto bytes = SavePicture(picture);
    ComPtr<IPictureDisp> copy = bytes ? LoadPictureFromBytes(*bytes) : nullptr;
    // If saving or loading fails, the caller gets another reference to the same object, so later
    // changes to it show in both.
    return copy ? copy : ComPtr<IPictureDisp>(picture);
}
