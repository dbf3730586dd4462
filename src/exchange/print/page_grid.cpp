/*
 * Works out from an option's text how many pages a picture takes across and down, and at which
 * scale. For a percentage the scale is given and the counts follow from it. Otherwise the counts
 * come first, and the scale is the largest up to 1 at which the picture fits onto them. Counts
 * stay doubles until GridOf has checked their product, so mad numbers can't overflow an int.
 */
#include "exchange/print/page_grid.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "platform/characters.h"
#include "platform/com/error.h"
#include "platform/com/variant.h"
#include "platform/com/variant_text.h"
#include "platform/split_text.h"
#include "platform/text_case.h"

namespace {

constexpr double MostPages = 10'000;

// Fractions that should be whole pages miss them by next to nothing, which is no page.
double WholePages(double pages) { return std::ceil(pages - 1e-9); }

double PagesFor(double picture, double page) { return std::max(1.0, WholePages(picture / page)); }

// Along one side, when the other one is scaled onto so many pages.
double PagesBeside(double count, double side, double page, double otherSide, double otherPage) {
    count = std::clamp(count, 1.0, PagesFor(side, page));
    // For a picture of 2,000 x 3,000 on pages of 1,000 x 1,000, one page across means a scale of
    // 0.5. The height is then 1,500, which takes 2 pages.
    return std::clamp(WholePages(count * page / side * otherSide / otherPage), 1.0, PagesFor(otherSide, otherPage));
}

// 0 for what is no number.
double CountIn(std::wstring_view text) {
    double count = 0;
    for (const wchar_t character : TrimBlanks(text)) {
        if (!IsDigit(character)) return 0;
        // The cap applies after each digit, so a text of any length stays in range. An empty text
        // gives 0, like one that is no number.
        count = std::min(count * 10 + (character - L'0'), MostPages);
    }
    return count;
}

PageGrid GridOf(double columns, double rows, double scale) {
    // The negated comparison also refuses NaN, which a plain ">" would let pass.
    if (!(columns * rows <= MostPages)) throw ComError(E_INVALIDARG);
    return {static_cast<int>(columns), static_cast<int>(rows), scale};
}

}  // namespace

std::optional<PageGrid> FitToPages(std::wstring_view option, SIZE picture, SIZE page) {
    const double width = picture.cx, height = picture.cy, pageWidth = page.cx, pageHeight = page.cy;
    if (const size_t percent = option.find(L'%'); percent != option.npos) {
        const double scale = VariantToNumber(CVariant(option.substr(0, percent))) / 100;
        if (!(scale > 0)) return {};
        // At 75% a width of 2,000 becomes 1,500 and takes 2 pages of 1,000.
        return GridOf(PagesFor(width * scale, pageWidth), PagesFor(height * scale, pageHeight), scale);
    }

    double columns = 1, rows = 1;
    const bool isOnePage = EqualsIgnoringCase(option, L"On");
    const auto counts = SplitText(option, L"x");
    if (!isOnePage && counts.size() != 2) return {};
    // What fits onto one page keeps its size there, even if "2x3" would allow more pages.
    if (width <= pageWidth && height <= pageHeight) return PageGrid();
    if (!isOnePage) {
        const double across = CountIn(counts[0]), down = CountIn(counts[1]);
        const double mostColumns = PagesFor(width, pageWidth), mostRows = PagesFor(height, pageHeight);
        const double columnsBeside = PagesBeside(down, height, pageHeight, width, pageWidth);
        const double rowsBeside = PagesBeside(across, width, pageWidth, height, pageHeight);
        if (!across && !down) {
            columns = mostColumns;
            rows = mostRows;
        } else {
            // With both numbers given, each is limited by what the other one leaves to fill. For
            // 2,000 x 3,000 on pages of 1,000 x 1,000, "2x1" allows one row, which scales the
            // width to 667: one column is enough, and the second page would be empty.
            columns = !across ? columnsBeside : !down ? std::min(across, mostColumns) : std::min(across, columnsBeside);
            rows = !down ? rowsBeside : !across ? std::min(down, mostRows) : std::min(down, rowsBeside);
        }
    }
    // The tighter side decides. In the example above these are 1, 0.5 and 0.333, so the scale is
    // 0.333.
    return GridOf(columns, rows, std::min({1.0, columns * pageWidth / width, rows * pageHeight / height}));
}
