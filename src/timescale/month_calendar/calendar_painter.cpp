/*
 * Draws a whole calendar in one pass: the ground, each month from its title to its edges, then the
 * year bar and the Today bar. Places come from the layout, so the picture agrees with its hit
 * testing; selection, focus and comparison come from the view. Backgrounds that the host gave go
 * before the system's theme, and classic controls are the last resort. Order matters, as later
 * steps paint over earlier ones.
 */
#include "timescale/month_calendar/calendar_painter.h"

#include <algorithm>
#include <iterator>
#include <string>

#include "appearance/look.h"
#include "appearance/skin/themed_parts.h"
#include "platform/dpi.h"
#include "platform/drawing/brightness.h"
#include "platform/drawing/colour.h"
#include "platform/drawing/draw_text.h"
#include "platform/drawing/icon.h"
#include "platform/drawing/icon_stamp.h"
#include "platform/drawing/pattern_line.h"
#include "platform/drawing/shared_images.h"
#include "platform/drawing/system_colour.h"

namespace {

// Names and numbers may reach into the margins of their cells.
constexpr UINT InCell = DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | DT_NOCLIP;
constexpr UINT InTitle = DT_SINGLELINE | DT_VCENTER | DT_CENTER | DefaultTextFlags;
constexpr OLE_COLOR LineColour = SystemColour(COLOR_BTNFACE), GreyedColour = SystemColour(COLOR_BTNSHADOW);

// In the era of the user's country, as far back as the system knows it.
std::wstring YearText(DATE date) {
    SYSTEMTIME day = {};
    wchar_t year[80] = {};
    // The system formats the year in the calendar of the user's locale, so 2024 may appear as 2567
    // in Thailand. It refuses dates before 1601, and for these the plain number is shown.
    if (VariantTimeToSystemTime(date, &day) &&
        GetDateFormatW(LOCALE_USER_DEFAULT, 0, &day, L"yyyy", year, static_cast<int>(std::size(year)))) {
        return year;
    }
    return std::to_wstring(PartsOfDate(date).year);
}

class CCalendarPainter {
public:
    CCalendarPainter(HDC dc, const CalendarView& view) : m_dc(dc), m_view(view) {}

    void Paint(const RECT& client) const {
        const CalendarSettings& settings = m_view.settings;
        DrawGround(m_view.look.Elements(), settings.backColor, SystemColour(COLOR_WINDOW), m_dc, client);
        const CSelectObject font(m_dc, m_view.look.Font());
        SetBkMode(m_dc, TRANSPARENT);
        for (const ShownMonth& month : m_view.layout.Months()) {
            // The band spans the whole row, so it is drawn once, before the first title; drawn
            // later it would cover the titles.
            if (month.column == 0) PaintTitleBand(month);
            PaintTitle(month);
            PaintWeekDays(month);
            PaintWeekNumbers(month);
            PaintDays(month);
            // Edges come last because the fills above would hide them. The next month in the row
            // fills over the line that it shares with this one and then draws it again as its own
            // left edge.
            PaintEdges(month);
        }
        PaintYearBar();
        PaintTodayBar();
    }

private:
    // As the host wants the part to look, else in the system's style.
    bool PaintPart(BackgroundPartEnum part, ThemedPart themed, const RECT& rect) const {
        // A colour of 0 means that the host set none. False tells the caller that nothing was
        // drawn and that it has to draw a classic control.
        const OLE_COLOR colour = m_view.look.BackgroundOf(part);
        if (colour) DrawColour(m_view.look.Elements(), colour, m_dc, rect);
        return colour || DrawThemedPart(m_view.look.VisualThemes(), themed, m_dc, rect);
    }

    // On the part. What the system draws is light, whatever the ground is.
    OLE_COLOR CaptionColour(BackgroundPartEnum part) const {
        const OLE_COLOR own = m_view.settings.foreColor;
        // The host's text colour is kept on its own background, or when it is dark enough for the
        // light one of the system. Otherwise the text would be light on light.
        return m_view.look.BackgroundOf(part) || IsDark(ColourValue(own)) ? own : SystemColour(COLOR_BTNTEXT);
    }

    void PaintText(std::wstring_view text, RECT rect, OLE_COLOR colour, UINT flags,
                   TextState state = TextState::Enabled) const {
        const COLORREF before = SetTextColor(m_dc, ColourValue(colour));
        DrawTextExt(text, m_dc, rect, flags, nullptr, state);
        SetTextColor(m_dc, before);
    }

    RECT Inside(RECT cell) const {
        InflateRect(&cell, -DPIScaleX(2), -DPIScaleY(2));
        return cell;
    }

