/*
 * Drives a real list window with messages and checks what it tells its host, which item is on top
 * and which pixels it paints. The fixture opens the list in a popup parent, with sizes chosen so
 * that ten rows of 18 pixels fit; many of the expected positions rest on that. Model and window
 * are changed separately, so tests can also close the window or lock it while the items stay. One
 * test opens no window and counts how often sorting reads cells.
 */
#include "listwindow/list_window.h"

#include <gtest/gtest.h>

#include <functional>

#include "listwindow/header/header_bar.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_scroller.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "model/sort_by_column.h"
#include "platform/drawing/gdi.h"
#include "platform/refresh.h"

namespace {

struct Host : IListNotifications {
    std::string told;
    std::function<void()> onOffset;
    std::function<void(bool&)> onBeforeExpand;

    void OnOffsetChanged(ScrollBarEnum bar, long position) override {
        told += (bar == ovHScroll ? "x" : "y") + std::to_string(position) + " ";
        if (onOffset) onOffset();
    }
    void OnBeforeExpandItem(HITEM, bool& cancel) override {
        if (onBeforeExpand) onBeforeExpand(cancel);
    }
};

// Win32 hands out WM_PAINT here too once no other message waits, so invalid windows are painted as
// well.
void HandleMessages() {
    MSG message;
    while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) DispatchMessageW(&message);
}

// A list of 200 x 180 pixels with a hundred items in three columns of 100 pixels.
struct ListWindow : testing::Test {
    HWND parent =
        CreateWindowExW(0, L"STATIC", L"", WS_POPUP | WS_VISIBLE, 0, 0, 300, 300, nullptr, nullptr, nullptr, nullptr);
    Host host;
    CWindowList list{host};
    CListModel& model = list.Model();

    ListWindow() {
        const CRefreshScope refresh(list.RefreshLock(), Refresh::Layout);
        list.Header().settings.isVisible = false;
        // Three columns of 100 pixels stay wider than the window of 200, so there is something to
        // scroll sideways. Without bars and a header the rows have all 180 pixels.
        list.Look().settings.columnAutoResize = false;
        list.Look().settings.scrollWidth = list.Look().settings.scrollHeight = 0;
        for (int column = 0; column < 3; column++) model.columns.NewColumn(L"")->width = 100;
        for (int row = 0; row < 100; row++) Add(nullptr, L"Item " + std::to_wstring(row));
        list.Open(parent, {0, 0, 200, 180});
    }
    // Win32 destroys child windows along with their parent, and this body runs before the members
    // go, so the list is still there for its last messages.
    ~ListWindow() override { DestroyWindow(parent); }

    CWindowListItem& Add(CWindowListItem* parentItem, const std::wstring& text) {
        CWindowListItem* item = model.items.InsertItem(parentItem);
        for (int column = 0; column < 3; column++) item->GetCell(column)->PutValue(CVariant(text));
        return *item;
    }
    CWindowListItem& At(long index) { return *model.items.GetItemAt(index); }

    void Wheel(int delta, WORD keys = 0) {
        // The distance is the high word of the parameter and is read as signed; the cast to WORD
        // keeps its bits, so that -120 arrives as -120.
        SendMessageW(list.GetWindow(), WM_MOUSEWHEEL, MAKEWPARAM(keys, static_cast<WORD>(delta)), 0);
    }

    std::vector<DWORD> Screen() {
        UpdateWindow(list.GetWindow());
        CMemoryContext picture(200, 180);
        const HDC dc = GetDC(list.GetWindow());
        BitBlt(picture, 0, 0, 200, 180, dc, 0, 0, SRCCOPY);
        ReleaseDC(list.GetWindow(), dc);
        std::vector<DWORD> pixels(picture.Pixels().begin(), picture.Pixels().end());
        // The top byte carries no colour and may differ between pixels that look the same.
        for (DWORD& pixel : pixels) pixel &= 0xFFFFFF;
        return pixels;
    }
    std::vector<DWORD> PaintedAnew() {
        InvalidateRect(list.GetWindow(), nullptr, FALSE);
        return Screen();
    }
};

