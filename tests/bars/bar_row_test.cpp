/*
 * Checks how the bars of one row are placed, found under a point, arranged when they overlap, and
 * painted. The fixture lays a hand-made scale over a row 200 pixels wide, so that each expected
 * rectangle can be counted out from the dates. The geometry works on the fixture's own scale and
 * types, not on copies, so a test may change either between two checks. For painting, the row is
 * arranged first and its crossings go to the painter, and the result is read back as single pixels
 * of a memory bitmap.
 */
#include "bars/bars_fixture.h"

#include "appearance/plain_look.h"
#include "bars/row/row_painter.h"
#include "platform/drawing/gdi.h"

// This and the comparison below stand outside the unnamed namespace because GoogleTest finds them
// by the namespace of RECT, which is the global one.
std::ostream& operator<<(std::ostream& out, const RECT& rect) {
    return out << rect.left << "," << rect.top << "," << rect.right << "," << rect.bottom;
}
bool operator==(const RECT& a, const RECT& b) { return EqualRect(&a, &b); }

namespace {

struct FakeRowHost : IBarRowHost, IDrawPartProvider {
    PlainLook look;
    std::function<void()> onDrawPart;

    ILook& Look() override { return look; }
    IDrawPartProvider* DrawPartsOf(CItemBar&) override { return this; }
    // The painter calls this in the middle of its work, so onDrawPart can change the model while a
    // bar is being drawn. Returning false lets the drawing go on.
    bool BeforeDrawPart(DrawPartEnum, HDC, RECT&) override {
        if (onDrawPart) onDrawPart();
        return false;
    }
    void AfterDrawPart(DrawPartEnum, HDC, const RECT&) override {}
};

// Twenty days, ten pixels each, in a row of 20 pixels.
struct BarRow : BarsFixture {
    static constexpr RECT Row = {100, 40, 300, 60};
    ScaleLayout scale;
    CViewBars types;
    // Keeps references to the two members above, so it has to be declared after them.
    CBarGeometry places{scale, types};
    FakeRowHost host;

    BarRow() {
        types.AddDefaults();
        scale.width = 200;
        scale.base = 0;
        scale.levels.resize(1);
        // Day 3, for example, starts at pixel 30 of the scale and lasts from 3.0 to 4.0. The unit
        // of day 20 starts at 200, the right edge of the row.
        for (int day = 0; day <= 20; day++) scale.levels[0].units.push_back({day * 10, day * 1.0, day + 1.0});
        scale.levels[0].narrowest = 10;
    }

