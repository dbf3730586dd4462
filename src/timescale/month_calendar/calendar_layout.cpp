/*
 * Divides the client area and finds parts in it again. The constructor takes the Today bar off the
 * bottom, centres a grid of equal months in the rest and puts the year bar under them. Other
 * rectangles are derived on demand from the rectangle of a month and the size of a cell, and hit
 * testing reverses that same arithmetic, so both must change together. The settings are held by
 * reference and must outlive the layout.
 */
#include "timescale/month_calendar/calendar_layout.h"

#include <algorithm>

#include "appearance/look.h"
#include "platform/dpi.h"
#include "platform/drawing/gdi.h"

namespace {

// Pixels at 96 DPI.
constexpr int CellMargin = 5, TitleMargin = 4;
constexpr int ArrowWidth = 16;
constexpr int YearBarRoom = 16, YearBarHeight = 18, YearBarInset = 18;  // it reaches into the margin below
constexpr int ThumbWidth = 13, ThumbHeight = 15;
constexpr int TodayMargin = 8, SeparatorHeight = 4;

constexpr long MostColumns = 6, MostRows = 2;
constexpr int DaysInWeek = 7;

// Cells are square: a line of 13 pixels gives 18 by 18 at 96 DPI.
long CellSize(const CalendarMetrics& metrics) { return metrics.line + DPIScaleY(CellMargin); }
long TitleHeight(long cell) { return cell + DPIScaleY(TitleMargin); }

long TodayBarHeight(const CalendarSettings& settings, const CalendarMetrics& metrics) {
    if (!settings.hasTodayButton) return 0;
    // The second margin makes room for the separator and the space around it.
    return metrics.line + DPIScaleY(TodayMargin) * (metrics.hasSeparator ? 2 : 1);
}

SIZE MonthSize(const CalendarSettings& settings, long cell) {
    // The numbers of the weeks count as an eighth column, the names of the days as a seventh row.
    // With cells of 18 pixels at 96 DPI a month is 126 wide, or 144 with numbers, and 7 * 18 + 22
    // = 148 high.
    return {cell * (DaysInWeek + settings.hasWeekNumbers), cell * (CCalendarLayout::Weeks + 1) + TitleHeight(cell)};
}

}  // namespace

CalendarMetrics MeasureCalendar(const CalendarSettings& settings, const ILook& look) {
    const CScreenContext dc;
    const CSelectObject font(dc, look.Font());
    const auto widthOf = [&](std::wstring_view text) -> int {
        SIZE size = {};
        GetTextExtentPoint32W(dc, text.data(), static_cast<int>(text.size()), &size);
        return size.cx;
    };
    TEXTMETRICW line = {};
    GetTextMetricsW(dc, &line);
    // The separator goes away only when its own colour is set and equals that of the background; 0
    // keeps it.
    const OLE_COLOR separator = look.BackgroundOf(ovDateSeparatorBar);
    return {.line = line.tmHeight,
            .today = widthOf(settings.todayCaption),
            .compare = std::max(widthOf(L"<="), widthOf(L">=")),
            .hasSeparator = !separator || separator != settings.backColor};
}

SIZE CCalendarLayout::SizeOfOne(const CalendarSettings& settings, const CalendarMetrics& metrics) {
    // Adds up what the constructor subtracts, so a client of this size holds exactly one month
    // with no space around it.
    SIZE size = MonthSize(settings, CellSize(metrics));
    size.cy += TodayBarHeight(settings, metrics) + (settings.hasYearBar ? DPIScaleY(YearBarRoom) : 0);
    return size;
}

