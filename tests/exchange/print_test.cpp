/*
 * Follows a table from the print options to the painted page. The options are parsed from text, a
 * grid decides scale and number of pages, the cutter divides the table between rows and units, and
 * the job paints the parts. The cutter and the job remember how far they have come, so each is
 * called once per page and a new one is needed to start again.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "exchange/print/page_cutter.h"
#include "exchange/print/page_grid.h"
#include "exchange/print/paper_view.h"
#include "exchange/print/print_job.h"
#include "exchange/print/print_options.h"
#include "platform/com/variant.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/gdi.h"

namespace {

// Two columns of 100 pixels and a chart of 300 in units of 30; below a header of 20, ten rows of 50.
class CTable : public IPaperView {
public:
    explicit CTable(int width = 500, bool isRightToLeft = false) : m_width(width), m_isRightToLeft(isRightToLeft) {}

    SIZE Size() const override { return {m_width, 520}; }
    int HeaderHeight() const override { return 20; }
    int ListWidth() const override { return 200; }
    int ColumnStart(int position) const override { return std::min(position, 2) * 100; }
    bool IsRightToLeft() const override { return m_isRightToLeft; }
    // Rounds down to the last edge that fits: 300 gives 20 + 280 / 50 * 50 = 270.
    int RowEdge(int end) const override { return 20 + (end - 20) / 50 * 50; }
    // Columns end at hundreds, the chart in steps of 30 from 200 on: 330 gives 200 + 130 / 30 * 30
    // = 320.
    int ColumnEdge(int end) const override { return end < 200 ? end / 100 * 100 : 200 + (end - 200) / 30 * 30; }
    // The header is red, rows are green.
    bool Paint(HDC dc, const RECT& part) override {
        FillSolid(dc, {0, 0, Width(part), Height(part)}, RGB(0, 200, 0));
        // The part is painted from the top left corner of the context, so a part that begins at 20
        // or below has no red left.
        FillSolid(dc, {0, 0, Width(part), 20 - part.top}, RGB(200, 0, 0));
        return true;
    }

private:
    int m_width;
    bool m_isRightToLeft;
};

std::string TextOf(const std::vector<PagePart>& parts) {
    std::string text;
    for (const auto& [part, place] : parts) {
        if (!part.top) continue;  // the header stands above what follows it
        text += std::to_string(part.left) + "-" + std::to_string(part.right) + " x " + std::to_string(part.top) + "-" +
                std::to_string(part.bottom) + " at " + std::to_string(place.x) + "; ";
    }
    return text;
}

}  // namespace

TEST(PrintOptions, AreFoundOnLinesAndBetweenSemicolons) {
    // Names and values are found in any case and with blanks around them, and the lone x does no
    // harm.
    for (const wchar_t* text : {L"FitToPage=on;Print=Selection", L" fittopage = on \r\n\r\nPRINT=selection;x"}) {
        const CPrintOptions options{CVariant(text)};
        EXPECT_EQ(options[L"FitToPage"], L"on");
        EXPECT_TRUE(options.PrintsSelection());
        EXPECT_FALSE(options.DateIn(L"DateStart"));
    }
    EXPECT_FALSE(CPrintOptions(CVariant()).PrintsSelection());
}

TEST(PageGrid, HoldsThePictureOnThePagesAskedFor) {
    const SIZE large = {3000, 2000}, small = {1000, 800}, page = {1000, 1000}, lowPage = {600, 600};
    // Fitting shrinks but does not enlarge, so the small picture stays at 1 for "On" and "2x2". A
    // 0 leaves that direction open: "2x0" puts a width of 3000 on 2000, a scale of 2/3, and the
    // height of 1333 then takes two rows. "5x1" is bound by its single row to 0.5 and uses only
    // two of the five columns.
    const struct {
        const wchar_t* option;
        SIZE picture, page;
        int columns, rows;
        double scale;
    } cases[] = {
        {L"on", large, page, 1, 1, 1.0 / 3}, {L"On", small, page, 1, 1, 1},        {L"50%", small, lowPage, 1, 1, 0.5},
        {L"150%", small, page, 2, 2, 1.5},   {L"2x0", large, page, 2, 2, 2.0 / 3}, {L"0x1", large, page, 2, 1, 0.5},
        {L"5x1", large, page, 2, 1, 0.5},    {L"0x0", large, page, 3, 2, 1},       {L"2x2", small, page, 1, 1, 1}};
    for (const auto& each : cases) {
        const auto grid = FitToPages(each.option, each.picture, each.page);
        ASSERT_TRUE(grid) << each.option;
        EXPECT_EQ(grid->columns, each.columns) << each.option;
        EXPECT_EQ(grid->rows, each.rows) << each.option;
        EXPECT_NEAR(grid->scale, each.scale, 1e-9) << each.option;
    }
    for (const wchar_t* option : {L"", L"off", L"0%", L"-5%", L"many%", L"1x2x3"}) {
        EXPECT_FALSE(FitToPages(option, large, page)) << option;
    }
    // This is a readable percentage, unlike those above, but the pages would be far too many, so
    // it throws instead of returning nothing.
    EXPECT_ANY_THROW(FitToPages(L"1e9%", large, page));
}

TEST(PageCutter, EndsPagesBetweenRowsAndUnits) {
    // In the second case the header leaves 280 of 300 pixels, enough for five rows, and the pages
    // run to the right before they go down. With 0.5, half of the 400 pixels holds both columns;
    // the remaining 200 take six units of the chart, up to 380. With -2 only the second column
    // stands before the chart.
    const struct {
        double columnsOnEveryPage;
        SIZE page;
        std::vector<std::string> pages;
    } cases[] = {
        {0, {500, 520}, {"0-500 x 20-520 at 0; "}},
        {0,
         {330, 300},
         {"0-320 x 20-270 at 0; ", "320-500 x 20-270 at 0; ", "0-320 x 270-520 at 0; ", "320-500 x 270-520 at 0; "}},
        {0.5,
         {400, 600},
         {"0-200 x 20-520 at 0; 200-380 x 20-520 at 200; ", "0-200 x 20-520 at 0; 380-500 x 20-520 at 200; "}},
        {-2, {400, 600}, {"100-200 x 20-520 at 0; 200-500 x 20-520 at 100; "}},
    };
    for (const auto& each : cases) {
        const CTable table;
        CPageCutter cutter(table, each.columnsOnEveryPage);
        for (const std::string& page : each.pages) {
            EXPECT_FALSE(cutter.IsDone());
            EXPECT_EQ(TextOf(cutter.CutPage(each.page)), page);
        }
        EXPECT_TRUE(cutter.IsDone()) << each.columnsOnEveryPage << " " << each.page.cx;
    }
}

TEST(PageCutter, RepeatsTheColumnsThatAreReadFirst) {
    for (const bool isRightToLeft : {false, true}) {
        const CTable table(500, isRightToLeft);
        // A quarter of 400 pixels has room for one column, which is the right one when reading
        // starts on the right.
        EXPECT_EQ(TextOf(CPageCutter(table, 0.25).CutPage({400, 600})),
                  std::string(isRightToLeft ? "100-200" : "0-100") + " x 20-520 at 0; 200-500 x 20-520 at 100; ");
    }
}

TEST(PageCutter, EndsOnPagesThatAreSmallerThanARow) {
    const CTable table(60);
    CPageCutter cutter(table, 1);
    int pages = 0;
    // The limit ends the loop if the cutter makes no progress.
    for (; !cutter.IsDone() && pages < 1000; ++pages) cutter.CutPage({25, 30});
    // A page of 25 by 30 reaches no edge of a column or row, so both are cut through. The width of
    // 60 takes three pages, and below the header 10 pixels remain for each of the 500, which makes
    // 50.
    EXPECT_EQ(pages, 3 * 50);
}

TEST(PrintJob, PrintsEachPageWithItsHeader) {
    const CPrintOptions apart{CVariant()}, together{CVariant(L"FitToPage=1x2")};
    for (const CPrintOptions* options : {&apart, &together}) {
        CPrintJob job(std::make_unique<CTable>());
        const CMemoryContext page(500, 270);
        // True means that more pages follow. The page of 270 pixels holds the header and five of
        // the ten rows.
        EXPECT_TRUE(job.PrintPage(page, *options));
        EXPECT_EQ(page.PixelAt(100, 10), RGB(200, 0, 0));
        EXPECT_EQ(page.PixelAt(100, 100), RGB(0, 200, 0));
        EXPECT_FALSE(job.PrintPage(page, *options));
        // Cut apart, the second page gets a header of its own. Fitted together, the table is one
        // picture that continues at pixel 270, so rows stand at the top.
        EXPECT_EQ(page.PixelAt(100, 10), options == &apart ? RGB(200, 0, 0) : RGB(0, 200, 0));
    }
}
