// The month calendar that drops down below a cell with a date.
#pragma once

#include "editors/popup/drop_down_content.h"
#include "timescale/month_calendar/calendar_window.h"

class CPopupCalendar final : public IDropDownContent {
public:
    explicit CPopupCalendar(IDropDownHost& host);

    HWND Open(HWND frame, long width) override;
    void Show(const VARIANT& value) override;  // today when it has no day
    void OnShow() override { m_calendar.AnnounceFocus(); }
    // Left and Right move the caret, and with Ctrl the day.
    bool OnKey(UINT message, WPARAM key, LPARAM data) override;

private:
    void TakeSettings();
    void OnPicked(PickedBy how);

    IDropDownHost& m_host;
    CCalendarWindow m_calendar;
    DATE m_time = 0;  // which stays when another day is picked
};
