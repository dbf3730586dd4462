/*
 * Checks the types of bars, first as plain objects and then through their COM interface, and the
 * icons that stand at the corners of bars. A collection finds types by name. One type may have
 * several names, and it leaves the collection with the last of them, though whoever still holds it
 * can go on using it. Through COM, the tests look mainly at what is kept, what follows another
 * setting and what is quietly ignored. The icon tests compare pixels, both of the built-in shapes
 * and of an icon that a host supplies.
 */
#include <gtest/gtest.h>

#include "bars/automation/bars.h"
#include "bars/types/corner_art.h"
#include "bars/types/corner_icons.h"
#include "platform/com/variant_text.h"

namespace {

constexpr OLE_COLOR Blue = 0xFF0000;

std::wstring NameOf(const CViewBar* type) { return type ? type->GetName() : L"none"; }

TEST(BarTypes, AreComposedByTheirNames) {
    struct Case {
        const wchar_t* name;
        OLE_COLOR colour;  // the base's, or that of a plain new type
        const wchar_t* progress;
        const wchar_t* nonWorking;
    };
    // A name reads as base, then % and the progress type, then : and the type for time off. In the
    // wrong order, as in Task:Split%Progress, the base still gives its colour but no parts are
    // found. With an unknown base the parts are dropped too, and a plain type with colour 0 is
    // made.
    for (const Case& c : std::initializer_list<Case>{{L"Task%Progress:Split", Blue, L"Progress", L"Split"},
                                                     {L"Task%Progress", Blue, L"Progress", L"none"},
                                                     {L"Task:Split", Blue, L"none", L"Split"},
                                                     {L"Task:Split%Progress", Blue, L"none", L"none"},
                                                     {L"Work%Progress:Split", 0, L"none", L"none"},
                                                     {L"%", 0, L"none", L"none"}}) {
        // Each name gets a new collection, so that no composed type of an earlier case can be
        // found by a later one.
        CViewBars types;
        types.AddDefaults();
        const auto type = types.Add(c.name);
        EXPECT_EQ(type->look.colour, c.colour) << c.name;
        EXPECT_EQ(NameOf(type->GetProgressType()), c.progress) << c.name;
        EXPECT_EQ(NameOf(type->GetNonWorkingType()), c.nonWorking) << c.name;
    }
}

TEST(BarTypes, EndWithTheLastOfTheirNames) {
    CViewBars types;
    const auto task = types.Add(L"Task"), other = types.Add(L"Other");
    task->AddName(L"A");
    // The count is that of names: Task, A and Other. GetAll gives each type once, however many
    // names it has.
    EXPECT_EQ(types.GetCount(), 3);
    EXPECT_EQ(types.GetAll().size(), 2u);
    EXPECT_EQ(task->GetName(), L"A");

    // A name belongs to one type at a time, so this takes it from the first type, which lives on
    // under A.
    other->AddName(L"Task");
    EXPECT_EQ(task->GetName(), L"A");
    other->AddName(L"A");
    // With A its last name is gone too, and it no longer belongs to the collection.
    EXPECT_EQ(task->GetOwner(), nullptr);
    // Removing by one name removes the type with all three it has by now: Other, Task and A.
    types.Remove(CVariant(L"Other"));
    EXPECT_EQ(types.GetCount(), 0);
    // A type without an owner can't enter the collection again by being given a name.
    other->AddName(L"B");
    EXPECT_EQ(types.GetCount(), 0);
}

TEST(BarTypes, OverlayWhenThereIsSomethingToShow) {
    CViewBars types;
    types.AddDefaults();
    CViewBar& task = *types.Find(L"Task");
    Overlaying& overlaying = task.overlaying;
    // Whether there is something to show depends on the mode and its own option: intersecting
    // needs the name of a type that exists, and a stack refuses -1, while a cascade takes even -5.
    // A mode that is not known, such as 7, shows nothing.
    for (const auto& [mode, option, expected] : std::initializer_list<std::tuple<long, CVariant, bool>>{
             {ovOverlaidBarsNone, {}, false},
             {ovOverlaidBarsOffset, CVariant(0), true},
             {ovOverlaidBarsIntersect, CVariant(L"Nobody"), false},
             {ovOverlaidBarsIntersect, CVariant(L"Split"), true},
             {ovOverlaidBarsStack, CVariant(-1), false},
             {ovOverlaidBarsStack, CVariant(0), true},
             {ovOverlaidBarsCascade, CVariant(-5), true},
             {7, {}, false}}) {
        overlaying.mode = mode;
        overlaying.options[mode] = option;
        EXPECT_EQ(types.HasOverlaying(), expected) << mode << " with " << VariantToLong(option);
    }
    // Left out are the type itself, the unknown name and the second Split. Progress, written here
    // after a space, doesn't come out either, though there is a type of that name.
    task.overlaidGroup = L"Split, Progress,Task,Nobody,Split,Summary";
    std::wstring group;
    for (const CViewBar* type : task.GetOverlaidGroupTypes()) group += type->GetName() + L"/";
    EXPECT_EQ(group, L"Split/Summary/");
}

struct BarsObject : testing::Test {
    ComPtr<COM::CBars> bars = MakeObject<COM::CBars>();

