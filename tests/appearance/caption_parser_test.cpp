/*
 * Checks what the caption parser makes of markup: runs of text with a look, gathered into lines.
 * Described turns the result into a readable string that names only what differs from plain text,
 * so one table can cover tags, entities, breaks, links and images. The remaining tests look at
 * what such a string can't show, namely positions in the plain text, the limit on the length and
 * the fields.
 */
#include "appearance/caption/caption_parser.h"

#include <gtest/gtest.h>

#include <iomanip>
#include <sstream>

namespace {

std::wstring Hex(OLE_COLOR colour) {
    std::wostringstream text;
    // The colour is stored with red in the low byte and markup has it in front, so FF0000 in a
    // caption is expected as 0000FF. An eighth digit pair, as in 2AFF0000, isn't cut off, since
    // the width is only a minimum.
    text << std::hex << std::uppercase << std::setw(6) << std::setfill(L'0') << colour;
    return text.str();
}

// Lines as "text{look}|text{look}", one below the other.
std::wstring Described(const CHTMLElement& run) {
    std::wostringstream look;
    const TextFontInfo& font = run.font;
    const gdiplus::DrawStringDecoration& effect = font.decoration;
    if (font.bold) look << L" b";
    if (font.italic) look << L" i";
    if (font.underline) look << L" u";
    if (font.strikeout) look << L" s";
    // Asks whether a colour is set, not whether it is other than 0: black has to show up as
    // fg=000000.
    if (font.foreColour) look << L" fg=" << Hex(*font.foreColour);
    if (font.backColour) look << L" bg=" << Hex(*font.backColour);
    if (font.pointSize) look << L" " << font.pointSize << L"pt";
    if (font.font) look << L" font";
    if (run.align == RunAlign::Centre) look << L" centre";
    if (run.align == RunAlign::Right) look << L" right";
    if (run.line == RunLine::Solid) look << L" solid";
    if (run.line == RunLine::Dotted) look << L" dotted";
    if (run.lineAbove) look << L" above";
    if (run.offset) look << L" off=" << run.offset;
    if (run.link) look << L" a=" << run.link->id << L";" << run.link->options;
    if (run.icon) look << L" icon=" << run.icon;
    if (!run.picture.empty()) look << L" picture=" << run.picture;
    if (run.imageWidth) look << L" width=" << run.imageWidth;
    if (effect.gradientColour) {
        look << L" gra=" << Hex(*effect.gradientColour) << L"," << static_cast<int>(effect.gradientMode) << L","
             << effect.gradientBlend;
    }
    if (effect.outlineColour) look << L" out=" << Hex(*effect.outlineColour) << L"," << effect.outlineWidth;
    if (effect.shadowColour) {
        look << L" sha=" << Hex(*effect.shadowColour) << L"," << effect.shadowWidth << L"," << effect.shadowOffset;
    }
    // Each entry begins with a blank, and the first of them is cut off here. A run without a look
    // is given without braces.
    return look.str().empty() ? run.text : run.text + L"{" + look.str().substr(1) + L"}";
}

std::wstring Described(const std::vector<HTMLLine>& lines) {
    std::wstring text;
    for (const HTMLLine& line : lines) {
        // Comparing addresses finds the first line even if a later one has the same content.
        if (&line != &lines.front()) text += L"\n";
        for (const CHTMLElement& run : line) text += (&run == &line.front() ? L"" : L"|") + Described(run);
    }
    return text;
}

// A tag holds until it is closed or the text ends, and closing brings back the value around it:
// green inside red turns red again. Offsets add up, 4 and -6 giving -2, and excessive sizes are
// cut, 99 to 8 for an outline. A line break ends the alignment but not the bold type, and unknown
// tags stay as text.
TEST(CaptionParser, ReadsMarkupIntoRuns) {
    const struct {
        const wchar_t* text;
        const wchar_t* runs;
    } cases[] = {
        {L"", L""},
        {L"a<b>b<i>c</b>d</i>e", L"a|b{b}|c{b i}|d{i}|e"},
        {L"<B>x</B> <u>y</u><s>z", L"x{b}| |y{u}|z{s}"},
        {L"<foo>x</p> 1 < 2 <br/>", L"<foo>x</p> 1 < 2 <br/>"},
        {L"</b>x", L"x"},
        {L"<fgcolor=FF0000>x<fgcolor=00FF00>y</fgcolor>z</fgcolor>", L"x{fg=0000FF}|y{fg=00FF00}|z{fg=0000FF}"},
        {L"<fgcolor=GG0000>x</fgcolor><bgcolor=2A0000FF>y", L"x{fg=000000}|y{bg=2AFF0000}"},
        {L"<bgcolor>x</bgcolor><fgcolor", L"x|<fgcolor"},
        {L"&amp;&lt;&gt;&quot;&#65;&amp &ampx &#x41; R&D", L"&<>\"A& &ampx &#x41; R&D"},
        {L"&#8364;&#150;&#128512;&#0;", L"\x20AC\x2013\xD83D\xDE00"},
        {L"a<br>b\r\nc\n\rd\ne", L"a\nb\nc\nd\ne"},
        {L"<r><b>x<br>y", L"x{b right}\ny{b}"},
        {L"x<c>y<r>z", L"x|y{centre}|z{right}"},
        {L"<a id1; left ; top ><abbr>x</a>y</a><a>z", L"x{a=bbr;}|y{a=id1;left ; top}|z{a=;}"},
        {L"<font ;12>x<font Arial></font>y</font><font Arial; 9>z", L"x{12pt}|y{12pt}|z{9pt font}"},
        {L"<off 4>x<off -6>y</off></off>", L"x{off=4}|y{off=-2}"},
        {L"<gra>x</gra><gra FF0000;6;1>y</gra><gra ;-1>z", L"x{gra=808080,1,0}|y{gra=0000FF,2,1}|z{gra=808080,0,0}"},
        {L"<out 00FF00;99>x</out><sha>y</sha><sha 0000FF;3;-20>z",
         L"x{out=00FF00,8}|y{sha=808080,4,2}|z{sha=FF0000,3,-16}"},
        {L"<img>2</img><img>02</img><img>pic:100</img><img>3a</img><img></img>",
         L"{icon=2}|{icon=2 picture=02}|{picture=pic width=100}|{icon=3 picture=3a}"},
        {L"<img>a<b>c", L"{picture=a<b>c}"},
        {L"a<upline><solidline>b</solidline></upline><dotline></dotline>", L"a|b{solid above}|{dotted}"},
    };
    for (const auto& each : cases) EXPECT_EQ(Described(ParseCaption(each.text)), each.runs) << each.text;
}

TEST(CaptionParser, DropsBreaksOnOneLineAndKeepsPositionsOfThePlainText) {
    const std::vector<HTMLLine> lines = ParseCaption(L"a<br><b>b</b>c", {.dropBreaks = true});
    EXPECT_EQ(Described(lines), L"a|b{b}|c");
    // The break is gone from the lines but still counts as two characters, so a position means the
    // same with and without breaks.
    EXPECT_EQ(lines[0][1].start, 3u);  // behind "a", CR and LF
    EXPECT_EQ(lines[0][2].start, 4u);
}

TEST(CaptionParser, ReadsNoMoreThanTheLongestCaption) {
    const std::wstring text = L"<b>" + std::wstring(3000, L'x');
    // The limit counts the markup too: the three characters of the tag are missing from the text.
    EXPECT_EQ(ParseCaption(text)[0][0].text.size(), LongestCaption - 3);
}

// Without the option the marks are ordinary text. With it the name becomes a run of its own, and
// the closing mark without an opening one is left out.
TEST(CaptionParser, KnowsFieldsOnlyWhereTheyAreAskedFor) {
    constexpr std::wstring_view Text = L"a<%yy%>b%>";
    EXPECT_EQ(Described(ParseCaption(Text)), L"a<%yy%>b%>");
    const std::vector<HTMLLine> lines = ParseCaption(Text, {.fields = true});
    EXPECT_EQ(Described(lines), L"a|yy|b");
    EXPECT_EQ(lines[0][1].field, L"yy");
}

}  // namespace
