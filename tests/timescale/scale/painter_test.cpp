/*
 * Paints scales into a picture in memory and looks for pixels that aren't white. Header is both
 * the scale and its host; it turns off lines and labels, so each test switches on just what it
 * wants to see. Paint() draws the header and below it a strip of rows with the grid lines, and
 * HasInk() and InkAt() then search the result. The last two tests need no picture and check how a
 * level makes its labels.
 */
#include <gtest/gtest.h>

#include "platform/drawing/colour.h"
#include "timescale/scale/scale_host.h"
#include "timescale/scale/scale_painter.h"

namespace {

constexpr COLORREF White = RGB(255, 255, 255), Red = RGB(255, 0, 0);
constexpr int LevelHeight = 20, Rows = 20;
constexpr DATE Monday = 40546;  // 3 January 2011

// Shows a scale without lines, with labels in red: whatever else is painted is of the test's own making.
struct Header : FakeScaleHost, CViewTimeScaleLevels {
    Header(const std::vector<UnitStep>& levels, int width)
        : CViewTimeScaleLevels(static_cast<ITimeScaleHost&>(*this)),
          height(LevelHeight * static_cast<int>(levels.size())), picture(width, height + Rows) {
        SetLevelCount(static_cast<long>(levels.size()));
        for (size_t i = 0; i < levels.size(); ++i) {
            CTimeScaleLevel& level = Level(static_cast<long>(i));
            // The label goes first because setting one can change the step, which the next line
            // then fixes.
            level.SetLabel(L"");
            level.step = levels[i];
            level.drawTickLines = ovLevelNoLine;
            level.drawGridLines = false;
            level.gridLineStyle = ovGridLinesSolid;
        }
        settings.headerBackColor = White;
        settings.headerForeColor = Red;
        settings.levelSeparator = ovLevelNoLine;
        SetSize(width, LevelHeight);
        SetFirstVisibleDate(Monday);
    }
    CTimeScaleLevel& Level(long index) { return *GetLevel(index); }

    void Paint(bool isMirrored = false) {
        Changed();
        // Without this, ink of an earlier Paint() would still be found, as several tests paint the
        // same header twice.
        FillSolid(picture, {0, 0, picture.Width(), picture.Height()}, White);
        const RECT header = {0, 0, picture.Width(), height};
        PaintHeader(picture, header, header, *this, isMirrored);
        PaintLevelGridLines(picture, {0, height, picture.Width(), height + Rows}, *this);
    }
    bool HasInk(const RECT& rect) const {
        for (int y = rect.top; y < rect.bottom; ++y) {
            for (int x = rect.left; x < rect.right; ++x) {
                if (picture.PixelAt(x, y) != White) return true;
            }
        }
        return false;
    }
    // From where to where there is ink in a column.
    std::pair<int, int> InkAt(int x) const {
        int top = 0, bottom = picture.Height();
        while (top < bottom && picture.PixelAt(x, top) == White) ++top;
        while (bottom > top && picture.PixelAt(x, bottom - 1) == White) --bottom;
        // In an empty column both ends meet at the bottom of the picture, so nothing drawn under a
        // single level reads as {40, 40}.
        return {top, bottom};
    }

