#include "editors/popup/popup_calendar.h"

#include <algorithm>
#include <cmath>

#include "editors/cell_editor.h"
#include "listwindow/window_look.h"
#include "model/editor/editor_settings.h"
#include "platform/com/date.h"
#include "platform/com/typed_date.h"
#include "platform/com/variant_text.h"
#include "platform/dpi.h"

CPopupCalendar::CPopupCalendar(IDropDownHost& host) : m_host(host), m_calendar(host.Editor().LookOfList()) {
    m_calendar.onPicked = [this](PickedBy how) { OnPicked(how); };
}

void CPopupCalendar::TakeSettings() {
    CalendarSettings& calendar = m_calendar.settings;
    const ListSettings& list = m_host.Editor().LookOfList().settings;
    calendar.backColor = list.backColor;
    calendar.foreColor = list.foreColor;
    calendar.selBackColor = list.selBackColor;
    calendar.selForeColor = list.selForeColor;

    const CEditorSettings& editor = m_host.Editor().Settings();
    constexpr long AlignmentOfEntries = 15;  // the other bits place the frame
    calendar.dayAlignment = static_cast<AlignmentEnum>(editor.dropDownAlignment & AlignmentOfEntries);

    const CEditorOptions& options = editor.options;
    if (const long colour = options.GetLong(ovDropDownBackColor)) calendar.backColor = colour;
    if (const long colour = options.GetLong(ovDropDownForeColor)) calendar.foreColor = colour;
    calendar.todayCaption = options.GetText(ovDateTodayCaption);
    calendar.words.SetMonthNames(options.GetText(ovDateMonths));
    calendar.words.SetWeekDays(options.GetText(ovDateWeekDays));
    calendar.hasTodayButton = options.GetBool(ovDateShowTodayButton);
    calendar.marksToday = options.GetBool(ovDateMarkToday);
    calendar.hasYearBar = options.GetBool(ovDateShowScroll);
    calendar.hasWeekNumbers = options.GetBool(ovDateWeeksHeader);
    if (!editor.Mask().text.empty()) {  // it says which years may be typed
        calendar.firstYear = PartsOfDate(EarliestDate).year;
        calendar.lastYear = PartsOfDate(LatestDate).year;
    }
    constexpr long AsTheUserHasIt = -1;
    if (const long day = options.GetLong(ovDateFirstWeekDay); day != AsTheUserHasIt) {
        calendar.words.weeks.firstDay = static_cast<WeekDayEnum>(std::max(day, 0L) % 7);
    }
}

HWND CPopupCalendar::Open(HWND frame, long width) {
    TakeSettings();
    constexpr int Room = 8;
    const SIZE month = m_calendar.GetSizeOfOneMonth();
    m_calendar.Create(frame, {0, 0, month.cx + DPIScaleX(Room), month.cy + DPIScaleY(Room)});
    return m_calendar.GetWindow();
}

void CPopupCalendar::Show(const VARIANT& value) {
    m_time = VariantToDate(value).value_or(0);
    const bool hasDay = std::trunc(m_time) != 0;  // a time alone has none
    const DATE day = hasDay ? m_time : CurrentDate();
    m_calendar.SelectDates({day, day});
}

bool CPopupCalendar::OnKey(UINT message, WPARAM key, LPARAM data) {
    const bool movesRows = key == VK_UP || key == VK_DOWN || key == VK_PRIOR || key == VK_NEXT;
    const bool movesDays = (key == VK_LEFT || key == VK_RIGHT) && GetKeyState(VK_CONTROL) < 0;
    if (message != WM_KEYDOWN || (!movesRows && !movesDays)) return false;
    SendMessageW(m_calendar.GetWindow(), message, key, data);
    return true;
}

void CPopupCalendar::OnPicked(PickedBy how) {
    const ComPtr<IUnknown> holder = m_host.Editor().Keep();
    const DATE day = m_calendar.GetDates()[0].first;
    m_host.Choose(CVariant::Date(DayWithTime(day, m_time)));
    if (how != PickedBy::Key) m_host.Accept();
}