TEST_F(ListWindow, ScrolledPixelsAreThoseOfAFreshPicture) {
    list.Change(Refresh::Layout).backColorAlternate = 0xEEFFEE;
    list.Change(Refresh::Layout).drawGridLines = ovAllLines;
    model.items.Selection().Select(At(7));
    HandleMessages();
    // Thirty notches of three rows go further than a page, so none of the old pixels can be used
    // again, while a single notch leaves most of them to be moved.
    for (const int notches : {-1, -2, 1, -30, 5, -1}) {
        Wheel(notches * WHEEL_DELTA);
        // Screen comes first, because PaintedAnew paints over whatever scrolling has left.
        const std::vector<DWORD> scrolled = Screen();
        EXPECT_TRUE(scrolled == PaintedAnew()) << "after " << notches << " notches, at " << list.Scroller().GetPosition(ovVScroll);
    }
}

TEST_F(ListWindow, TheHostHearsOfEveryStepOfTheWheel) {
    HandleMessages();
    host.told.clear();
    Wheel(-WHEEL_DELTA);
    Wheel(-WHEEL_DELTA / 2);
    Wheel(-WHEEL_DELTA, MK_CONTROL);
    // The half notch adds nothing to the record, and Ctrl turns a notch into 16 pixels sideways.
    EXPECT_EQ(host.told, "y1 y2 y3 x16 ");
    list.Change(Refresh::Layout).columnAutoResize = true;
    host.told.clear();
    HandleMessages();
    Wheel(-WHEEL_DELTA, MK_CONTROL);
    EXPECT_EQ(host.told, "x0 y4 y5 y6 ") << "columns that fill the list don't scroll";
}

TEST_F(ListWindow, AHostMayCloseTheWindowWhileItScrolls) {
    HandleMessages();
    host.onOffset = [this] { list.DestroyWindow(); };
    Wheel(-WHEEL_DELTA);
    EXPECT_EQ(list.GetWindow(), nullptr);
    EXPECT_EQ(model.items.GetItemCount(), 100);
    // Left in place, the hook would close the new window at its first change of position.
    host.onOffset = nullptr;
    EXPECT_TRUE(list.Open(parent, {0, 0, 200, 180}));
    // The position belongs to the list and not to its window: after one notch of three rows the
    // new window starts at item 3, though the host closed the old one on the way.
    EXPECT_EQ(list.GetTopItem(), &At(3));
}

TEST_F(ListWindow, TheFirstRowStaysWhereItIsWhenOthersComeAndGoAboveIt) {
    CWindowListItem& group = At(2);
    Add(&group, L"Child");
    list.Scroller().SetPosition(ovVScroll, 50);
    CWindowListItem* top = list.GetTopItem();
    model.items.Expand(group, true);
    EXPECT_EQ(list.GetTopItem(), top);
    // One more row above the first one makes 51 out of 50 for the same item.
    EXPECT_EQ(list.Scroller().GetPosition(ovVScroll), 51);
    model.items.RemoveItem(At(0));
    EXPECT_EQ(list.GetTopItem(), top);
}

TEST_F(ListWindow, ExpandingShowsTheChildrenButKeepsTheItem) {
    HandleMessages();
    CWindowListItem& few = At(9);
    for (int i = 0; i < 3; i++) Add(&few, L"Child");
    model.items.Expand(few, true);
    // The children are rows 10 to 12 and ten rows fit, so 12 - 9 = 3 is the least scrolling that
    // shows them all.
    EXPECT_EQ(list.GetTopItem(), &At(3));
    CWindowListItem& many = At(5);
    for (int i = 0; i < 30; i++) Add(&many, L"Child");
    model.items.Expand(many, true);
    // Thirty children are more than a page, so scrolling stops when their parent is at the top.
    EXPECT_EQ(list.GetTopItem(), &many);
    Add(&At(80), L"Child");
    model.items.Expand(At(80), true);
    EXPECT_EQ(list.GetTopItem(), &many) << "an item out of view";
}

