/*
 * Measures, draws and hit-tests captions written in markup, and checks what they rely on:
 * formulas, fields, link formats and named pictures. A test usually builds a caption with
 * Caption(), measures or draws it on a white Canvas, then counts pixels there. Expected sizes come
 * from measuring other captions on the same canvas rather than from fixed numbers, so they hold
 * for whichever font is selected.
 */
#include "appearance/caption/html_caption.h"

#include <gtest/gtest.h>

#include <functional>

#include "appearance/caption/caption_formulas.h"
#include "appearance/caption/caption_host.h"
#include "appearance/caption/caption_maker.h"
#include "appearance/caption/html_caption_host.h"
#include "expression/variables.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/icon_list.h"
#include "platform/drawing/picture.h"

namespace {

// Some tests repeat this size as the literals 200, 199, 40 and 20 (the middle row), so they must
// change along with it.
constexpr RECT Everything = {0, 0, 200, 40};
constexpr COLORREF White = RGB(255, 255, 255);

// Starts out white, so that any pixel of another colour counts as ink. A test that draws twice on
// one canvas has to call Clear in between, or it counts what the first drawing left.
struct Canvas : CMemoryContext {
    Canvas() : CMemoryContext(Everything.right, Everything.bottom) { Clear(); }
    void Clear() { FillSolid(*this, Everything, White); }

