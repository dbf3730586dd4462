' The user scrolls, zooms and magnifies the chart by its time scale, and marks days there.
Option Explicit
Const Days = 4096, Hours = 65536
Const ByHeader = 2, ByMiddle = 4, ChangesUnit = 256
Const OneDate = 8, Toggle = 16
Const Y = 27, Start = 300
Dim Chart, operations, stale

Sub Trovel_ChartStartChanging(operation)
    operations = operations & " +" & operation
End Sub
Sub Trovel_MouseMove(Button, Shift, X, Y)
    Dim shown
    If Button <> 4 Then Exit Sub
    shown = Host.Picture
    Trovel.Refresh
    If shown <> Host.Picture Then stale = stale + 1
End Sub
Sub Trovel_ChartEndChanging(operation)
    operations = operations & " -" & operation
End Sub
Sub Expect(what, found, expected, told)
    Host.Check what, found, expected
    Host.Check what & ": operations", LTrim(operations), told
    operations = ""
End Sub
Function Marked()
    Dim each_
    For Each each_ In Chart.SelectDates
        Marked = Marked & " " & Day(each_)
    Next
    Marked = LTrim(Marked)
End Function
Sub ClickDay(number, keys)
    Host.Click Start + 20 * number - 10, Y, keys
End Sub

Host.Resize 704, 204
Trovel.Columns.Add "Task"
Set Chart = Trovel.Chart
Chart.PaneWidth(True) = 406
Chart.LevelCount = 2
Chart.UnitScale = Days
Chart.UnitWidth = 20
Chart.FirstVisibleDate = #6/1/2026#
Host.Wait 0

ClickDay 3, ""
Expect "a click marks", Marked(), "3", "+9 -9"
ClickDay 5, "ctrl"
Expect "another one", Marked(), "3 5", "+9 -9"
ClickDay 3, "ctrl"
Expect "one less", Marked(), "5", "+9 -9"
ClickDay 8, ""
Expect "one alone", Marked(), "8", "+9 -9"
Chart.AllowSelectDate = Toggle
ClickDay 9, ""
Expect "each click adds", Marked(), "8 9", "+9 -9"
Chart.AllowSelectDate = OneDate
ClickDay 10, "ctrl"
Expect "there is only one", Marked(), "10", "+9 -9"
Chart.AllowSelectDate = 0
ClickDay 12, ""
Expect "none may be marked", Marked(), "10", ""
Chart.AllowSelectDate = -1

Host.Drag Start + 210, Y, Start + 140, Y
Expect "pulled by three days and a half", Chart.FirstVisibleDate, #6/4/2026#, ""
Host.Drag Start + 110, Y, Start + 170, Y
Expect "and back", Chart.FirstVisibleDate, #6/1/2026#, ""
Host.Check "which marks nothing", Marked(), "10"
Host.Shot "build/header_marked.png"

' The label of June 10 ends 10 pixels after the press: pulled by 5, the days are half as wide again.
Chart.AllowResizeChart = ByHeader
Host.Drag Start + 190, Y, Start + 195, Y
Expect "wider days", Chart.UnitWidth, 30, "+13 -13"
Host.Check "the day is still there", Chart.DateFromPoint(Start + 195, 100), #6/10/2026#
Host.Drag Start + 195, Y, Start + 395, Y
Expect "no wider than allowed", Chart.UnitWidth, 36, "+13 -13"
Chart.AllowResizeChart = ByHeader + ByMiddle + ChangesUnit
Host.Drag Start + 100, 100, Start + 380, 100, "middle"
Expect "hours", Chart.UnitScale, Hours, "+13 -13"
Host.Drag Start + 300, 100, Start + 200, 100, "middle"
Expect "days again", Chart.UnitScale, Days, "+13 -13"

Chart.FirstVisibleDate = #6/1/2026#
Chart.UnitWidth = 20
Chart.Level(1).Label = "<%dd%>"
Host.Wait 0
Host.Drag Start + 100, 100, Start + 380, 100, "middle escape"
Expect "given up", Chart.UnitScale & " " & Chart.UnitWidth, Days & " 20", "+13 -13"
Host.Check "with the label", Chart.Level(1).Label, "<%dd%>"
Host.Check "and the date", Chart.FirstVisibleDate, #6/1/2026#

Host.Drag Start + 100, 100, Start + 100, 160, "middle"
Expect "held", stale, Empty, "+13 -13"

Chart.AllowResizeChart = 0
Chart.FirstVisibleDate = #6/1/2026#
Chart.AllowInsideZoom = True
Host.Wait 0
Host.Drag Start + 39, Y, Start + 139, Y
Expect "a magnified day", Chart.InsideZooms(#6/2/2026#).Width, 120, "+7 -7"
Host.Shot "build/header_magnified.png"
Host.Drag Start + 139, Y, Start + 239, Y, "escape"
Expect "no wider after all", Chart.InsideZooms(#6/2/2026#).Width, 120, "+7 -7"
Host.Drag Start + 139, Y, Start + 9, Y
Expect "as narrow as the others", Chart.InsideZooms.Count, 0, "+7 -7"
