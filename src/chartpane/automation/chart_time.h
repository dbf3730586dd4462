// The members of Chart for its time scale: levels and units, the calendar, what is seen of it and what is worked.
#pragma once

#include <algorithm>

#include "chartpane/automation/chart_base.h"
#include "chartpane/chart_settings.h"
#include "chartpane/selected_dates.h"
#include "chartpane/time_axis.h"
#include "model/list_model.h"
#include "timescale/calendar/calendar.h"
#include "timescale/scale/time_scale.h"

// The setting is spliced in twice, once to be read and once as the place that Accept writes to, so
// it has to name something that can be assigned. A setting that needs a limit, a conversion or a
// method of its own uses PROPERTY directly.
#define TIME_SETTING(type, name, setting, refresh) PROPERTY(type, name, setting, Accept(setting, value), refresh)

namespace COM {

// Holds no fields: its properties read and write the pane's time, scale, calendar and settings. In
// each PROPERTY the first expression answers a read, the second takes the host's `value`, and the
// last names the refresh that follows. What is read need not be what was put: a UnitWidth of -5 is
// stored as 0, and AdjustLevelsToBase reads as true while shown.HidesTime() holds, whatever was
// stored. The base is virtual, as in CChartUndo, so an object made of both has a single
// CChartBase.
class CChartTime : public virtual CChartBase {
public:
    // Levels and units
    PROPERTY(long, LevelCount, Surroundings().headerLevels, Time().SetLevelCount(value), Nothing)
    PROPERTY(UnitEnum, UnitScale, TimeScale().GetBaseStep().unit, TimeScale().SetUnitScale(value), Nothing)
    PROPERTY(long, UnitWidth, TimeScale().settings.unitWidth, TimeScale().settings.unitWidth = std::max(value, 0L),
             Scale)
    TIME_SETTING(long, UnitWidthNonworking, TimeScale().settings.unitWidthNonworking, Scale)
    PROPERTY(VARIANT_BOOL, AdjustLevelsToBase, TimeScale().settings.adjustLevelsToBase || TimeScale().shown.HidesTime(),
             TimeScale().settings.adjustLevelsToBase = value, Scale)
    PROPERTY(UnitEnum, ResizeUnitScale, Time().GetDragStep().unit, Time().SetDragUnit(value), Paint)
    PROPERTY(long, ResizeUnitCount, Time().GetDragStep().count, Time().SetDragCount(value), Nothing)

    // How dates are worded
    PROPERTY(BSTR, WeekDays, Calendar().GetWeekDays(), Calendar().SetWeekDays(ViewOf(value)), Scale)
    PROPERTY(BSTR, MonthNames, Calendar().GetMonthNames(), Calendar().SetMonthNames(ViewOf(value)), Scale)
    PROPERTY(BSTR, AMPM, Calendar().GetAMPM(), Calendar().SetAMPM(ViewOf(value)), Scale)
    PROPERTY(WeekDayEnum, FirstWeekDay, Calendar().weeks.firstDay, SetFirstWeekDay(value), Scale)
    TIME_SETTING(WeekNumberAsEnum, WeekNumberAs, Calendar().weeks.numbering, Scale)
    INDEXED_PROPERTY(UnitEnum, BSTR, Label, Calendar().GetLabel(index), Calendar().SetLabel(index, ViewOf(value)),
                     Scale)
    INDEXED_PROPERTY(UnitEnum, BSTR, LabelToolTip, Calendar().GetLabelToolTip(index),
                     Calendar().SetLabelToolTip(index, ViewOf(value)), Nothing)
    STDMETHODIMP get_LocMonthNames(BSTR* names) override { return Read(names, SystemMonthNames); }
    // Read is handed a function here instead of an expression on Calendar(), so a text that a host
    // has put into WeekDays is not consulted. The same goes for the month names, AMPM and the
    // first day of the week.
    STDMETHODIMP get_LocWeekDays(BSTR* names) override { return Read(names, SystemWeekDays); }
    STDMETHODIMP get_LocAMPM(BSTR* names) override { return Read(names, SystemAMPM); }
    STDMETHODIMP get_LocFirstWeekDay(WeekDayEnum* day) override { return Read(day, SystemFirstWeekDay); }
    STDMETHODIMP get_NextDate(DATE date, UnitEnum unit, VARIANT count, DATE* next) override;
    STDMETHODIMP get_FormatDate(DATE date, BSTR format, BSTR* text) override;

