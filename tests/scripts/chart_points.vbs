' Hosts ask what lies under a point of the chart: dates, levels of the header, bars and the links in their captions.
Option Explicit
Const Days = 4096, Hours = 65536, ItemBarSelectable = 29
Dim Chart, Items, top, child, zooms, opened

Sub Trovel_InsideZoom(date)
    opened = opened & " " & date
End Sub

Host.Resize 704, 204                                               ' 700 by 200 without the border
Trovel.Columns.Add "Task"
Set Chart = Trovel.Chart
Set Items = Trovel.Items
Chart.PaneWidth(True) = 406                                        ' it begins at 300, behind the splitter
Chart.LevelCount = 2
Chart.UnitScale = Days
Chart.UnitWidth = 20
Chart.FirstVisibleDate = #6/1/2026#
top = Items.AddItem("A phase")
Items.AddBar top, "Task", #6/2/2026#, #6/4/2026#, "own"
child = Items.InsertItem(top, , "A task")
Items.AddBar child, "Task", #6/8/2026#, #6/10/2026#, "of the child", "see <a 7>more</a>"
Host.Wait 0

Host.Check "the day under a point", Chart.DateFromPoint(300 + 45, 60), #6/3/2026#
Host.Check "beside the chart", Chart.DateFromPoint(100, 60), #12:00:00 AM#
Host.Check "the upper level", Chart.LevelFromPoint(320, 5), 0
Host.Check "the lower level", Chart.LevelFromPoint(320, 25), 1
Host.Check "no level over the rows", Chart.LevelFromPoint(320, 60), -1

Host.Check "a bar", Chart.BarFromPoint(300 + 30, 46), "own"
Host.Check "free time", Chart.BarFromPoint(300 + 100, 46), Empty
Trovel.ChartOnLeft = True
Host.Check "the chart has gone, though it isn't painted there yet", Chart.BarFromPoint(30, 46), "own"
Trovel.ChartOnLeft = False
Host.Check "a hidden child's bar", Chart.BarFromPoint(300 + 150, 46), Empty
Chart.ShowCollapsedBars = True
Host.Check "that the row of its parent shows", Chart.BarFromPoint(300 + 150, 46), "of the child"
Items.ItemBar(top, "own", ItemBarSelectable) = False
Host.Check "one that can't be selected", Chart.BarFromPoint(300 + 30, 46), Empty

' Stretches of time that the host has marked.
Chart.MarkTimeZone "busy", #6/11/2026#, #6/13/2026#, RGB(255, 0, 0)
Chart.MarkTimeZone "a half", #6/12/2026#, #6/15/2026#, RGB(0, 0, 0), "50"
Host.Wait 0
Host.Check "the first by its key", Chart.TimeZoneFromPoint(300 + 230, 100), "a half"
Host.Check "the other one", Chart.TimeZoneFromPoint(300 + 210, 100), "busy"
Host.Check "none", Chart.TimeZoneFromPoint(300 + 30, 100), Empty
Host.Check "marked", Host.Pixel(300 + 210, 100), RGB(255, 0, 0)
Host.Check "what is below a half transparent one shows through", Host.Pixel(300 + 230, 100), RGB(128, 0, 0)

Host.Click 300 + 100, 46
Host.Check "a click selects the row", Items.SelectedItem(0), top

' Dates where the user would pull a bar to.
Chart.ResizeUnitScale = Hours
Host.Check "the hour under a point", Chart.DateFromPoint(300 + 45, 60), #6/3/2026 6:00 AM#
Chart.ResizeUnitCount = 4
Host.Check "in steps of four", Chart.DateFromPoint(300 + 47, 60), #6/3/2026 8:00 AM#

' A double click magnifies the day, one more gives it its usual width again.
Host.Click 300 + 45, 27, "double"
Host.Check "not while the host doesn't allow it", opened, Empty
Chart.AllowInsideZoom = True
Host.Click 300 + 45, 27, "double"
Host.Check "told with its date", opened, " 6/3/2026"
Host.Check "magnified", Chart.InsideZooms.Count, 1
Host.Click 300 + 45, 27, "double"
Host.Check "usual again", Chart.InsideZooms.Count, 0
Chart.CondInsideZoom = "value < #6/2/2026#"
Host.Click 300 + 45, 27, "double"
Host.Check "a day that the condition refuses", Chart.InsideZooms.Count, 0
