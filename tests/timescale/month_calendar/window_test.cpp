// What clicks, drags and keys do in a calendar, and in the one that pops up.
#include <gtest/gtest.h>

#include "appearance/plain_look.h"
#include "platform/window/fake_input.h"
#include "timescale/month_calendar/select_date.h"

// Lets test failures print ranges. It is found by the namespace of DayRange, so it can't move into
// the unnamed namespace below.
static void PrintTo(const DayRange& days, std::ostream* out) { *out << days.first << " to " << days.last; }

namespace {

using Ranges = std::vector<DayRange>;

DATE March(int day) { return *DateFromParts(2026, 3, day); }
POINT CentreOf(const RECT& rect) { return {(rect.left + rect.right) / 2, (rect.top + rect.bottom) / 2}; }

// One month, with weeks from Sunday: 1 March 2026 is in the first cell.
struct CalendarWindow : testing::Test {
    // The look and the input come before the calendar, which is built from them; members are
    // constructed in the order of their declaration.
    PlainLook look;
    FakeInput input;
    CCalendarWindow calendar{look, input};
    // Gets one entry for each notice, so the tests can tell how often a choice was reported as
    // well as how it was made.
    std::vector<PickedBy> picked;

    CalendarWindow() {
        calendar.settings.words.weeks.firstDay = ovSunday;
        calendar.settings.isMultiple = true;
        calendar.onPicked = [this](PickedBy how) { picked.push_back(how); };
        calendar.SelectDates({March(10), March(10)});
        // Asked for after the settings are made, as they affect the size, and before the window is
        // created with it.
        const SIZE size = calendar.GetSizeOfOneMonth();
        calendar.Create(nullptr, {0, 0, size.cx, size.cy}, WS_POPUP);
    }

