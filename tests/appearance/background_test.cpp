/*
 * Checks that descriptions of backgrounds survive being read and written, and that their parts are
 * painted in the right places. The text tests compare strings alone. The others paint through the
 * fixture, which clears a small bitmap and reports chosen pixels as letters, so that a picture can
 * be compared as a short string. Two objects made from one text are also checked for keeping their
 * changed values apart.
 */
#include "appearance/backgrounds/background.h"

#include <gtest/gtest.h>

#include "appearance/backgrounds/background_text.h"
#include "plain_look.h"
#include "platform/com/variant_text.h"
#include "platform/drawing/colour.h"

using namespace APPEARANCE;

namespace {

// What is drawn into 20 by 20 pixels, each given as a letter.
class Backgrounds : public testing::Test {
protected:
    std::wstring Draw(const CClientSkinObjectExt& background, std::vector<POINT> points) {
        constexpr RECT all = {0, 0, 20, 20};
        // Cleared to white each time, so that a pixel nobody painted reads as a dot and nothing
        // remains of an earlier picture in the same test.
        FillSolid(m_dc, all, RGB(255, 255, 255));
        background.Draw(m_dc, all, m_look);
        std::wstring seen;
        for (const POINT& point : points) {
            // Only pure colours have a letter. A blended pixel, as at the edge of a glyph, becomes
            // a question mark, which still counts as painted when captions are looked for.
            const COLORREF pixel = m_dc.PixelAt(point.x, point.y);
            seen += pixel == RGB(255, 255, 255) ? L'.'
                    : pixel == RGB(255, 0, 0)   ? L'r'
                    : pixel == RGB(0, 0, 255)   ? L'b'
                                                : L'?';
        }
        return seen;
    }
    std::wstring Draw(const std::wstring& text, std::vector<POINT> points) {
        return Draw(CClientSkinObjectExt(m_texts.Read(text)), std::move(points));
    }

    CMemoryContext m_dc{20, 20};
    PlainLook m_look;
    CMapSkinObjectRootExts m_texts;
};

// The first three lie on a diagonal, one pixel apart, and so tell how thick an edge is: a plain
// frame gives "r.." there and a thick one "rr.".
constexpr POINT Corner = {0, 0}, Second = {1, 1}, Third = {2, 2}, Middle = {10, 10}, End = {19, 19};

}  // namespace

// What is written has one notation, whatever was read: 255 becomes RGB(255,0,0), as red is the low
// byte, and 2147483663 becomes 0x8000000F. A bare "bottom" is written with its size of 50%, and an
// unknown name is dropped.
TEST(BackgroundText, ReadsWhatHostsWriteAndWritesWhatItReads) {
    const struct {
        const wchar_t* text;
        const wchar_t* written;
    } cases[] = {
        {L"", L""},
        {L" Left [ 4 , BackColor = RGB(1,2,0x03) ] , client", L"left[4,back=RGB(1,2,3)],client"},
        {L"top[25%](right[3,frame=255,framethick]),bottom",
         L"top[25%](right[3,pattern=0x000,framethick,frame=RGB(255,0,0)]),bottom[50%]"},
        {L"[(1,2,50%,100%-4),text='a,]',align=0x22,wordwrap]",
         L"none[(1,2,50%,100%-4),text=`a,]`,wordwrap,align=0x22]"},
        {L"root[transparent,back=0x1000000](client)", L"root[back=0x01000000,transparent](client)"},
        {L"client[pic=3,back=-1,data=\"x\"]", L"client[back=-1,data=`x`]"},
        {L"client[pattern=4,pattern=1,patterncolor=rgb(1,1,1)]", L"client[pattern=0x005]"},
        {L"client[unknown=1,text=`open", L"client"},
        {L"client left", L"client"},
        {L"client[back=2147483663]( )", L"client[back=0x8000000F]"},
    };
    for (const auto& [text, written] : cases) EXPECT_EQ(WriteBackground(ReadBackground(text)), written) << text;
}

TEST(BackgroundText, KeepsTextsWithQuotesAndBackslashes) {
    // Texts are written between backticks, so a backtick inside, or a backslash just before the
    // closing one, would end the text in the wrong place if it were written as it is.
    for (const wchar_t* text : {L"C:\\Plans\\", L"`", L"\\`", L"a\\\\`b\\\\", L"'\"\\'"}) {
        CSkinObjectExt root;
        root.text = text;
        root.data = CVariant(text);
        const CSkinObjectExt read = ReadBackground(WriteBackground(root));
        EXPECT_EQ(read.text, text);
        EXPECT_EQ(VariantToText(read.data), text);
    }
}