    // The title of a row of months is one band.
    void PaintTitleBand(const ShownMonth& month) const {
        RECT band = m_view.layout.TitleOf(month);
        // Months are equally wide, so this covers the row even where the last months are missing.
        band.right = band.left + Width(band) * m_view.layout.Columns();
        if (!PaintPart(ovDateHeader, ThemedPart::CalendarHeader, band)) {
            DrawFrameControl(m_dc, &band, DFC_BUTTON, DFCS_BUTTONPUSH);
        }
    }

    void PaintTitle(const ShownMonth& month) const {
        const CalendarSettings& settings = m_view.settings;
        const RECT title = m_view.layout.TitleOf(month);
        const std::wstring text =
            settings.words.MonthName(PartsOfDate(month.first).month) + L' ' + YearText(month.first);
        // Only the first day of the month decides whether the title is greyed.
        PaintText(text, Inside(title), settings.Offers(month.first) ? CaptionColour(ovDateHeader) : GreyedColour,
                  InTitle);
        PaintArrow(month, CalendarPart::PreviousMonth, -1, SharedIcon::MonthPrevious);
        PaintArrow(month, CalendarPart::NextMonth, 1, SharedIcon::MonthNext);
        // A dark and a light line side by side make a groove between neighbouring titles; the last
        // column has no neighbour.
        if (month.column == m_view.layout.Columns() - 1) return;
        const int top = title.top + DPIScaleY(2), bottom = title.bottom - DPIScaleY(2);
        DrawLineV(m_dc, title.right - 1, top, bottom, GetSysColor(COLOR_BTNSHADOW));
        DrawLineV(m_dc, title.right, top, bottom, GetSysColor(COLOR_WINDOW));
    }

    void PaintArrow(const ShownMonth& month, CalendarPart arrow, int step, SharedIcon icon) const {
        const std::optional<RECT> rect = m_view.layout.ArrowOf(month, arrow);
        // An arrow that leads nowhere isn't drawn, although the layout still has a place for it.
        if (!rect || !CanScroll(step)) return;
        CIconStamp stamp(GetSharedIcon(icon), DefaultIconSize());
        stamp.Colour(ColourValue(CaptionColour(ovDateHeader)), 255);
        stamp.Draw(m_dc, *rect);
    }

    bool CanScroll(int step) const {
        // Both arrows scroll the whole calendar, so its first month counts and not the one that
        // bears the arrow.
        const DATE first = m_view.layout.Months().front().first;
        const DATE next = FloorToUnit(AddUnits(first, ovMonth, step), ovMonth);
        // The month stays the same when there is none beyond it.
        return next != first && m_view.settings.Offers(next);
    }

    void PaintWeekDays(const ShownMonth& month) const {
        const CalendarSettings& settings = m_view.settings;
        const RECT first = m_view.layout.NameOf(month, 0), last = m_view.layout.NameOf(month, 6);
        DrawColour(m_view.look.Elements(), settings.headerBackColor, m_dc,
                   {first.left, first.top, last.right, last.bottom});
        // Measured against the full cell and not its inside, since names may reach into the
        // margins.
        const size_t letters = LettersOfNames(Width(first));
        for (int column = 0; column < 7; column++) {
            // Turns a column into a weekday: if weeks begin with 6, the columns show 6, 0, 1 and
            // so on.
            const std::wstring& name = settings.words.WeekDayName((settings.words.weeks.firstDay + column) % 7);
            PaintText(name.substr(0, letters), Inside(m_view.layout.NameOf(month, column)), settings.headerForeColor,
                      DayFlags());
        }
        DrawLineH(m_dc, first.left, last.right, last.bottom - 1, ColourValue(LineColour));
    }

    // All names of days are cut alike when one is too long for its cell.
    size_t LettersOfNames(long width) const {
        // Stays at this value when all names fit, and then substr keeps them whole.
        size_t letters = std::wstring::npos;
        for (int day = 0; day < 7; day++) {
            const std::wstring& name = m_view.settings.words.WeekDayName(day);
            int fitting = 0;
            SIZE size = {};
            GetTextExtentExPointW(m_dc, name.data(), static_cast<int>(name.size()), width, &fitting, nullptr, &size);
            // The shortest fit counts for all: if one name has room for three letters and another
            // for four, each is cut to three. One letter is kept even in a cell too narrow for it.
            if (fitting < static_cast<int>(name.size())) letters = std::min<size_t>(letters, std::max(fitting, 1));
        }
        return letters;
    }

