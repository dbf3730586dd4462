#include "exchange/pdf/packed_image.h"

#include <zlib.h>

#include <algorithm>
#include <span>

#include "exchange/pictures/view_picture.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"

namespace PDF {

namespace {

constexpr int BytesPerPixel = 3;
constexpr LONGLONG LargestImage = 0x7FFFFFFF;         // in bytes, unpacked
constexpr LONGLONG PixelsAtOnce = LONGLONG{1} << 22;  // are painted and packed

class CDeflater {
public:
    CDeflater() : m_isSound(deflateInit(&m_stream, Z_DEFAULT_COMPRESSION) == Z_OK) {}
    ~CDeflater() { deflateEnd(&m_stream); }
    CDeflater(const CDeflater&) = delete;
    CDeflater& operator=(const CDeflater&) = delete;

    void Add(std::span<BYTE> bytes) { Run(bytes, Z_NO_FLUSH); }
    std::optional<std::vector<BYTE>> Finish() {
        Run({}, Z_FINISH);
        if (!m_isSound) return {};
        m_packed.resize(m_stream.total_out);
        return std::move(m_packed);
    }

private:
    void Run(std::span<BYTE> bytes, int flush) {
        constexpr size_t Piece = 64 * 1024;
        m_stream.next_in = bytes.data();
        m_stream.avail_in = static_cast<uInt>(bytes.size());
        // It has taken everything once it leaves some of the room unused.
        for (bool isFull = true; m_isSound && isFull; isFull = !m_stream.avail_out) {
            if (m_packed.size() - m_stream.total_out < Piece) m_packed.resize(m_packed.size() * 2 + Piece);
            m_stream.next_out = m_packed.data() + m_stream.total_out;
            m_stream.avail_out = static_cast<uInt>(m_packed.size() - m_stream.total_out);
            const int result = deflate(&m_stream, flush);
            m_isSound = result == Z_OK || result == Z_STREAM_END || result == Z_BUF_ERROR;
        }
    }

    z_stream m_stream = {};
    std::vector<BYTE> m_packed;
    bool m_isSound;
};

}  // namespace

CImagePacker::CImagePacker(IViewPicture& picture) : m_picture(picture) {}

CImagePacker::~CImagePacker() = default;

bool CImagePacker::Paint(const RECT& part) {
    if (!m_canvas || m_canvas->Width() != Width(part) || m_canvas->Height() < Height(part)) {
        m_canvas.reset();  // before the next takes its memory
        m_canvas = std::make_unique<CMemoryContext>(Width(part), Height(part));
    }
    if (!*m_canvas) return false;
    FillSolid(*m_canvas, {0, 0, Width(part), Height(part)}, RGB(255, 255, 255));
    return m_picture.Paint(*m_canvas, part);
}

std::optional<std::vector<BYTE>> CImagePacker::Pack(const RECT& part) {
    const LONGLONG width = Width(part);
    if (width * Height(part) * BytesPerPixel > LargestImage) return {};
    const LONG rowsAtOnce = static_cast<LONG>(std::max(1LL, PixelsAtOnce / width));

    CDeflater deflater;
    std::vector<BYTE> bytes;
    for (RECT band = part; band.top < part.bottom; band.top = band.bottom) {
        band.bottom = std::min(band.top + rowsAtOnce, part.bottom);
        if (!Paint(band)) return {};
        bytes.clear();
        for (const DWORD pixel : m_canvas->Pixels().first(static_cast<size_t>(width) * Height(band))) {
            bytes.insert(bytes.end(),
                         {static_cast<BYTE>(pixel >> 16), static_cast<BYTE>(pixel >> 8), static_cast<BYTE>(pixel)});
        }
        deflater.Add(bytes);
    }
    return deflater.Finish();
}

}  // namespace PDF
