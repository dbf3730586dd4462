/*
 * Writes a PDF file as numbered objects: information, the list of pages, three objects for each
 * page, and last the catalogue. WriteDocument sets the order, while one CPDFStream gathers the
 * text, notes where each object begins and hands the text to the file after each page. Objects
 * refer to one another by numbers worked out in advance, so the order of the calls must agree with
 * the constants. The table of offsets comes last, when all positions are known.
 */
#include "exchange/pdf/document.h"

#include <charconv>
#include <string>
#include <string_view>
#include <vector>

#include "exchange/pdf/packed_image.h"
#include "exchange/pictures/part_painter.h"
#include "platform/bytes/new_file.h"
#include "platform/com/error.h"

namespace PDF {

namespace {

// The objects in the order that they are written and numbered.
constexpr int Information = 1;
constexpr int PageList = 2;
constexpr int PageObjects = 3;  // a page, what it draws, and its image
// Page 0 gets the objects 3, 4 and 5, page 1 gets 6, 7 and 8.
int PageObject(int page) { return PageList + 1 + page * PageObjects; }

// The text of the file since it was written last, and where each object begins.
class CPDFStream {
public:
    explicit CPDFStream(CNewFile& file) : m_file(file) {}

    CPDFStream& operator<<(std::string_view text) {
        m_text += text;
        return *this;
    }
    CPDFStream& operator<<(LONGLONG number) { return *this << std::to_string(number); }
    CPDFStream& operator<<(const CPDFUnit& length) {
        char text[32];
        // to_chars writes a point whatever the locale is, as PDF needs: 210 mm become 595.28.
        const auto end = std::to_chars(text, std::end(text), length.Points(), std::chars_format::fixed, 2).ptr;
        return *this << std::string_view(text, end - text);
    }

    void BeginObject() {
        // The offset is noted before the header is added, and counting it gives the object its
        // number, from 1 on.
        m_offsets.push_back(Position());
        *this << Count() << " 0 obj\n";
    }
    void EndObject() { *this << "endobj\n"; }
    int Count() const { return static_cast<int>(m_offsets.size()); }

    void Flush() {
        m_file.Write({reinterpret_cast<const BYTE*>(m_text.data()), m_text.size()});
        // What leaves m_text is added to m_written, so Position is the same before and after.
        m_written += m_text.size();
        m_text.clear();
    }

    void WriteEnd(int catalogue) {
        // Taken before the table itself is added, since startxref must point to its first byte.
        const LONGLONG table = Position();
        *this << "xref\n0 " << Count() + 1 << "\n0000000000 65535 f \n";
        for (const LONGLONG offset : m_offsets) {
            // Each entry must have 20 bytes, so the offset is filled up to ten digits: 1234
            // becomes 0000001234.
            const std::string digits = std::to_string(offset);
            *this << std::string_view("0000000000").substr(digits.size()) << digits << " 00000 n \n";
        }
        *this << "trailer\n<<\n/Size " << Count() + 1 << "\n/Root " << catalogue << " 0 R\n/Info " << Information
              << " 0 R\n>>\nstartxref\n"
              << table << "\n%%EOF\n";
    }

private:
    LONGLONG Position() const { return m_written + static_cast<LONGLONG>(m_text.size()); }

    CNewFile& m_file;
    std::string m_text;
    LONGLONG m_written = 0;
    std::vector<LONGLONG> m_offsets;
};

void WriteInformation(CPDFStream& out) {
    out.BeginObject();
    out << "<<\n/Author (Kimbaret)\n/Creator (Kimbaret)\n/Producer (Kimbaret)\n>>\n";
    out.EndObject();
}

void WritePageList(CPDFStream& out, int pages) {
    out.BeginObject();
    out << "<<\n/Type /Pages\n/Kids [\n";
    for (int page = 0; page < pages; ++page) out << PageObject(page) << " 0 R\n";
    out << "]\n/Count " << pages << "\n>>\n";
    out.EndObject();
}

// Writes the first two objects of a page. WriteImage must follow at once, to become the third.
void WritePage(CPDFStream& out, const CPageLayout& layout, int page) {
    const int number = PageObject(page), contents = number + 1, image = number + 2, name = page + 1;
    const CPDFSize& size = layout.Paper().size;
    out.BeginObject();
    out << "<<\n/Type /Page\n/Parent " << PageList << " 0 R\n/MediaBox [0 0 " << size.width << " " << size.height
        << "]\n/Contents " << contents << " 0 R\n/Resources << /ProcSet [/PDF /Text /ImageB /ImageC]\n/XObject <<\n/I"
        << name << " " << image << " 0 R\n>>\n>>\n>>\n";
    out.EndObject();

    const ImagePlace place = layout.PlaceOn(page);
    std::string text = "q";
    // An image fills a square of 1 by 1, which this matrix stretches and moves: "q 100 0 0 200 36
    // 500 cm" makes it 100 by 200 points at 36, 500.
    for (const int value : {place.width, 0, 0, place.height, place.x, place.y}) text += " " + std::to_string(value);
    text += " cm /I" + std::to_string(name) + " Do Q";
    out.BeginObject();
    out << "<< /Length " << text.size() << " >>\nstream\n" << text << "\nendstream\n";
    out.EndObject();
}

void WriteImage(CPDFStream& out, const RECT& part, const std::vector<BYTE>& packed) {
    out.BeginObject();
    out << "<<\n/Type /XObject\n/Subtype /Image\n/Width " << Width(part) << "\n/Height " << Height(part)
        << "\n/ColorSpace /DeviceRGB\n/BitsPerComponent 8\n/Filter /FlateDecode\n/Length " << packed.size()
        << "\n>>\nstream\n"
        << std::string_view(reinterpret_cast<const char*>(packed.data()), packed.size()) << "\nendstream\n";
    out.EndObject();
}

int WriteCatalogue(CPDFStream& out) {
    out.BeginObject();
    out << "<<\n/Type /Catalog\n/Pages " << PageList << " 0 R\n>>\n";
    out.EndObject();
    return out.Count();
}

}  // namespace

void WriteDocument(CNewFile& file, IViewPicture& picture, const CPageLayout& pages) {
    // Checked before anything is added, so the file gets no bytes in this case.
    if (!pages.Count()) throw ComError(E_INVALIDARG);
    CPDFStream out(file);
    out << "%PDF-1.3\n";
    WriteInformation(out);
    WritePageList(out, pages.Count());
    CPartPainter painter(picture);
    for (int page = 0; page < pages.Count() && file; ++page) {
        const RECT part = pages.PartOn(page);
        WritePage(out, pages, page);
        WriteImage(out, part, PackImage(painter, part));
        out.Flush();
    }
    // The catalogue is written while the argument is evaluated, so its offset is already noted
    // when the table is made.
    out.WriteEnd(WriteCatalogue(out));
    out.Flush();
}

}  // namespace PDF
