/*
 * Compares what CSheet paints into a picture in memory with the screen, or with another sheet of
 * the same plan. The fixture opens a list with a chart, fills both, scrolls them and lets them
 * paint, so that a test starts with finished windows and a count of zero notifications. A sheet
 * takes its content from the view and its range from the options, and its size tells how large the
 * picture has to be. Painting it must neither notify the host nor change the windows.
 */
#include "listwindow/sheet.h"

#include <gtest/gtest.h>

#include <string>

#include "bars/chart_model.h"
#include "chartpane/chart_notifications.h"
#include "chartpane/chart_settings.h"
#include "chartpane/time_axis.h"
#include "chartpane/window_pane.h"
#include "listwindow/filter/filtering.h"
#include "listwindow/list_layout.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_scroller.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "listwindow/window_look.h"
#include "model/list_model.h"
#include "platform/drawing/gdi.h"
#include "platform/refresh.h"

namespace {

constexpr SIZE Client = {500, 300};
constexpr DATE First = 46000;
constexpr long Rows = 60;

using Pixels = std::vector<DWORD>;

Pixels Read(CMemoryContext& picture) {
    Pixels pixels(picture.Pixels().begin(), picture.Pixels().end());
    for (DWORD& pixel : pixels) pixel &= 0xFFFFFF;
    return pixels;
}

// Linked tasks, each a day later than the one above it. The list is scrolled by some rows, the chart by a week.
struct Sheet : testing::Test {
    // One count serves for all notifications here: a sheet must raise none of them, so which one
    // it was doesn't matter.
    struct Host : IListNotifications, IChartNotifications {
        int told = 0;
        void OnOffsetChanged(ScrollBarEnum, long) override { told++; }
        void OnOversizeChanged(ScrollBarEnum, long) override { told++; }
        void OnLayoutChanged() override { told++; }
        void OnDateChange() override { told++; }
    } host;
    HWND parent =
        CreateWindowExW(0, L"STATIC", L"", WS_POPUP | WS_VISIBLE, 0, 0, 600, 400, nullptr, nullptr, nullptr, nullptr);
    CListWithChart view{host, host};
    CWindowList& list = view.List();
    CListModel& model = list.Model();

    Sheet() {
        {
            // The block ends this scope, so the lock is gone before the list opens.
            const CRefreshScope refresh(list.RefreshLock(), Refresh::Layout);
            // Scroll bars take no room here, so the client area of the window can be compared with
            // a sheet of the same size.
            list.Look().settings.scrollWidth = list.Look().settings.scrollHeight = 0;
            list.Look().settings.drawGridLines = ovAllLines;
            list.Look().settings.backColorAlternate = 0xEEFFEE;
            view.Chart().settings.drawGridLines = ovAllLines;
            view.Chart().settings.hasScrollBar = false;
            view.Chart().settings.width = 300;
            for (const wchar_t* name : {L"Task", L"Who"}) model.columns.NewColumn(name);
            CItemBar* above = nullptr;
            for (long row = 0; row < Rows; row++) {
                CWindowListItem& item = *model.items.InsertItem(nullptr);
                item.GetCell(0)->PutValue(CVariant(L"Task " + std::to_wstring(row)));
                CItemBar* bar = view.ChartModel().bars.BarsOf(item).AddBar(
                    CVariant(), CVariant(L"Task"), CVariant::Date(First + row), CVariant::Date(First + row + 3), {});
                if (above) view.ChartModel().links.AddLink(CVariant(row), *above, *bar);
                above = bar;
            }
        }
        list.Open(parent, {0, 0, Client.cx, Client.cy});
        list.Scroller().SetPosition(ovVScroll, 8);  // so far that dotted lines stand as in an unscrolled list
        view.Chart().time.SetFirstVisibleDate(First + 7);
        Show();
    }
    ~Sheet() override { DestroyWindow(parent); }

    void Show() {
        MSG message;
        while (PeekMessageW(&message, nullptr, 0, 0, PM_REMOVE)) DispatchMessageW(&message);
        UpdateWindow(list.GetWindow());
        // The chart has a window of its own, which updating the list's window doesn't paint.
        UpdateWindow(view.Chart().GetWindow());
        // Comes last, since the messages and the painting before it may notify the host.
        host.told = 0;
    }
    Pixels Screen() {
        CMemoryContext picture(Client.cx, Client.cy);
        const RECT chart = list.Layout().Areas().chart;
        const auto copy = [&](HWND window, const RECT& to) {
            const HDC dc = GetDC(window);
            BitBlt(picture, to.left, to.top, Width(to), Height(to), dc, 0, 0, SRCCOPY);
            ReleaseDC(window, dc);
        };
        copy(list.GetWindow(), {0, 0, Client.cx, Client.cy});
        // Comes second, because the copy of the list covers the whole picture and would wipe out
        // the chart.
        copy(view.Chart().GetWindow(), chart);
        return Read(picture);
    }
};

}  // namespace

