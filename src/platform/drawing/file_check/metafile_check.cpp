/*
 * Walks the records of Windows and enhanced metafiles and accepts a file only when the walk meets
 * a closing record and each record before it has passed its check. IsSoundMetafile chooses the
 * walk by the first bytes; each walk steps by the size that a record names and leaves its contents
 * to a switch over its kind. Object numbers are compared with the count in the head, not with what
 * was created before. MendRestores changes the bytes and relies on a walk that has already
 * succeeded.
 */
#include "platform/drawing/file_check/metafile_check.h"

#include <algorithm>
#include <cstddef>
#include <iterator>

#include "platform/drawing/file_check/bitmap_check.h"

namespace {

// The records of a Windows metafile count in words: their size, what they do, their parameters.

constexpr size_t WordsBeforeParameters = 3;

// The place is counted in words of the parameters. Beyond their end the view is empty, its head
// reads as 0, and ReadBitmapHead refuses that.
bool HasBitmapFrom(const CFileBytes& parameters, size_t word) {
    const CFileBytes bitmap = parameters.From(word * 2);
    const auto parts = ReadBitmapHead(bitmap);
    return parts && bitmap.Has(parts->headSize, parts->pixelSize);
}

// One word counts the polygons, one word for each counts its points, and a point takes two words.
// Polygons of 3 and 4 points need (1 + 2 + 14) * 2 = 34 bytes. Counts that are cut off read as 0,
// but the last line asks for their room too.
bool HasPolygons(const CFileBytes& parameters) {
    const size_t polygons = parameters.Word(0);
    size_t points = 0;
    for (size_t i = 1; i <= polygons; ++i) points += parameters.Word(i * 2);
    return parameters.Has(0, (1 + polygons + 2 * points) * 2);
}

// The first parameter is the number of an object for some functions and a count for others.
// Objects are numbered from 0, so a number must be less than their count.
bool IsSoundWindowsRecord(WORD function, const CFileBytes& parameters, size_t objects) {
    const size_t words = parameters.Size() / 2, first = parameters.Word(0);
    const auto holds = [&](size_t needed) { return words >= needed; };
    // Text is filled up to whole words: 5 characters take 3.
    const auto textWords = [](size_t length) { return (length + 1) / 2; };
    switch (function) {
        case META_SELECTOBJECT:
        case META_DELETEOBJECT:
        case META_SELECTPALETTE:
        case META_SELECTCLIPREGION:
        case META_INVERTREGION:
        case META_PAINTREGION:
            return holds(1) && first < objects;
        case META_FILLREGION:
        case META_FRAMEREGION:
            return holds(2) && first < objects && parameters.Word(2) < objects;
        case META_CREATEPENINDIRECT:
            return holds(5);
        case META_CREATEBRUSHINDIRECT:
            return holds(4);
        case META_CREATEFONTINDIRECT:
            return holds(9);
        case META_POLYGON:
        case META_POLYLINE:
            return holds(1 + 2 * first);
        case META_POLYPOLYGON:
            return HasPolygons(parameters);
        case META_TEXTOUT:
            return holds(1 + textWords(first) + 2);
        // The rectangle of four words is there only when a flag asks for it. Five clipped
        // characters need 4 + 4 + 3 = 11 words.
        case META_EXTTEXTOUT: {
            const size_t rect = parameters.Word(6) & (ETO_OPAQUE | ETO_CLIPPED) ? 4 : 0;
            return holds(4 + rect + textWords(parameters.Word(4)));
        }
        // Two words come first, the second of them the number of entries; an entry takes two
        // words.
        case META_CREATEPALETTE:
        case META_SETPALENTRIES:
        case META_ANIMATEPALETTE:
            return holds(2 + 2 * parameters.Word(2));
        case META_ESCAPE:
            return holds(2 + textWords(parameters.Word(2)));
        case META_DIBCREATEPATTERNBRUSH:
            return HasBitmapFrom(parameters, 2);
        // Exactly 9 words is the form without a bitmap; otherwise the bitmap begins after the
        // eighth word.
        case META_DIBBITBLT:
            return words == 9 || HasBitmapFrom(parameters, 8);
        case META_DIBSTRETCHBLT:
            return words == 11 || HasBitmapFrom(parameters, 10);
        case META_STRETCHDIB:
            return HasBitmapFrom(parameters, 11);
        case META_SETDIBTODEV:
            return HasBitmapFrom(parameters, 9);
        case META_BITBLT:  // with a bitmap of the device on which it was recorded
        case META_STRETCHBLT:
        case META_CREATEPATTERNBRUSH:
            return false;
        default:
            // A rectangle, 0x041B, needs at least 4 words.
            return holds(function >> 8);  // the number of a function tells how many parameters it has
    }
}

// Only a record with function 0 ends the walk well; running out of bytes before it is a failure.
bool IsSoundWindowsMetafile(const CFileBytes& file) {
    constexpr size_t HeadSize = 18;
    const WORD kind = file.Word(0);
    if ((kind != 1 && kind != 2) || file.Word(2) != HeadSize / 2) return false;
    const size_t objects = file.Word(10);
    for (size_t at = HeadSize; file.Has(at, WordsBeforeParameters * 2);) {
        const size_t words = file.Long(at);
        const WORD function = file.Word(at + 4);
        // At least three words keep the subtraction below from wrapping and the walk moving. The
        // limit by the size of the file comes before words is doubled, which could overflow where
        // size_t has 32 bits.
        if (words < WordsBeforeParameters || words > file.Size() / 2 || !file.Has(at, words * 2)) return false;
        if (!function) return true;
        const CFileBytes parameters(file.Part(at + 6, (words - WordsBeforeParameters) * 2));
        if (!IsSoundWindowsRecord(function, parameters, objects)) return false;
        at += words * 2;
    }
    return false;
}

// The records of an enhanced metafile count in bytes, from their own start.

bool HasBitmapOf(const CFileBytes& record, size_t at) {
    // Four numbers stand together: place and size of the head, then place and size of the pixels.
    // Both places count from the start of the record.
    const size_t head = record.Long(at), headSize = record.Long(at + 4);
    const size_t pixels = record.Long(at + 8), pixelSize = record.Long(at + 12);
    // Two sizes of 0 mean that the record has no bitmap, which is allowed as long as the four
    // numbers themselves are there.
    if (!headSize && !pixelSize) return record.Has(at, 16);
    if (!record.Has(head, headSize) || !record.Has(pixels, pixelSize)) return false;
    const auto parts = ReadBitmapHead(CFileBytes(record.Part(head, headSize)));
    // What the head asks for must fit into the sizes that the record names, not merely into the
    // record.
    return parts && parts->headSize <= headSize && parts->pixelSize <= pixelSize;
}

// Patterns in black and white come without a table of colours.
bool HasPatternOf(const CFileBytes& record) {
    constexpr DWORD BlackAndWhite = 2;
    constexpr size_t Usage = 12, Bitmap = 16;
    if (record.Long(Usage) != BlackAndWhite) return HasBitmapOf(record, Bitmap);
    // The size of the head is not compared here, because headSize counts a table of colours that
    // these patterns lack.
    const auto parts = ReadBitmapHead(record.From(record.Long(Bitmap)));
    return parts && parts->depth == 1 && record.Has(record.Long(Bitmap + 8), parts->pixelSize);
}

// Places and sizes from one byte to another: the system stretches bitmaps without minding that its numbers overflow.
bool AreNear(const CFileBytes& record, size_t from, size_t to) {
    // The end is exclusive: from 24 to 40 are four numbers, each at most 16,777,216 away from 0.
    constexpr LONG Farthest = 1 << 24;
    for (; from < to; from += 4) {
        const auto number = static_cast<LONG>(record.Long(from));
        if (number < -Farthest || number > Farthest) return false;
    }
    return true;
}

// The count is held to the size of the record before it is multiplied, so that a number such as
// 0xFFFFFFFF gets no further. Ten points of 4 bytes need a record of 28 + 40 = 68 bytes.
bool HasPoints(const CFileBytes& record, size_t pointSize) {
    constexpr size_t Count = 24, Points = 28;
    return record.Long(Count) <= record.Size() && record.Has(Points, record.Long(Count) * pointSize);
}

// The counts of the single polygons come first and the points follow them. Together the counts may
// not exceed the total for which there is room.
bool HasPolygons(const CFileBytes& record, size_t pointSize) {
    constexpr size_t Polygons = 24, Points = 28, Counts = 32;
    const size_t polygons = record.Long(Polygons), points = record.Long(Points);
    if (polygons > record.Size() || points > record.Size()) return false;
    size_t counted = 0;
    // A count larger than the record is cut to its size, which holds the sum down.
    for (size_t i = 0; i < polygons; ++i) counted += std::min<size_t>(record.Long(Counts + i * 4), record.Size());
    return counted <= points && record.Has(Counts, polygons * 4 + points * pointSize);
}

bool HasText(const CFileBytes& record, size_t characterSize) {
    const size_t length = record.Long(44), text = record.Long(48), distances = record.Long(72);
    // With this flag a character has two distances, across and down: five wide characters then
    // take 10 bytes of text and 40 of distances. A place of 0 means that there are none.
    const size_t distanceSize = record.Long(52) & ETO_PDY ? 8 : 4;
    return record.Has(0, 76) && length <= record.Size() && record.Has(text, length * characterSize) &&
           (!distances || record.Has(distances, length * distanceSize));
}

bool IsSoundEnhancedRecord(const CFileBytes& record, size_t handles) {
    constexpr DWORD StockObject = 0x80000000;
    // For most records that use it this is the number of an object; for a clip region it is the
    // size of its data.
    const DWORD first = record.Long(8);
    const bool namesObject = first < handles;
    switch (record.Long(0)) {
        // The whole record must be there, because MendRestores writes into its last number.
        case EMR_RESTOREDC:
            return record.Size() >= sizeof(EMRRESTOREDC);
        case EMR_SELECTOBJECT:
        case EMR_SELECTPALETTE:
            // Objects of the system carry the highest bit and have no place in the table, so the
            // number of handles does not bound them.
            return namesObject || (first & StockObject);
        case EMR_DELETEOBJECT:
        case EMR_RESIZEPALETTE:
        case EMR_CREATECOLORSPACE:
        case EMR_SETCOLORSPACE:
        case EMR_DELETECOLORSPACE:
            return namesObject;
        case EMR_CREATEPEN:
            return namesObject && record.Size() >= sizeof(EMRCREATEPEN);
        case EMR_CREATEBRUSHINDIRECT:
            return namesObject && record.Size() >= 24;
        case EMR_EXTCREATEFONTINDIRECTW:
            return namesObject && record.Size() >= 12 + sizeof(LOGFONTW);
        // The word at 14 counts the entries, which take 4 bytes each from 16 on.
        case EMR_CREATEPALETTE:
            return namesObject && record.Has(16, record.Word(14) * 4);
        case EMR_SETPALETTEENTRIES:
            return namesObject && record.Long(16) <= 256 && record.Has(20, record.Long(16) * 4);
        case EMR_CREATEMONOBRUSH:
            return namesObject && HasPatternOf(record);
        case EMR_CREATEDIBPATTERNBRUSHPT:
            return namesObject && HasBitmapOf(record, 16);
        // Besides its pattern a pen may have up to 16 lengths of dashes and gaps, 4 bytes each
        // from 52 on.
        case EMR_EXTCREATEPEN:
            return namesObject && HasBitmapOf(record, 12) && record.Long(48) <= 16 &&
                   record.Has(52, record.Long(48) * 4);
        case EMR_POLYBEZIER:
        case EMR_POLYGON:
        case EMR_POLYLINE:
        case EMR_POLYBEZIERTO:
        case EMR_POLYLINETO:
            return HasPoints(record, 8);
        case EMR_POLYBEZIER16:
        case EMR_POLYGON16:
        case EMR_POLYLINE16:
        case EMR_POLYBEZIERTO16:
        case EMR_POLYLINETO16:
            return HasPoints(record, 4);
        case EMR_POLYDRAW:
            return HasPoints(record, 9);  // each with a byte that tells its kind
        case EMR_POLYDRAW16:
            return HasPoints(record, 5);
        case EMR_POLYPOLYLINE:
        case EMR_POLYPOLYGON:
            return HasPolygons(record, 8);
        case EMR_POLYPOLYLINE16:
        case EMR_POLYPOLYGON16:
            return HasPolygons(record, 4);
        case EMR_EXTTEXTOUTA:
            return HasText(record, 1);
        case EMR_EXTTEXTOUTW:
            return HasText(record, 2);
        case EMR_BITBLT:
        case EMR_STRETCHBLT:
        case EMR_ALPHABLEND:
        case EMR_TRANSPARENTBLT:
            // The number at 40 is the raster operation, not a place, so the ranges leave it out.
            return HasBitmapOf(record, 84) && AreNear(record, 24, 40) && AreNear(record, 44, 52);
        // The first bitmap is the source, the second the mask; either may be absent.
        case EMR_MASKBLT:
            return HasBitmapOf(record, 84) && HasBitmapOf(record, 112);
        case EMR_PLGBLT:
            return HasBitmapOf(record, 96) && HasBitmapOf(record, 124);
        case EMR_SETDIBITSTODEVICE:
        case EMR_STRETCHDIBITS:
            return HasBitmapOf(record, 48) && AreNear(record, 24, 48) && AreNear(record, 72, 80);
        case EMR_EXTSELECTCLIPRGN:
            // A size of 0 means no region. Otherwise 32 bytes of head and 16 for each rectangle
            // must fit: 64 bytes hold at most two. The test for 32 comes before the subtraction,
            // which would wrap.
            return !first || (record.Has(16, first) && first >= 32 && record.Long(24) <= (first - 32) / 16);
        case EMR_GRADIENTFILL:
            return record.Long(24) <= record.Size() && record.Long(28) <= record.Size() &&
                   record.Has(36, record.Long(24) * 16 + record.Long(28) * 12);
        case EMR_FILLRGN:  // hardly any program writes these
        case EMR_FRAMERGN:
        case EMR_INVERTRGN:
        case EMR_PAINTRGN:
        case EMR_POLYTEXTOUTA:
        case EMR_POLYTEXTOUTW:
            return false;
        default:
            return true;
    }
}

// The head is a record too and is walked like the others; its own numbers are checked before the
// walk.
bool IsSoundEnhancedMetafile(const CFileBytes& file) {
    constexpr size_t HeadSize = 88;
    const size_t handles = file.Word(56);
    if (file.Long(4) < HeadSize || file.Long(48) > file.Size() || !AreNear(file, 8, 40)) return false;
    // The screen on which it was recorded, in pixels and in millimetres.
    constexpr DWORD LongestSide = 0x7FFF;
    // Each of the four must lie between 1 and 32767.
    for (const size_t side : {72, 76, 80, 84}) {
        if (!file.Long(side) || file.Long(side) > LongestSide) return false;
    }
    for (size_t at = 0; file.Has(at, 8);) {
        const size_t size = file.Long(at + 4);
        // A record has at least its kind and its size, 8 bytes, so the walk always moves on.
        if (size < 8 || size % 4 || !file.Has(at, size)) return false;
        // The closing record must end exactly where the head says that the metafile ends. Bytes of
        // the file after that are not looked at.
        if (file.Long(at) == EMR_EOF) return at + size == file.Long(48);
        if (!IsSoundEnhancedRecord(CFileBytes(file.Part(at, size)), handles)) return false;
        at += size;
    }
    return false;
}

}  // namespace

