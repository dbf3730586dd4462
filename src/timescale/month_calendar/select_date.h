// Lets the user pick a day, or several, in a calendar that pops up and goes with the choice.
//
//     CSelectDate picker(look);
//     picker.settings.isMultiple = picker.settings.hasCompareButtons = true;
//     picker.SelectDates({from, to});
//     if (picker.TrackPopup(GetWindow(), {right, top})) Use(picker.GetDates(), picker.GetCompare());
#pragma once

#include "timescale/month_calendar/calendar_window.h"

class CSelectDate final : public CCalendarWindow {
public:
    explicit CSelectDate(ILook& look, IInput& input = SystemInput());

    // The top right corner stands at that point of the screen. Returns once the calendar is gone: true when something
    // was picked, false after a key or a click elsewhere, which does nothing else. The owner keeps focus and activation
    // but may be destroyed meanwhile.
    bool TrackPopup(HWND owner, POINT topRight);

protected:
    std::optional<LRESULT> ProcessWindowMessage(UINT message, WPARAM wParam, LPARAM lParam) override;

private:
    bool ClosesIt(const MSG& message) const;

    IInput& m_input;
    bool m_isChosen = false;
};
