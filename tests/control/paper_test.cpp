/*
 * Prints the control onto small bitmaps and compares pages by counting them and by a checksum of
 * their pixels. CFilledHost supplies the rows, while CPrinter starts a job, asks for one page
 * after the other and keeps the checksum of the last. Many tests print twice, with one thing
 * changed, and expect equal or different sums, so they hold no pictures to compare with. The last
 * two take the view as a metafile instead, and one of them plays it back to look at single pixels.
 */
#include <gtest/gtest.h>

#include <objsafe.h>

#include <algorithm>

#include "control/events/event_table.h"
#include "control/host.h"
#include "platform/com/bstr.h"
#include "platform/com/safe_array.h"
#include "platform/drawing/gdi.h"

namespace {

// A list of so many rows without a chart.
class CFilledHost : public CHost {
public:
    explicit CFilledHost(long rows) {
        ComPtr<IChart> chart;
        control->get_Chart(&chart);
        // Without width the chart adds no pages, so their number depends on rows and columns;
        // tests that need the chart widen it again.
        chart->put_PaneWidth(VARIANT_TRUE, 0);
        ComPtr<IColumns> columns;
        control->get_Columns(&columns);
        columns->Add(CBstr(L"Task").Get(), CVariant().Out());
        control->get_Items(&items);
        for (long row = 0; row < rows; ++row) {
            HITEM item = 0;
            items->AddItem(CVariant(row), &item);
        }
    }

    ComPtr<IItems> items;
};

// Stands for the print component, which has the paper and asks for the pages.
class CPrinter {
public:
    // Start already uses both members, so it has to come after they are initialised.
    CPrinter(CHost& host, const wchar_t* options) : m_pages(host.As<IPrintExt>()), m_options(options) { Start(); }

    void Start() {
        long count = 0;
        EXPECT_EQ(m_pages->StartPrint(m_options, &count), S_OK);
        // The count comes back as -1 instead of a number of pages, so the end shows only in
        // m_more.
        EXPECT_EQ(count, -1);
    }
    HRESULT Print() {
        const CMemoryContext page(200, 120);
        // White all over first, so that pixels which the control leaves alone count the same in
        // each sum.
        PatBlt(page, 0, 0, 200, 120, WHITENESS);
        const HRESULT result = m_pages->PrintPage(m_options, HandleToLong(static_cast<HDC>(page)), 0, &m_more);
        sum = 0;
        // The factor makes the place of a pixel matter: 1 followed by 2 gives 33, but 2 followed
        // by 1 gives 63. Overflow just wraps, as the type is unsigned.
        for (const DWORD pixel : page.Pixels()) sum = sum * 31 + pixel;
        // Dark means that red, green and blue are all below 128: 0x7F7F7F is, while 0x808080 and a
        // pure red aren't.
        const auto isDark = [](DWORD pixel) { return !(pixel & 0x808080); };
        // The first 15 lines of 200 pixels are the top of the page; a page counts once, however
        // many dark pixels it has there.
        titledPages += std::ranges::any_of(page.Pixels().first(200 * 15), isDark);
        return result;
    }
    // Counts the calls, so a page that fails is included, and continues from wherever the job
    // stands: after one Print it returns the number of pages left.
    int PrintAll() {
        int pages = 0;
        do ++pages;
        while (Print() == S_OK && m_more);
        return pages;
    }

    DWORD sum = 0;        // of the last page
    int titledPages = 0;  // with a text at the top

private:
    ComPtr<IPrintExt> m_pages;
    CVariant m_options;
    VARIANT_BOOL m_more = VARIANT_FALSE;
};

}  // namespace