TEST_F(ListWindow, AnItemIsShownWithItsParentsUnlessTheHostRefuses) {
    CWindowListItem& child = Add(&At(80), L"Child");
    CWindowListItem& grandchild = Add(&child, L"Grandchild");
    for (int i = 0; i < 30; i++) Add(&child, L"Sibling");
    host.onBeforeExpand = [](bool& cancel) { cancel = true; };
    list.EnsureVisible(grandchild);
    EXPECT_EQ(list.GetTopItem(), &At(0));
    host.onBeforeExpand = nullptr;
    list.EnsureVisible(grandchild);
    EXPECT_EQ(list.GetRowPlace(grandchild), RowPlace::Inside);
    // The grandchild is row 82, below items 0 to 80 and the child, and 82 - 9 = 73.
    EXPECT_EQ(list.GetTopItem(), &At(73)) << "its siblings need not be seen";
}

TEST_F(ListWindow, AChangedCellThatNeedsMoreLinesMovesTheRowsBelow) {
    At(1).GetCell(0)->EditAttributes().singleLine = false;
    HandleMessages();
    const LONG before = list.GetItemRect(At(2)).top;
    // Old pixels must be on the screen before the text changes, or the comparison below could not
    // find any left behind.
    Screen();
    At(1).GetCell(0)->PutValue(CVariant(L"A text that is much too long for a column as narrow as this one is"));
    model.items.GetOwner().RefreshItem(At(1));
    EXPECT_GT(list.GetItemRect(At(2)).top, before + 18);
    HandleMessages();
    const std::vector<DWORD> screen = Screen();
    EXPECT_TRUE(screen == PaintedAnew());
}

TEST_F(ListWindow, PaintsNothingWhileLocked) {
    const std::vector<DWORD> before = PaintedAnew();
    {
        const CRefreshScope refresh(list.RefreshLock(), Refresh::Layout);
        model.items.RemoveItem(At(0));
        // The window is invalid and asked to paint, yet it must keep the old picture until the
        // scope ends.
        EXPECT_TRUE(PaintedAnew() == before);
    }
    HandleMessages();
    EXPECT_FALSE(Screen() == before);
}

TEST(ListOrder, IsSoughtAgainOnlyWhenSomethingHasChanged) {
    struct : IListNotifications {
        int reads = 0;
        void OnFormatColumn(CellName, VARIANT&) override { reads++; }
    } host;
    CWindowList list{host};
    CWindowListItems& items = list.Model().items;
    list.Model().columns.NewColumn(L"")->fireFormatColumn = true;
    for (int i = 0; i < 3; i++) items.InsertItem(nullptr);

    for (const bool isChanged : {false, true}) {
        SetSortOrder(items, 0, SortAscending);
        if (isChanged) items.GetOwner().RefreshItem(*items.GetFirstItem());
        // Setting the order may read cells as well, so the count starts after it. A single changed
        // item has all three read again.
        host.reads = 0;
        SortByChangedKeys(items);
        EXPECT_EQ(host.reads, isChanged ? 3 : 0);
    }
}

TEST_F(ListWindow, FromRightToLeftColumnsAndBarsChangeSides) {
    model.columns.GetColumn(1)->alignment = CenterAlignment;
    list.Change(Refresh::Layout).scrollWidth = 16;
    list.SetRightToLeft(true);
    EXPECT_EQ(list.Layout().Areas().verticalBar.left, 0);
    const ShownColumn& first = list.Layout().Columns().scrolled.all.back();
    EXPECT_EQ(first.index, 0);
    EXPECT_EQ(first.Right(), 200) << "the list shows where reading starts";
    EXPECT_EQ(first.column->alignment, RightAlignment);
    EXPECT_EQ(model.columns.GetColumn(1)->alignment, CenterAlignment);
    // The reference called first is not used after this, as a new column may lay the list out
    // anew; the layout is asked again instead.
    model.columns.NewColumn(L"")->width = 100;
    EXPECT_EQ(list.Layout().Columns().scrolled.all.back().Right(), 200) << "columns are added at the other end";
    list.SetRightToLeft(false);
    EXPECT_EQ(list.Layout().Columns().scrolled.all.front().index, 0);
}

}  // namespace