CCalendarLayout::CCalendarLayout(const CalendarSettings& settings, const CalendarMetrics& metrics, SIZE client,
                                 DATE month)
    : m_settings(settings), m_cell(CellSize(metrics)) {
    RECT room = {0, 0, client.cx, client.cy};
    // This must come first, because the months are counted and centred in the room that it leaves.
    if (settings.hasTodayButton) PlaceTodayBar(room, metrics);
    const SIZE size = MonthSize(settings, m_cell);
    const long yearBar = settings.hasYearBar ? DPIScaleY(YearBarRoom) : 0;
    // One month is placed even when it doesn't fit; left or top is then negative and it is cut at
    // both sides. A room of 400 pixels takes three months of 126 and leaves 11 on the left.
    m_columns = std::clamp(Width(room) / size.cx, 1L, MostColumns);
    const long rows = std::clamp((Height(room) - yearBar) / size.cy, 1L, MostRows);
    const long left = (Width(room) - m_columns * size.cx) / 2;
    const long top = (Height(room) - yearBar - rows * size.cy) / 2;

    const long count = m_columns * rows;
    const DATE first = FloorToUnit(month, ovMonth);
    // The first pass always adds a month, so callers may use the front of the list unchecked.
    for (long i = 0; i < count; i++) {
        const DATE shown = FloorToUnit(AddUnits(first, ovMonth, i), ovMonth);
        if (i && shown == m_months.back().first) break;  // the last month that there is
        const long x = left + i % m_columns * size.cx, y = top + i / m_columns * size.cy;
        m_months.push_back({shown, {x, y, x + size.cx, y + size.cy}, i % m_columns, i == 0, i == count - 1});
    }
    if (!yearBar) return;
    const long bottom = top + rows * size.cy, inset = DPIScaleX(YearBarInset);
    m_years = {left + inset, bottom, left + m_columns * size.cx - inset, bottom + DPIScaleY(YearBarHeight)};
}

// Takes the bar off the room.
void CCalendarLayout::PlaceTodayBar(RECT& room, const CalendarMetrics& metrics) {
    RECT bar = room;
    // Lowers the bottom of the room and starts the bar there.
    bar.top = room.bottom -= TodayBarHeight(m_settings, metrics);
    const int margin = DPIScaleX(2);
    if (metrics.hasSeparator) {
        const long bottom = bar.top + DPIScaleY(SeparatorHeight);
        separator = {bar.left + margin, bar.top, bar.right - margin, bottom};
        bar.top = bottom;
    }
    // The button gets the same height either way. At 96 DPI with a line of 13 pixels, 29 - 4 - 2 *
    // 4 = 17 with a separator and 21 - 2 * 2 = 17 without.
    InflateRect(&bar, -margin, -DPIScaleY(metrics.hasSeparator ? 4 : 2));
    const long width = metrics.today + DPIScaleX(16);
    const long left = bar.left + (Width(bar) - width) / 2;
    today = {left, bar.top, left + width, bar.bottom};
    if (!m_settings.hasCompareButtons) return;
    const long compare = metrics.compare + DPIScaleX(8);
    until = {bar.left, bar.top, bar.left + compare, bar.bottom};
    from = {bar.right - compare, bar.top, bar.right, bar.bottom};
}

bool CCalendarLayout::Shows(DATE day) const {
    return std::ranges::find(m_months, FloorToUnit(day, ovMonth), &ShownMonth::first) != m_months.end();
}

RECT CCalendarLayout::TitleOf(const ShownMonth& month) const {
    return {month.rect.left, month.rect.top, month.rect.right, month.rect.top + TitleHeight(m_cell)};
}

std::optional<RECT> CCalendarLayout::ArrowOf(const ShownMonth& month, CalendarPart arrow) const {
    RECT rect = TitleOf(month);
    // With a single column both arrows stand in the same title.
    if (arrow == CalendarPart::PreviousMonth && month.column == 0) {
        rect.right = rect.left + DPIScaleX(ArrowWidth);
    } else if (arrow == CalendarPart::NextMonth && month.column == m_columns - 1) {
        rect.left = rect.right - DPIScaleX(ArrowWidth);
    } else {
        return std::nullopt;
    }
    return rect;
}

RECT CCalendarLayout::CellOf(const ShownMonth& month, int week, int column) const {
    // Week -1 is the row of names and column -1 that of the numbers, which is how NameOf and
    // NumberOf use it.
    const long left = month.rect.left + (column + m_settings.hasWeekNumbers) * m_cell;
    const long top = TitleOf(month).bottom + (week + 1) * m_cell;
    return {left, top, left + m_cell, top + m_cell};
}

RECT CCalendarLayout::NameOf(const ShownMonth& month, int column) const { return CellOf(month, -1, column); }

RECT CCalendarLayout::NumberOf(const ShownMonth& month, int week) const {
    return m_settings.hasWeekNumbers ? CellOf(month, week, -1) : RECT{};
}

// It may lie before the earliest date.
DATE CCalendarLayout::FirstCellOf(const ShownMonth& month) const {
    // Adding seven keeps the remainder from being negative: weekday 0 in weeks that begin with 1
    // gives 6, so six days come before the first of the month.
    return month.first - (WeekDayOf(month.first) - m_settings.words.weeks.firstDay + DaysInWeek) % DaysInWeek;
}