    // What is seen
    PROPERTY(VARIANT, FirstVisibleDate, CVariant::Date(TimeScale().GetFirstVisibleDate()),
             Time().SetFirstVisibleDate(VariantToDateOrNow(value)), Nothing)
    STDMETHODIMP ScrollTo(DATE date, VARIANT align) override;
    STDMETHODIMP Zoom(DATE start, DATE end, VARIANT changeUnitWidth) override;
    STDMETHODIMP get_IsDateVisible(VARIANT date, VARIANT_BOOL* isVisible) override;
    STDMETHODIMP get_CountVisibleUnits(VARIANT start, VARIANT end, long* count) override;
    // A put folds the index into two limits: everything up to ovStartDate sets the start,
    // everything above it the end. A read passes the index on as it came.
    INDEXED_PROPERTY(ScrollRangeEnum, VARIANT, ScrollRange, GetScrollRange(index),
                     Time().SetScrollRange(index <= ovStartDate ? ovStartDate : ovEndDate, value), Nothing)
    STDMETHODIMP get_DateFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, DATE* date) override;
    STDMETHODIMP get_LevelFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, long* level) override;
    // Putting this text asks for no refresh, and neither does DateTickerLabel; DrawDateTicker
    // between them asks for Paint.
    TIME_SETTING(BSTR, ToolTip, Settings().toolTip, Nothing)
    TIME_SETTING(VARIANT_BOOL, DrawDateTicker, Settings().drawDateTicker, Paint)
    TIME_SETTING(BSTR, DateTickerLabel, Settings().dateTickerLabel, Nothing)

    // What is worked
    PROPERTY(long, NonworkingDays, Nonworking().GetDays(), EditNonworking().SetDays(value), Scale)
    PROPERTY(long, NonworkingHours, Nonworking().GetHours(), EditNonworking().SetHours(value), Scale)
    TIME_SETTING(PatternEnum, NonworkingDaysPattern, Settings().nonworkingDaysPattern, Paint)
    TIME_SETTING(OLE_COLOR, NonworkingDaysColor, Settings().nonworkingDaysColor, Paint)
    TIME_SETTING(PatternEnum, NonworkingHoursPattern, Settings().nonworkingHoursPattern, Paint)
    TIME_SETTING(OLE_COLOR, NonworkingHoursColor, Settings().nonworkingHoursColor, Paint)
    TIME_SETTING(VARIANT_BOOL, ShowNonworkingDates, TimeScale().shown.showDates, Scale)
    TIME_SETTING(VARIANT_BOOL, ShowNonworkingUnits, TimeScale().shown.showUnits, Scale)
    STDMETHODIMP AddNonworkingDate(VARIANT date) override;
    STDMETHODIMP RemoveNonworkingDate(VARIANT date) override;
    STDMETHODIMP ClearNonworkingDates() override;
    // CBarsOfPane::WorkingTime copies the flag of this name from the pane's settings each time the
    // bars ask for their working time, so nothing has to be handed to the bars from here.
    TIME_SETTING(VARIANT_BOOL, AllowNonworkingBars, Settings().allowNonworkingBars, Scale)
    STDMETHODIMP get_IsNonworkingDate(VARIANT date, VARIANT item, VARIANT_BOOL* isNonworking) override;

    // Magnified units
    TIME_SETTING(VARIANT_BOOL, AllowInsideZoom, TimeScale().zooms.allowInsideZoom, Scale)
    TIME_SETTING(VARIANT_BOOL, InsideZoomOnDblClick, Settings().insideZoomOnDblClick, Nothing)
    TIME_SETTING(VARIANT_BOOL, AllowResizeInsideZoom, Settings().allowResizeInsideZoom, Nothing)
    PROPERTY(BSTR, CondInsideZoom, Settings().condInsideZoom.GetText(),
             Settings().condInsideZoom = CDateCondition(std::wstring(ViewOf(value))), Paint)

    // The mark of now
    PROPERTY(VARIANT, MarkNow, CVariant::Date(Time().now.GetTime()), Time().now.SetTime(value), Paint)
    PROPERTY(double, MarkNowDelay, Time().now.GetDelay(), Time().now.SetDelay(value), Paint)
    PROPERTY(OLE_COLOR, MarkNowColor, Time().now.GetColor(), Time().now.SetColor(value), Paint)
    PROPERTY(UnitEnum, MarkNowUnit, Time().now.GetUnit(), Time().now.SetUnit(value), Paint)
    PROPERTY(long, MarkNowCount, Time().now.GetCount(), Time().now.SetCount(value), Paint)
    TIME_SETTING(long, MarkNowWidth, Time().now.width, Paint)
    TIME_SETTING(long, MarkNowTransparent, Time().now.transparency, Paint)

    // Stretches of time with a mark of their own
    STDMETHODIMP MarkTimeZone(VARIANT key, VARIANT start, VARIANT end, VARIANT color, VARIANT options) override;
    STDMETHODIMP RemoveTimeZone(VARIANT key) override;
    STDMETHODIMP get_TimeZoneFromPoint(OLE_XPOS_PIXELS x, OLE_YPOS_PIXELS y, VARIANT* key) override;
    STDMETHODIMP get_TimeZoneInfo(VARIANT key, VARIANT* information) override;

    // Selected dates
    INDEXED_PROPERTY(DATE, VARIANT_BOOL, SelectDate, Pane().selectedDates.IsSelected(index), SelectDate(index, value),
                     Paint)
    STDMETHODIMP UnselectDates() override;
    // Reading and writing the whole selection both need a helper, as it has to travel in one
    // VARIANT. A single date is read from selectedDates directly.
    PROPERTY(VARIANT, SelectDates, GetSelectedDates(), SetSelectedDates(value), Paint)
    TIME_SETTING(long, SelectLevel, Pane().selectedDates.level, Paint)
    PROPERTY(SelectDateEnum, AllowSelectDate, Settings().allowSelectDate, SetAllowSelectDate(value), Nothing)

    // What is printed
    PROPERTY(VARIANT, StartPrintDate, CVariant::Date(GetPrintDates().start),
             Settings().startPrintDate = GivenDate(value), Nothing)
    PROPERTY(VARIANT, EndPrintDate, CVariant::Date(GetPrintDates().end), Settings().endPrintDate = GivenDate(value),
             Nothing)