TEST_F(Sheet, OfTheWindowsSizeShowsWhatTheScreenDoes) {
    // All tasks match the pattern, so the filter adds its bar but takes no row away.
    model.columns.GetColumn(0)->filter.SetText(L"Task*");
    model.columns.GetColumn(0)->filter.SetType(ovPattern);
    ApplyFilter(list);
    list.Scroller().SetPosition(ovVScroll, 8);
    Show();
    ASSERT_FALSE(IsRectEmpty(&list.Layout().Areas().filterBar));
    CMemoryContext picture(Client.cx, Client.cy);
    CSheet sheet(view, {.size = Client, .showsSelection = true});
    EXPECT_TRUE(sheet.Paint(picture, {0, 0, Client.cx, Client.cy}));
    const Pixels painted = Read(picture), screen = Screen();
    long different = 0, first = -1;
    for (size_t i = 0; i < screen.size(); i++) {
        if (painted[i] == screen[i]) continue;
        // Only the first difference is kept, for the message: pixel 1234 would lie at 1234 % 500 =
        // 234 and 1234 / 500 = 2.
        if (!different++) first = static_cast<long>(i);
    }
    EXPECT_EQ(different, 0) << "from " << first % Client.cx << ", " << first / Client.cx;
}

TEST_F(Sheet, HoldsThePlanBeyondTheScreenAndLeavesThatAsItWas) {
    const Pixels before = Screen();
    CWindowListItem& closed = *model.items.Rows().At(Rows - 1);
    // The child stays hidden under the closed last row, so the sheet below still has 60 rows.
    model.items.InsertItem(&closed);
    Show();
    // The sheet has to lay out and paint its own picture even while the list's refresh is locked.
    const CRefreshScope locked(list.RefreshLock());
    CSheet sheet(view, {.dates = BarDates{First, First + 70}});
    const long unit = view.Chart().time.scale.Layout().Base()->WidthOf(0);
    EXPECT_EQ(sheet.Size().cx - sheet.ListWidth(), 70 * unit);
    EXPECT_EQ(sheet.Size().cy - sheet.HeaderHeight(), Rows * RowPitch(model.items, closed.height));

    // In one piece, and in pieces of any size.
    const auto paint = [&](SIZE piece) {
        CMemoryContext all(sheet.Size().cx, sheet.Size().cy);
        for (long y = 0; y < sheet.Size().cy; y += piece.cy) {
            for (long x = 0; x < sheet.Size().cx; x += piece.cx) {
                CMemoryContext part(piece.cx, piece.cy);
                // Pieces at the right and bottom reach beyond the sheet, and Paint still has to
                // succeed; BitBlt cuts off what lies outside.
                EXPECT_TRUE(sheet.Paint(part, {x, y, x + piece.cx, y + piece.cy}));
                BitBlt(all, x, y, piece.cx, piece.cy, part, 0, 0, SRCCOPY);
            }
        }
        return Read(all);
    };
    EXPECT_TRUE(paint(sheet.Size()) == paint({333, 217}));
    EXPECT_EQ(host.told, 0);
    // Reads what is already there without asking for a repaint, so it would show any trace the
    // sheet has left.
    EXPECT_TRUE(Screen() == before);
}

TEST_F(Sheet, IsTheSameWithoutAWindow) {
    const auto paint = [&] {
        CSheet sheet(view, {.dates = BarDates{First, First + 70}});
        CMemoryContext picture(sheet.Size().cx, sheet.Size().cy);
        EXPECT_TRUE(sheet.Paint(picture, {0, 0, sheet.Size().cx, sheet.Size().cy}));
        return Read(picture);
    };
    const Pixels before = paint();
    // Only the window goes; the rows, bars and settings that a sheet is made from stay.
    list.DestroyWindow();
    EXPECT_TRUE(paint() == before);
}

TEST_F(Sheet, FindsColumnsByTheirPositions) {
    model.columns.NewColumn(L"Cost");
    model.columns.GetColumn(0)->visible = false;
    for (const bool rightToLeft : {false, true}) {
        list.Look().settings.rightToLeft = rightToLeft;
        list.Look().settings.countLockedColumns = 1;
        // Made anew in each turn, after the settings have changed. The positions are the same in
        // both directions, and locking a column doesn't shift them either.
        const CSheet sheet(view);
        EXPECT_EQ(sheet.ColumnStart(0), 0);
        EXPECT_EQ(sheet.ColumnStart(1), 0) << "the first one is hidden";
        EXPECT_EQ(sheet.ColumnStart(2), model.columns.GetColumn(1)->width);
        // One past the last column gives the width of the whole list.
        EXPECT_EQ(sheet.ColumnStart(3), sheet.ListWidth());
    }
}

TEST_F(Sheet, SaysWhenRowsHaveGone) {
    CSheet sheet(view, {.rows = RowRange{10, 12}, .hasBands = false, .hasChart = false});
    CMemoryContext picture(sheet.Size().cx, sheet.Size().cy);
    const RECT all = {0, 0, sheet.Size().cx, sheet.Size().cy};
    // The range includes both its ends: 10, 11 and 12 make three rows.
    EXPECT_EQ(all.bottom, 3 * RowPitch(model.items, model.items.Rows().At(10)->height));
    EXPECT_TRUE(sheet.Paint(picture, all));
    model.items.RemoveItem(*model.items.Rows().At(11));
    // Row 11 lay within the range, so the sheet no longer matches the list, and Paint reports it
    // by its result.
    EXPECT_FALSE(sheet.Paint(picture, all));
}
