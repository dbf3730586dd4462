/*
 * Tells the format of a picture by its first bytes and follows the structure of that format to see
 * whether sizes and places stay within the file. IsSoundPicture chooses the check; whatever it
 * does not recognise goes to IsSoundMetafile. Icons come back to the checks for PNG and for heads
 * of bitmaps, since they can hold either. Pixels are never unpacked. Fields may be read before
 * their place is checked, because CFileBytes gives 0 beyond the end, but Part needs a check by Has
 * first.
 */
#include "platform/drawing/file_check/picture_check.h"

#include <zlib.h>

#include <algorithm>
#include <vector>

#include "platform/drawing/file_check/bitmap_check.h"
#include "platform/drawing/file_check/metafile_check.h"

namespace {

bool IsSoundBitmap(const CFileBytes& file) {
    constexpr size_t FileHeadSize = 14;
    const auto parts = ReadBitmapHead(file.From(FileHeadSize));
    const size_t pixels = file.Long(10);
    // The pixels may begin later than the colours end, but not earlier.
    return parts && pixels >= FileHeadSize + parts->headSize && file.Has(pixels, parts->pixelSize);
}

// Parts with a length, a name, and a sum over both name and contents.
bool IsSoundPng(const CFileBytes& file) {
    constexpr size_t Signature = 8, Around = 12;
    constexpr DWORD Head = 0x49484452, Data = 0x49444154, End = 0x49454E44;  // "IHDR", "IDAT", "IEND"
    // The first part must be the head with its 13 bytes; that puts the width at 16 and the height
    // at 20.
    if (file.BigLong(Signature + 4) != Head || file.BigLong(Signature) != 13) return false;
    if (!IsSaneSize(static_cast<LONG>(file.BigLong(16)), static_cast<LONG>(file.BigLong(20)))) return false;

    bool hasData = false;
    // Around a part's contents stand 12 bytes: length, name and sum.
    for (size_t at = Signature; file.Has(at, Around);) {
        const size_t length = file.BigLong(at);
        const DWORD name = file.BigLong(at + 4);
        if (!file.Has(at, Around + length) || length > MAXLONG) return false;
        const std::span<const BYTE> summed = file.Part(at + 4, 4 + length);
        if (crc32(0, summed.data(), static_cast<uInt>(summed.size())) != file.BigLong(at + 8 + length)) return false;
        hasData = hasData || name == Data;
        // The end counts only after a part with data; what follows it in the file is ignored.
        if (name == End) return hasData;
        at += Around + length;
    }
    return false;
}

// The end of a chain of blocks that each begin with their length; 0 when it reaches beyond the file.
size_t EndOfGifBlocks(const CFileBytes& file, size_t at) {
    while (file.Has(at, 1)) {
        const BYTE length = file.Byte(at++);
        if (!length) return at;
        at += length;
    }
    return 0;
}

// The highest bit tells whether there is a table, the lowest three its size: 0x87 gives 3 * 256 =
// 768 bytes, 0x80 gives 6.
size_t SizeOfGifColours(BYTE flags) { return flags & 0x80 ? size_t{3} << ((flags & 7) + 1) : 0; }

bool IsSoundGif(const CFileBytes& file) {
    constexpr size_t FileHeadSize = 13, ImageHeadSize = 10;
    constexpr BYTE Image = 0x2C, Extension = 0x21, End = 0x3B;
    const long width = file.Word(6), height = file.Word(8);
    if (!IsSaneSize(width, height)) return false;

    bool hasImage = false;
    size_t at = FileHeadSize + SizeOfGifColours(file.Byte(10));
    // The mark of the end may be missing: a file that stops right behind a block passes if it had
    // an image.
    while (file.Has(at, 1) && file.Byte(at) != End) {
        switch (file.Byte(at)) {
            case Extension:
                // The mark and the kind of the extension take two bytes before its blocks.
                at = EndOfGifBlocks(file, at + 2);
                break;
            case Image: {
                // An image may be smaller than the picture but must lie within it.
                if (!IsSaneSize(file.Word(at + 5), file.Word(at + 7)) ||
                    file.Word(at + 1) + file.Word(at + 5) > width || file.Word(at + 3) + file.Word(at + 7) > height) {
                    return false;
                }
                const size_t data = at + ImageHeadSize + SizeOfGifColours(file.Byte(at + 9));
                // The size of the codes stands in one byte between the colours and the blocks.
                const BYTE codeSize = file.Byte(data);
                if (codeSize < 1 || codeSize > 8) return false;
                at = EndOfGifBlocks(file, data + 1);
                hasImage = true;
                break;
            }
            default:
                return false;
        }
        if (!at) return false;
    }
    return hasImage;
}

// Goes from segment to segment up to the first scan, which must come after a frame with its size.
// The packed data behind it is not examined.
bool IsSoundJpeg(const CFileBytes& file) {
    constexpr BYTE StartOfScan = 0xDA;
    bool hasSize = false;
    for (size_t at = 2; file.Has(at, 4) && file.Byte(at) == 0xFF;) {
        const BYTE kind = file.Byte(at + 1);
        if (kind == 0xFF) {  // filling
            ++at;
            continue;
        }
        // The length counts its own two bytes but not the two of the marker, hence the 2 added at
        // the end of the loop.
        const size_t length = file.BigWord(at + 2);
        if (length < 2 || !file.Has(at + 2, length)) return false;
        if (kind == StartOfScan) return hasSize;
        // The three kinds left out lie in the range of frames but are none. A second frame is
        // refused, so the size that was checked is the only one.
        const bool isFrame = kind >= 0xC0 && kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC;
        if (isFrame) {
            if (hasSize || !IsSaneSize(file.BigWord(at + 7), file.BigWord(at + 5))) return false;
            hasSize = true;
        }
        at += 2 + length;
    }
    return false;
}

// A directory tells where the pixels are, in strips or tiles.
class CTiffDirectory {
public:
    explicit CTiffDirectory(const CFileBytes& file) : m_file(file), m_isBig(file.Byte(0) == 'M') {}