TEST(Paper, IsPrintedPageByPage) {
    CFilledHost host(20);
    CPrinter all(host, L"");
    ASSERT_EQ(all.Print(), S_OK);
    const DWORD first = all.sum;
    // The first page has been printed above, so the 20 rows take four pages together.
    EXPECT_EQ(all.PrintAll(), 3) << "with five or six rows below the header of each page";
    EXPECT_EQ(all.Print(), E_UNEXPECTED) << "no blank page follows";

    all.Start();
    all.Print();
    all.Start();  // the job before was broken off
    all.Print();
    // Start must go back to the first page even in the middle of a job, or this would be the sum
    // of the second.
    EXPECT_EQ(all.sum, first);

    EXPECT_EQ(CPrinter(host, L"Print=Selection").PrintAll(), 1) << "with nothing selected";
    HITEM item = 0;
    host.items->get_ItemByIndex(3, &item);
    host.items->put_SelectItem(item, VARIANT_TRUE);
    EXPECT_EQ(CPrinter(host, L"Print=Selection").PrintAll(), 1);
    EXPECT_EQ(CPrinter(host, L"FitToPage=on").PrintAll(), 1);
    // At half the size about twice as many rows fit on a page, which makes two pages of the four.
    EXPECT_EQ(CPrinter(host, L"FitToPage=50%").PrintAll(), 2);

    ComPtr<IChart> chart;
    host.control->get_Chart(&chart);
    chart->put_PaneWidth(VARIANT_TRUE, 50);
    EXPECT_GT(CPrinter(host, L"DateStart=1/1/2026;DateEnd=2/1/2026").PrintAll(), 4);
    // Dates in the wrong order are exchanged instead of giving an empty range.
    EXPECT_EQ(CPrinter(host, L"DateStart=2/1/2026;DateEnd=1/1/2026").PrintAll(),
              CPrinter(host, L"DateStart=1/1/2026;DateEnd=2/1/2026").PrintAll());
}

TEST(Paper, ShowsTheLastDateAndOnEachPageItsMonth) {
    CFilledHost host(1);
    ComPtr<IChart> chart;
    ComPtr<ILevel> months;
    host.control->get_Chart(&chart);
    chart->put_PaneWidth(VARIANT_TRUE, 50);
    chart->put_LevelCount(2);
    chart->get_Level(0, &months);
    months->put_Label(CVariant(L"<%mmmm%><||><||>16"));
    months->put_Alignment(static_cast<AlignmentEnum>(CenterAlignment | ovHOutside));

    CPrinter june(host, L"ColumnsOnEveryPage=-9;DateStart=6/1/2026;DateEnd=6/30/2026");
    EXPECT_EQ(june.PrintAll(), 3);
    EXPECT_EQ(june.titledPages, 3);
    CPrinter toEvening(host, L"ColumnsOnEveryPage=-9;DateStart=6/1/2026;DateEnd=6/30/2026 23:00");
    toEvening.PrintAll();
    // An end without a time includes its whole day, so it reaches as far as 23:00 does. The sums
    // are those of the last page, where a difference would show.
    EXPECT_EQ(june.sum, toEvening.sum);

    CPrinter without(host, L"DateStart=6/1/2026;DateEnd=6/2/2026");
    without.PrintAll();
    HITEM item = 0;
    host.items->get_ItemByIndex(0, &item);
    // The bar ends as 6/1 begins, exactly at the left edge of the paper, where a caption placed
    // beside it could still show.
    host.items->AddBar(item, CVariant(L"Task"), CVariant(L"5/4/2026"), CVariant(L"6/1/2026"), CVariant(L"key"),
                       CVariant(L"done"));
    CPrinter with(host, L"DateStart=6/1/2026;DateEnd=6/2/2026");
    with.PrintAll();
    EXPECT_EQ(with.sum, without.sum) << "nor does a bar that ended before leave its caption";

    chart->put_ShowNonworkingUnits(VARIANT_FALSE);
    chart->put_ShowNonworkingDates(VARIANT_FALSE);
    // 6/1/2026 is a Monday, so these ranges end on the Friday and on the Sunday of the same week;
    // the two hidden days must add nothing.
    CPrinter toFriday(host, L"DateStart=6/1/2026;DateEnd=6/5/2026");
    toFriday.PrintAll();
    CPrinter toSunday(host, L"DateStart=6/1/2026;DateEnd=6/7/2026");
    toSunday.PrintAll();
    EXPECT_EQ(toFriday.sum, toSunday.sum) << "no Monday follows where weekends aren't shown";
    // Shown again, so that the comparison by hours starts from the same settings as the first
    // ones.
    chart->put_ShowNonworkingUnits(VARIANT_TRUE);
    chart->put_ShowNonworkingDates(VARIANT_TRUE);

    chart->put_UnitScale(ovHour);
    CPrinter day(host, L"DateStart=6/1/2026;DateEnd=6/1/2026");
    day.PrintAll();
    CPrinter toLastHour(host, L"DateStart=6/1/2026;DateEnd=6/1/2026 23:00");
    toLastHour.PrintAll();
    // In hours as well, a day without a time runs to its last hour and not just to midnight at its
    // start.
    EXPECT_EQ(day.sum, toLastHour.sum);
}

