/*
 * Records a view as an enhanced metafile and then plays that record, gives its bytes or hands it
 * over. The constructor paints the whole picture once, so the other methods no longer need the
 * view. The object owns the handle until Detach or a successful MoveToClipboard takes it away;
 * from then on there is nothing left to play or to read.
 */
#include "exchange/pictures/metafile.h"

#include "exchange/pictures/view_picture.h"
#include "platform/com/error.h"
#include "platform/drawing/gdi.h"

namespace {

// Metafiles measure their frame in hundredths of a millimetre of the screen.
RECT FrameOf(SIZE size, HDC screen) {
    const auto hundredths = [&](int pixels, int millimetres, int resolution) {
        // Multiplying first keeps the precision, and 64 bits keep the product from overflowing. On
        // a screen of 1,920 pixels and 508 mm, 960 pixels give 960 * 508 * 100 / 1,920 = 25,400.
        return static_cast<LONG>(LONGLONG{pixels} * GetDeviceCaps(screen, millimetres) * 100 /
                                 GetDeviceCaps(screen, resolution));
    };
    return {0, 0, hundredths(size.cx, HORZSIZE, HORZRES), hundredths(size.cy, VERTSIZE, VERTRES)};
}

}  // namespace

CMetafile::CMetafile(IViewPicture& picture) {
    const SIZE size = picture.Size();
    if (size.cx <= 0 || size.cy <= 0) throw ComError(E_INVALIDARG);
    const CScreenContext screen;
    const RECT frame = FrameOf(size, screen);
    const HDC dc = CreateEnhMetaFileW(screen, nullptr, &frame, nullptr);
    if (!dc) throw ComError(E_OUTOFMEMORY);
    const bool isWhole = picture.Paint(dc, {0, 0, size.cx, size.cy});
    m_metafile = CloseEnhMetaFile(dc);
    if (isWhole && m_metafile) return;
    // No destructor runs for an object whose constructor throws, so an incomplete record is
    // deleted here.
    DeleteEnhMetaFile(m_metafile);
    throw ComError(E_FAIL);
}

void CMetafile::Play(HDC dc, const RECT& rect) const {
    const CSavedContext saved(dc);
    if (!PlayEnhMetaFile(dc, m_metafile, &rect)) throw ComError(E_FAIL);
}

std::vector<BYTE> CMetafile::Bytes() const {
    std::vector<BYTE> bytes(GetEnhMetaFileBits(m_metafile, 0, nullptr));
    if (!GetEnhMetaFileBits(m_metafile, static_cast<UINT>(bytes.size()), bytes.data())) throw ComError(E_FAIL);
    return bytes;
}

bool CMetafile::MoveToClipboard(HWND owner) {
    if (!OpenClipboard(owner)) return false;
    EmptyClipboard();
    const bool isTaken = SetClipboardData(CF_ENHMETAFILE, m_metafile);
    // The system owns the handle once the clipboard has taken it, and the destructor must not
    // delete it. After a failure it stays with this object.
    if (isTaken) m_metafile = nullptr;
    CloseClipboard();
    return isTaken;
}
