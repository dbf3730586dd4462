#include "platform/window/frame.h"

#include <gtest/gtest.h>

#include "platform/drawing/gdi.h"
#include "platform/window/messages.h"
#include "platform/window/window.h"

namespace {

constexpr OLE_COLOR FrameElement = 0x01000000;
constexpr OLE_COLOR OtherElement = 0x02000000;

// Frames windows with element 1, whose left border can grow; leaves their upper left corner free.
struct Elements : IColourElements {
    bool HasElement(OLE_COLOR) const override { return true; }
    void DrawByColour(OLE_COLOR, HDC dc, const RECT& rect) override { FillSolid(dc, rect, RGB(200, 0, 0)); }
    HRGN RegionOf(OLE_COLOR, const RECT& rect) override {
        return CreateRectRgn(rect.left + 1, rect.top, rect.right, rect.bottom);
    }
    std::wstring WidthOf(OLE_COLOR) const override { return {}; }
    std::wstring HeightOf(OLE_COLOR) const override { return {}; }
    std::optional<RECT> ClientRectOf(OLE_COLOR colour, const RECT& rect) const override {
        if (colour != FrameElement) return std::nullopt;
        return RECT{rect.left + left, rect.top + 3, rect.right - 2, rect.bottom - 1};
    }
    int left = 5;
};

struct FrameTest : testing::Test {
    FrameTest() {
        static const CWindowClass kind({.name = L"Kimbaret.Trovel.TestFrame"});
        window.Create(kind, nullptr, {100, 100, 200, 160}, WS_POPUP | WS_VISIBLE);
        child.Create(kind, window.GetWindow(), {10, 10, 20, 20}, WS_CHILD);
    }
    // The window's client area, within the window.
    RECT Client() {
        MSG message;
        while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) DispatchMessageW(&message);
        RECT rect;
        GetClientRect(window.GetWindow(), &rect);
        MapWindowPoints(window.GetWindow(), nullptr, reinterpret_cast<POINT*>(&rect), 2);
        OffsetRect(&rect, -100, -100);
        return rect;
    }
    LONG ChildLeft() const {
        RECT rect;
        GetWindowRect(child.GetWindow(), &rect);
        return rect.left - 100;
    }
    int RegionKind() const { return GetWindowRgn(window.GetWindow(), CGdiRegion(CreateRectRgn(0, 0, 0, 0))); }
    COLORREF PixelAt(int x, int y) const {
        const HDC dc = GetWindowDC(window.GetWindow());
        const COLORREF colour = GetPixel(dc, x, y);
        ReleaseDC(window.GetWindow(), dc);
        return colour;
    }

    Elements elements;
    CUnkWindowImpl window;
    CUnkWindowImpl child;
};

void ExpectRect(const RECT& rect, const RECT& expected) {
    EXPECT_TRUE(EqualRect(&rect, &expected))
        << rect.left << ", " << rect.top << ", " << rect.right << ", " << rect.bottom;
}

TEST_F(FrameTest, ElementTakesItsPlaceAndShapesTheWindow) {
    EXPECT_FALSE(window.Frame().SetFrame(&elements, RGB(1, 2, 3)));
    EXPECT_FALSE(window.Frame().SetFrame(&elements, OtherElement));
    ExpectRect(Client(), {0, 0, 100, 60});

    EXPECT_TRUE(window.Frame().SetFrame(&elements, FrameElement));
    ExpectRect(Client(), {5, 3, 98, 59});
    EXPECT_EQ(ChildLeft(), 15);
    EXPECT_NE(RegionKind(), ERROR);
    EXPECT_EQ(PixelAt(2, 30), RGB(200, 0, 0));

    elements.left = 7;
    MoveWindow(window.GetWindow(), 100, 100, 120, 60, TRUE);
    ExpectRect(Client(), {7, 3, 118, 59});
    EXPECT_EQ(ChildLeft(), 17);

    window.Frame().RemoveFrame();
    ExpectRect(Client(), {0, 0, 120, 60});
    EXPECT_EQ(RegionKind(), ERROR);
}

TEST_F(FrameTest, MayOnlyShapeTheWindow) {
    window.Frame().SetFrame(&elements, FrameElement, FrameUse::ShapeOnly);
    ExpectRect(Client(), {0, 0, 100, 60});
    EXPECT_NE(RegionKind(), ERROR);
}

TEST_F(FrameTest, BordersAndShadowSurroundTheClientArea) {
    window.Frame().SetBorders({.outer = BLACK_BRUSH, .inner = GRAY_BRUSH, .hasShadow = true});
    ExpectRect(Client(), {2, 2, 94, 54});
    EXPECT_EQ(PixelAt(0, 10), RGB(0, 0, 0));
    EXPECT_EQ(PixelAt(1, 10), RGB(128, 128, 128));
    EXPECT_EQ(PixelAt(95, 10), RGB(0, 0, 0));
}

TEST(Frame, NeedsAWindow) {
    Elements elements;
    CUnkWindowImpl window;
    EXPECT_FALSE(window.Frame().SetFrame(&elements, FrameElement));
    EXPECT_FALSE(window.Frame().HasFrame());
}

}  // namespace
