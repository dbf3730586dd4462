/*
 * Turns the picture stored with an embedded object into a picture object. LoadPresentation checks
 * the record and cuts out its data; by format name a metafile or a bitmap gets the file header
 * that storage left out, and the whole is loaded like a file from memory.
 */
#include "platform/drawing/object_presentation.h"

#include <cstring>
#include <string_view>
#include <vector>

#include "platform/drawing/picture.h"

namespace {

// A file of such a picture begins with more than a document keeps of it.
template <class Head>
ComPtr<IPictureDisp> LoadBehind(const Head& head, std::span<const BYTE> rest) {
    std::vector<BYTE> file(sizeof(head) + rest.size());
    std::memcpy(file.data(), &head, sizeof(head));
    std::memcpy(file.data() + sizeof(head), rest.data(), rest.size());
    return LoadPictureFromBytes(file);
}

#pragma pack(push, 1)
// Packed, because the loader reads these 22 bytes as they lie; padding would shift the fields
// behind the first odd word. At 2540 units an inch the size counts in hundredths of a millimetre.
struct PlaceableHead {
    DWORD mark = 0x9AC6CDD7;
    WORD handle = 0;
    WORD left = 0, top = 0, right = 0, bottom = 0;
    WORD unitsPerInch = 2540;
    DWORD reserved = 0;
    WORD checksum = 0;  // of the words before it
};
#pragma pack(pop)
static_assert(sizeof(PlaceableHead) == 22);

ComPtr<IPictureDisp> LoadMetafile(const CFileBytes& data) {
    constexpr size_t SizeOfPlace = 8;  // mapping mode, width, height, a handle
    if (!data.Has(0, SizeOfPlace)) return {};
    PlaceableHead head;
    head.right = data.Word(2);
    head.bottom = data.Word(4);
    // Handle, left, top and reserved are zero and wouldn't change the result, so they are left
    // out.
    head.checksum = LOWORD(head.mark) ^ HIWORD(head.mark) ^ head.right ^ head.bottom ^ head.unitsPerInch;
    return LoadBehind(head, data.Part(SizeOfPlace, data.Size() - SizeOfPlace));
}

ComPtr<IPictureDisp> LoadBitmap(const CFileBytes& data) {
    constexpr size_t BitCount = 14, Compression = 16, ColoursUsed = 32;
    const WORD bits = data.Word(BitCount);
    // Up to 8 bits a pixel there is a colour table, of 256 entries for 8 bits unless the header
    // names fewer; deeper bitmaps need none.
    const DWORD most = bits <= 8 ? 1 << bits : 0;
    const DWORD colours = data.Long(ColoursUsed) ? data.Long(ColoursUsed) : most;
    const bool hasMasks = data.Long(0) == sizeof(BITMAPINFOHEADER) && data.Long(Compression) == BI_BITFIELDS;
    BITMAPFILEHEADER head = {};
    head.bfType = 0x4D42;  // "BM"
    head.bfSize = static_cast<DWORD>(sizeof(head) + data.Size());
    // The pixels begin behind both headers, the colour table and the masks: 14 + 40 + 256 * 4 =
    // 1078 for 8 bits. Masks count only with the 40-byte header, since larger ones have them
    // inside.
    head.bfOffBits = sizeof(head) + data.Long(0) + colours * sizeof(RGBQUAD) + (hasMasks ? 3 * sizeof(DWORD) : 0);
    return LoadBehind(head, data.Part(0, data.Size()));
}

}  // namespace

ComPtr<IPictureDisp> LoadPresentation(const CFileBytes& stored) {
    constexpr DWORD Presentation = 5;
    constexpr size_t Kind = 4, FormatLength = 8, Format = 12;  // behind the version
    const size_t formatLength = stored.Long(FormatLength);
    // The length includes the closing null, so zero is refused before one is taken off below.
    // "DIB" has length 4, and its picture part begins at 12 + 4 = 16.
    if (stored.Long(Kind) != Presentation || !formatLength || !stored.Has(Format, formatLength)) return {};
    const CFileBytes picture = stored.From(Format + formatLength);  // width, height, size, data
    const size_t size = picture.Long(8), start = 12;
    if (!picture.Has(start, size)) return {};
    const CFileBytes data(picture.Part(start, size));
    const std::string_view format(reinterpret_cast<const char*>(stored.Part(Format, formatLength).data()),
                                  formatLength - 1);
    if (format == "METAFILEPICT") return LoadMetafile(data);
    return format == "DIB" ? LoadBitmap(data) : nullptr;
}