TEST(BackgroundText, SurvivesBracketsWithoutEnd) {
    // A reader that called itself for each bracket without a limit would run out of stack here.
    std::wstring deep;
    for (int i = 0; i < 100000; i++) deep += L"client(";
    EXPECT_EQ(ReadBackground(deep).children.size(), 1u);
    EXPECT_TRUE(ReadBackground(std::wstring(100000, L'[')).children.size());
}

// The last case shows that a part is cut off at its parent: it asks for 20 by 20 pixels inside a
// strip of two rows, and the third pixel stays white. It also covers the red part before it, as
// later parts are painted on top.
TEST_F(Backgrounds, DrawEachPartInItsPlace) {
    const struct {
        const wchar_t* text;
        const wchar_t* seen;  // at the corner, the second and third pixel from it, the middle and the opposite corner
    } cases[] = {
        {L"root[back=RGB(255,0,0)]", L"rrrrr"},
        {L"left[2,back=RGB(255,0,0)],client[back=RGB(0,0,255)]", L"rrbbb"},
        {L"none[(50%,50%,5,5),back=RGB(255,0,0)]", L"...r."},
        {L"client[frame=RGB(255,0,0)]", L"r...r"},
        {L"client[frame=RGB(255,0,0),framethick]", L"rr..r"},
        {L"client[pattern=1,patterncolor=RGB(0,0,255)]", L"bbbbb"},
        {L"client[pattern=13,patterncolor=RGB(0,0,255)]", L"....."},
        {L"client[back=RGB(255,0,0),transparent](top[1,back=RGB(0,0,255)])", L"b...."},
        {L"top[2](client[back=RGB(255,0,0)],none[(0,0,20,20),back=RGB(0,0,255)])", L"bb..."},
    };
    for (const auto& [text, seen] : cases) {
        EXPECT_EQ(Draw(text, {Corner, Second, Third, Middle, End}), seen) << text;
    }
}

TEST_F(Backgrounds, AlignTheirCaptions) {
    // Tells whether anything is painted in one quarter of the bitmap, the 10 by 10 pixels from
    // this corner on. The exact shape of a glyph doesn't matter this way.
    const auto half = [&](const wchar_t* text, int left, int top) {
        std::vector<POINT> points;
        for (int y = top; y < top + 10; y++) {
            for (int x = left; x < left + 10; x++) points.push_back({x, y});
        }
        return Draw(text, points).find_first_not_of(L'.') != std::wstring::npos;
    };
    // A full stop in a tiny font leaves so little ink that it can lie within a single quarter.
    const wchar_t* const inLastCorner = L"client[text=`<font ;4>.`,align=0x33]";
    EXPECT_TRUE(half(inLastCorner, 10, 10));
    EXPECT_FALSE(half(inLastCorner, 0, 0));
    EXPECT_TRUE(half(L"client[text=`<font ;4>.`,align=0]", 0, 0));
}

TEST_F(Backgrounds, OfOneTextHaveValuesOfTheirOwn) {
    const std::wstring text = L"left[2,back=RGB(255,0,0)](client),client[frame=RGB(0,0,255)]";
    CClientSkinObjectExt changed(m_texts.Read(text)), other(m_texts.Read(text));
    // Parts are numbered from the outside in, each before its neighbour: left is 1, the client
    // inside it 2 and the framed client 3. An empty value takes the frame away, and there is no
    // part 9, so that call must do nothing.
    changed.SetValue(1, BackgroundValue::Fill, CVariant(0xFF0000));
    changed.SetValue(3, BackgroundValue::FrameColour, CVariant());
    changed.SetValue(9, BackgroundValue::Fill, CVariant(1));
    EXPECT_EQ(Draw(changed, {Corner, End}), L"b.");
    EXPECT_EQ(Draw(other, {Corner, End}), L"rb");
    EXPECT_EQ(VariantToLong(changed.GetValue(1, BackgroundValue::Fill)), 0xFF0000);
    EXPECT_TRUE(changed.GetValue(3, BackgroundValue::FrameColour).IsEmpty());
    // The text of a part includes the parts inside it, and here it shows none of the changes made
    // to the other object.
    EXPECT_EQ(VariantToText(other.GetValue(1, BackgroundValue::Text)), L"left[2,back=RGB(255,0,0)](client)");
}
