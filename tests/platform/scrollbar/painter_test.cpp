#include "platform/scrollbar/painter.h"

#include <gtest/gtest.h>

#include <map>

#include "platform/drawing/gdi.h"

namespace OVSCROLLBAR {
namespace {

// A vertical bar with buttons at 0 and 110 and a thumb from 50 to 70, skinned with plain colours.
struct ScrollPainter : testing::Test {
    ScrollPainter() {
        model.area = {0, 0, 20, 120};
        model.buttonHeight = 10;
        model.thumbSize = 20;
        model.range.SetPage(1);
        model.range.SetPosition(50);
        model.backgroundOf = [this](int part) { return skins.count(part) ? skins[part] : 0; };
    }
    COLORREF PixelAt(int y) {
        CMemoryContext picture(20, 120);
        PaintScrollBar(model, picture);
        return picture.PixelAt(10, y);
    }

    ScrollBarModel model;
    std::map<int, OLE_COLOR> skins;
};

constexpr int LeftButton = 5, LowerTrack = 30, Thumb = 60, UpperTrack = 90, RightButton = 115;

TEST_F(ScrollPainter, TakesTheSkinThatFitsBest) {
    skins = {{ovSBtn, 1}, {ovSBtnP, 2}, {ovVSDown, 3}, {ovVSBack, 4}, {ovVSLower, 5}, {ovVSThumbH, 6}};
    model.press.pressedPart = ovLeftBPart;
    model.press.hotPart = ovThumbPart;
    const struct {
        int y;
        COLORREF colour;
    } cases[] = {{LeftButton, 2}, {LowerTrack, 5}, {Thumb, 6}, {UpperTrack, 4}, {RightButton, 3}};
    for (const auto& now : cases) EXPECT_EQ(PixelAt(now.y), now.colour) << "at " << now.y;
}

TEST_F(ScrollPainter, APartIsDisabledRatherThanHotAndPressedRatherThanDisabled) {
    skins = {{ovVSUp, 1}, {ovVSUpP, 2}, {ovVSUpD, 3}, {ovVSUpH, 4}};
    model.press.hotPart = ovLeftBPart;
    EXPECT_EQ(PixelAt(LeftButton), 4u);
    model.isEnabled = false;
    EXPECT_EQ(PixelAt(LeftButton), 3u);
    model.press.pressedPart = ovLeftBPart;
    EXPECT_EQ(PixelAt(LeftButton), 2u);
}

TEST_F(ScrollPainter, AnOwnerDrawsInPlaceOfTheBarOrOverIt) {
    struct Owner : IPartPainter {
        bool DrawPart(unsigned part, HDC dc) override {
            if (part == ovThumbPart) FillSolid(dc, {0, 0, 20, 120}, 7);
            return part == ovThumbPart;
        }
        void DrawOverPart(unsigned, HDC dc) override { FillSolid(dc, {0, 0, 20, 5}, 8); }
    } owner;
    skins = {{ovSBtn, 1}, {ovVSBack, 4}};
    model.ownerDrawnParts = ovThumbPart | ovLeftBPart;
    CMemoryContext picture(20, 120);
    PaintScrollBar(model, picture, &owner);
    EXPECT_EQ(picture.PixelAt(10, Thumb), 7u);
    EXPECT_EQ(picture.PixelAt(10, LowerTrack), 4u) << "drawn beyond its part";
    EXPECT_EQ(picture.PixelAt(10, 2), 8u);
    EXPECT_EQ(picture.PixelAt(10, 7), 1u);
}

}  // namespace
}  // namespace OVSCROLLBAR