    std::wstring KeysAt(POINT point) {
        std::wstring keys;
        // The keys come in the order in which the bars are found, the topmost first.
        for (const CItemBar* bar : places.BarsAt(bars.BarsOf(item), point, Row)) keys += bar->GetKey();
        return keys;
    }
    ArrangedRow Arrange(const ArrangeSettings& settings = {}) {
        return ArrangeRow(bars.BarsOf(item), Row, places, host.look, settings);
    }
    // What is painted into the row and a little around it.
    std::unique_ptr<CMemoryContext> Paint() {
        auto dc = std::make_unique<CMemoryContext>(400, 100);
        FillSolid(*dc, {0, 0, 400, 100}, RGB(255, 255, 255));
        PaintBarRow(*dc, bars.BarsOf(item), Row, Arrange().crossings, places, host, {});
        return dc;
    }
};

TEST_F(BarRow, GivesBarsTheirPlaces) {
    EXPECT_EQ(places.RectOf(AddBar(L"A", 2, 5), Row), (RECT{120, 44, 150, 55}));
    // The dates would reach from pixel 50 to 600, but a rectangle ends 32 pixels beyond the row:
    // 100 - 32 = 68 and 300 + 32 = 332. EndsOf, further down, has no such limit.
    EXPECT_EQ(places.RectOf(AddBar(L"B", -5, 50), Row), (RECT{68, 44, 332, 55}));
    // A milestone is its icon, whose middle stands on the date.
    EXPECT_EQ(places.RectOf(AddBar(item, L"C", 5, 5, L"Milestone"), Row), (RECT{145, 44, 156, 55}));
    CItemBar& empty = AddBar(L"D", 5, 5);
    EXPECT_EQ(Width(places.RectOf(empty, Row)), 0);
    bars.SetShowEmptyBars(1);
    // With empty bars shown, a bar without length is as wide as one day.
    EXPECT_EQ(Width(places.RectOf(empty, Row)), 10);
    bars.SetShowEmptyBars(0);
    EXPECT_EQ(places.EndsOf(AddBar(L"E", -10, 30), Row), std::pair(0, 400));
    // Without any levels there is nothing to measure dates with, so the result has no value.
    scale = {};
    EXPECT_FALSE(places.EndsOf(empty, Row));
}

TEST_F(BarRow, FindsTheBarThatIsDrawnLast) {
    CItemBar& first = AddBar(L"A", 2, 8);
    CItemBar& second = AddBar(L"B", 4, 10);
    // A covers 120 to 180 and B 140 to 200, so both lie under 145.
    EXPECT_EQ(KeysAt({145, 50}), L"BA");
    first.SetProperty(ovBarTransparent, CVariant(50));
    // Transparent bars are painted after the opaque ones, which puts A on top although it was
    // added first.
    EXPECT_EQ(KeysAt({145, 50}), L"AB");
    second.SetProperty(ovBarSelectable, No);
    EXPECT_EQ(KeysAt({145, 50}), L"A");
    first.SetProperty(ovBarOffset, CVariant(10));
    // The offset moves A from 44 to 54 pixels and further down, away from 50 but over 59.
    EXPECT_EQ(KeysAt({145, 50}), L"");
    EXPECT_EQ(KeysAt({145, 59}), L"A");
    first.SetProperty(ovBarTransparent, CVariant(100));
    EXPECT_EQ(KeysAt({145, 59}), L"");
}

TEST_F(BarRow, PlacesCaptions) {
    constexpr long Outside = 16;
    // The bar, the row and the box of the bar with its icons. Captions outside keep 4 pixels from
    // that box: to the left they end at 95 - 4 = 91, to the right they start at 156 + 4 = 160.
    const CaptionRoom room = {{100, 0, 150, 20}, {0, 0, 300, 20}, RECT{95, 4, 156, 15}};
    const RECT hidden = {};
    struct Case {
        long hAlign, vAlign, width;
        RECT expected;
    };
    // The last four cases show the vertical side: inside, the text of 8 pixels keeps to the box
    // from 4 to 15. Above the box it would start at -4 and below it would end at 23, so it is
    // pushed back to 0 and to 20, the edges of the row.
    for (const Case& c : std::initializer_list<Case>{
             {0, 1, 30, {100, 0, 130, 20}},
             {1, 1, 30, {110, 0, 140, 20}},
             {2, 1, 30, {120, 0, 150, 20}},
             {1, 1, 70, {90, 0, 160, 20}},           // wider than the bar
             {Outside, 1, 30, {61, 0, 91, 20}},      // beside the icons
             {Outside + 2, 1, 30, {160, 0, 190, 20}},
             {Outside + 1, 1, 30, {110, 0, 140, 20}},
             {14, 1, 30, {120, 0, 150, 20}},
             {14, 1, 70, {160, 0, 230, 20}},         // outside when there is no room inside
             {10, 1, 30, {110, 0, 140, 20}},
             {10, 1, 70, hidden},
             {7, 1, 70, {100, 0, 150, 20}},          // hidden only in narrow bars
             {0, 0, 30, {100, 4, 130, 12}},
             {0, 2, 30, {100, 7, 130, 15}},
             {0, Outside, 30, {100, 0, 130, 8}},     // above, but in the row
             {0, Outside + 2, 30, {100, 12, 130, 20}}}) {
        const auto place = PlaceCaption(room, {c.width, 8}, c.hAlign, c.vAlign);
        EXPECT_EQ(place ? place->rect : hidden, c.expected) << c.hAlign << " and " << c.vAlign << ", " << c.width;
    }
}

TEST_F(BarRow, AsksForTheHeightOfAStackOnce) {
    types.Find(L"Task")->overlaying.mode = ovOverlaidBarsStack;
    CItemBar& first = AddBar(L"A", 2, 8);
    EXPECT_FALSE(Arrange().hasNewHeight);
    AddBar(L"B", 4, 10);
    // Only the second bar, which overlaps the first from day 4 to 8, makes a stack that needs
    // room.
    EXPECT_TRUE(Arrange().hasNewHeight);
    EXPECT_EQ(bars.BarsOf(item).neededHeight, 28);
    EXPECT_EQ(first.GetOffset(), -6);
    // The offset comes from arranging and is not stored as a value of the bar, so it can't be
    // mistaken for one that was set.
    EXPECT_FALSE(first.Values().Has(ovBarOffset));
    // The height already asked for is remembered. If it were reported each time, a caller that
    // arranges again after every new height would not come to an end.
    EXPECT_FALSE(Arrange().hasNewHeight);
    item.EditRow().maxHeight = 20;
    EXPECT_TRUE(Arrange().hasNewHeight);
    EXPECT_EQ(bars.BarsOf(item).neededHeight, 20);
    types.Find(L"Task")->overlaying.mode = ovOverlaidBarsNone;
    EXPECT_TRUE(Arrange().hasNewHeight);
    EXPECT_EQ(bars.BarsOf(item).neededHeight, 0);
}

TEST_F(BarRow, DrawsEachOfAStackWithTheSameDates) {
    types.Find(L"Task")->overlaying.mode = ovOverlaidBarsStack;
    AddBar(L"A", 2, 8);
    AddBar(L"B", 2, 8);
    const auto painted = Paint();
    for (const CItemBar& bar : bars.BarsOf(item).All()) {
        // Pixel 120 is the left edge of both bars, so only their offsets tell them apart.
        EXPECT_EQ(painted->PixelAt(120, 50 + bar.GetOffset()), 0xFF0000u) << bar.GetOffset();
    }
}

TEST_F(BarRow, ShowsBarsAgainThatItHid) {
    Overlaying& overlaying = types.Find(L"Task")->overlaying;
    // At 100 the overlapping bar becomes wholly transparent, which counts as not visible.
    overlaying = {ovOverlaidBarsOffset, ovOverlaidBarsTransparent, {}, 100};
    AddBar(L"A", 2, 8);
    CItemBar& second = AddBar(L"B", 4, 10);
    CItemBar& hidden = AddBar(L"C", 15, 18);
    hidden.SetProperty(ovBarTransparent, CVariant(100));
    Arrange();
    EXPECT_FALSE(second.IsVisible());
    second.PutDates({10, 12});
    Arrange();
    EXPECT_TRUE(second.IsVisible());
    // This bar overlaps nothing. Its own transparency hides it, and arranging must not undo that.
    EXPECT_FALSE(hidden.IsVisible());
}

TEST_F(BarRow, TakesColoursFromTheBarItself) {
    CItemBar& bar = AddBar(L"A", 2, 8);
    bar.SetProperty(ovBarColor, CVariant(0x00C000));
    bar.SetProperty(ovBarPattern, CVariant(static_cast<long>(ovPatternSolid)));
    EXPECT_EQ(Paint()->PixelAt(150, 50), 0x00C000u);
    EXPECT_EQ(Paint()->PixelAt(120, 50), 0xFF0000u);  // the frame tells the type
    bar.SetProperty(ovBarFrameColor, CVariant(0x0000C0));
    EXPECT_EQ(Paint()->PixelAt(120, 50), 0x0000C0u);
    // Setting colours on a bar must leave its type alone, since other bars share it.
    EXPECT_EQ(types.Find(L"Task")->look.colour, 0xFF0000u);
}

TEST_F(BarRow, OutlivesAHandlerThatRemovesWhatIsDrawn) {
    types.Add(L"OwnerDraw");
    AddBar(item, L"A", 2, 8, L"OwnerDraw");
    AddBar(L"B", 10, 12);
    host.onDrawPart = [&] { bars.BarsOf(item).Clear(); };
    // B would cover 200 to 220. It is removed while A is being drawn, so its place stays white.
    EXPECT_EQ(Paint()->PixelAt(210, 50), 0xFFFFFFu);
    AddBar(item, L"A", 2, 8, L"OwnerDraw");
    host.onDrawPart = [&] { types.Clear(); };
    Paint();
    AddBar(item, L"A", 2, 8, L"OwnerDraw");
    // This case comes last because it takes away the items themselves, and the fixture's item must
    // not be used after that.
    host.onDrawPart = [&] { items.RemoveAllItems(); };
    CMemoryContext dc(400, 100);
    PaintBarRow(dc, bars.BarsOf(item), Row, {}, places, host, {});
}

}  // namespace
