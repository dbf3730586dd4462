' The histogram adds up what bars load each day, and follows whatever changes that.
Option Explicit
Const Days = 4096, ovBarKeepWorkingCount = 20, ovBarEffort = 21, ovBarSelected = 257
Const VisibleItems = 1, SelectedItems = 2, CheckedItems = 4, SelectedBars = 8, AllItems = 112, FilteredItems = 128
Const LeafItems = 256, NoGrouping = 1024, Stacked = 8192
Dim Chart, Items, phase, other, told, Task, parts, child, anchors, day, picture

Sub Trovel_HistogramBoundsChanged(X, Y, Width, Height)
    told = told & "[" & X & " " & Y & " " & Width & " " & Height & "]"
End Sub
Sub Trovel_BeforeDrawPart(Part, hDC, X, Y, Width, Height, Cancel)
    If Part = 1 Or Part = 2 Then parts = parts & Part
End Sub
Sub Trovel_AnchorClick(AnchorID, Options)
    anchors = anchors & AnchorID & " " & Options
End Sub
Sub Expect(what, view, loads)                            ' from 2 to 6 June
    Dim day, found
    Chart.HistogramView = view
    For day = 2 To 6
        found = found & " " & Chart.HistogramValue(DateSerial(2026, 6, day))
    Next
    Host.Check what, Trim(found), loads
End Sub

Host.Resize 704, 404                                     ' 700 by 400 without the border
Trovel.BeginUpdate
Trovel.Columns.Add("Task").Def(0) = True
Trovel.SingleSel = False
Trovel.DefaultItemHeight = 20
Set Chart = Trovel.Chart
Set Items = Trovel.Items
Chart.PaneWidth(True) = 423                              ' it begins at 283
Chart.UnitScale = Days
Chart.UnitWidth = 20
Chart.FirstVisibleDate = #6/1/2026#
Set Task = Chart.Bars("Task")
Task.HistogramPattern = 1
Task.HistogramColor = RGB(0, 0, 200)
Task.HistogramCriticalValue = 2
phase = Items.AddItem("phase")
child = Items.InsertItem(phase, , "child")
other = Items.AddItem("other")
Items.AddBar phase, "Task", #6/2/2026#, #6/4/2026#, "a"
Items.AddBar child, "Task", #6/3/2026#, #6/5/2026#, "a"
Items.AddBar other, "Task", #6/3/2026#, #6/6/2026#, "a"
Items.AddBar other, "Progress", #6/3/2026#, #6/6/2026#, "b"
Items.ItemBar(other, "a", ovBarEffort) = 2
Trovel.EndUpdate

Host.Check "hidden, it counts nothing", Chart.HistogramValue("max"), -1
Chart.HistogramVisible = True
Chart.HistogramHeight = 106
Host.Wait 0
Host.Check "its part below the list", told, "[0 283 277 100]"
Host.Check "the host may draw both parts", InStr(parts, "1") > 0 And InStr(parts, "2") > 0, True

' Whose bars count
Expect "a collapsed child isn't in view", VisibleItems, "1 3 2 2 0"
Items.ExpandItem(phase) = True
Expect "now it is, in a group of its own", VisibleItems + NoGrouping, "1 4 3 2 0"
Items.ExpandItem(phase) = False
Expect "all of them", AllItems, "1 4 3 2 0"
Expect "a phase stands for what is below it", VisibleItems + LeafItems, "0 3 3 2 0"
Items.SelectItem(other) = True
Expect "selected rows", SelectedItems, "0 2 2 2 0"
Items.SelectItem(other) = False
Expect "none", SelectedItems, "-1 -1 -1 -1 -1"
Items.CellState(phase, 0) = 1
Expect "checked rows", CheckedItems, "1 1 0 0 0"
Items.CellState(phase, 0) = 0
Trovel.Columns.Add("Counts").Editor.EditType = 19  ' a check box that is the value
Items.CellValue(phase, 1) = True
Expect "rows whose value is checked", CheckedItems + 65536, "1 1 0 0 0"
Trovel.Columns.Remove 1
Items.ItemBar(other, "b", 0) = "Task"                    ' two bars of the row
Expect "the others of a row, too", VisibleItems, "1 4 3 3 0"
Items.ItemBar(other, "b", ovBarSelected) = True
Expect "selected bars", SelectedBars, "0 1 1 1 0"
Trovel.Columns(0).Filter = "other"
Trovel.Columns(0).FilterType = 3
Trovel.ApplyFilter
Expect "what a filter leaves", FilteredItems, "0 3 3 3 0"
Trovel.ClearFilter