    // Adds one for each pixel that the predicate accepts. The right and bottom edges are excluded,
    // as usual for a RECT, so adjoining rectangles share no pixel.
    int Count(const std::function<bool(COLORREF)>& holds, const RECT& rect = Everything) const {
        int count = 0;
        for (int y = rect.top; y < rect.bottom; ++y) {
            for (int x = rect.left; x < rect.right; ++x) count += holds(PixelAt(x, y));
        }
        return count;
    }
    int Count(COLORREF colour, const RECT& rect = Everything) const {
        return Count([colour](COLORREF pixel) { return pixel == colour; }, rect);
    }
    int CountInk(const RECT& rect = Everything) const {
        return Count([](COLORREF pixel) { return pixel != White; }, rect);
    }
};

CHTMLCaption Caption(std::wstring_view text, IHTMLCaptionHost* host = nullptr) {
    CHTMLCaption caption(host);
    caption.SetText(text);
    return caption;
}

// A line break becomes the two characters \r\n, the entity is decoded, and the image adds nothing.
// Showing the caption on one line changes its layout but not this text.
TEST(HTMLCaption, GivesItsPlainTextHoweverItIsShown) {
    CHTMLCaption caption = Caption(L"<b>a</b><br>b &amp; c<img>1</img>");
    caption.ShowOnOneLine();
    EXPECT_EQ(caption.GetPlainText(), L"a\r\nb & c");
}

// On one line the "c" joins the first line, so the caption gets wider than that line. Wrapping at
// one pixel less than "aaaa bbbb" needs then gives three lines: aaaa, bbbb and c. Wrapping
// therefore also ends the display on one line.
TEST(HTMLCaption, MeasuresLinesBreaksAndWraps) {
    Canvas canvas;
    CHTMLCaption caption = Caption(L"aaaa bbbb<br>c");
    const SIZE line = Caption(L"aaaa bbbb").GetSize(canvas);
    EXPECT_EQ(caption.GetSize(canvas).cy, 2 * line.cy);
    EXPECT_EQ(caption.GetSize(canvas).cx, line.cx);
    caption.ShowOnOneLine();
    EXPECT_EQ(caption.GetSize(canvas).cy, line.cy);
    EXPECT_GT(caption.GetSize(canvas).cx, line.cx);
    caption.WrapWords(line.cx - 1);
    EXPECT_EQ(caption.GetSize(canvas).cy, 3 * line.cy);
}

// The caption is measured once before the font changes, so a size kept from that first call would
// show up as a wrong answer. The last check makes sure that measuring, underlined run included,
// leaves the selected font in place.
TEST(HTMLCaption, MeasuresAnewWhenTheFontOfTheContextChanges) {
    Canvas canvas;
    CHTMLCaption caption = Caption(L"a <u>b</u>");
    const SIZE before = caption.GetSize(canvas);
    LOGFONTW large = {};
    large.lfHeight = -40;
    const CGdiFont font(CreateFontIndirectW(&large));
    const CSelectObject selected(canvas, font);
    EXPECT_GT(caption.GetSize(canvas).cy, before.cy);
    EXPECT_EQ(CurrentFont(canvas), font.Get());
}

// Widths have to add up: if the bold of the first run leaked into the shadowed one, the joined
// caption would differ in width from the sum of its parts.
TEST(HTMLCaption, GivesDecoratedRunsNothingOfTheFontBeforeThem) {
    Canvas canvas;
    const auto widthOf = [&](std::wstring_view text) { return Caption(text).GetSize(canvas).cx; };
    constexpr std::wstring_view Shadowed = L"<font ;20><sha>mmmm</sha></font>";
    EXPECT_EQ(widthOf(L"<b>m</b>" + std::wstring(Shadowed)), widthOf(L"<b>m</b>") + widthOf(Shadowed));
}

TEST(HTMLCaption, DrawsItsOwnColoursUnlessTheyAreSwitchedOff) {
    Canvas canvas;
    CHTMLCaption caption = Caption(L"<bgcolor=00FF00>####</bgcolor>");
    caption.Draw(canvas, Everything);
    EXPECT_GT(canvas.Count(RGB(0, 255, 0)), 0);
    // Without this the green of the first drawing would still be there and be counted against the
    // second.
    canvas.Clear();
    CaptionPaint selected;
    selected.ownColours = false;
    caption.Draw(canvas, Everything, selected);
    EXPECT_EQ(canvas.Count(RGB(0, 255, 0)), 0);
    EXPECT_GT(canvas.CountInk(), 0);
}

// The words of a caption stand where they would without markup.
TEST(HTMLCaption, DrawsPlainAndMarkedUpTextAtTheSamePlace) {
    for (const UINT format : {DT_LEFT, DT_CENTER, DT_RIGHT}) {
        Canvas plain, markedUp;
        // Black is meant to equal the colour of unmarked text, so that any pixel that differs
        // points to a shifted position.
        CHTMLCaption a = Caption(L"Summary"), b = Caption(L"<fgcolor=000000>Summary</fgcolor>");
        a.SetFormat(format);
        b.SetFormat(format);
        a.Draw(plain, Everything);
        b.Draw(markedUp, Everything);
        int different = 0;
        for (int y = 0; y < plain.Height(); ++y) {
            for (int x = 0; x < plain.Width(); ++x) different += plain.PixelAt(x, y) != markedUp.PixelAt(x, y);
        }
        EXPECT_EQ(different, 0) << format;
        // Two blank canvases would be equal as well, so there must be ink too.
        EXPECT_GT(plain.CountInk(), 0) << format;
    }
}

// Counted in plain text, a and b are 0 and 1, the break 2 and 3, and c to f are 4 to 7. The mark
// covers 5 and 6, so it starts in the underlined run with "d" and ends in the next one with "e".
// On the blue canvas white appears just where text is marked: not in the first line and not in
// "c".
TEST(HTMLCaption, MarksAPartOfItsTextAcrossRuns) {
    Canvas canvas;
    FillSolid(canvas, Everything, RGB(0, 0, 255));
    CHTMLCaption caption = Caption(L"ab<br><u>cd</u>ef");
    CaptionPaint paint;
    paint.markStart = 5;  // "d", behind a line break of two characters
    paint.markLength = 2;
    caption.Draw(canvas, Everything, paint);
    const SIZE half = Caption(L"cd").GetSize(canvas);
    // Two lines of equal height, centred in 40 rows, meet at row 20.
    const int middle = Everything.bottom / 2;
    EXPECT_EQ(canvas.Count(White, {0, 0, 200, middle}), 0);
    EXPECT_GT(canvas.Count(White, {0, middle, half.cx, 40}), 0);
    EXPECT_GT(canvas.Count(White, {half.cx, middle, 200, 40}), 0);
    EXPECT_EQ(canvas.Count(White, {0, middle, Caption(L"c").GetSize(canvas).cx, 40}), 0);
}

// The text before the semicolon in the tag becomes the id, the text after it the options. Points
// are tested on both sides of the link's first pixel, then on the last pixel of the caption, which
// belongs to " page", and finally to the right of the text.
TEST(HTMLCaption, FindsTheLinkUnderAPoint) {
    Canvas canvas;
    CHTMLCaption caption = Caption(L"see <a home;new>this</a> page");
    const LONG before = Caption(L"see ").GetSize(canvas).cx;
    const auto linkAt = [&](LONG x) { return caption.AnchorFromPoint(canvas, Everything, {x, 20}); };
    EXPECT_EQ(linkAt(before - 1), nullptr);
    ASSERT_NE(linkAt(before), nullptr);
    EXPECT_EQ(linkAt(before)->id, L"home");
    EXPECT_EQ(linkAt(before)->options, L"new");
    EXPECT_EQ(linkAt(caption.GetSize(canvas).cx - 1), nullptr);
    EXPECT_EQ(caption.ElementFromPoint(canvas, Everything, {199, 20}), nullptr);
}

// A field gets its text from TextOf when the caption is read or measured, not in SetText: going
// from 9 to 10 widens the caption without a new SetText. A name that TextOf has no value for is
// shown as the name itself.
TEST(HTMLCaption, ShowsFieldsAsTheyAreWhenItIsDrawn) {
    struct Clock : ICaptionFields {
        int hour = 9;
        std::optional<std::wstring> TextOf(std::wstring_view name) override {
            if (name != L"hour") return {};
            return std::to_wstring(hour);
        }
    } clock;
    CHTMLCaption caption(nullptr, &clock);
    caption.SetText(L"<b><%hour%></b>:<%minute%>");
    EXPECT_EQ(caption.GetPlainText(), L"9:minute");
    Canvas canvas;
    const LONG width = caption.GetSize(canvas).cx;
    clock.hour = 10;
    EXPECT_GT(caption.GetSize(canvas).cx, width);
}

// AnchorAt gets neither a context nor a rectangle, so it depends on the Draw before it. Where
// there is no link it gives an empty text.
TEST(CaptionForWindows, KnowsItsLinksWhereItWasDrawn) {
    Canvas canvas;
    const std::unique_ptr<ICaption> caption = CCaptionMaker().MakeCaption(L"<a one>1</a><br><a two>2</a>");
    const SIZE size = caption->Measure(canvas, 0);
    caption->Draw(canvas, Everything, DT_LEFT);
    EXPECT_EQ(caption->AnchorAt({0, 0}), L"one");
    EXPECT_EQ(caption->AnchorAt({0, size.cy - 1}), L"two");
    EXPECT_EQ(caption->AnchorAt({size.cx + 1, 0}), L"");
}

// A variable's value goes in unchanged, markup included. A formula that can't be evaluated leaves
// its own text, and one without its closing mark runs to the end of the caption. With no variables
// at all, a formula leaves nothing.
TEST(CaptionFormulas, PutValuesInTheirPlace) {
    EXPR::CVariantVariables variables;
    variables.Set(9, L"<b>x</b>");
    const struct {
        const wchar_t* text;
        const wchar_t* evaluated;
    } cases[] = {
        {L"a<%=1+2%>b", L"a3b"}, {L"<%=%9%>", L"<b>x</b>"},
        {L"a<%=1+%>b", L"a1+b"}, {L"no formula %>", L"no formula %>"},
        {L"a<%=2", L"a2"},
    };
    for (const auto& each : cases) EXPECT_EQ(EvaluateCaption(each.text, &variables), each.evaluated) << each.text;
    EXPECT_EQ(EvaluateCaption(L"a<%=1+2%>b", nullptr), L"ab");
}

// A COLORREF holds blue in its third byte, so 0xFF0000 is blue and 0x800000 a darker one.
// Identifiers are compared by case. The flag true sets the format of links not yet visited, false
// that of visited ones; when the latter is empty, visited links use the former, and when both are
// empty there is no format.
TEST(CaptionHost, ShowsVisitedLinksInTheirOwnFormat) {
    CAnchorFormats anchors;
    EXPECT_EQ(anchors.FormatOf(L"id")->foreColour, 0xFF0000u);
    anchors.MarkVisited(L"id");
    EXPECT_EQ(anchors.FormatOf(L"id")->foreColour, 0x800000u);
    EXPECT_EQ(anchors.FormatOf(L"ID")->foreColour, 0xFF0000u);
    anchors.SetFormatAnchor(L"", false);
    EXPECT_EQ(anchors.FormatOf(L"id")->foreColour, 0xFF0000u);
    anchors.SetFormatAnchor(L"<b>#", true);
    EXPECT_TRUE(anchors.FormatOf(L"new")->bold);
    EXPECT_FALSE(anchors.FormatOf(L"new")->underline);
    anchors.SetFormatAnchor(L"", true);
    EXPECT_EQ(anchors.FormatOf(L"id"), nullptr);
}

// Names are found whatever their case, and an unknown name still has a size. The caption follows a
// replaced picture without a new SetText. The array taken before the replacement brings the width
// of 20 back, while a value that is no array empties the collection.
TEST(CaptionHost, KeepsPicturesByNameAndAsAnArray) {
    const auto picture = [](int width) {
        return CVariant(static_cast<IDispatch*>(PictureFromBitmap(CreateDib(width, 10, nullptr)).Get()));
    };
    const CIconList icons;
    const bool rightToLeft = false;
    CHTMLCaptionHost host(icons, rightToLeft);
    host.Pictures().PutPicture(L"Logo", picture(20), TextOrigin::Host);
    host.Pictures().PutPicture(L"arrow", picture(30), TextOrigin::Host);
    EXPECT_EQ(host.GetPictureSize(L"lOGO").cx, 20);
    EXPECT_EQ(host.GetPictureSize(L"unknown").cx, 32);

    Canvas canvas;
    CHTMLCaption caption = Caption(L"<img>logo</img>", &host);
    EXPECT_EQ(caption.GetSize(canvas).cx, 20);
    const CVariant all = host.Pictures().GetPictures();
    host.Pictures().PutPicture(L"LOGO", picture(25), TextOrigin::Host);
    EXPECT_EQ(caption.GetSize(canvas).cx, 25);

    host.Pictures().PutPictures(all, TextOrigin::Host);
    EXPECT_EQ(host.GetPictureSize(L"logo").cx, 20);
    EXPECT_EQ(host.GetPictureSize(L"arrow").cx, 30);
    host.Pictures().PutPictures(CVariant(1), TextOrigin::Host);
    EXPECT_EQ(host.Pictures().FindPicture(L"logo"), nullptr);
}

}  // namespace
