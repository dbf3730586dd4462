/*
 * Flattens a calendar into one list of elements: for each month its arrows, title and days, and
 * after the months the buttons below. Places come from the layout, selection and focus from the
 * dates, availability from the settings. The state of a day is worked out once, while the list is
 * built.
 */
#include "timescale/month_calendar/calendar_elements.h"

#include "appearance/caption/plain_text.h"
#include "platform/com/variant.h"
#include "platform/com/variant_text.h"
#include "timescale/labels/date_caption.h"
#include "timescale/month_calendar/calendar_dates.h"
#include "timescale/month_calendar/calendar_layout.h"

std::vector<CElement::Ptr> PartsOf(const CCalendarLayout& layout, const CalendarSettings& settings,
                                   const CCalendarDates& dates) {
    std::vector<CElement::Ptr> parts;
    const auto add = [&parts](const std::wstring& name, const RECT& rect) {
        // An empty rectangle stands for a part that isn't there, so missing arrows and buttons
        // need no checks of their own.
        if (!IsRectEmpty(&rect)) parts.push_back(MakeButton(name, rect));
    };
    for (const ShownMonth& month : layout.Months()) {
        add(L"Previous month", layout.ArrowOf(month, CalendarPart::PreviousMonth).value_or(RECT()));
        add(L"Next month", layout.ArrowOf(month, CalendarPart::NextMonth).value_or(RECT()));
        const std::wstring title = FillDateTags(L"<%mmmm%> <%yyyy%>", month.first, settings.words);
        // The place is captured by value, so the element doesn't refer back to the layout.
        parts.push_back(MakeElement(title, [place = layout.TitleOf(month)] {
            return ElementState{ROLE_SYSTEM_STATICTEXT, 0, place};
        }));
        for (int cell = 0; cell < 7 * CCalendarLayout::Weeks; cell++) {
            const std::optional<DATE> day = layout.DayIn(month, cell / 7, cell % 7);
            // Cells that stay empty give no button, so no day is listed under two months.
            if (!day) continue;
            const long state = (dates.Days().Has(*day) ? STATE_SYSTEM_SELECTED : 0) |
                               (dates.Focus() == *day ? STATE_SYSTEM_FOCUSED : 0) |
                               (settings.Offers(*day) ? 0 : STATE_SYSTEM_UNAVAILABLE);
            const std::wstring name = VariantToText(CVariant::Date(*day));
            parts.push_back(MakeButton(name, layout.CellOf(month, cell / 7, cell % 7), state));
        }
    }
    add(PlainTextOf(settings.todayCaption), layout.today);
    add(L"<=", layout.until);
    add(L">=", layout.from);
    return parts;
}