    bool IsSound() const {
        constexpr WORD Width = 256, Height = 257, Strips = 273, StripSizes = 279, Tiles = 324, TileSizes = 325;
        const std::vector<DWORD> width = Values(Width), height = Values(Height);
        if (width.size() != 1 || height.size() != 1 || !IsSaneSize(width[0], height[0])) return false;
        return HasParts(Values(Strips), Values(StripSizes)) || HasParts(Values(Tiles), Values(TileSizes));
    }

private:
    WORD Word(size_t at) const { return m_isBig ? m_file.BigWord(at) : m_file.Word(at); }
    DWORD Long(size_t at) const { return m_isBig ? m_file.BigLong(at) : m_file.Long(at); }

    // Those that fit into four bytes stand in the entry itself.
    std::vector<DWORD> Values(WORD name) const {
        constexpr size_t EntrySize = 12;
        constexpr WORD OfWords = 3, OfLongs = 4;
        // The directory begins with a word that counts its entries; they follow directly.
        const size_t first = Long(4) + size_t{2};
        for (size_t i = 0, count = Word(first - 2); i < count; ++i) {
            const size_t entry = first + i * EntrySize, type = Word(entry + 2), length = Long(entry + 4);
            if (Word(entry) != name || (type != OfWords && type != OfLongs)) continue;
            const size_t size = type == OfWords ? 2 : 4;
            // Two words or one long fit into the entry; more stand at the place that it names.
            const size_t at = length <= 4 / size ? entry + 8 : Long(entry + 8);
            // The length is bounded before memory is taken for it. An empty result, as for a
            // missing entry, makes the callers refuse.
            if (length > m_file.Size() || !m_file.Has(at, length * size)) return {};
            std::vector<DWORD> values(length);
            for (size_t each = 0; each < length; ++each) {
                values[each] = type == OfWords ? Word(at + each * size) : Long(at + each * size);
            }
            return values;
        }
        return {};
    }

    // There must be as many places as sizes, since equal fails for lists of different length.
    bool HasParts(const std::vector<DWORD>& places, const std::vector<DWORD>& sizes) const {
        return !places.empty() &&
               std::ranges::equal(places, sizes, [&](DWORD place, DWORD size) { return m_file.Has(place, size); });
    }

    // Only a reference: the file must outlive the directory.
    const CFileBytes& m_file;
    const bool m_isBig;
};

bool IsPng(const CFileBytes& file) { return file.BigLong(0) == 0x89504E47 && file.BigLong(4) == 0x0D0A1A0A; }

bool IsSoundIcon(const CFileBytes& file) {
    constexpr size_t FileHeadSize = 6, EntrySize = 16;
    const size_t count = file.Word(4);
    if (!count || !file.Has(FileHeadSize, count * EntrySize)) return false;
    for (size_t i = 0; i < count; ++i) {
        const size_t entry = FileHeadSize + i * EntrySize, size = file.Long(entry + 8), at = file.Long(entry + 12);
        if (!file.Has(at, size)) return false;
        const CFileBytes image(file.Part(at, size));
        if (IsPng(image)) {
            if (!IsSoundPng(image)) return false;
            continue;
        }
        // Colours and mask share the head, which counts the rows of both.
        const auto parts = ReadBitmapHead(image);
        // The height covers colours and mask, so it must be even.
        if (!parts || parts->height % 2) return false;
        const size_t mask = static_cast<size_t>(parts->width + 31) / 32 * 4 * (parts->height / 2);
        // An icon of 32 by 32 with 32 bits names a height of 64: half of its pixelSize is 4096
        // bytes, the mask adds 4 * 32 = 128.
        if (!image.Has(parts->headSize, parts->pixelSize / 2 + mask)) return false;
    }
    return true;
}

}  // namespace

bool IsSoundPicture(std::span<const BYTE> bytes) {
    const CFileBytes file(bytes);
    if (IsPng(file)) return IsSoundPng(file);
    switch (file.Long(0)) {
        case 0x00010000:  // icon
        case 0x00020000:  // cursor
            return IsSoundIcon(file);
        case 0x38464947:  // "GIF8"
            return IsSoundGif(file);
        case 0x002A4949:  // TIFF, in either order of bytes
        case 0x2A004D4D:
            return CTiffDirectory(file).IsSound();
    }
    switch (file.Word(0)) {
        case 0x4D42:  // "BM"
            return IsSoundBitmap(file);
        case 0xD8FF:
            return IsSoundJpeg(file);
    }
    return IsSoundMetafile(file);
}
