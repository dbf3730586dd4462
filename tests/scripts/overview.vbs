' The strip above list and chart shows the whole plan; the user scrolls and zooms the chart there.
Option Explicit
Const Years = 0, Months = 16, Weeks = 256, Days = 4096, Hours = 65536
Const AllRows = 2, RowsInView = 1, ScrollsRows = 256
Const Always = 1, PicksDates = 2, PicksUnit = -1, Never = 0
Dim Chart, Items, i, operations, zooms, takesUnits

Sub Trovel_ChartStartChanging(operation)
    operations = operations & " +" & operation
    If takesUnits Then Chart.OverviewZoomCaption = ""
End Sub
Sub Trovel_ChartEndChanging(operation)
    operations = operations & " -" & operation
End Sub
Sub Trovel_OverviewZoom()
    zooms = zooms + 1
End Sub
Sub Expect(what, found, expected, told)
    Host.Check what, found, expected
    Host.Check what & ": operations", LTrim(operations), told
    operations = ""
End Sub
Function First()
    First = Chart.FirstVisibleDate
End Function

' The bars take 100 days, each 7 pixels wide in the strip, which begins 2 pixels from the edge.
Const Y = 12
Function At(day)
    At = 2 + 7 * day + 3
End Function

Host.Resize 704, 204
Trovel.BeginUpdate
Trovel.Columns.Add "Task"
Set Chart = Trovel.Chart
Set Items = Trovel.Items
Chart.PaneWidth(True) = 406
Chart.LevelCount = 2
Chart.UnitScale = Days
Chart.UnitWidth = 20
For i = 0 To 9
    Items.AddBar Items.AddItem("Task " & i), "Task", #6/1/2026# + 10 * i, #6/1/2026# + 10 * i + 10, "bar"
Next
For i = 10 To 39
    Items.AddItem "Task " & i
Next
Chart.FirstVisibleDate = #6/11/2026#
Trovel.EndUpdate
Host.Wait 0

Host.Check "hidden at first", Chart.OverviewVisible, 0
Host.Check "print from", Chart.StartPrintDate, #6/1/2026#
Host.Check "print to", Chart.EndPrintDate, #9/9/2026#
Chart.OverviewVisible = AllRows
Host.Wait 0
Host.Shot "build/overview.png"

Host.Drag At(12), Y, At(22), Y
Expect "ten days on", First(), #6/21/2026#, ""
Host.Drag At(22), Y, At(2), Y, "escape"
Expect "given up", First(), #6/21/2026#, ""
Host.Drag At(22), Y, At(99), Y
Expect "to the end of the plan", First(), #8/21/2026#, ""           ' 19 whole days are seen
Host.Click At(10), Y
Expect "the click comes to the middle", First(), #6/1/2026#, ""
Host.Click At(50), Y
Expect "of what is shown", First(), #7/11/2026#, ""

Chart.OverviewVisible = AllRows + ScrollsRows
Host.Drag At(50), Y, At(50), 24 + 50
Host.Check "rows scroll below the strip", Items.FirstVisibleItem, Items.ItemByIndex(5)
Host.Drag At(50), Y, At(50), 24 + 100, "escape"
Host.Check "and back", Items.FirstVisibleItem, Items.ItemByIndex(5)

' Year, month, week, day, hour…: 42 pixels each, the present one under the press.
Sub ExpectZoom(what, found, expected, told)
    Expect what, found, expected, told
    Host.Check what & ": the host hears of it", zooms > 0, True
    zooms = 0
End Sub
Chart.OverviewVisible = AllRows
Host.Drag At(50), Y, At(50) + 42, Y, "right"
ExpectZoom "a finer unit", Chart.UnitScale, Hours, "+13 -13"
Host.Drag At(50), Y, At(50) - 84, Y, "right"
ExpectZoom "two coarser ones", Chart.UnitScale, Weeks, "+13 -13"
Chart.Level(1).Label = "<%ww%><||><||>256"
Host.Drag At(50), Y, At(50) + 42, Y, "right escape"
ExpectZoom "given up", Chart.UnitScale & Chart.Level(1).Label, Weeks & "<%ww%>", "+13 -13"

Chart.AllowOverviewZoom = Always + PicksDates
Host.Wait 0
Host.Click 700 - 2 - 3 * 42 - 21, Y
ExpectZoom "a unit is clicked", Chart.UnitScale, Days, ""
Host.Drag 2 + 100, Y, 2 + 200, Y, "right"
ExpectZoom "some dates", Chart.UnitScale, Days, "+14 -14"
Host.Check "from there", First(), #6/25/2026#
Chart.AllowOverviewZoom = Never
Host.Drag At(50), Y, At(10), Y, "right"
Expect "no zoom", First(), #6/25/2026#, ""

Chart.AllowOverviewZoom = PicksUnit
takesUnits = True
Host.Drag At(50), Y, At(10), Y, "right"
Expect "a handler took the units away", Chart.UnitScale, Days, "+13 -13"

' The plan begins with the first of many rows, whichever of them move away.
Dim rows(99)
For i = 0 To 99
    rows(i) = Items.AddItem("Row " & i)
    Items.AddBar rows(i), "Task", #1/1/2026# + i, #1/2/2026# + i, "bar"
Next
Host.Check "the first of a hundred", Chart.StartPrintDate, #1/1/2026#
For i = 0 To 79
    Items.ItemBar(rows(i), "bar", 514) = 200
    If i Mod 10 = 9 Then Host.Check "without " & i + 1 & " of them", Chart.StartPrintDate, #1/2/2026# + i
Next

' A filter may hide rows at their places; the plan is then what is left.
Trovel.FilterInclude = 4
Trovel.Columns(0).Filter = "Row 85|Row 90"
Trovel.Columns(0).FilterType = 3
Trovel.ApplyFilter
Host.Check "the rows that a filter leaves", Chart.StartPrintDate & " " & Chart.EndPrintDate, #3/27/2026# & " " & #4/2/2026#
Chart.FirstVisibleDate = #6/1/2027#
Host.Wait 0
Host.Check "one below the other in the strip", Host.Pixel(5, 3) & " " & Host.Pixel(690, 6), vbBlue & " " & vbBlue
