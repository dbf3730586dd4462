/*
 * Copies an image list from a stream into memory piece by piece, checks the sizes on the way, and
 * gives the copy to ImageList_Read. The head tells ReadImageList how large the bitmaps must be;
 * AppendBitmap then adds the images and, where flagged, the mask to the same buffer, in the order
 * of the stream. A list of another version goes to the system from the stream itself.
 */
#include "platform/drawing/file_check/image_list_file.h"

#include "platform/bytes/streams.h"
#include "platform/drawing/file_check/bitmap_check.h"

namespace {

using Bytes = std::vector<BYTE>;

constexpr size_t ListHeadSize = 28, FileHeadSize = 14, BitmapHeadSize = 40;

// The buffer may move when it grows, so views of it made earlier must not be used afterwards.
bool Append(IStream& stream, size_t count, Bytes& bytes) {
    const auto more = ReadBytes(stream, count);
    if (more) bytes.insert(bytes.end(), more->begin(), more->end());
    return more.has_value();
}

// A bitmap file whose pixels follow its colours at once, whatever its head says about that.
bool AppendBitmap(IStream& stream, SIZE size, bool isMask, Bytes& bytes) {
    const size_t start = bytes.size();
    if (!Append(stream, FileHeadSize + BitmapHeadSize, bytes)) return false;
    const CFileBytes head = CFileBytes(bytes).From(start + FileHeadSize);
    const auto parts = ReadBitmapHead(head);
    const bool fits = parts && head.Long(0) == BitmapHeadSize && head.Long(16) == BI_RGB && parts->width == size.cx &&
                      parts->height >= size.cy && (!isMask || parts->depth == 1);
    if (!fits) return false;
    // A full table is expected: 8 bytes for depth 1, 1024 for depth 8. The comparison below
    // refuses heads that name fewer colours.
    const size_t colours = parts->depth <= 8 ? sizeof(RGBQUAD) << parts->depth : 0;
    return parts->headSize == BitmapHeadSize + colours && Append(stream, colours + parts->pixelSize, bytes);
}

}  // namespace

HIMAGELIST ReadImageList(IStream& stream) {
    constexpr WORD Mark = 0x4C49, Version = 0x101;  // "IL"
    constexpr int ImagesInRow = 4;

    std::optional<Bytes> read = ReadBytes(stream, ListHeadSize);
    if (!read) return nullptr;
    const CFileBytes head(*read);
    if (head.Word(0) != Mark) return nullptr;
    if (head.Word(2) != Version) {  // newer systems have forms of their own, which they check themselves
        LARGE_INTEGER back;
        back.QuadPart = -static_cast<LONGLONG>(ListHeadSize);
        return SUCCEEDED(stream.Seek(back, STREAM_SEEK_CUR, nullptr)) ? ImageList_Read(&stream) : nullptr;
    }
    const int count = head.Word(4), width = head.Word(10), height = head.Word(12);
    const bool hasMask = head.Word(18) & ILC_MASK;
    // Five images need (5 + 3) / 4 = 2 rows.
    const SIZE images = {width * ImagesInRow, height * ((count + ImagesInRow - 1) / ImagesInRow)};
    if (!width || !height || !AppendBitmap(stream, images, false, *read) ||
        (hasMask && !AppendBitmap(stream, images, true, *read))) {
        return nullptr;
    }
    return ImageList_Read(StreamOf(*read).Get());
}
