/*
 * Turns keys, mouse and wheel into a choice of days and shows it in a calendar of months. Input
 * changes the selection with its focus in m_dates and the first shown month in m_month; drawing
 * and hit tests read both. Layout is worked out anew at each call, so a hit test matches the state
 * of that moment. Drags and held arrows run as loops of their own inside the message that began
 * them, with a step that follows the cursor. What picks days ends in Report, which calls onPicked
 * last.
 */
#include "timescale/month_calendar/calendar_window.h"

#include <algorithm>

#include "appearance/look.h"
#include "platform/accessibility/accessible.h"
#include "platform/accessibility/announce.h"
#include "platform/deferred_deletion.h"
#include "platform/drawing/blend.h"
#include "platform/track/push_button.h"
#include "platform/window/map_rect.h"
#include "platform/window/messages.h"
#include "platform/window/mouse_loop.h"
#include "timescale/month_calendar/calendar_elements.h"

namespace {

const CWindowClass& CalendarClass() {
    // Without CS_DBLCLKS no WM_LBUTTONDBLCLK would come, and a double click on a day could not be
    // told from two single ones.
    static const CWindowClass calendar({.name = L"Kimbaret.Trovel.Calendar", .style = CS_DBLCLKS});
    return calendar;
}

// Read afresh at each call, so a calendar left open past midnight marks the new day when it is
// next painted.
DATE Today() { return FloorToUnit(CurrentDate(), ovDay); }

// The user has gone on already: nothing shall hold him up.
bool IsInputWaiting() {
    MSG message;
    // PM_NOREMOVE leaves the message for the normal handling. One range from WM_LBUTTONDOWN to
    // WM_MOUSEWHEEL would also find WM_LBUTTONUP, and letting go of an arrow would cut its fade
    // short.
    return PeekMessageW(&message, nullptr, WM_KEYDOWN, WM_KEYDOWN, PM_NOREMOVE) ||
           PeekMessageW(&message, nullptr, WM_LBUTTONDOWN, WM_LBUTTONDOWN, PM_NOREMOVE) ||
           PeekMessageW(&message, nullptr, WM_LBUTTONDBLCLK, WM_LBUTTONDBLCLK, PM_NOREMOVE) ||
           PeekMessageW(&message, nullptr, WM_MOUSEWHEEL, WM_MOUSEWHEEL, PM_NOREMOVE);
}

// Up and down lead to the month above or below, not to the one beside.
DATE MoveByWeeks(DATE day, int direction, const CCalendarLayout& layout) {
    DATE moved = day + 7 * direction;
    const auto monthsAway = [&] { return std::abs(UnitIndex(moved, ovMonth) - UnitIndex(day, ovMonth)); };
    const bool hasRows = static_cast<long>(layout.Months().size()) > layout.Columns();
    // Within a month, or with a single row of months, a plain step of seven days is right.
    // Otherwise it goes on by sevens, which keeps the weekday: with 3 columns, Down from 28
    // January passes February and March and stops in April. At the end of the valid dates the loop
    // gives up, and OnKey refuses a day beyond them.
    if (!hasRows || monthsAway() == 0) return moved;
    while (monthsAway() < layout.Columns() && ClampDate(moved) == moved) moved += 7 * direction;
    return moved;
}

DATE MoveByKey(DATE day, WPARAM key, const CCalendarLayout& layout) {
    switch (key) {
        case VK_LEFT:
            return day - 1;
        case VK_RIGHT:
            return day + 1;
        case VK_UP:
            return MoveByWeeks(day, -1, layout);
        case VK_DOWN:
            return MoveByWeeks(day, 1, layout);
        case VK_PRIOR:
            return AddUnits(day, ovMonth, -1);
        case VK_NEXT:
            return AddUnits(day, ovMonth, 1);
    }
    // Any other key leaves the day as it is, which OnKey takes as nothing to do.
    return day;
}

}  // namespace

// m_month is the first day of a month from here on; SelectDates and ShowMonth, which also set it,
// round down too. DragYears relies on this when it compares.
CCalendarWindow::CCalendarWindow(ILook& look, IInput& input)
    : m_look(look), m_input(input), m_dates(Today()), m_month(FloorToUnit(Today(), ovMonth)) {}