TEST(Paper, BeginsWhereTheListIsScrolledTo) {
    CFilledHost host(1);
    host.Activate();
    // Switched off so that the columns keep the 150 set below and the list is wider than its
    // window.
    host.control->put_ColumnAutoResize(VARIANT_FALSE);
    ComPtr<IColumns> columns;
    host.control->get_Columns(&columns);
    for (long index = 0; index < 8; ++index) {
        ComPtr<IColumn> column;
        // Column 0 is the one from CFilledHost, so seven are added; eight of 150 make the 1200
        // used below.
        if (index) columns->Add(CBstr(L"Column").Get(), CVariant().Out());
        columns->get_Item(CVariant(index), &column);
        column->put_Width(150);
    }
    RECT shown;
    GetClientRect(host.ControlWindow(), &shown);
    const auto pagesBeyond = [&](long scrolledBy, VARIANT_BOOL isRightToLeft) {
        host.control->put_RightToLeft(isRightToLeft);
        // The position counts from the left, but a list from right to left begins at the right.
        // With a window 300 wide, being 100 past the beginning means 1200 - 300 - 100 = 800.
        host.control->put_ScrollPos(VARIANT_FALSE, isRightToLeft ? 1200 - shown.right - scrolledBy : scrolledBy);
        return CPrinter(host, L"").PrintAll();
    };
    for (const VARIANT_BOOL isRightToLeft : {VARIANT_FALSE, VARIANT_TRUE}) {
        // A page of 200 has room for one column of 150. Scrolled by 100, the first is still partly
        // seen and eight pages follow; by 200 it is out of view, which leaves seven.
        EXPECT_EQ(pagesBeyond(100, isRightToLeft), 8) << "a column that is seen in part is printed whole";
        EXPECT_EQ(pagesBeyond(200, isRightToLeft), 7);
    }
}

TEST(Paper, HasNoLinksToRowsThatAreNotPrinted) {
    CFilledHost host(2);
    ComPtr<IChart> chart;
    host.control->get_Chart(&chart);
    chart->put_PaneWidth(VARIANT_TRUE, 50);
    HITEM rows[2];
    for (const long row : {0, 1}) {
        host.items->get_ItemByIndex(row, &rows[row]);
        host.items->AddBar(rows[row], CVariant(L"Task"), CVariant(L"6/1/2026"), CVariant(L"6/3/2026"), CVariant(L"key"),
                           CVariant());
    }
    // The second row alone goes to paper, so the link added later starts at a row that isn't
    // there.
    host.items->put_SelectItem(rows[1], VARIANT_TRUE);
    constexpr const wchar_t* Options = L"Print=Selection;ColumnsOnEveryPage=-9;DateStart=5/30/2026;DateEnd=6/5/2026";
    CPrinter without(host, Options);
    without.Print();
    host.items->AddLink(CVariant(L"link"), rows[0], CVariant(L"key"), rows[1], CVariant(L"key"));
    CPrinter with(host, Options);
    with.Print();
    EXPECT_EQ(with.sum, without.sum);
}

TEST(Paper, RowsMayGoWhileTheyArePrinted) {
    CFilledHost host(20);
    ComPtr<IColumns> columns;
    ComPtr<IColumn> column;
    host.control->get_Columns(&columns);
    columns->get_Item(CVariant(0), &column);
    column->put_FireFormatColumn(VARIANT_TRUE);
    // The job starts before the handler listens, so the rows are still there then and go while a
    // page is being drawn.
    CPrinter printer(host, L"");
    const auto sink = host.Listen([&](DISPID event, DISPPARAMS&) {
        if (event == event::FormatColumn.id) host.items->RemoveAllItems();
    });
    // The page must end with an error, not go on with rows that no longer exist.
    EXPECT_TRUE(FAILED(printer.Print()));
}