' What a bar brings along
Chart.HistogramView = AllItems
Items.ItemBar(other, "a", ovBarEffort) = "value - start"
Host.Check "a formula for each day", Chart.HistogramValue(#6/5/2026#), 3.5
Items.ItemBar(other, "a", ovBarEffort) = "much"
Host.Check "no effort where it is no formula either", Chart.HistogramValue(#6/5/2026#), 1
Items.ItemBar(other, "a", ovBarEffort) = "1 / 0"
Host.Check "no number breaks it", Chart.HistogramValue(#6/5/2026#) >= 1, True
Items.ItemBar(other, "a", ovBarEffort) = 1e300
Host.Wait 0
Host.Check "nor a huge one", Chart.HistogramValue("max") > 1e14, True
Items.ItemBar(other, "a", ovBarEffort) = 2
Task.HistogramType = 1
Host.Check "shared out over the bar's days", Chart.HistogramValue(#6/5/2026#), 1
Task.HistogramType = 0
Host.Check "the second group alone", Chart.HistogramValue(#6/4/2026#, "Task,Progress", "1"), 1
Host.Check "the least that isn't 0", Chart.HistogramValue("Min"), 1
Host.Check "a date that isn't seen", Chart.HistogramValue(#6/4/2020#), -1

' The picture: 3 June stands at 323, the loads from 283 to 383.
Chart.HistogramView = AllItems + NoGrouping
Task.HistogramItems = -10
Host.Wait 0
Host.Check "a column", Hex(Host.Pixel(330, 370)), "C80000"
Host.Check "too much", Hex(Host.Pixel(330, 350)), "FF"
Host.Check "above it", Hex(Host.Pixel(330, 330)), "FFFFFF"
Host.Check "its value under the mouse", Chart.HistogramValueFromPoint(330, 350), 5
Host.Check "none above it", Chart.HistogramValueFromPoint(330, 330), 0
Task.HistogramPattern = 32
Host.Wait 0
Host.Check "a box is full", Hex(Host.Pixel(330, 370)) & " " & Hex(Host.Pixel(330, 350)), "C80000 FF"
Task.StartColor = RGB(255, 0, 0)
Task.EndColor = RGB(0, 255, 0)
Task.HistogramPattern = 32 + 64
Host.Wait 0
Host.Check "a gradient ends in its colour", Host.Pixel(330, 378) > Host.Pixel(330, 366), True
Task.HistogramPattern = 1
Items.ItemBar(other, "b", ovBarEffort) = 3
Host.Wait 0
Host.Check "it grows with its bars", Hex(Host.Pixel(330, 330)), "FF"
For Each day In Array(#6/1/2026#, #6/12/2026#, #6/3/2026#)
    Items.AddBar other, "Task", day, day + 3, "b"
    picture = Host.Picture
    Trovel.Refresh
    Host.Check "a moved bar takes its loads along", Host.Picture, picture
Next

' Stacked, each row has a colour, which its bars may take too.
Task.HistogramCriticalValue = 100
Task.HistogramType = 256
Task.HistogramCumulativeOriginalColorBars = 0
Task.Pattern = 1
Host.Wait 0
Host.Check "shares", Hex(Host.Pixel(330, 378)) & " " & Hex(Host.Pixel(330, 368)) & " " & Hex(Host.Pixel(330, 340)), "FF0000 FF FF00"
Host.Check "the bar of the third", Hex(Host.Pixel(340, 48)), "FF00"
Dim x, y, coloured
Items.CellValueFormat(other, 0) = 1
Items.CellValue(other, 0) = "<fgcolor=FF00FF>other"
Host.Wait 0
For x = 180 To 276
    For y = 290 To 340
        If Host.Pixel(x, y) = RGB(255, 0, 255) Then coloured = coloured + 1
    Next
Next
Host.Check "a name beside the loads looks as in its row", coloured > 10, True
Chart.HistogramView = AllItems + Stacked
Host.Check "groups upon each other", Chart.HistogramValueFromPoint(330, 340), 7
Host.Check "each still has its own", Chart.HistogramValue(#6/3/2026#, , "0") & Chart.HistogramValue(#6/3/2026#, , 1), "61"
Task.HistogramType = 0

' The bar above it is pulled in the list, too; elsewhere a press does what it does on the time scale.
told = ""
Host.Drag 100, 280, 100, 260
Host.Wait 0
Host.Check "higher", Chart.HistogramHeight & told, "126[0 263 277 120]"
Host.Drag 400, 350, 360, 350
Host.Check "the dates go along", Chart.FirstVisibleDate, #6/3/2026#
Chart.MarkTimeZone "fair", #6/6/2026#, #6/16/2026#, RGB(255, 255, 0), "0;1;;;<a 7>who does it</a>;17"
Host.Wait 0
Host.Click 443, 323
Host.Wait 0
Host.Check "a link in a marked zone", anchors & Chart.FirstVisibleDate, "7 " & #6/3/2026#
Chart.HistogramBackColor = RGB(255, 200, 255)
Chart.MarkTimeZone "fair", , , Chart.BackColor
Host.Wait 0
Host.Check "a zone in the chart's colour has only its texts", Hex(Host.Pixel(443, 345)), "FFC8FF"

' What was read of the bars is kept as long as it holds.
Dim change, before
Chart.HistogramView = AllItems
Items.ItemBar(other, "a", ovBarKeepWorkingCount) = True
Items.AddBar other, "Task%Split", #6/4/2026#, #6/9/2026#, "c"
Host.Wait 0
For change = 1 To 8
    before = Host.Picture
    Select Case change
    Case 1 Task.HistogramType = 1
    Case 2 Chart.NonworkingDays = 20
    Case 3 Chart.Bars.Add "Task%Split"
    Case 4 Chart.ShowEmptyBars = 1
    Case 5 Chart.HistogramView = AllItems + LeafItems
    Case 6 Chart.Bars.Remove "Task%Split"
    Case 7 Task.Shortcut = "Task%Split"
    Case 8 Items.ItemNonworkingUnits(other, False) = "weekday(value) = 5"
    End Select
    Host.Wait 0
    picture = Host.Picture
    Trovel.Refresh
    Host.Wait 0
    Host.Check "change " & change, (picture <> before) & (Host.Picture = picture), "TrueTrue"
Next
Chart.HistogramVisible = False
Host.Wait 0
Host.Check "gone", Right(told, 9), "[0 0 0 0]"
