// What the designer does to the skins and colours of a control.
#include <gtest/gtest.h>

#include "appearance/skin/skin_apps.h"
#include "appearance/skin/skin_format.h"
#include "control/host.h"
#include "control/trovel.h"
#include "platform/bytes/streams.h"
#include "platform/com/variant_text.h"
#include "template/design/design_format.h"
#include "template/design/design_parts.h"
#include "template/design/skin_commands.h"
#include "template/design/visual_design.h"

namespace {

// The text of a skin that differs from others only by its fill. Add passes the identifier as the
// colour, so skins with different identifiers have different texts, too.
std::wstring Skin(COLORREF colour) {
    APPEARANCE::COvSkinObjectRoot skin;
    skin.fill = colour;
    return APPEARANCE::WriteSkinText(skin);
}

// A control made directly, without a host, site or window, together with the designer's access to
// its skins and colours. The tests work on the target and the commands, and use the control's own
// properties where a host would.
struct DesignedControl : testing::Test {
    ComPtr<CTrovel> control = MakeObject<CTrovel>();
    ComPtr<IVisualDesignerTarget> access;
    // Members are set up in the order in which they stand here: Find needs the control and fills
    // "access", and the commands need the target. Moving one of them would use another before it
    // exists.
    CVisualDesignerTarget& target = Find();
    CSkinCommands skins{target};

    CVisualDesignerTarget& Find() {
        control->QueryInterface(IID_PPV_ARGS(&access));
        return *access->GetTarget();
    }
    void Add(std::initializer_list<long> identifiers) {
        for (const long identifier : identifiers) target.Skins().Add(identifier, CVariant(Skin(identifier)));
    }
    std::vector<long> Identifiers() {
        std::vector<long> identifiers;
        for (const auto& [identifier, skin] : target.Skins().All()) identifiers.push_back(identifier);
        return identifiers;
    }
};

}  // namespace

TEST_F(DesignedControl, MovesSkinsAsFarAsIdentifiersAreFree) {
    // A move takes the selected skin and those after it along. From 3, 4, 7, moving 4 up gives 3,
    // 5, 8, and moving it down changes nothing, not even the 7, because 3 is taken. At 127 there
    // is no way up. In the last case 1 stays where it is, yet 3 still moves down to 2.
    const struct {
        std::initializer_list<long> before;
        long selected;
        int by;
        std::vector<long> after;
        long selectedAfter;
    } cases[] = {
        {{3, 4, 7}, 3, 1, {4, 5, 8}, 4},  {{3, 4, 7}, 4, 1, {3, 5, 8}, 5},       {{3, 4, 7}, 4, -1, {3, 4, 7}, 4},
        {{3, 4, 7}, 3, -1, {2, 3, 6}, 2}, {{126, 127}, 126, 1, {126, 127}, 126}, {{1, 3}, 1, -1, {1, 2}, 1},
    };
    for (const auto& [before, selected, by, after, selectedAfter] : cases) {
        // The cases share one control, so each has to start without the skins of the one before.
        target.Skins().Clear();
        Add(before);
        EXPECT_EQ(skins.Move(selected, by), selectedAfter);
        EXPECT_EQ(Identifiers(), after);
    }
}

TEST_F(DesignedControl, KeepsWearingASkinThatMoves) {
    Add({3});
    // The copy refers to skin 3 by its identifier, so it has to follow when that skin moves.
    const long copy = skins.AddCopy(3);
    skins.MoveSide(copy, 2, 5);
    // The top byte names the skin and the rest is a plain colour: 0x30000FF is skin 3 with 0xFF.
    // After the move to 4 it must read 0x40000FF.
    target.SetColour(HeaderPart, 0x30000FF);
    skins.Move(3, 1);
    EXPECT_EQ(target.GetColour(HeaderPart), 0x40000FFu);
    // The first number is the skin that is copied, now 4. The 5 that MoveSide gave to side 2 is
    // the third of the four after it.
    EXPECT_EQ(VariantToText(target.Skins().All().at(copy).data), L"CP:4 0 0 5 0");

    skins.Remove(4);
    EXPECT_TRUE(target.Colours().empty()) << "nothing names a skin that is gone";
}

TEST_F(DesignedControl, KeepsASkinThatNothingReplaces) {
    Add({3});
    // Text that yields no skin is refused before the old skin is touched.
    EXPECT_FALSE(skins.Replace(3, L"no such file"));
    EXPECT_EQ(skins.Add(Skin(3)), 3) << "what is there isn't added again";
    EXPECT_EQ(Identifiers(), std::vector<long>{3});
    EXPECT_TRUE(skins.Replace(3, Skin(4)));
}