    // Builds a layout like the window's own from its current settings and client size, so points
    // can be computed instead of written down. It doesn't know which month the window has moved
    // to.
    CCalendarLayout Layout(DATE month = March(1)) const {
        RECT client;
        GetClientRect(calendar.GetWindow(), &client);
        const CalendarMetrics texts = MeasureCalendar(calendar.settings, look);
        return CCalendarLayout(calendar.settings, texts, {client.right, client.bottom}, month);
    }
    // Cells count row by row from the top left, seven to a row. They name places, not dates: after
    // the window shows another month the same cell holds another day.
    POINT PlaceOf(int cell) const {  // the 1st is cell 0
        const CCalendarLayout layout = Layout();
        return CentreOf(layout.CellOf(layout.Months()[0], cell / 7, cell % 7));
    }
    void PointAt(POINT point) {
        // The fake cursor is in screen coordinates, while layouts give client ones.
        ClientToScreen(calendar.GetWindow(), &point);
        input.cursor = point;
    }
    // Presses there, moves on if there is more than one place, and lets the button go.
    void Drag(const std::vector<POINT>& places, std::set<int> keys = {}) {
        // The calendar handles the whole drag before SendMessageW returns, so the moves and the
        // release are scripted beforehand. Place i is reached at 50 * i ticks and the button goes
        // up 50 ticks after the last one, so two places give a release at 100.
        input.keys = std::move(keys);
        input.buttons = {MouseButton::Primary};
        for (size_t i = 0; i < places.size(); i++) {
            input.script.emplace(input.ticks + 50 * i, [this, point = places[i]] { PointAt(point); });
        }
        input.script.emplace(input.ticks + 50 * places.size(), [this] { input.buttons.clear(); });
        // The cursor must already be at the first place when the press arrives, to agree with the
        // message's coordinates.
        PointAt(places[0]);
        SendMessageW(calendar.GetWindow(), WM_LBUTTONDOWN, 0, MAKELPARAM(places[0].x, places[0].y));
        // Keys are let go here, or the next drag would still count as one with Ctrl or Shift.
        input.keys.clear();
    }
    void Press(WPARAM key, std::set<int> keys = {}) {
        input.keys = std::move(keys);
        SendMessageW(calendar.GetWindow(), WM_KEYDOWN, key, 0);
        input.keys.clear();
    }
};

TEST_F(CalendarWindow, ClicksAndDragsSelectDays) {
    Drag({PlaceOf(4)});
    EXPECT_EQ(calendar.GetDates(), (Ranges{{March(5), March(5)}}));
    // Goes from the 5th to the 21st and back to the 9th; the days beyond the 9th must not stay
    // selected.
    Drag({PlaceOf(4), PlaceOf(20), PlaceOf(8)});
    EXPECT_EQ(calendar.GetDates(), (Ranges{{March(5), March(9)}}));
    // Ctrl toggles the 7th, where the press is, and moving on to the 13th changes nothing more.
    Drag({PlaceOf(6), PlaceOf(12)}, {VK_CONTROL});
    EXPECT_EQ(calendar.GetDates(), (Ranges{{March(5), March(6)}, {March(8), March(9)}})) << "one day for each click";
    // With Shift the 5th and the 13th grow to the Sunday and Saturday around them.
    Drag({PlaceOf(4), PlaceOf(12)}, {VK_SHIFT});
    EXPECT_EQ(calendar.GetDates(), (Ranges{{March(1), March(14)}})) << "whole weeks";
    EXPECT_EQ(picked, std::vector(4, PickedBy::Mouse));

    calendar.settings.isMultiple = false;
    // With a single selection the day follows the mouse, so the place of release counts.
    Drag({PlaceOf(4), PlaceOf(8)});
    EXPECT_EQ(calendar.GetDates(), (Ranges{{March(9), March(9)}}));
}

TEST_F(CalendarWindow, EscapeTakesADragBack) {
    // Falls between the press at 0 and the move at 50 ticks, so the drag is under way but not
    // finished. The old selection returns and no choice is reported.
    input.script.emplace(input.ticks + 20, [this] { PostMessageW(calendar.GetWindow(), WM_KEYDOWN, VK_ESCAPE, 0); });
    Drag({PlaceOf(4), PlaceOf(8)});
    EXPECT_EQ(calendar.GetDates(), (Ranges{{March(10), March(10)}}));
    EXPECT_TRUE(picked.empty());
}

TEST_F(CalendarWindow, AnArrowThatIsHeldLeafsFasterAndFaster) {
    const CCalendarLayout layout = Layout();
    const POINT arrow = CentreOf(*layout.ArrowOf(layout.Months()[0], CalendarPart::NextMonth));
    // Three steps lead from March to June, and the second wait, 144 ms, is shorter than the first
    // of 160.
    Drag({arrow, arrow, arrow, arrow, arrow, arrow, arrow});  // 350 ms: at 0, 160 and 304
    Drag({PlaceOf(10)});                                      // the first cell is 31 May then
    EXPECT_EQ(calendar.GetDates()[0].first, *DateFromParts(2026, 6, 10));
}

TEST_F(CalendarWindow, ADayOfTheNextMonthBringsThatIntoView) {
    // Cell 33 is 33 days after 1 March, which is 3 April.
    Drag({PlaceOf(33)});
    EXPECT_EQ(calendar.GetDates(), (Ranges{{*DateFromParts(2026, 4, 3), *DateFromParts(2026, 4, 3)}}));
    // The same cell would be 4 March if the window hadn't moved on to April.
    Drag({PlaceOf(3)});  // April begins on a Wednesday
    EXPECT_EQ(calendar.GetDates()[0].first, *DateFromParts(2026, 4, 1));
}

TEST_F(CalendarWindow, KeysMoveAndExtendTheSelection) {
    Press(VK_RIGHT);
    EXPECT_EQ(calendar.GetDates(), (Ranges{{March(11), March(11)}}));
    // The 11th stays as the fixed end: down extends to the 18th, and left draws back to the 17th.
    Press(VK_DOWN, {VK_SHIFT});
    Press(VK_LEFT, {VK_SHIFT});
    EXPECT_EQ(calendar.GetDates(), (Ranges{{March(11), March(17)}}));
    Press(VK_LEFT, {VK_CONTROL});
    EXPECT_EQ(calendar.GetDates(), (Ranges{{March(11), March(17)}})) << "the focus alone moves";
    // Moves a month on from the focus, which Ctrl had put on the 16th, and not from the end of the
    // selection on the 17th.
    Press(VK_NEXT);
    EXPECT_EQ(calendar.GetDates()[0].first, *DateFromParts(2026, 4, 16));
    // Five keys were pressed, but moving the focus alone isn't a choice.
    EXPECT_EQ(picked, std::vector(4, PickedBy::Key));
    calendar.SelectDates({*DateFromParts(2024, 1, 31), *DateFromParts(2024, 1, 31)});
    Press(VK_NEXT);
    // 31 January has no match in February, so the day is cut to the last one of the leap year.
    EXPECT_EQ(calendar.GetDates()[0].first, *DateFromParts(2024, 2, 29));
}

TEST_F(CalendarWindow, ACompareButtonLeavesOneDayAndIsReleasedBySeveral) {
    calendar.settings.hasCompareButtons = true;
    calendar.SelectDates({March(10), March(12)});
    // Computed after the buttons are turned on, since the layout has no place for them before.
    const POINT button = CentreOf(Layout().from);
    Drag({button});
    EXPECT_EQ(calendar.GetCompare(), DayCompare::From);
    // Comparing needs a single day, so the first of the three is kept.
    EXPECT_EQ(calendar.GetDates(), (Ranges{{March(10), March(10)}}));
    Drag({button});
    EXPECT_EQ(calendar.GetCompare(), DayCompare::None);
    Drag({button});
    Drag({PlaceOf(4), PlaceOf(8)});
    // The button was pressed again just before; selecting five days releases it.
    EXPECT_EQ(calendar.GetCompare(), DayCompare::None);
}

struct SelectDate : testing::Test {
    PlainLook look;
    FakeInput input;
    CSelectDate picker{look, input};
    CUnkWindowImpl owner;

