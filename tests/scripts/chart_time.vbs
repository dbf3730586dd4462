' The chart's time as a host drives it: units, calendar, what is seen, what is worked.
Option Explicit
Dim Chart : Set Chart = Trovel.Chart
Chart.PaneWidth(True) = 400
Const Days = 4096, Weeks = 256, Months = 16, Hours = 65536

Function Listed(values)
    Dim each_
    For Each each_ In values : Listed = Listed & each_ & "; " : Next
End Function

' Levels stand level with the column header.
Chart.LevelCount = 3
Host.Check "levels", Chart.LevelCount, 3
Chart.UnitScale = Days
Chart.UnitWidth = 20
Host.Check "base unit", Chart.UnitScale, Days
Host.Check "by which bars are pulled", Chart.ResizeUnitScale, Days
Chart.ResizeUnitScale = Hours
Chart.ResizeUnitCount = 0
Host.Check "finer steps", Chart.ResizeUnitScale & " " & Chart.ResizeUnitCount, Hours & " 1"
Chart.ResizeUnitScale = Months
Host.Check "never coarser ones", Chart.ResizeUnitScale, Days
Chart.UnitScale = 3
Host.Check "no unit", Chart.UnitScale, Days

' Dates.
Host.Check "next month", Chart.NextDate(#1/31/2012#, Months), #2/29/2012#
Host.Check "two weeks back", Chart.NextDate(#1/31/2012#, Weeks, -2), #1/17/2012#
Host.Check "none", Chart.NextDate(#1/31/2012#, Weeks, 0), #1/31/2012#
Chart.MonthNames = "Jan Feb Mar"
Host.Check "text", Chart.FormatDate(#2/5/2012#, "<b><%mmmm%></b> <%d%>, <%yyyy%>"), "Feb 5, 2012"

' What is seen.
Chart.FirstVisibleDate = #6/4/2012 3:00 PM#
Host.Check "whole units", Chart.FirstVisibleDate, #6/4/2012#
Host.Check "first date", Chart.DateFromPoint(0, -1), #6/4/2012#
Dim last : last = Chart.DateFromPoint(1, -1)
Host.Check "the chart has room", last > #6/5/2012#, True
Host.Check "the last date is seen", Chart.IsDateVisible(last), True
Host.Check "a second later isn't", Chart.IsDateVisible(last + 1 / 86400), False
Chart.ScrollTo #8/1/2012#, 2
Host.Check "at the right", Chart.IsDateVisible(#8/1/2012#) And Not Chart.IsDateVisible(#8/4/2012#), True
Host.Check "three days", Chart.CountVisibleUnits(#1/3/2012#, #1/1/2012#), 3
Chart.UnitScale = Months
Host.Check "all months", Chart.CountVisibleUnits(#1/1/100#, #12/31/9999#), 9900 * 12
Chart.UnitScale = Hours
Chart.NonworkingHours = 255
Chart.ShowNonworkingUnits = False
Host.Check "hours of work", Chart.CountVisibleUnits(#1/1/2000#, #12/31/2009 11:00 PM#), 3653 * 16
Host.Check "of all times", Chart.CountVisibleUnits(#1/1/100#, #12/31/9999#) > 50000000, True
Chart.ShowNonworkingUnits = True
Chart.NonworkingHours = 0
Chart.UnitScale = Days

Chart.ScrollRange(0) = #1/1/2012#
Chart.ScrollRange(3) = #1/31/2012#
Host.Check "range", Chart.ScrollRange(2) & " " & Chart.ScrollRange(3), #1/1/2012# & " " & #2/1/2012#
Host.Check "the chart keeps to it", Chart.FirstVisibleDate < #2/1/2012# And Chart.IsDateVisible(#1/31/2012#), True
Chart.FirstVisibleDate = #1/1/2000#
Host.Check "from its start", Chart.FirstVisibleDate, #1/1/2012#
Chart.ScrollRange(0) = Empty
Chart.FirstVisibleDate = #1/1/2000#
Host.Check "no range", Chart.FirstVisibleDate, #1/1/2000#

Chart.Zoom #1/1/2012#, #12/31/2012#
Host.Check "a year is seen", Chart.IsDateVisible(#1/1/2012#) And Chart.IsDateVisible(#12/31/2012#), True
Chart.Zoom #1/1/2012 8:00 AM#, #1/1/2012 6:00 PM#
Host.Check "hours", Chart.UnitScale & " from " & Chart.FirstVisibleDate, Hours & " from " & #1/1/2012 8:00 AM#
Chart.UnitScale = Days

' What is worked.
Host.Check "Saturday", Chart.IsNonworkingDate(#1/7/2012#), True
Host.Check "Monday", Chart.IsNonworkingDate(#1/9/2012#), False
Chart.AddNonworkingDate #1/9/2012 5:00 PM#
Chart.AddNonworkingDate "month(value) = 8"
Chart.AddNonworkingDate "1/10/2012"
Chart.AddNonworkingDate "no ( formula"
Host.Check "a day off", Chart.IsNonworkingDate(#1/9/2012#) And Chart.IsNonworkingDate(#8/1/2012#), True
Host.Check "one day of a text", Chart.IsNonworkingDate(#1/10/2012#) And Not Chart.IsNonworkingDate(#1/11/2012#), True
Chart.RemoveNonworkingDate #1/9/2012#
Host.Check "and back", Chart.IsNonworkingDate(#1/9/2012#), False
Chart.ClearNonworkingDates
Host.Check "August", Chart.IsNonworkingDate(#8/1/2012#), False
Chart.ShowNonworkingUnits = False
Chart.ShowNonworkingDates = False
Chart.FirstVisibleDate = #1/7/2012#
Host.Check "hidden days", Chart.FirstVisibleDate, #1/9/2012#
Chart.ShowNonworkingUnits = True
Chart.ShowNonworkingDates = True

' Selected dates, marked time, the mark of now.
Chart.SelectLevel = 2
Chart.SelectDate(#1/5/2012#) = True
Chart.SelectDate(#1/3/2012#) = True
Host.Check "selected", Chart.SelectDate(#1/3/2012 10:00 AM#) & " " & Chart.SelectDate(#1/4/2012#), "True False"
Host.Check "in order", Listed(Chart.SelectDates), #1/3/2012# & "; " & #1/5/2012# & "; "
Chart.SelectDates = Array(#2/1/2012#, "2/2/2012")
Chart.SelectDate(#2/1/2012#) = False
Host.Check "one is left", Listed(Chart.SelectDates), #2/2/2012# & "; "
Chart.UnselectDates
Host.Check "none is left", UBound(Chart.SelectDates), -1

Chart.MarkTimeZone "z", #2/3/2012#, #2/1/2012#, 255, "50;1;<b>Fair</b>;18"
Chart.MarkTimeZone "z", , , 128
Host.Check "zone", Listed(Chart.TimeZoneInfo("z")), _
    "z; " & #2/1/2012# & "; " & #2/3/2012# & "; 128; 50;1;<b>Fair</b>;18; "
Chart.RemoveTimeZone "z"
Host.Check "no zone", IsEmpty(Chart.TimeZoneInfo("z")), True

Dim marks
Sub Trovel_DateTimeChanged(date_)
    marks = marks & date_ & "; "
End Sub
Chart.MarkNowDelay = 0.5
Chart.MarkNow = #2/1/2012#
Host.Check "the time that is marked", Chart.MarkNow, #1/31/2012 12:00 PM#
Host.Check "its event", marks, #1/31/2012 12:00 PM# & "; "

' Bad input leaves the chart as it was.
Chart.Label(Days) = "<%nothing%><<b><%d"
Chart.LabelToolTip(77) = "kept"
Host.Check "a label for no unit", Chart.LabelToolTip(77), "kept"
Chart.UnitScale = Days
Chart.FirstVisibleDate = "no date"
Chart.NonworkingDays = 127
Chart.ShowNonworkingUnits = False
Chart.LevelCount = 0
Chart.LevelCount = -5
Chart.UnitWidth = 0
Chart.Zoom #1/1/9999#, #1/1/100#
Host.Check "still there", Chart.LevelCount >= 1, True