TEST_F(DesignedControl, TakesBackOnlyWhatADesignGave) {
    Add({1});
    target.SetColour(HeaderPart, 0x1000000);
    target.SetColour(FilterBarPart, 0x1000000);
    // Two designs to go between: the first dresses the header and the filter bar, the second the
    // header alone.
    const std::wstring both = target.SaveDesign();
    target.ResetColour(FilterBarPart);
    const std::wstring one = target.SaveDesign();

    control->put_VisualDesign(CBstr(both).Get());
    control->put_BackColor(255);
    control->put_BackColorHeader(123);  // the host's own since
    // The filter bar isn't in this design, so it loses what the first one gave. The header is, so
    // the design replaces the host's 123.
    control->put_VisualDesign(CBstr(one).Get());
    EXPECT_NE(target.GetColour(FilterBarPart), 0x1000000u);
    // Set once more, since the design has just written over it. The empty design then finds a
    // value that it didn't give and leaves it, as it leaves the 255 of the rows, which were in
    // neither design.
    control->put_BackColorHeader(123);
    control->put_VisualDesign(CBstr(L"").Get());
    EXPECT_EQ(target.GetColour(HeaderPart), 123u);
    EXPECT_EQ(target.GetColour(RowsPart), 255u);
    EXPECT_EQ(Identifiers(), std::vector<long>{1}) << "an empty design leaves the skins";
}

// Its colours are stored with the form, too, and are there before it.
TEST(StoredDesign, TakesItsColoursBackOnAnotherForm) {
    CHost form, other;
    OLE_COLOR usual = 0, colour = 0;
    // Read before loading, to know what the colour has to go back to.
    other.control->get_BackColorHeader(&usual);
    form.control->put_VisualDesign(CBstr(WriteDesign({{{HeaderPart, 255}}, {}})).Get());
    const ComPtr<IStream> stream = StreamOf();
    ASSERT_EQ(form.As<IPersistStreamInit>()->Save(stream.Get(), TRUE), S_OK);
    stream->Seek({}, STREAM_SEEK_SET, nullptr);
    ASSERT_EQ(other.As<IPersistStreamInit>()->Load(stream.Get()), S_OK);
    other.control->get_BackColorHeader(&colour);
    EXPECT_EQ(colour, 255u);
    // When the design was loaded, its 255 was already in place. Had it been taken for the form's
    // own colour, the header would stay at 255 now.
    other.control->put_VisualDesign(CBstr(L"").Get());
    other.control->get_BackColorHeader(&colour);
    EXPECT_EQ(colour, usual);
}

// Frames of other programs may have no buttons: the designer brings its own.
TEST(DesignPage, AppliesByItselfInABareWindow) {
    // Makes sure that nothing is left from earlier tests, or the same check at the end would say
    // nothing about this one.
    ASSERT_TRUE(CanUnload());
    // Optional, so that the host and its control can go before the last check.
    std::optional<CHost> shown(std::in_place);
    CHost& host = *shown;
    ComPtr<IPropertyPage> page;
    CreateObject(CLSID_VisualDesign).As(&page);
    PROPPAGEINFO info = {.cb = sizeof(info)};
    ASSERT_EQ(page->GetPageInfo(&info), S_OK);
    EXPECT_EQ(std::wstring(info.pszTitle) + L", " + info.pszDocString, L"Visual Design, WYSWYG Visual Design");
    CoTaskMemFree(info.pszTitle);
    CoTaskMemFree(info.pszDocString);

    const std::wstring text = WriteDesign({{{HeaderPart, 255}}, {}});
    host.control->put_VisualDesign(CBstr(text).Get());
    IUnknown* controls[] = {host.control.Get(), host.control.Get()};  // the first is dressed
    const RECT place = {0, 0, info.size.cx, info.size.cy};
    EXPECT_EQ(page->Apply(), S_OK) << "of nothing";
    page->SetObjects(2, controls);
    ASSERT_EQ(page->Activate(host.window, &place, TRUE), S_OK);
    // The control was never activated and has no window here, so the first child of the host's
    // window is the page.
    const HWND dialog = GetWindow(host.window, GW_CHILD), designer = GetDlgItem(dialog, CVisualDesign::Identifier);
    const auto press = [&](int button) {
        SendMessageW(designer, WM_COMMAND, MAKEWPARAM(button, BN_CLICKED),
                     reinterpret_cast<LPARAM>(GetDlgItem(designer, button)));
    };
    OLE_COLOR colour = 0;
    // Takes the design off the control while the page still holds its text. Cancel must not bring
    // it back, and OK must.
    host.control->put_VisualDesign(CBstr(L"").Get());
    press(IDCANCEL);
    host.control->get_BackColorHeader(&colour);
    EXPECT_NE(colour, 255u);
    press(IDOK);
    host.control->get_BackColorHeader(&colour);
    EXPECT_EQ(colour, 255u);
    EXPECT_EQ(page->Deactivate(), S_OK);
    EXPECT_EQ(page->Activate(host.window, &place, TRUE), S_OK) << "again";
    // Released without Deactivate: the page has to destroy its window by itself.
    page = nullptr;  // still shown
    EXPECT_FALSE(IsWindow(designer));
    shown.reset();
    EXPECT_TRUE(CanUnload()) << "nothing stays";
}