bool CCalendarWindow::Create(HWND parent, const RECT& rect, DWORD style, DWORD exStyle) {
    return CPaintedWindow::Create(CalendarClass(), parent, rect, style, exStyle);
}

void CCalendarWindow::Update() {
    if (GetWindow()) InvalidateRect(GetWindow(), nullptr, FALSE);
}

SIZE CCalendarWindow::GetSizeOfOneMonth() const {
    return CCalendarLayout::SizeOfOne(settings, MeasureCalendar(settings, m_look));
}

void CCalendarWindow::SelectDates(const DayRange& days) {
    m_dates.Select({FloorToUnit(days.first, ovDay), FloorToUnit(days.last, ovDay)});
    // Widens the offered years to hold this one: with 1990 to 2090 set, a range that begins in
    // 1975 makes FirstYear 1975. The next call replaces it.
    settings.askedYear = PartsOfDate(days.first).year;
    if (!Layout().Shows(days.first)) m_month = FloorToUnit(days.first, ovMonth);
    Update();
}

void CCalendarWindow::ClearDates() {
    m_dates.Clear();
    Update();
}

void CCalendarWindow::SetCompare(DayCompare compare) {
    m_compare = compare;
    Update();
}

std::optional<LRESULT> CCalendarWindow::ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) {
    // The handlers below can reach onPicked, which may call DeleteLater for the owner of this
    // object, so the guard comes before all of them.
    PROTECTDELETEDOBJECT protect;
    switch (message) {
        case WM_SIZE:
            Update();
            return 0;
        case WM_KEYDOWN:
            OnKey(wParam);
            return 0;
        case WM_LBUTTONDOWN:
            OnPress(PointFromParam(lParam));
            return 0;
        case WM_LBUTTONDBLCLK:
            // Of quick clicks on an arrow each one counts.
            if (Layout().HitTest(PointFromParam(lParam)).part == CalendarPart::Day) {
                // The first click of the pair came as WM_LBUTTONDOWN and has already selected the
                // day, so there is nothing left but to report it.
                Report(PickedBy::DoubleClick);
            } else {
                OnPress(PointFromParam(lParam));
            }
            return 0;
        case WM_RBUTTONDOWN:
            Browse();
            return 0;
        case WM_MOUSEWHEEL:
            TurnWheel(GET_WHEEL_DELTA_WPARAM(wParam));
            return 0;
        case WM_GETOBJECT:
            return AnswerScreenReader(wParam, lParam, [this] {
                return MakeWindowElement(*this, L"Calendar", [this] { return PartsOf(Layout(), settings, m_dates); });
            });
        case WM_GETDLGCODE:
            // Otherwise a dialog would take the arrows and other keys for its own navigation.
            return DLGC_WANTARROWS | DLGC_WANTALLKEYS | DLGC_WANTCHARS;
    }
    return CPaintedWindow::ProcessWindowMessage(message, wParam, lParam);
}

// Not cached, so changes of size, settings or month need no bookkeeping. Without a window the
// client area counts as 0 by 0. Take a new one after anything that may change m_month.
CCalendarLayout CCalendarWindow::Layout() const {
    RECT client = {};
    if (GetWindow()) GetClientRect(GetWindow(), &client);
    return CCalendarLayout(settings, MeasureCalendar(settings, m_look), {client.right, client.bottom}, m_month);
}

// A comparison needs a single day, so its button is drawn as released while several are selected,
// even before Report resets m_compare at the end of a drag.
void CCalendarWindow::Draw(HDC dc, const RECT& client) const {
    PaintCalendar(dc, client,
                  {.settings = settings,
                   .look = m_look,
                   .layout = Layout(),
                   .dates = m_dates,
                   .today = Today(),
                   .compare = m_dates.Days().HasSeveral() ? DayCompare::None : m_compare,
                   .isTodayPressed = m_isTodayPressed});
}

void CCalendarWindow::Paint(HDC dc, const RECT& client) {
    Draw(dc, client);
    // During a fade the new month is drawn whole and the picture of the old one is blended onto
    // it.
    if (m_fading) Blend(dc, client, *m_fading, client, m_fadedPercent);
}