    void PaintWeekNumbers(const ShownMonth& month) const {
        const CalendarSettings& settings = m_view.settings;
        if (!settings.hasWeekNumbers) return;
        // From the corner to the last week, so that one fill covers the whole column, rows without
        // a number included.
        const RECT corner = m_view.layout.NumberOf(month, -1);
        const RECT last = m_view.layout.NumberOf(month, CCalendarLayout::Weeks - 1);
        DrawColour(m_view.look.Elements(), settings.headerBackColor, m_dc,
                   {corner.left, corner.top, last.right, last.bottom});
        for (int week = 0; week < CCalendarLayout::Weeks; week++) {
            const std::optional<DATE> first = m_view.layout.WeekIn(month, week);
            // Rows whose cells are all empty get no number.
            if (!first) continue;
            const std::wstring number = std::to_wstring(settings.WeekNumberOf(*first));
            PaintText(number, Inside(m_view.layout.NumberOf(month, week)), settings.headerForeColor,
                      InCell | DT_CENTER);
        }
    }

    void PaintDays(const ShownMonth& month) const {
        for (int week = 0; week < CCalendarLayout::Weeks; week++) {
            for (int column = 0; column < 7; column++) {
                if (const auto day = m_view.layout.DayIn(month, week, column)) {
                    // Days before or after the month are shown too, but greyed unless they are
                    // selected.
                    PaintDay(*day, m_view.layout.CellOf(month, week, column),
                             FloorToUnit(*day, ovMonth) == month.first);
                }
            }
        }
    }

    void PaintDay(DATE day, const RECT& cell, bool isOfMonth) const {
        const CalendarSettings& settings = m_view.settings;
        const OLE_COLOR ownSelection = m_view.look.BackgroundOf(ovDateSelect);
        // The host's background for selected days goes before the plain colour of the settings.
        const OLE_COLOR selection = ownSelection ? ownSelection : settings.selBackColor;
        const bool isSelected = IsSelected(day);
        if (isSelected) {
            // A selected day gets no focus rectangle, even when it has the focus.
            DrawColour(m_view.look.Elements(), selection, m_dc, cell);
        } else if (day == m_view.dates.Focus()) {
            PaintFocus(cell);
        }
        if (settings.marksToday && day == m_view.today) {
            // With a background of its own the selection also marks today, drawn over the focus
            // rectangle if there is one. Otherwise today gets only a frame in the colour of the
            // selection, so a selected today looks like any other selected day.
            if (ownSelection) {
                DrawColour(m_view.look.Elements(), ownSelection, m_dc, cell);
            } else {
                const CGdiBrush frame(CreateSolidBrush(ColourValue(selection)));
                FrameRect(m_dc, &cell, frame);
            }
        }

        // While comparing, days outside the range are drawn as disabled, but not before something
        // is selected.
        const bool isLeftOut = m_view.compare != DayCompare::None && !m_view.dates.Days().IsEmpty() && !isSelected;
        // Selection goes first, so a selected day keeps its text colour even if it is of another
        // month or isn't offered.
        const OLE_COLOR colour = isSelected                          ? settings.selForeColor
                                 : isOfMonth && settings.Offers(day) ? settings.foreColor
                                                                     : GreyedColour;
        PaintText(std::to_wstring(PartsOfDate(day).day), Inside(cell), colour, DayFlags(),
                  isLeftOut ? TextState::Disabled : TextState::Enabled);
    }

    bool IsSelected(DATE day) const {
        const CDaySet& days = m_view.dates.Days();
        if (days.Has(day)) return true;
        // An empty set has no first day to compare with.
        if (days.IsEmpty()) return false;
        // Both directions start from the first selected day. With 10 to 12 selected, Until marks
        // everything up to 12, because 11 and 12 are in the set itself, and From marks everything
        // from 10 on.
        return (m_view.compare == DayCompare::Until && day <= days.First()) ||
               (m_view.compare == DayCompare::From && day >= days.First());
    }

    void PaintFocus(const RECT& cell) const {
        // DrawFocusRect inverts pixels in a pattern that depends on the colours of the device
        // context. Black on white gives the usual dots, and the previous colours are put back
        // afterwards.
        const COLORREF text = SetTextColor(m_dc, RGB(0, 0, 0));
        const COLORREF back = SetBkColor(m_dc, RGB(255, 255, 255));
        DrawFocusRect(m_dc, &cell);
        SetBkColor(m_dc, back);
        SetTextColor(m_dc, text);
    }

    // Between months, and around the last one.
    void PaintEdges(const ShownMonth& month) const {
        const COLORREF colour = ColourValue(LineColour);
        const long top = m_view.layout.TitleOf(month).bottom;
        const RECT& rect = month.rect;
        DrawLineV(m_dc, rect.left, top, rect.bottom, colour, LinePattern::Dots);
        DrawLineV(m_dc, rect.right, top, rect.bottom, colour, LinePattern::Dots);
        DrawLineH(m_dc, rect.left, rect.right, top, colour, LinePattern::Dots);
        DrawLineH(m_dc, rect.left, rect.right, rect.bottom, colour, LinePattern::Dots);
    }

