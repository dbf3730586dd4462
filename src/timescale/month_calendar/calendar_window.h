// A month calendar: the user leafs through months and years and picks a day, or several.
//
//     CCalendarWindow calendar(look);
//     calendar.settings.isMultiple = true;
//     calendar.onPicked = [&](PickedBy how) { Use(calendar.GetDates()); };
//     const SIZE size = calendar.GetSizeOfOneMonth();
//     calendar.Create(GetWindow(), {0, 0, size.cx, size.cy});  // more months in a larger one
//     calendar.SelectDates({from, to});  // tells nobody
//
// Without the focus it takes keys that its parent sends on (WM_KEYDOWN): arrows, Page Up and Page Down.
#pragma once

#include <functional>

#include "platform/window/input.h"
#include "platform/window/painted_window.h"
#include "timescale/month_calendar/calendar_painter.h"

enum class PickedBy { Key, Mouse, DoubleClick };

class CCalendarWindow : public CPaintedWindow {
public:
    explicit CCalendarWindow(ILook& look, IInput& input = SystemInput());
    ~CCalendarWindow() override { DestroyWindow(); }

    bool Create(HWND parent, const RECT& rect, DWORD style = WS_CHILD | WS_VISIBLE, DWORD exStyle = 0);

    CalendarSettings settings;  // Update after a change while it is shown
    void Update();
    SIZE GetSizeOfOneMonth() const;

    // After each key, click or drag that picks days; a press of "<=" or ">=" too. It may destroy the window,
    // and call DeleteLater for what owns it.
    std::function<void(PickedBy how)> onPicked;

    // The selected days, in order; one range where it is a single day or days without a gap.
    std::vector<DayRange> GetDates() const { return m_dates.Days().Ranges(); }
    void SelectDates(const DayRange& days);  // and no others; their first month comes into view
    void ClearDates();
    DayCompare GetCompare() const { return m_compare; }
    void SetCompare(DayCompare compare);
    void AnnounceFocus() const;  // to screen readers: the keyboard may stay with a field

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    CCalendarLayout Layout() const;
    void Draw(HDC dc, const RECT& client) const;
    void Paint(HDC dc, const RECT& client) override;

    void ShowMonth(DATE day);    // as the first one
    void FadeToMonth(DATE day);  // the same, for the eye to follow
    void BringIntoView(DATE day, long months = 1);

    void OnKey(WPARAM key);
    void OnPress(POINT point);
    void HoldArrow(const CalendarHit& arrow);
    void DragYears();
    void PressToday(const RECT& button);
    void PressCompare(const RECT& button, DayCompare compare);
    void PickWithMouse(const CalendarHit& pressed);
    void Browse();
    void TurnWheel(int delta);
    void Report(PickedBy how);

    ILook& m_look;
    IInput& m_input;
    CCalendarDates m_dates;
    DATE m_month;  // the first one that is shown
    DayCompare m_compare = DayCompare::None;
    bool m_isTodayPressed = false;
    const CMemoryContext* m_fading = nullptr;  // what was shown before, while it goes
    int m_fadedPercent = 0;
    int m_wheel = 0;  // what is left to a whole notch
};