    ComPtr<IBar> Add(const wchar_t* name) {
        ComPtr<IBar> bar;
        EXPECT_EQ(bars->Add(CBstr(name).Get(), &bar), S_OK);
        return bar;
    }
};

TEST_F(BarsObject, GivesTheSameObjectForTheSameType) {
    const auto task = Add(L"Task");
    EXPECT_EQ(Add(L"Task").Get(), task.Get());
    EXPECT_EQ(task->put_Shortcut(CBstr(L"T").Get()), S_OK);
    ComPtr<IBar> found;
    // The shortcut is a further name, by which the same object is found.
    EXPECT_EQ(bars->get_Item(CVariant(L"T"), &found), S_OK);
    EXPECT_EQ(found.Get(), task.Get());
    EXPECT_EQ(bars->Remove(CVariant(0)), S_OK);
    // Asking for what isn't there succeeds and gives null, so hosts have to look at the pointer
    // and not only at the result.
    EXPECT_EQ(bars->get_Item(CVariant(0), &found), S_OK);
    EXPECT_FALSE(found);

    // What a host still holds keeps its settings; the name is free again.
    OLE_COLOR colour = 0;
    EXPECT_EQ(task->put_Color(5), S_OK);
    EXPECT_EQ(task->get_Color(&colour), S_OK);
    EXPECT_EQ(colour, 5u);
    // The old object is still held here, so a new one can't happen to get the same address.
    EXPECT_NE(Add(L"Task").Get(), task.Get());
    EXPECT_EQ(bars->Add(nullptr, &found), E_FAIL);
}

TEST_F(BarsObject, LetsColoursOfTheHistogramFollow) {
    const auto bar = Add(L"Task");
    const auto read = [&](HRESULT (STDMETHODCALLTYPE IBar::*get)(OLE_COLOR*)) {
        // A value that no case expects, so a getter that writes nothing is noticed.
        OLE_COLOR colour = 1;
        (bar.Get()->*get)(&colour);
        return colour;
    };
    bar->put_Color(10);
    // The border follows the histogram's colour, which in turn follows the bar's colour until it
    // is set.
    EXPECT_EQ(read(&IBar::get_HistogramBorderColor), 10u);
    bar->put_HistogramColor(20);
    bar->put_Color(11);
    EXPECT_EQ(read(&IBar::get_HistogramColor), 20u);
    EXPECT_EQ(read(&IBar::get_HistogramBorderColor), 20u);
    // Setting the value that it already has, 20, makes the colour follow the bar's again, so the
    // 12 set next comes through.
    bar->put_HistogramColor(20);
    bar->put_Color(12);
    EXPECT_EQ(read(&IBar::get_HistogramColor), 12u);

    OLE_COLOR colour = 0;
    bar->get_HistogramCumulativeColor(7, &colour);
    EXPECT_EQ(colour, 0x0000FFu);
    // Writing to an index out of range, 7 or -1, changes nothing, and reading there goes on giving
    // red.
    bar->put_HistogramCumulativeColor(7, 9);
    bar->put_HistogramCumulativeColor(-1, 9);
    bar->get_HistogramCumulativeColor(7, &colour);
    EXPECT_EQ(colour, 0x0000FFu);
}

TEST_F(BarsObject, StoresWhatFitsAndLeavesTheRest) {
    const auto bar = Add(L"Task");
    OverlaidBarsTypeEnum type = ovOverlaidBarsNone;
    bar->put_OverlaidType(static_cast<OverlaidBarsTypeEnum>(8195));
    bar->get_OverlaidType(&type);
    EXPECT_EQ(type, 8195);

    // The 7 shows whether the getter writes. For a property that isn't known it succeeds but
    // leaves the caller's value as it was.
    CVariant value(7);
    EXPECT_EQ(bar->put_Def(static_cast<ItemBarPropertyEnum>(56), CVariant(1)), S_OK);
    EXPECT_EQ(bar->get_Def(static_cast<ItemBarPropertyEnum>(56), const_cast<VARIANT*>(&value.Get())), S_OK);
    EXPECT_EQ(VariantToLong(value), 7);
    EXPECT_EQ(bar->get_Def(ovBarKey, value.Out()), S_OK);
    EXPECT_TRUE(value.IsEmpty());
    EXPECT_EQ(bar->put_Overlaid(static_cast<OverlaidBarsTypeEnum>(5), CVariant(1)), S_OK);
    EXPECT_EQ(bar->get_Overlaid(static_cast<OverlaidBarsTypeEnum>(5), value.Out()), S_OK);
    EXPECT_TRUE(value.IsEmpty());

    const auto copy = [&](const wchar_t* from) {
        ComPtr<IBar> made;
        EXPECT_EQ(bars->Copy(CBstr(from).Get(), CBstr(std::wstring(L"Like ") + from).Get(), &made), S_OK);
        long height = 0;
        made->get_Height(&height);
        return height;
    };
    bar->put_Height(20);
    EXPECT_EQ(copy(L"Task"), 20);
    // Copying a type that doesn't exist still makes one, with the height of 11 that a new type
    // has.
    EXPECT_EQ(copy(L"Nobody"), 11);
}

TEST(CornerIcons, AreTheSameOnBothSides) {
    // An even size has no middle column, which makes it a case of its own beside the odd ones.
    for (const int size : {11, 17, 22}) {
        for (long shape = ovShapeIconUp1; shape <= ovShapeIconStar; shape++) {
            // Arrows to the side are mirrored from top to bottom, the other shapes from left to
            // right. For the first, a counts columns and b rows; for the others it is the other
            // way round.
            const bool isSideways = shape == ovShapeIconLeft || shape == ovShapeIconRight;
            for (const long frame : {0, 0xF000}) {
                const CornerPixels pixels = DrawCornerArt(shape | frame, size);
                int wrong = 0;
                for (int a = 0; a < size; a++) {
                    for (int b = 0; b < size; b++) {
                        const int mirrored = size - 1 - b;
                        wrong += isSideways ? pixels[b * size + a] != pixels[mirrored * size + a]
                                            : pixels[a * size + b] != pixels[a * size + mirrored];
                    }
                }
                EXPECT_EQ(wrong, 0) << "shape " << shape << " of " << size << " pixels, frame " << frame;
            }
        }
    }
}

TEST(CornerIcons, OfHostsTakeTheBarsColours) {
    // Black, white, red and nothing, a quarter each.
    CMemoryContext art(16, 16);
    const DWORD quarters[] = {0xFF000000, 0xFFFFFFFF, 0xFFFF0000, 0};
    // The first index comes from the half of the height, the second from the half of the width.
    // Pixel 200 gives 1 * 2 + 1 = 3, the transparent quarter at the bottom right.
    for (int i = 0; i < 256; i++) art.Pixels()[i] = quarters[(i / 128) * 2 + i % 16 / 8];
    const BYTE opaque[32] = {};
    ICONINFO info = {TRUE, 0, 0, CreateBitmap(16, 16, 1, 1, opaque), art.DetachBitmap().Detach()};
    // CreateIconIndirect copies both bitmaps, so they stay with the caller and have to be freed
    // here.
    const CGdiBitmap mask(info.hbmMask), colours(info.hbmColor);
    const CIcon icon(CreateIconIndirect(&info));

    CShapeIcons icons;
    EXPECT_FALSE(icons.Add(99, nullptr));
    EXPECT_TRUE(icons.Add(99, icon));
    CMemoryContext dc(20, 20);
    icons.Draw(dc, {4, 4, 15, 15}, 99, RGB(0, 0, 200), RGB(50, 60, 70));
    // Black takes the first colour and white the second. Red keeps its own red channel and gets
    // the blue of the first colour, and where the icon is transparent the black canvas stays.
    EXPECT_EQ(dc.PixelAt(4, 4), RGB(0, 0, 200));
    EXPECT_EQ(dc.PixelAt(14, 4), RGB(50, 60, 70));
    EXPECT_EQ(dc.PixelAt(4, 14), RGB(255, 0, 200));
    EXPECT_EQ(dc.PixelAt(14, 14), RGB(0, 0, 0));

    icons.Remove(ovShapeIconStar);
    EXPECT_FALSE(icons.Has(ovShapeIconStar));
    // The number of a built-in shape that was removed can be taken by an icon of the host.
    EXPECT_TRUE(icons.Add(ovShapeIconStar, icon));
    EXPECT_TRUE(icons.Has(ovShapeIconStar));
}

}  // namespace