    SelectDate() {
        // Static, so the window class is made once although the fixture is built anew for each
        // test.
        static const CWindowClass kind({.name = L"Kimbaret.Trovel.TestOwner"});
        owner.Create(kind, nullptr, {0, 0, 300, 300}, WS_POPUP | WS_VISIBLE);
        picker.settings.words.weeks.firstDay = ovSunday;
        picker.SelectDates({March(10), March(10)});
    }
    // TrackPopup returns when the popup has closed, so what happens meanwhile is scripted before
    // the call. The result tells whether a day was chosen.
    bool Run(std::function<void()> happens) {
        input.script.emplace(input.ticks + 10, std::move(happens));
        return picker.TrackPopup(owner.GetWindow(), {290, 10});
    }
};

TEST_F(SelectDate, ReturnsTheDayThatIsClicked) {
    RECT place = {};
    EXPECT_TRUE(Run([&] {
        // Read while the popup is open, as its window is gone after the run.
        GetWindowRect(picker.GetWindow(), &place);
        RECT client;
        GetClientRect(picker.GetWindow(), &client);
        const CCalendarLayout layout(picker.settings, MeasureCalendar(picker.settings, look),
                                     {client.right, client.bottom}, March(1));
        POINT day = CentreOf(layout.CellOf(layout.Months()[0], 2, 0));
        // Posted, so the messages wait in the queue until this callback has returned. Their
        // coordinates are client ones, so they are made before the point is converted to the
        // screen.
        PostMessageW(picker.GetWindow(), WM_LBUTTONDOWN, 0, MAKELPARAM(day.x, day.y));
        PostMessageW(picker.GetWindow(), WM_LBUTTONUP, 0, MAKELPARAM(day.x, day.y));
        ClientToScreen(picker.GetWindow(), &day);
        SetCursorPos(day.x, day.y);
        input.cursor = day;
    }));
    EXPECT_EQ(picker.GetDates(), (Ranges{{March(15), March(15)}}));
    // The popup hangs from the given point by its top right corner.
    EXPECT_EQ(place.right, 290);
    EXPECT_EQ(place.top, 10);
}

TEST_F(SelectDate, GoesWithoutAChoice) {
    // The messages go to the owner and still have to close the popup. Destroying the owner comes
    // last, because the other cases need its window.
    const struct {
        const char* name;
        std::function<void()> happens;
    } cases[] = {{"a key", [&] { PostMessageW(owner.GetWindow(), WM_KEYDOWN, VK_ESCAPE, 0); }},
                 {"a click elsewhere", [&] { PostMessageW(owner.GetWindow(), WM_LBUTTONDOWN, 0, 0); }},
                 {"the focus goes elsewhere",
                  [&] {
                      SetFocus(owner.GetWindow());
                      SetFocus(nullptr);
                  }},
                 {"its owner is destroyed", [&] { owner.DestroyWindow(); }}};
    for (const auto& [name, happens] : cases) {
        EXPECT_FALSE(Run(happens)) << name;
        EXPECT_EQ(picker.GetWindow(), nullptr) << name;
    }
}

}  // namespace
