' The levels of the chart's header and its inside zooms as a host drives them.
Option Explicit
Const Years = 0, Months = 16, Weeks = 256, Days = 4096, Hours = 65536, Minutes = 1048576
Dim Chart, i : Set Chart = Trovel.Chart
Chart.PaneWidth(True) = 400
Chart.LevelCount = 2
Chart.FirstVisibleDate = #6/4/2012#

Sub Trovel_InsideZoom(When_)
    If When_ = #6/9/2012# Then Chart.InsideZooms.Remove When_
End Sub

Dim top, base
Set top = Chart.Level(0)
Set base = Chart.Level(1)
Host.Check "new levels", top.Unit & " " & base.Unit & " " & base.Alignment, Weeks & " " & Days & " 1"
Host.Check "none", Chart.Level(2) Is Nothing, True
Host.Check "the same level", Chart.Level(0) Is top, True

' Labels.
base.Label = "<|><%d1%><|><%dddd%><||>2<||>" & Days
Host.Check "the text that fits", base.Label & " " & base.Count, "<%d1%> 2"
Chart.UnitWidth = 90
Host.Check "wider units", base.Label, "<%dddd%>"
base.Count = 0
Host.Check "at least one", base.Count, 1
top.Label = Months
Host.Check "by its unit", top.Unit, Months
top.ToolTip = Years
Host.Check "tooltip", top.ToolTip & " " & top.Unit, "<%yyyy%> " & Months
top.Unit = 5
Host.Check "no unit", top.Unit & " " & Chart.UnitScale, "5 " & Days
top.Unit = Months
base.ReplaceLabel("Monday") = "<b>M</b>"
Host.Check "replacement", base.ReplaceLabel("Monday"), "<b>M</b>"
base.ReplaceLabel("") = ""
Host.Check "without replacements", base.ReplaceLabel("Monday"), ""
base.FormatLabel = "upper(value"
base.FormatLabel = "upper(value)"
Host.Check "formula", base.FormatLabel, "upper(value)"

' What a level has in common with the header follows it.
top.BackColor = Chart.BackColorLevelHeader
Chart.BackColorLevelHeader = 255
Host.Check "header's colour", top.BackColor, 255
top.BackColor = 65280
Chart.BackColorLevelHeader = 0
Host.Check "own colour", top.BackColor, 65280

' Inside zooms.
Dim zooms, zoom, each_, starts
Set zooms = Chart.InsideZooms
Chart.UnitWidth = 18
Chart.AllowInsideZoom = True
zooms.DefaultWidth = -10
Host.Check "width", zooms.DefaultWidth, 0
zooms.DefaultWidth = 120
Set zoom = zooms.Add(#6/6/2012#)
zooms.Add #6/5/2012#
zooms.Add #6/5/2012#
For Each each_ In zooms : starts = starts & Day(each_.StartDate) & " " : Next
Host.Check "in their order", zooms.Count & ": " & starts, "2: 5 6 "
Host.Check "by date and place", zooms.Item(#6/6/2012#).StartDate = zooms.Item(1).StartDate, True
Host.Check "no zoom", zooms.Item(#6/7/2012#) Is Nothing, True
Host.Check "refused by the event", zooms.Add(#6/9/2012#) Is Nothing, True
Host.Check "its unit", zoom.EndDate & " " & zoom.Width, #6/7/2012# & " 120"

Chart.DefaultInsideZoomFormat.GridLineStyle = 48
Host.Check "no format of its own", zoom.CustomFormat Is Nothing, True
zoom.AllowCustomFormat = True
Dim format : Set format = zoom.CustomFormat
Host.Check "copied format", format.InsideLabel & " " & format.InsideUnit & " " & format.GridLineStyle, _
    "<%hh%> " & Hours & " 3"
format.InsideLabel = "<%hh%>:<%nn%>"
Host.Check "finer dates", format.InsideUnit, Minutes
format.BackColor = 255
format.BackColor = 0
Host.Check "no colour", format.BackColor, 0

' What has ended doesn't answer.
Dim value
zoom.AllowCustomFormat = False
On Error Resume Next
value = format.InsideUnit
Host.Check "ended format", Err.Number <> 0, True
Err.Clear
zooms.Remove #6/6/2012#
value = zoom.Width
Host.Check "ended zoom", Err.Number <> 0, True
Err.Clear
On Error GoTo 0
Chart.LevelCount = 1
Host.Check "a level that the chart no longer has is still the host's", top.Unit, Months
Host.Check "the lowest level stays", Chart.Level(0) Is base, True

base.Unit = Minutes
base.Count = 15
Chart.FirstVisibleDate = #6/4/2012 10:37 AM#
Host.Check "quarters of an hour", Chart.FirstVisibleDate, #6/4/2012 10:30 AM#

' Labels are chosen anew for another font.
Dim picture
Chart.UnitScale = 65536
Chart.UnitWidth = 18
Host.Wait 0
Trovel.Font.Size = 12
picture = Host.Picture
Chart.UnitWidth = 19
Chart.UnitWidth = 18
Host.Check "labels for the font", Host.Picture, picture

' A level above the others leaves the unit that dates are measured by.
For Each i In Array(Array(Months, Years), Array(Hours, Weeks), Array(Days, Weeks), Array(Years, Years))
    Chart.LevelCount = 1
    Chart.UnitScale = i(0)
    Chart.LevelCount = 2
    Host.Check "above " & i(0), Chart.UnitScale & " " & Chart.Level(0).Unit, i(0) & " " & i(1)
Next