void CCalendarWindow::ShowMonth(DATE day) {
    // A refused day leaves m_month alone; FadeToMonth notices that by comparing the months and
    // skips the animation.
    if (!settings.Offers(day)) return;
    m_month = FloorToUnit(day, ovMonth);
    Update();
}

void CCalendarWindow::FadeToMonth(DATE day) {
    constexpr int Steps = 10;
    constexpr DWORD StepTime = 15;
    const DATE before = m_month;
    RECT client = {};
    if (IsWindowVisible(GetWindow())) GetClientRect(GetWindow(), &client);
    if (IsRectEmpty(&client)) return ShowMonth(day);
    const CMemoryContext picture(client.right, client.bottom);
    // The old state has to be drawn before ShowMonth changes it.
    Draw(picture, client);
    ShowMonth(day);
    if (UnitIndex(before, ovMonth) == UnitIndex(m_month, ovMonth)) return;
    m_fading = &picture;
    // Nine steps, from 10 to 90 percent, with 15 ms after each. Waiting input ends them early; the
    // month is already set, so only the effect is lost.
    for (int step = 1; step < Steps && !IsInputWaiting(); step++) {
        m_fadedPercent = 100 * step / Steps;
        // No messages are dispatched in this loop, so RDW_UPDATENOW has to paint within the call.
        RedrawWindow(GetWindow(), nullptr, nullptr, RDW_INVALIDATE | RDW_UPDATENOW);
        Sleep(StepTime);
    }
    // The picture is a local object: the pointer must be gone before it is. The update then paints
    // the new month without a blend.
    m_fading = nullptr;
    Update();
}

// By a few months where that is enough.
void CCalendarWindow::BringIntoView(DATE day, long months) {
    const CCalendarLayout layout = Layout();
    if (layout.Shows(day)) return;
    const DATE next = AddUnits(m_month, ovMonth, day < m_month ? -months : months);
    // Counts how far the day lies behind the first month of the small move. With March and April
    // shown and months at 1, a day in May gives next = April and past = 1, which is below 2, so
    // April and May appear. For December past is 8, and the view jumps there.
    const int64_t past = UnitIndex(day, ovMonth) - UnitIndex(next, ovMonth);
    FadeToMonth(past >= 0 && past < static_cast<int64_t>(layout.Months().size()) ? next : day);
}

void CCalendarWindow::OnKey(WPARAM key) {
    const DATE day = MoveByKey(m_dates.Focus(), key, Layout());
    if (day == m_dates.Focus() || !settings.Offers(day)) return;
    const HeldKeys keys = m_input.KeysOfMessage();
    // Ctrl moves the focus and leaves the selection, so nothing is reported at the end. Without
    // isMultiple both Ctrl and Shift are ignored, and the key selects one day.
    const bool onlyMoves = settings.isMultiple && keys.ctrl;
    if (onlyMoves) {
        m_dates.MoveFocus(day);
    } else if (settings.isMultiple && keys.shift) {
        m_dates.ExtendTo(day);
    } else {
        m_dates.Select({day, day});
    }
    BringIntoView(day, Layout().Columns());  // the rows of months keep their places
    Update();
    // Comes after BringIntoView, because only a day in the current layout can be found and
    // announced, and before Report, after which the window may be gone.
    AnnounceFocus();
    if (!onlyMoves) Report(PickedBy::Key);
}

void CCalendarWindow::AnnounceFocus() const {
    const std::vector<CElement::Ptr> parts = PartsOf(Layout(), settings, m_dates);
    const auto isFocused = [](const CElement::Ptr& part) { return part->State().state & STATE_SYSTEM_FOCUSED; };
    const auto day = std::ranges::find_if(parts, isFocused);
    // The index is the place in the list from PartsOf, the same list that answers WM_GETOBJECT, so
    // both must keep one order.
    if (day != parts.end()) AnnouncePart(GetWindow(), EVENT_OBJECT_FOCUS, static_cast<long>(day - parts.begin()));
}

