/*
 * Reads sizes and margins from text and converts lengths between units. CLengthReader takes its
 * text away from the front, so each Read goes on where the last one stopped, and the two parsers
 * are sequences of such reads. A length keeps the unit that it was given in, and ValueIn goes by
 * way of millimetres when another is asked for. A missing number raises no error but becomes 0,
 * which IsValid refuses in a size.
 */
#include "exchange/pdf/paper.h"

#include <cmath>
#include <utility>

#include "platform/characters.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

namespace PDF {

namespace {

constexpr std::pair<std::wstring_view, Unit> UnitNames[] = {{L"pt", Unit::Point},
                                                            {L"mm", Unit::Millimetre},
                                                            {L"cm", Unit::Centimetre},
                                                            {L"in", Unit::Inch},
                                                            {L"px", Unit::Pixel}};

double PixelsPerMillimetre() {
    // The screen is asked once and the answer kept until the process ends. If it reports no width,
    // the base resolution is taken, with 25.4 mm to the inch.
    static const double pixels = [] {
        const CScreenContext screen;
        const int width = GetDeviceCaps(screen, HORZSIZE);
        return width > 0 ? static_cast<double>(GetDeviceCaps(screen, HORZRES)) / width : CDPI::Base / 25.4;
    }();
    return pixels;
}

double UnitsPerMillimetre(Unit unit) {
    switch (unit) {
        case Unit::Point:
            return 2.83464567;
        case Unit::Millimetre:
            return 1;
        case Unit::Centimetre:
            return 0.1;
        case Unit::Inch:
            return 0.0393701;
        case Unit::Pixel:
            return PixelsPerMillimetre();
    }
    return 1;
}

bool IsBlank(wchar_t character) { return character == L' ' || character == L'\t'; }

class CLengthReader {
public:
    explicit CLengthReader(std::wstring_view text) : m_text(text) {}

    CPDFUnit Read() {
        SkipBlanks();
        const double value = ReadNumber();
        SkipBlanks();
        return {value, ReadUnit()};
    }

    // What stands between width and height.
    bool SkipSeparator() {
        SkipBlanks();
        if (m_text.empty() || !(m_text[0] == L'x' || m_text[0] == L'\xD7' || EndsUnit(m_text))) return false;
        m_text.remove_prefix(1);
        return true;
    }

private:
    // Keeps a name from matching the start of a longer word: "mm" counts in "mm x" but not in
    // "mmx".
    static bool EndsUnit(std::wstring_view rest) {
        return rest.empty() || std::wstring_view(L" \t\r\n;,-/\\+").find(rest[0]) != rest.npos;
    }

    void SkipBlanks() {
        while (!m_text.empty() && IsBlank(m_text[0])) m_text.remove_prefix(1);
    }

    // Digits with a point, whatever the user's own sign for decimals is.
    double ReadNumber() {
        // The digits are gathered as one whole number and divided at the end: "12.7" gives 127 /
        // 10.
        double value = 0, place = 1;
        bool isFraction = false;
        size_t length = 0, digits = 0;
        for (; length < m_text.size(); ++length) {
            const wchar_t character = m_text[length];
            if (character == L'.' && !isFraction) {
                isFraction = true;
                continue;
            }
            if (!IsDigit(character)) break;
            ++digits;
            value = value * 10 + (character - L'0');
            if (isFraction) place *= 10;
        }
        // Without digits nothing is taken away, so a lone point stays in the text.
        if (!digits) return 0;
        m_text.remove_prefix(length);
        return value / place;
    }

    Unit ReadUnit() {
        for (const auto& [name, unit] : UnitNames) {
            if (!m_text.starts_with(name) || !EndsUnit(m_text.substr(name.size()))) continue;
            m_text.remove_prefix(name.size());
            return unit;
        }
        return Unit::Point;
    }

    std::wstring_view m_text;
};

}  // namespace

double CPDFUnit::ValueIn(Unit unit) const {
    // The rounding evens out the inexact factors: 1 inch gives about 71.99996 points, hence 72.
    const double value = unit == m_unit ? m_value : m_value / UnitsPerMillimetre(m_unit) * UnitsPerMillimetre(unit);
    return std::round(value * 100) / 100;
}

CPDFUnit& CPDFUnit::operator-=(const CPDFUnit& other) {
    m_value -= other.ValueIn(m_unit);
    return *this;
}

bool CPDFSize::IsValid() const {
    constexpr double Longest = 1'000'000;
    // As Points rounds to two decimals, a side below 0.005 points counts as 0.
    const auto isValid = [](const CPDFUnit& side) { return side.Points() > 0 && side.Points() <= Longest; };
    return isValid(width) && isValid(height);
}

// Margins wider than the paper leave a negative side here, which IsValid refuses.
CPDFSize CPDFPaper::GetPrintableSize() const {
    CPDFSize printable = size;
    printable.width -= margins.left;
    printable.width -= margins.right;
    printable.height -= margins.top;
    printable.height -= margins.bottom;
    return printable;
}

void CPDFPaper::Rotate() {
    std::swap(size.width, size.height);
    std::swap(margins.left, margins.top);
    std::swap(margins.right, margins.bottom);
}

CPDFSize ParseSize(std::wstring_view text) {
    CLengthReader reader(text);
    CPDFSize size = {.width = reader.Read(), .height = {}};
    // Without a separator the height stays 0, so "210 mm" alone is no valid size.
    if (reader.SkipSeparator()) size.height = reader.Read();
    return size;
}

CPDFMargins ParseMargins(std::wstring_view text) {
    CLengthReader reader(text);
    CPDFMargins margins;
    // The list has the order of the text. What is missing becomes 0: "10 20 mm" gives 10 points,
    // 20 mm and twice 0.
    for (CPDFUnit* margin : {&margins.left, &margins.top, &margins.right, &margins.bottom}) *margin = reader.Read();
    return margins;
}

}  // namespace PDF
