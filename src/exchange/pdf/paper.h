// The paper of a PDF file: its size and margins, in units that people measure with.
#pragma once

#include <string_view>

namespace PDF {

enum class Unit { Point, Millimetre, Centimetre, Inch, Pixel };  // pixels of the screen

// A length in the unit that it was given in.
class CPDFUnit {
public:
    CPDFUnit() = default;
    CPDFUnit(double value, Unit unit) : m_value(value), m_unit(unit) {}

    double ValueIn(Unit unit) const;  // with two decimals
    double Points() const { return ValueIn(Unit::Point); }
    double Pixels() const { return ValueIn(Unit::Pixel); }
    CPDFUnit& operator-=(const CPDFUnit& other);

private:
    double m_value = 0;
    Unit m_unit = Unit::Point;
};

struct CPDFSize {
    CPDFUnit width;
    CPDFUnit height;

    bool IsValid() const;  // some of it can be seen, and readers can show it
};

struct CPDFMargins {
    CPDFUnit left;
    CPDFUnit top;
    CPDFUnit right;
    CPDFUnit bottom;
};

struct CPDFPaper {
    CPDFSize size = {{210, Unit::Millimetre}, {297, Unit::Millimetre}};
    CPDFMargins margins = {
        {12.7, Unit::Millimetre}, {12.7, Unit::Millimetre}, {12.7, Unit::Millimetre}, {12.7, Unit::Millimetre}};

    CPDFSize GetPrintableSize() const;
    void Rotate();  // by a quarter, so that upright paper lies on its side
};

// "210 mm x 297 mm"; numbers without a unit are points, and what can't be read is 0.
CPDFSize ParseSize(std::wstring_view text);
// Left, top, right and bottom with blanks between them.
CPDFMargins ParseMargins(std::wstring_view text);

}  // namespace PDF