bool IsEnhancedMetafile(const CFileBytes& file) {
    constexpr DWORD Mark = 0x464D4520;  // " EMF"
    return file.Long(0) == EMR_HEADER && file.Long(40) == Mark;
}

bool IsSoundMetafile(const CFileBytes& file) {
    constexpr DWORD PlaceableMark = 0x9AC6CDD7;
    constexpr size_t PlaceableSize = 22;
    if (file.Long(0) == PlaceableMark) return IsSoundWindowsMetafile(file.From(PlaceableSize));
    // This comes before the last line because an enhanced metafile also begins with the word 1, a
    // valid kind of Windows metafile.
    if (IsEnhancedMetafile(file)) return IsSoundEnhancedMetafile(file);
    return IsSoundWindowsMetafile(file);
}

// The walk has no limits of its own, so IsSoundMetafile must have accepted the same enhanced
// metafile first. In a file without a closing record kind and size would read as 0 beyond the end,
// and the loop would stand still.
void MendRestores(std::span<BYTE> metafile) {
    constexpr DWORD StepsFromNowhere = 0x80000000;  // a number that has no opposite
    const CFileBytes file(metafile);
    for (size_t at = 0; file.Long(at) != EMR_EOF; at += file.Long(at + 4)) {
        const size_t steps = at + offsetof(EMRRESTOREDC, iRelative);
        // The lowest byte comes first, so the fourth holds the only bit that is set: clearing it
        // turns 0x80000000 into 0.
        if (file.Long(at) == EMR_RESTOREDC && file.Long(steps) == StepsFromNowhere) metafile[steps + 3] = 0;
    }
}