TEST(Paper, IsHandedOutAsAMetafile) {
    CFilledHost host(3);
    CVariant bytes, none;
    EXPECT_EQ(host.control->CopyTo(CBstr(L"").Get(), bytes.Out()), S_OK);
    ASSERT_EQ(bytes.Type(), VT_ARRAY | VT_UI1);
    // Copied out, because the pointer comes from a temporary that ends with this statement.
    const ENHMETAHEADER header = *CArrayData(bytes.Get().parray).As<ENHMETAHEADER>();
    EXPECT_EQ(header.dSignature, static_cast<DWORD>(ENHMETA_SIGNATURE));

    // Without a name the picture goes to the clipboard, replacing what was there, and no bytes
    // come back.
    EXPECT_EQ(host.control->CopyTo(nullptr, none.Out()), S_OK);
    EXPECT_EQ(none.Get().boolVal, VARIANT_FALSE);
    EXPECT_TRUE(IsClipboardFormatAvailable(CF_ENHMETAFILE));

    ComPtr<IObjectSafety> safety;
    host.control->QueryInterface(IID_IObjectSafety, reinterpret_cast<void**>(safety.GetAddressOf()));
    safety->SetInterfaceSafetyOptions(IID_IDispatch, INTERFACESAFE_FOR_UNTRUSTED_CALLER,
                                      INTERFACESAFE_FOR_UNTRUSTED_CALLER);
    // Under these restrictions a script may not have a file written.
    EXPECT_EQ(host.control->CopyTo(CBstr(L"C:\\view.png").Get(), none.Out()), E_ACCESSDENIED);
}

TEST(Paper, MetafilesHaveTheColoursOfRowsOnDaysOff) {
    CFilledHost host(2);
    ComPtr<IChart> chart;
    host.control->get_Chart(&chart);
    chart->put_PaneWidth(VARIANT_TRUE, 400);
    HITEM item = 0;
    for (const long row : {0, 1}) {
        host.items->get_ItemByIndex(row, &item);
        chart->put_ItemBackColor(item, RGB(255, 255, 0));
    }
    // The loop has left item at the second row, so the bar lies there and the first row shows its
    // background alone.
    host.items->AddBar(item, CVariant(L"Task"), CVariant(L"6/1/2026"), CVariant(L"6/30/2026"), CVariant(), CVariant());

    CVariant bytes;
    ASSERT_EQ(host.control->CopyTo(CBstr(L"").Get(), bytes.Out()), S_OK);
    const HENHMETAFILE metafile =
        SetEnhMetaFileBits(bytes.Get().parray->rgsabound[0].cElements, CArrayData(bytes.Get().parray).As<BYTE>());
    ENHMETAHEADER header;
    GetEnhMetaFileHeader(metafile, sizeof(header), &header);
    // The bounds include their last pixel: a right edge of 399 means a width of 400.
    const CMemoryContext page(header.rclBounds.right + 1, header.rclBounds.bottom + 1);
    PatBlt(page, 0, 0, page.Width(), page.Height(), WHITENESS);
    const RECT all = {0, 0, page.Width(), page.Height()};
    PlayEnhMetaFile(page, metafile, &all);
    DeleteEnhMetaFile(metafile);
    const std::span<DWORD> row = page.Pixels().subspan(static_cast<size_t>(page.Width()) * 21, page.Width());
    // The last 126 pixels, seven days of 18, contain a weekend whichever day they end on.
    const std::span<DWORD> week = row.last(7 * 18);
    EXPECT_EQ(std::ranges::count(week, 0xFFFFFFu), 0);
    EXPECT_GT(std::ranges::count(week, 0xC0C0C0u), 0) << "the days off";
    // Pixels hold red in the high byte, unlike COLORREF, so the yellow of the rows is 0xFFFF00
    // here. Five working days can give at most 90 such pixels; more means that the days off are
    // yellow as well.
    EXPECT_GT(std::ranges::count(week, 0xFFFF00u), 5 * 18) << "between their dots, too";
    const std::span<DWORD> bar = page.Pixels().subspan(static_cast<size_t>(page.Width()) * 45, page.Width());
    EXPECT_EQ(std::ranges::count(bar.last(15 * 18), 0xFFFFFFu), 0) << "nor is a hatched bar white";
}