std::optional<DATE> CCalendarLayout::DayIn(const ShownMonth& month, int week, int column) const {
    const DATE day = FirstCellOf(month) + week * DaysInWeek + column;
    if (day < EarliestDate || day > LatestDate) return std::nullopt;
    // Days between two shown months appear only in their own one. With January and February shown,
    // 1 February isn't repeated after 31 January, nor 31 January before 1 February.
    if (day < month.first) return month.isFirst ? std::optional(day) : std::nullopt;
    return month.isLast || UnitIndex(day, ovMonth) == UnitIndex(month.first, ovMonth) ? std::optional(day)
                                                                                      : std::nullopt;
}

std::optional<DATE> CCalendarLayout::WeekIn(const ShownMonth& month, int week) const {
    // The days shown in a row reach at least one of its ends, so looking at both ends is enough.
    for (const int column : {0, DaysInWeek - 1}) {
        // The first cell may belong to the month before, or lie before the earliest date, hence
        // the clamping.
        if (DayIn(month, week, column)) return ClampDate(FirstCellOf(month) + week * DaysInWeek);
    }
    return std::nullopt;
}

RECT CCalendarLayout::YearThumb() const {
    const int span = m_settings.LastYear() - m_settings.FirstYear();
    // Without a span there is nothing to scroll, and the division below would be by zero.
    if (span <= 0 || IsRectEmpty(&m_years)) return {};
    const int year = std::clamp(PartsOfDate(m_months.front().first).year - m_settings.FirstYear(), 0, span);
    const long width = DPIScaleX(ThumbWidth), height = DPIScaleY(ThumbHeight);
    // The middle of the thumb marks the year: the 50th of a span of 200 lies 50 pixels along a bar
    // of 200. At the ends half of the thumb reaches past the bar.
    const long x = m_years.left + MulDiv(Width(m_years), year, span) - width / 2;
    const long y = (m_years.top + m_years.bottom) / 2 - height / 2;
    return {x, y, x + width, y + height};
}

int CCalendarLayout::YearAt(long x) const {
    // At least 1, so that a missing bar doesn't cause a division by zero.
    const long width = std::max(Width(m_years), 1);
    // Points beyond the bar give the first or the last year, so a drag may leave it.
    const long along = std::clamp(x - m_years.left, 0L, width);
    return m_settings.FirstYear() + MulDiv(m_settings.LastYear() - m_settings.FirstYear(), along, width);
}

CalendarHit CCalendarLayout::HitTest(POINT point) const {
    // These go before the months, which may reach under them when the client is too small. Parts
    // that aren't there have empty rectangles, which contain no point.
    const std::pair<CalendarPart, RECT> below[] = {{CalendarPart::Today, today},
                                                   {CalendarPart::CompareUntil, until},
                                                   {CalendarPart::CompareFrom, from},
                                                   {CalendarPart::YearThumb, YearThumb()}};
    for (const auto& [part, rect] : below) {
        if (PtInRect(&rect, point)) return {.part = part, .rect = rect};
    }
    for (const ShownMonth& month : m_months) {
        if (PtInRect(&month.rect, point)) return HitTestMonth(month, point);
    }
    return {};
}

CalendarHit CCalendarLayout::HitTestMonth(const ShownMonth& month, POINT point) const {
    if (const RECT title = TitleOf(month); PtInRect(&title, point)) {
        for (const CalendarPart arrow : {CalendarPart::PreviousMonth, CalendarPart::NextMonth}) {
            const auto rect = ArrowOf(month, arrow);
            if (rect && PtInRect(&*rect, point)) return {arrow, month.first, *rect};
        }
        return {};
    }
    // The point is inside the month and below its title, so neither division sees a negative
    // number. With cells of 18 pixels and week numbers, 40 pixels from the left is 40 / 18 - 1 =
    // column 1; 40 below the title is week 1, the second one.
    const int column = (point.x - month.rect.left) / m_cell - m_settings.hasWeekNumbers;
    const int week = (point.y - TitleOf(month).bottom) / m_cell - 1;
    const RECT cell = CellOf(month, week, column);
    const auto hit = [&](CalendarPart part, std::optional<DATE> date) {
        // Cells without a date count as no part at all.
        return date ? CalendarHit{part, *date, cell} : CalendarHit{};
    };
    // Possible only with week numbers, whose column is -1.
    if (column < 0) {
        return week < 0 ? hit(CalendarPart::WholeMonth, month.first)
                        : hit(CalendarPart::WeekNumber, WeekIn(month, week));
    }
    return week < 0 ? CalendarHit{} : hit(CalendarPart::Day, DayIn(month, week, column));
}
