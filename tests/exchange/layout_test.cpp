/*
 * Turns stored texts into a view state and puts such states back into a list with a chart. The
 * first tests only parse short texts written by hand; the later ones build a view, take its state,
 * write it as text, read it again and restore it. Parsing yields nothing when no known entry is
 * found, so each state is checked or known to exist before it is used.
 */
#include <gtest/gtest.h>

#include "chartpane/chart_notifications.h"
#include "chartpane/selected_dates.h"
#include "chartpane/window_pane.h"
#include "exchange/layout/arrangement.h"
#include "exchange/layout/state_text.h"
#include "listwindow/list_notifications.h"
#include "listwindow/list_window.h"
#include "listwindow/list_with_chart.h"
#include "model/list_model.h"
#include "model/sort_by_column.h"
#include "platform/com/date.h"
#include "platform/refresh.h"

TEST(StoredView, TakesNumbersWrittenByHand) {
    // The last of several equal keys wins, whatever its case and the spaces around it. Each minus
    // turns the sign, so --7 is 7 and -+7 is -7. A fraction is cut off, while numbers that are
    // malformed or too large become 0; a quoted number leaves the position unset, which differs
    // from 0.
    const struct {
        const wchar_t* text;
        std::optional<long> position;
    } cases[] = {
        {L"HScroll=10\r\n hscroll = 20", 20}, {L"a;;HScroll=5;b=\"", 5}, {L"hscroll=--7", 7},   {L"hscroll=-+7", -7},
        {L"hscroll=2.25", 2},                 {L"hscroll=1e3", 0},       {L"hscroll=1,5", 0},   {L"HScroll=", 0},
        {L"hscroll=99999999999999999999", 0}, {L"hscroll=\"5\"", {}},    {L"vscroll=1\n", {}},
    };
    for (const auto& [text, position] : cases) {
        const std::optional<ViewState> state = ReadState(text);
        ASSERT_TRUE(state) << CBstr(text).Text().c_str();
        EXPECT_EQ(state->column, position) << CBstr(text).Text().c_str();
    }
    // None of these holds a known key with an equals sign, so there is no state at all rather than
    // an empty one.
    for (const wchar_t* nothing : {L"", L" \r\n", L"word", L"=5", L"abcd", L"name=5"}) EXPECT_FALSE(ReadState(nothing));
}

TEST(StoredView, KnowsWhereATextEnds) {
    // A quote ends the text only if a separator or the end follows it, and in the third case not
    // even then, because 6" behind the semicolon is no entry. Without a closing quote the rest of
    // the input is swallowed and hscroll is lost.
    const struct {
        const wchar_t *text, *filter;
        bool goesOn;
    } cases[] = {
        {L"\"a;b\r\nc\";hscroll=1", L"a;b\r\nc", true}, {L"\"5\" x 7\"\r\nhscroll=1", L"5\" x 7", true},
        {L"\"5\"; 6\"\r\nhscroll=1", L"5\"; 6", true},  {L"\"\"\"\"", L"\"\"", false},
        {L"\"a\" ;\r\n hscroll = 1", L"a", true},       {L"\"a\" b;hscroll=1", L"", true},
        {L"\"a;hscroll=1", L"", false},                 {L"\"", L"", false},
    };
    for (const auto& [text, filter, goesOn] : cases) {
        // The count of columns comes first so that c0 has a column to belong to.
        const std::optional<ViewState> state = ReadState(std::wstring(L"columns=1;c0.filter=") + text);
        EXPECT_EQ(state->columns.at(0).filter, filter) << CBstr(text).Text().c_str();
        EXPECT_EQ(state->column.has_value(), goesOn) << CBstr(text).Text().c_str();
    }
}

TEST(StoredView, ReadsDatesOfEachCountry) {
    // Month, day and year keep this order throughout; only the signs between the numbers vary, and
    // the seconds may be left out.
    for (const wchar_t* date : {L"#12/31/2026 18:05:00#", L"#12. 31. 2026 18.05#", L"# 12-31-2026, 18 h 5#"}) {
        const std::optional<ViewState> state = ReadState(std::wstring(L"Chart.FirstVisibleDate=") + date);
        EXPECT_EQ(state->chart.firstDate, DateFromParts(2026, 12, 31, 18, 5)) << CBstr(date).Text().c_str();
    }
}

// Hosts keep such texts for years, in files that suffer.
TEST(StoredView, RestoresWhatIsLeftOfADamagedText) {
    IListNotifications nobody;
    IChartNotifications nothing;
    CListWithChart view(nobody, nothing);
    CListModel& model = view.List().Model();
    for (const wchar_t* key : {L"a", L"b", L"c"}) model.columns.NewColumn(key)->key = key;
    // Items 0, 3 and 6 are roots and the two after each are its children: for 4, 4 / 3 * 3 gives
    // parent 3.
    for (long i = 0; i < 9; i++) model.items.InsertItem(i % 3 ? model.items.GetItemAt(i / 3 * 3) : nullptr);
    view.Chart().selectedDates.Select(*DateFromParts(2026, 12, 31, 18, 5));
    const std::wstring stored = WriteState(*TakeState(view));
    ASSERT_EQ(*ReadState(stored)->chart.selectedDates.begin(), *DateFromParts(2026, 12, 31, 18, 5));
    for (size_t i = 0; i < stored.size(); i++) {
        std::wstring damaged = stored;
        // An A becomes a slash, so the damaged text differs from the stored one at every position.
        damaged[i] = damaged[i] == L'A' ? L'/' : L'A';
        EXPECT_FALSE(ReadState(stored.substr(0, i))) << "half a view";
        // The same view is used for all rounds, so whatever a damaged text did to it is the
        // starting point of the next.
        for (const std::wstring& text : {damaged, stored.substr(i)}) {
            if (const std::optional<ViewState> state = ReadState(text)) RestoreState(view, *state);
            ASSERT_FALSE(view.List().RefreshLock().IsRefreshLocked());
            for (long column = 0; column < 3; column++) {
                // Looking up a column by its own position must lead back to it; two columns that
                // share a position would fail here.
                ASSERT_EQ(model.columns.GetAtPosition(model.columns.GetColumn(column)->GetPosition()),
                          model.columns.GetColumn(column));
            }
        }
    }
}

TEST(StoredView, GroupsByNoMoreColumnsThanTheUserDid) {
    IListNotifications nobody;
    IChartNotifications nothing;
    const auto fill = [](CListWithChart& view) {
        CListModel& model = view.List().Model();
        for (const wchar_t* caption : {L"Task", L"Owner", L"Place"}) model.columns.NewColumn(caption);
        for (int i = 0; i < 4; i++) model.items.InsertItem(nullptr);
        model.items.SortKeys().SetSingleSort(false);
        model.items.Groups().Enable(true);
    };
    CListWithChart view(nobody, nothing), other(nobody, nothing);
    fill(view);
    fill(other);
    CWindowListItems& items = view.List().Model().items;
    items.SortKeys().Add(1);
    SortByChangedKeys(items);
    SortByClick(items, 2, true, true);
    RestoreState(other, *ReadState(WriteState(*TakeState(view))));
    const CListModel& restored = other.List().Model();
    // Both columns are sorted by, but only column 1 was grouped and thereby hidden. Restoring must
    // not make a group of the column that was clicked.
    EXPECT_TRUE(restored.columns.GetColumn(2)->visible);
    EXPECT_FALSE(restored.columns.GetColumn(1)->visible);
}