void CCalendarWindow::OnPress(POINT point) {
    const CalendarHit hit = Layout().HitTest(point);
    switch (hit.part) {
        case CalendarPart::None:
            return;
        case CalendarPart::PreviousMonth:
        case CalendarPart::NextMonth:
            return HoldArrow(hit);
        case CalendarPart::YearThumb:
            return DragYears();
        case CalendarPart::Today:
            return PressToday(hit.rect);
        case CalendarPart::CompareUntil:
            return PressCompare(hit.rect, DayCompare::Until);
        case CalendarPart::CompareFrom:
            return PressCompare(hit.rect, DayCompare::From);
        case CalendarPart::WeekNumber:
        case CalendarPart::WholeMonth:
            if (settings.isMultiple) PickWithMouse(hit);
            return;
        case CalendarPart::Day:
            return PickWithMouse(hit);
    }
}

// The longer it is held, the faster the months go by.
void CCalendarWindow::HoldArrow(const CalendarHit& arrow) {
    constexpr DWORD FirstWait = 160, Hurry = 16;
    const int direction = arrow.part == CalendarPart::NextMonth ? 1 : -1;
    DWORD wait = FirstWait;
    std::optional<ULONGLONG> last;
    const auto step = [&](POINT) {
        // The first step has no time to wait for and runs at once, with a fade. The later ones
        // come after 160, 144, 128 and so on down to 16, then without any wait, and show the month
        // directly.
        if (last && m_input.Ticks() < *last + wait) return false;
        const DATE next = FloorToUnit(AddUnits(m_month, ovMonth, direction), ovMonth);
        if (!settings.Offers(next)) return true;
        if (last) {
            ShowMonth(next);
            wait = wait > Hurry ? wait - Hurry : 0;
        } else {
            FadeToMonth(next);
        }
        // Read after the fade, so that its duration does not use up the first wait.
        last = m_input.Ticks();
        return false;
    };
    CaptureMouseLoop({.window = GetWindow(), .step = step, .within = OnScreen(GetWindow(), arrow.rect)}, m_input);
}

void CCalendarWindow::DragYears() {
    const auto step = [&](POINT cursor) {
        ScreenToClient(GetWindow(), &cursor);
        const int year = Layout().YearAt(cursor.x);
        // Keeps the month and changes the year: from May 2024, a cursor at 2030 shows May 2030.
        // The comparison saves repainting while the cursor stays within one year.
        if (const auto day = DateFromParts(year, PartsOfDate(m_month).month, 1); day && *day != m_month)
            ShowMonth(*day);
        return false;
    };
    CaptureMouseLoop({.window = GetWindow(), .step = step}, m_input);
}

void CCalendarWindow::PressToday(const RECT& button) {
    const auto show = [&](bool isPressed) {
        m_isTodayPressed = isPressed;
        Update();
    };
    const track::PushButton press = {.window = GetWindow(), .rect = button, .show = show};
    if (track::TrackPushButton(press, m_input) != track::PushResult::Clicked) return;
    m_dates.Select({Today(), Today()});
    BringIntoView(Today());
    Report(PickedBy::Mouse);
}

// The second press releases it. Its days count from a single one.
void CCalendarWindow::PressCompare(const RECT& button, DayCompare compare) {
    // Must be read before the tracking, since show overwrites m_compare while the button is down
    // and needs the old value to put back.
    const DayCompare before = m_compare;
    const auto show = [&](bool isPressed) { SetCompare(isPressed ? compare : before); };
    const track::PushButton press = {.window = GetWindow(), .rect = button, .show = show};
    if (track::TrackPushButton(press, m_input) != track::PushResult::Clicked) return;
    // Several days shrink to their first, as Report would drop the comparison otherwise: 3 to 9
    // May becomes 3 May. With nothing selected the focused day is taken.
    const DATE day = m_dates.Days().IsEmpty() ? m_dates.Focus() : m_dates.Days().First();
    m_dates.Select({day, day});
    SetCompare(before == compare ? DayCompare::None : compare);
    BringIntoView(day);
    Report(PickedBy::Mouse);
}