    void PaintYearBar() const {
        const RECT bar = m_view.layout.YearBar();
        if (IsRectEmpty(&bar)) return;
        const long middle = (bar.top + bar.bottom) / 2;
        // At 96 DPI the track is a strip 4 pixels high that reaches 4 past each end of the bar.
        RECT track = {bar.left - DPIScaleX(4), middle - DPIScaleY(2), bar.right + DPIScaleX(4), middle + DPIScaleY(2)};
        if (!PaintPart(ovDateScrollRange, ThemedPart::CalendarTrack, track)) {
            DrawEdge(m_dc, &track, BDR_SUNKENOUTER, BF_RECT);
        }
        RECT thumb = m_view.layout.YearThumb();
        // When there are no years to choose from, the track stays without a thumb.
        if (IsRectEmpty(&thumb)) return;
        // Hosts and themes get 3 more pixels at the top at 96 DPI; the classic button below is
        // made smaller instead.
        const RECT withTip = {thumb.left, thumb.top - DPIScaleY(3), thumb.right, thumb.bottom};
        if (PaintPart(ovDateScrollThumb, ThemedPart::CalendarThumb, withTip)) return;
        InflateRect(&thumb, -DPIScaleX(1), -DPIScaleY(2));
        DrawFrameControl(m_dc, &thumb, DFC_SCROLL, DFCS_SCROLLUP);
    }

    void PaintTodayBar() const {
        const CCalendarLayout& layout = m_view.layout;
        // The separator and the compare buttons are placed together with the Today button, so
        // without it there is nothing to draw.
        if (IsRectEmpty(&layout.today)) return;
        if (RECT separator = layout.separator; !IsRectEmpty(&separator)) {
            if (const OLE_COLOR colour = m_view.look.BackgroundOf(ovDateSeparatorBar)) {
                DrawColour(m_view.look.Elements(), colour, m_dc, separator);
            } else {
                DrawFrameControl(m_dc, &separator, DFC_BUTTON, DFCS_BUTTONPUSH);
            }
        }
        PaintTodayButton(layout.today);
        PaintCompareButton(layout.until, L"<=", m_view.compare == DayCompare::Until);
        PaintCompareButton(layout.from, L">=", m_view.compare == DayCompare::From);
    }

    void PaintTodayButton(RECT rect) const {
        const bool isPressed = m_view.isTodayPressed;
        const OLE_COLOR up = m_view.look.BackgroundOf(ovDateTodayUp), down = m_view.look.BackgroundOf(ovDateTodayDown);
        const ThemedPart themed = isPressed ? ThemedPart::CalendarButtonPressed : ThemedPart::CalendarButton;
        if (up || down) {
            // If the host gave a background for one state only, it serves for both.
            DrawColour(m_view.look.Elements(), isPressed ? (down ? down : up) : (up ? up : down), m_dc, rect);
        } else if (!DrawThemedPart(m_view.look.VisualThemes(), themed, m_dc, rect)) {
            DrawFrameControl(m_dc, &rect, DFC_BUTTON, DFCS_BUTTONPUSH | (isPressed ? DFCS_PUSHED : 0));
        }
        // Moved only after the background is drawn, so that the caption alone shifts.
        if (isPressed) OffsetRect(&rect, 1, 1);
        // Asks for whichever background is set, because either one means that the host's own text
        // colour applies.
        PaintText(m_view.settings.todayCaption, rect, CaptionColour(up ? ovDateTodayUp : ovDateTodayDown), InTitle);
    }

    void PaintCompareButton(RECT rect, std::wstring_view caption, bool isPressed) const {
        // There may be a Today button without these two.
        if (IsRectEmpty(&rect)) return;
        const CalendarSettings& settings = m_view.settings;
        FrameRect(m_dc, &rect, static_cast<HBRUSH>(GetStockObject(LTGRAY_BRUSH)));
        // The inset keeps the fill of a pressed button off its grey frame.
        rect = Inside(rect);
        if (isPressed) {
            const OLE_COLOR own = m_view.look.BackgroundOf(ovDateSelect);
            DrawColour(m_view.look.Elements(), own ? own : settings.selBackColor, m_dc, rect);
        }
        PaintText(caption, rect, isPressed ? settings.selForeColor : settings.foreColor, InTitle);
    }

    UINT DayFlags() const {
        constexpr UINT Alignments[] = {DT_LEFT, DT_CENTER, DT_RIGHT};
        // The remainder keeps the index within the table, so 4 centres just as 1 does. Names and
        // days share these flags and so line up in their columns.
        return InCell | Alignments[m_view.settings.dayAlignment % 3];
    }

    HDC m_dc;
    // Only referred to, so it must live as long as the painter, which PaintCalendar keeps for a
    // single call.
    const CalendarView& m_view;
};

}  // namespace

void PaintCalendar(HDC dc, const RECT& client, const CalendarView& view) { CCalendarPainter(dc, view).Paint(client); }