    int height;
    CMemoryContext picture;
};

using Extent = std::pair<int, int>;

TEST(ScalePainter, DrawsLinesThatMeetAcrossHeaderAndRows) {
    Header header({{ovWeek, 1}, {ovDay, 1}}, 300);
    header.Level(0).drawTickLines = header.Level(1).drawTickLines = ovLevelSolidLine;
    header.Level(0).drawGridLines = true;
    header.Paint();
    // A line takes the last pixel before its unit, so Sunday, six days on, has its line at 107. It
    // runs through both levels and the rows, while Saturday's stays within the level of days.
    EXPECT_EQ(header.InkAt(6 * 18 - 1), (Extent{0, header.height + Rows}));            // Sunday begins
    EXPECT_EQ(header.InkAt(5 * 18 - 1), (Extent{LevelHeight, 2 * LevelHeight}));
}

TEST(ScalePainter, DrawsPartsOfLines) {
    // The half is swapped in a mirrored header, and a quarter of the 20 pixels leaves 5 at the
    // same end. A part without a line style draws nothing.
    const struct {
        long type;
        bool isMirrored;
        Extent ink;
    } cases[] = {
        {ovLevelSolidLine, false, {0, 20}},
        {ovLevelSolidLine | ovLevelLowerHalf, false, {10, 20}},
        {ovLevelSolidLine | ovLevelLowerHalf, true, {0, 10}},
        {ovLevelSolidLine | ovLevelLowerHalf | ovLevelQuarterHeight, false, {15, 20}},
        {ovLevelSolidLine | ovLevelUpperHalf, false, {0, 10}},
        {ovLevelSolidLine | ovLevelMiddleLine, false, {5, 15}},
        {ovLevelLowerHalf, false, {40, 40}},
    };
    for (const auto& each : cases) {
        Header header({{ovDay, 1}}, 100);
        header.Level(0).drawTickLines = static_cast<LevelLineEnum>(each.type);
        header.Paint(each.isMirrored);
        EXPECT_EQ(header.InkAt(17), each.ink) << each.type;
    }
}

TEST(ScalePainter, BorrowsTheLinesOfOtherLevels) {
    Header header({{ovWeek, 1}, {ovDay, 1}}, 100);
    header.Level(0).tickLinesFrom = 1;
    header.Level(0).tickLinesFromType = ovLevelSolidLine;
    header.Paint();
    // The line stands where a day ends but only as high as the level of weeks that borrowed it.
    // Level 7 doesn't exist, and then no line is drawn.
    EXPECT_EQ(header.InkAt(17), (Extent{0, LevelHeight}));
    header.Level(0).tickLinesFrom = 7;
    header.Paint();
    EXPECT_FALSE(header.HasInk({0, 0, 100, header.height}));
}

// A month of which two weeks are left.
TEST(ScalePainter, PutsLabelsIntoWhatIsSeenOfTheirUnit) {
    Header header({{ovMonth, 1}, {ovDay, 1}}, 600);
    header.SetFirstVisibleDate(Monday + 14);
    header.Level(0).SetLabel(L"<%mmmm%>");
    header.Level(0).alignment = CenterAlignment | ovHOutside;
    header.Paint();
    // From 17 January to the end of the month are 15 days, 270 pixels. The label is centred in
    // these, around 135, rather than in the whole month, whose start is out of view.
    const int end = 15 * 18;
    EXPECT_TRUE(header.HasInk({end / 2 - 10, 0, end / 2 + 10, LevelHeight}));
    EXPECT_FALSE(header.HasInk({0, 0, end / 2 - 40, LevelHeight}));

    header.SetFirstVisibleDate(Monday + 28);  // a single day: no room for a name
    header.Paint();
    EXPECT_FALSE(header.HasInk({0, 0, 18, LevelHeight}));
    EXPECT_TRUE(header.HasInk({18, 0, 600, LevelHeight}));
}

TEST(ScalePainter, ShowsTheUnitsInsideAMagnifiedOne) {
    Header header({{ovDay, 1}}, 300);
    header.Level(0).SetLabel(L"<%d%>");
    header.zooms.allowInsideZoom = true;
    header.AddInsideZoom(Monday + 1)->width = 240;
    header.zooms.defaultFormat->backColor = RGB(200, 255, 200);
    header.zooms.defaultFormat->gridLineStyle = ovGridLinesSolid;
    header.Paint();
    EXPECT_EQ(header.picture.PixelAt(18, 0), RGB(200, 255, 200));
    EXPECT_EQ(header.picture.PixelAt(18 + 239, 0), RGB(200, 255, 200));
    EXPECT_EQ(header.picture.PixelAt(18 + 240, 0), White);
    // Bars that begin at noon stand at the line of noon.
    const std::vector<InsideLabel>& labels = header.Layout().magnified[0].labels;
    EXPECT_GT(labels.size(), 4u);
    // Dates inside the magnified day must map to the places of its labels, which are measured from
    // the left edge of that day, at 18.
    for (const InsideLabel& label : labels) EXPECT_EQ(header.Layout().DateToX(label.start).x, 18 + label.x);
    EXPECT_TRUE(header.HasInk({18 + labels[1].x - 1, header.height, 18 + labels[1].x, header.height + 1}));
}

TEST(TimeScaleLevel, FormatsAndReplacesLabels) {
    CTimeScaleLevel level;
    EXPECT_FALSE(level.HasFormat());
    level.replacements[L"3"] = L"<b>three</b>";
    EXPECT_EQ(level.FormatLabel(L"3", Monday), L"<b>three</b>");
    EXPECT_EQ(level.FormatLabel(L"4", Monday), std::nullopt);
    level.format.SetExpression(L"value + month(dvalue)");
    // The expression joins text: "3" and January's 1 give "31", not 4. Replacements are looked up
    // with this result, so "41" is found for a value of "4". An expression that can't be read
    // gives no label.
    EXPECT_EQ(level.FormatLabel(L"3", Monday), L"31");
    level.replacements[L"41"] = L"forty-one";
    EXPECT_EQ(level.FormatLabel(L"4", Monday), L"forty-one");
    level.format.SetExpression(L"month(");
    EXPECT_EQ(level.FormatLabel(L"4", Monday), std::nullopt);
}

TEST(TimeScaleLevel, TakesUnitAndCountFromItsLabel) {
    CTimeScaleLevel level;
    level.SetLabel(L"<%d%>");
    EXPECT_EQ(level.step, (UnitStep{ovDay, 1}));
    level.SetLabel(L"<%yyyy%>");
    // A year's label alone leaves the step as it was. Only the parts after the separators change
    // it: first the count, 2, then the number of the unit, 16 for months.
    EXPECT_EQ(level.step, (UnitStep{ovDay, 1}));
    level.SetLabel(L"<%yyyy%><||>2<||>16");
    EXPECT_EQ(level.step, (UnitStep{ovMonth, 2}));
}

}  // namespace