void CCalendarWindow::PickWithMouse(const CalendarHit& pressed) {
    if (!settings.Offers(pressed.date)) return;
    const WeekRules& weeks = settings.words.weeks;
    const UnitEnum unit = pressed.part == CalendarPart::WeekNumber   ? ovWeek
                          : pressed.part == CalendarPart::WholeMonth ? ovMonth
                                                                     : ovDay;
    // Kept whole, so that a drag that is broken off can put back selection and focus together.
    const CCalendarDates before = m_dates;
    const bool toggles = settings.isMultiple && m_input.KeysOfMessage().ctrl;
    if (toggles) {
        m_dates.Toggle(pressed.date, unit, weeks);
    } else {
        m_dates.MoveFocus(pressed.date);
        m_dates.ExtendTo(pressed.date, unit, weeks);
    }
    Update();

    const auto step = [&](POINT cursor) {
        ScreenToClient(GetWindow(), &cursor);
        const CalendarHit over = Layout().HitTest(cursor);
        // A toggle is done with the press alone. Other drags follow only parts of the kind they
        // began on, so one from a week number does not turn to single days.
        if (toggles || over.part != pressed.part || !settings.Offers(over.date)) return false;
        const CCalendarDates last = m_dates;
        // Repeats the pair of calls made at the press, so that the one selected day follows the
        // cursor.
        if (!settings.isMultiple) m_dates.MoveFocus(over.date);
        // With Shift a drag into another week takes whole ones.
        const bool takesWeeks = m_input.KeysOfMessage().shift && unit == ovDay &&
                                FloorToUnit(over.date, ovWeek, weeks) != FloorToUnit(m_dates.Anchor(), ovWeek, weeks);
        m_dates.ExtendTo(over.date, takesWeeks ? ovWeek : unit, weeks);
        if (m_dates != last) Update();
        return false;
    };
    const MouseLoopResult loop = CaptureMouseLoop({.window = GetWindow(), .step = step}, m_input);
    // Without a window there is nothing to restore or report.
    if (loop.windowGone) return;
    if (!loop.completed) {
        m_dates = before;
        return Update();
    }
    const CDaySet& days = m_dates.Days();
    // A toggle may have left no days at all. The view stays where either end of the selection is
    // visible, and moves only when both are outside.
    if (!days.IsEmpty() && !Layout().Shows(days.First()) && !Layout().Shows(days.Last())) BringIntoView(days.First());
    Report(PickedBy::Mouse);
}

// The secondary button moves the focus alone, and leafs on while it is held on a day of another month.
void CCalendarWindow::Browse() {
    constexpr DWORD Wait = 320;
    std::optional<ULONGLONG> last;
    const auto step = [&](POINT cursor) {
        ScreenToClient(GetWindow(), &cursor);
        const CCalendarLayout layout = Layout();
        const CalendarHit over = layout.HitTest(cursor);
        if (over.part != CalendarPart::Day || !settings.Offers(over.date)) return false;
        // The grid also has days of neighbouring months. On those the month changes at once and
        // then every 320 ms, while the focus stays; on a shown month the focus follows the cursor.
        if (layout.Shows(over.date)) {
            if (over.date == m_dates.Focus()) return false;
            m_dates.MoveFocus(over.date);
            Update();
        } else if (!last || m_input.Ticks() >= *last + Wait) {
            ShowMonth(AddUnits(m_month, ovMonth, over.date < m_month ? -1 : 1));
            last = m_input.Ticks();
        }
        return false;
    };
    CaptureMouseLoop({.window = GetWindow(), .step = step, .button = MouseButton::Secondary}, m_input);
}

// Each notch leads to the next row of months.
void CCalendarWindow::TurnWheel(int delta) {
    // Fine wheels send parts of a notch, which add up here: with a WHEEL_DELTA of 120, a turn of
    // 300 gives 2 notches and keeps 60. Turning forward is positive and leads to earlier months,
    // hence the minus.
    m_wheel += delta;
    const int notches = m_wheel / WHEEL_DELTA;
    m_wheel %= WHEEL_DELTA;
    if (notches) FadeToMonth(AddUnits(m_month, ovMonth, -notches * Layout().Columns()));
}

void CCalendarWindow::Report(PickedBy how) {
    if (m_dates.Days().HasSeveral()) m_compare = DayCompare::None;
    Update();
    // Must stay last, here and in the callers: the owner may destroy the window in it.
    if (onPicked) onPicked(how);
}