private:
    // Const, yet it hands out a reference that can be written to, so that the same expression can
    // stand in the reading and in the writing half of a property. The same holds for Calendar()
    // and Nonworking().
    CViewTimeScaleLevels& TimeScale() const { return Time().scale; }
    CCalendar& Calendar() const { return TimeScale().calendar; }
    // Enough for reading. The setters of NonworkingDays and NonworkingHours take EditNonworking()
    // instead, because a change may concern cells as well as the scale.
    CNonworkingTime& Nonworking() const { return TimeScale().nonworking; }
    // Cells that show bars may count the days of work.
    CNonworkingTime& EditNonworking() const {
        IChartHost& host = Pane().Host();
        // With allowCellValueToItemBar on, Layout is asked for in addition to the Scale that the
        // property names itself. With it off, the scope asks for Nothing and the property's own
        // refresh is all there is.
        const bool mayCount = host.Model().items.settings.allowCellValueToItemBar;
        const CRefreshScope counted(host.RefreshLock(), mayCount ? Layout : Nothing);
        return Nonworking();
    }
    // Returned by value, so it serves for reading only: LevelCount reads headerLevels from it but
    // is written through Time().SetLevelCount.
    ChartSurroundings Surroundings() const { return Pane().Host().Surroundings(); }

    // FirstWeekDay is read straight from weeks.firstDay but written through here, whereas
    // WeekNumberAs beside it is simply stored.
    void SetFirstWeekDay(WeekDayEnum day);
    // Gets the host's index unfolded, unlike the put, so it has to cope with numbers other than
    // ovStartDate and ovEndDate by itself.
    CVariant GetScrollRange(ScrollRangeEnum limit) const;
    // Serves the put of the SelectDate property: the index arrives as the date and the new value
    // as the flag.
    void SelectDate(DATE date, bool select);
    CVariant GetSelectedDates() const;
    void SetSelectedDates(const VARIANT& dates);
    void SetAllowSelectDate(SelectDateEnum allow);
    // The print setters store this result as it is, so an empty optional is how the settings
    // remember that no date was given.
    static std::optional<DATE> GivenDate(const VARIANT& value);  // none for 0, too
    // StartPrintDate and EndPrintDate are read through here and not from the settings they write,
    // so a host that puts 0 does not simply read 0 back.
    BarDates GetPrintDates() const;                              // those of all bars unless the host gave others
};

}  // namespace COM

#undef TIME_SETTING
