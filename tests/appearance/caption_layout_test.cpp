/*
 * Checks how parsed captions are broken into lines and where their runs end up, in both reading
 * directions. Each test parses a text, lays it out with a measure of fixed sizes instead of a real
 * font, and then looks at the lines or at the spots that SpotRuns finds for them in a rectangle.
 * Thanks to the fixed sizes every expected position can be worked out by hand. The last test adds
 * a host, which supplies the look of links.
 */
#include "appearance/caption/caption_layout.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <sstream>

#include "appearance/caption/caption_host.h"
#include "appearance/caption/caption_parser.h"

namespace {

// Every character is as wide as its font is high, a quarter of it below the baseline: 8 pixels where nothing is said.
struct FixedMeasure : ICaptionMeasure {
    static int SizeOf(const TextFontInfo& font) { return font.pointSize ? font.pointSize : 8; }
    // The height and the part below the baseline: 8 and 2 for the plain font, 20 and 5 for one of
    // 20 points.
    TextHeight HeightOf(const TextFontInfo& font) override { return {SizeOf(font), SizeOf(font) / 4}; }
    int WidthOf(std::wstring_view text, const TextFontInfo& font) override {
        return static_cast<int>(text.size()) * SizeOf(font);
    }
    size_t CountWithin(int width, std::wstring_view text, const TextFontInfo& font) override {
        // Counts code units, so the answer may fall between the halves of a surrogate pair: 24
        // pixels hold 3 units, but only one whole pair. The layout has to step back to 2 by
        // itself.
        return std::min<size_t>(text.size(), width / SizeOf(font));
    }
    // An image is as wide as two plain characters and twice as high.
    SIZE SizeOf(const CHTMLElement&) override { return {16, 16}; }
};

CaptionLayout LaidOut(const std::vector<HTMLLine>& lines, std::optional<int> wrapWidth = {},
                      IHTMLCaptionHost* host = nullptr, bool isFromRight = false) {
    // The measure is gone once this returns, so the tests can only look at sizes that were worked
    // out during the layout.
    FixedMeasure measure;
    return LayOutCaption(lines, measure, {nullptr, host, wrapWidth, isFromRight});
}

// A blank at the break stays on its line if it fits and vanishes if it doesn't: "aaaa bbbb" gives
// "aaaa " in 5 characters and "aaaa" in 4. A word longer than the line is cut, but an image is
// kept whole even where the line is narrower than it.
TEST(CaptionLayout, WrapsBetweenWords) {
    const struct {
        const wchar_t* text;
        int characters;
        const wchar_t* lines;  // "/" between them, "#" for an icon
    } cases[] = {
        {L"aaaa bbbb", 9, L"aaaa bbbb"},
        {L"aaaa bbbb", 5, L"aaaa /bbbb"},
        {L"aaaa bbbb", 4, L"aaaa/bbbb"},
        {L"aaaa bb cc dddd", 8, L"aaaa bb /cc dddd"},
        {L"abcdefgh", 3, L"abc/def/gh"},
        {L"ab cdefgh", 4, L"ab /cdef/gh"},
        {L"a-b-c", 2, L"a-/b-/c"},
        {L"aa bb\r\ncc dd", 3, L"aa /bb/cc /dd"},
        {L"Stra\x00DF"
         L"e Stra\x00DF"
         L"e",
         8,
         L"Stra\x00DF"
         L"e /Stra\x00DF"
         L"e"},
        {L"\x0436\x0434\x0438 \x0436\x0434\x0438", 5, L"\x0436\x0434\x0438 /\x0436\x0434\x0438"},
        {L"\x6F22\x5B57\x6F22\x5B57", 3, L"\x6F22\x5B57\x6F22/\x5B57"},
        {L"aaa b<b>cc</b>", 5, L"aaa/bcc"},  // a word of two runs stays whole
        {L"aaa-b<b>ccc</b>", 5, L"aaa/-bccc"},
        {L"aa<b>aaaa</b>", 4, L"aaaa/aa"},
        {L"aaa<img>1</img>", 4, L"aaa/#"},  // an image moves whole
        {L"aa <img>1</img>b", 5, L"aa /#b"},
        {L"<img>1</img>", 1, L"#"},
        {L"aaaa", 0, L""},
        {L"\xD83D\xDE00\xD83D\xDE00", 3, L"\xD83D\xDE00/\xD83D\xDE00"},  // no half of a pair
    };
    for (const auto& each : cases) {
        const std::vector<HTMLLine> lines = ParseCaption(each.text);
        std::wstring wrapped;
        // Widths are given in plain characters of 8 pixels, so 5 characters are 40 pixels.
        for (const PlacedLine& line : LaidOut(lines, each.characters * 8).lines) {
            if (!wrapped.empty()) wrapped += L"/";
            for (const PlacedRun& run : line.runs) wrapped += run.element->IsImage() ? L"#" : std::wstring(run.text);
        }
        EXPECT_EQ(wrapped, each.lines) << each.text << " in " << each.characters;
    }
}

// Captions are centred from top to bottom: one line of 8 in 40 pixels begins at 16. For the shared
// baseline, the line of 20 begins at 10 and has its baseline 15 lower, at 25; the small letter
// reaches 6 above that and so begins at 19.
TEST(CaptionLayout, PutsRunsInTheirPlaces) {
    const struct {
        const wchar_t* text;
        const char* places;  // left,top of each run in 100 by 40 pixels, with the end of its line where it has one
    } cases[] = {
        {L"x", "0,16"},
        {L"x<br>y", "0,12 0,20"},
        {L"x<c>yy<r>z", "0,16 42,16 92,16"},
        {L"<r>xx<b>y</b>", "76,16 92,16"},
        {L"xxxx<c>yyyyyyyyyyyy<r>z", "0,16 32,16"},  // what begins behind the edge is left out
        {L"<font ;20>A</font>b", "0,10 20,19"},      // one baseline
        {L"b<font ;20>A</font>", "0,19 8,10"},
        {L"<img>1</img>x", "0,12 16,16"},  // the text is in the middle of the icon
        {L"x<off 4>y</off><off -4>z</off>", "0,16 8,20 16,12"},
        {L"x<solidline>y</solidline>", "0,16 8,16-100"},  // the last line runs on to the edge
        {L"<dotline>x</dotline>y<r>z", "0,16-8 8,16 92,16"},
    };
    const RECT rect = {0, 0, 100, 40};
    for (const auto& each : cases) {
        const std::vector<HTMLLine> lines = ParseCaption(each.text);
        const CaptionLayout layout = LaidOut(lines);
        std::ostringstream places;
        for (const RunSpot& spot : SpotRuns(layout, rect, CaptionAlign::Left)) {
            // The spot has the top of the line and the run its own distance from there, which
            // holds the shift of an offset or a smaller font; only the sum is the place of the
            // text.
            places << (places.str().empty() ? "" : " ") << spot.rect.left << "," << spot.rect.top + spot.run->top;
            // The end of the line is a position, not a length: 100 where it runs on to the edge, 8
            // where another run follows.
            if (spot.run->element->line != RunLine::None) places << "-" << spot.lineEnd;
        }
        EXPECT_EQ(places.str(), each.places) << each.text;
    }
}

// Hebrew letters, Latin ones and digits in a caption of 10 characters' width that begins at the right.
TEST(CaptionLayout, ReadsFromTheRight) {
    const struct {
        const wchar_t* text;
        const wchar_t* seen;  // from left to right, "|" between what is drawn at once
    } cases[] = {
        {L"\x5D0<b>\x5D1</b>\x5D2", L"       \x5D2|\x5D1|\x5D0"},
        {L"ab <b>cd</b>.", L"    .|ab |cd"},  // words of other scripts stay in their order
        {L"\x5D0 <b>1</b>2 \x5D1", L"     \x5D1|1|2|\x5D0 "},
        {L"<b>1</b>-2", L"       1|-2"},  // numbers alone, too
        {L"\x5D0<img>1</img>b", L"      b|##|\x5D0"},
        {L"\x5D0<c>b<r>\x5D1\x5D2", L"\x5D1\x5D2   b   \x5D0"},
        {L"\x5D0\x5D0\x5D0\x5D0\x5D0\x5D0\x5D0\x5D0 <b>\x5D1\x5D1\x5D1</b>",
         L"\x5D1|\x5D0\x5D0\x5D0\x5D0\x5D0\x5D0\x5D0\x5D0 "},
    };
    for (const auto& each : cases) {
        const std::vector<HTMLLine> lines = ParseCaption(each.text);
        const CaptionLayout layout = LaidOut(lines, {}, nullptr, true);
        // 80 pixels are 10 plain characters, so each expected string shows where the gaps are.
        std::vector<RunSpot> spots = SpotRuns(layout, {0, 0, 80, 16}, CaptionAlign::Right);
        // Spots needn't come from left to right, but the string below is built in that order.
        std::ranges::sort(spots, {}, [](const RunSpot& spot) { return spot.rect.left; });
        std::wstring seen;
        int end = 0;
        for (const RunSpot& spot : spots) {
            // A run cut off at the edge shows only what fits: nine characters at the right leave
            // room for one of the three in the last case. The text is taken as the run stores it,
            // so Hebrew letters inside one run stay in reading order.
            const size_t width = (spot.rect.right - spot.rect.left) / 8;
            // Blanks fill a gap, and runs that touch get a bar between them. The first run never
            // gets a bar, even if it begins at 0.
            seen += spot.rect.left > end || seen.empty() ? std::wstring((spot.rect.left - end) / 8, L' ') : L"|";
            seen += spot.run->element->IsImage() ? L"##" : std::wstring(spot.run->text.substr(0, width));
            end = spot.rect.right;
        }
        EXPECT_EQ(seen, each.seen) << each.text;
    }
}

// The rectangle is 40 wide and 12 high, the caption 32 by 24. Its lines would begin at 10, 18 and
// 26; the second is kept although it is cut at 22, the third is not.
TEST(CaptionLayout, AlignsEachLineAndStartsTallCaptionsAtTheTop) {
    const std::vector<HTMLLine> lines = ParseCaption(L"xx<br>yyyy<br>z");
    const CaptionLayout layout = LaidOut(lines);
    EXPECT_EQ(layout.size.cx, 32);
    EXPECT_EQ(layout.size.cy, 24);
    const RECT rect = {10, 10, 50, 22};
    const std::vector<RunSpot> centred = SpotRuns(layout, rect, CaptionAlign::Centre);
    ASSERT_EQ(centred.size(), 2u);  // the third line begins below the rectangle
    // 16 pixels in 40 leave 12 on each side: 10 + 12 = 22.
    EXPECT_EQ(centred[0].rect.left, 22);
    EXPECT_EQ(centred[0].rect.top, 10);
    EXPECT_EQ(centred[1].rect.left, 14);
    EXPECT_EQ(SpotRuns(layout, rect, CaptionAlign::Right)[0].rect.left, 34);
    // Aligned to the right, 16 pixels in 10 would begin at 4; the line is held at the left edge
    // instead, so that its beginning can be read.
    EXPECT_EQ(SpotRuns(layout, {10, 10, 20, 22}, CaptionAlign::Right)[0].rect.left, 10) << "a line too wide";
}

TEST(CaptionLayout, GivesLinksTheLookOfLinksButKeepsTheirOwnColours) {
    struct Host : IHTMLCaptionHost {
        TextFontInfo format;
        SIZE GetPictureSize(const std::wstring&) override { return {}; }
        void DrawPicture(HDC, const RECT&, const std::wstring&, bool) override {}
        void DrawIcon(HDC, const RECT&, int, bool) override {}
        // The same look for every link, whatever its id.
        const TextFontInfo* GetAnchorFormat(const std::wstring&) override { return &format; }
        unsigned GetVersion() const override { return 0; }
        bool ReadsFromRight() const override { return false; }
    } host;
    host.format.underline = true;
    host.format.foreColour = 0xFF0000;
    // Three runs: one before the link, one with the look of the link alone, and one with a colour
    // of its own inside the link, which must win over the host's while the underline stays.
    const std::vector<HTMLLine> lines = ParseCaption(L"x<a id>y<fgcolor=00FF00>z");
    const CaptionLayout layout = LaidOut(lines, {}, &host);
    const std::vector<PlacedRun>& runs = layout.lines[0].runs;
    EXPECT_FALSE(runs[0].font->underline);
    EXPECT_TRUE(runs[1].font->underline);
    // Blue, since the low byte of the colour is red.
    EXPECT_EQ(runs[1].font->foreColour, 0xFF0000u);
    EXPECT_TRUE(runs[2].font->underline);
    EXPECT_EQ(runs[2].font->foreColour, 0x00FF00u);
}

}  // namespace
