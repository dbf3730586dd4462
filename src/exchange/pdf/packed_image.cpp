#include "exchange/pdf/packed_image.h"

#include <zlib.h>

#include <algorithm>
#include <new>

#include "exchange/pictures/part_painter.h"
#include "platform/com/error.h"

namespace PDF {

namespace {

constexpr int BytesPerPixel = 3;
constexpr int Level = 3;  // the next one takes twice the time
constexpr LONGLONG LargestImage = 0x7FFFFFFF;  // in bytes, unpacked

class CDeflater {
public:
    CDeflater() { Check(deflateInit(&m_stream, Level)); }
    ~CDeflater() { deflateEnd(&m_stream); }
    CDeflater(const CDeflater&) = delete;
    CDeflater& operator=(const CDeflater&) = delete;

    void Add(std::vector<BYTE> bytes) { Run(bytes, Z_NO_FLUSH); }
    std::vector<BYTE> Finish() {
        std::vector<BYTE> nothing;
        Run(nothing, Z_FINISH);
        m_packed.resize(m_stream.total_out);
        return std::move(m_packed);
    }

private:
    static void Check(int result) {
        if (result != Z_OK && result != Z_STREAM_END && result != Z_BUF_ERROR) throw std::bad_alloc();
    }

    void Run(std::vector<BYTE>& bytes, int flush) {
        constexpr size_t Piece = 64 * 1024;
        m_stream.next_in = bytes.data();
        m_stream.avail_in = static_cast<uInt>(bytes.size());
        do {
            if (m_packed.size() - m_stream.total_out < Piece) m_packed.resize(m_packed.size() * 2 + Piece);
            m_stream.next_out = m_packed.data() + m_stream.total_out;
            m_stream.avail_out = static_cast<uInt>(m_packed.size() - m_stream.total_out);
            Check(deflate(&m_stream, flush));
        } while (!m_stream.avail_out);  // it has more to say until it leaves room unused
    }

    z_stream m_stream = {};
    std::vector<BYTE> m_packed;
};

}  // namespace

std::vector<BYTE> PackImage(CPartPainter& painter, const RECT& part) {
    if (LONGLONG{Width(part)} * Height(part) * BytesPerPixel > LargestImage) throw ComError(E_OUTOFMEMORY);
    CDeflater deflater;
    for (RECT band = part; band.top < part.bottom; band.top = band.bottom) {
        band.bottom = std::min(band.top + CPartPainter::RowsAtOnce(Width(part)), part.bottom);
        deflater.Add(PixelBytes(painter.Paint(band), ByteOrder::RedFirst));
    }
    return deflater.Finish();
}

}  // namespace PDF
