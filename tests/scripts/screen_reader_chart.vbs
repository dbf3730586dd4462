' A screen reader goes through the chart and the scroll bars, selects a bar and presses buttons.
Option Explicit
Const ovOverviewShowAllVisible = 2, ovAlwaysZoom = 1, ovMonth = 16, ovDay = 4096, ovBarPercent = 12
Dim Items, Chart, phase, task, heard, line, expected

Sub Trovel_ChartSelectionChanged() : heard = heard & "selected " : End Sub
Sub Trovel_OverviewZoom() : heard = heard & "zoomed " : End Sub
Sub Trovel_Click() : heard = heard & "click " : End Sub

Function HeardOf(action)
    HeardOf = action & ": " & heard
    heard = ""
End Function

Host.Resize 500, 150
Trovel.BeginUpdate
Trovel.Columns.Add "Task"
Set Items = Trovel.Items
Set Chart = Trovel.Chart
Chart.PaneWidth(True) = 250
Chart.LevelCount = 2
Chart.Level(0).Label = "<b><%mmmm%></b> <%yyyy%><||><||>" & ovMonth
Chart.Level(1).Label = "<%d%><||><||>" & ovDay
Chart.UnitWidth = 80
Chart.FirstVisibleDate = #6/30/2026#
Chart.OverviewVisible = ovOverviewShowAllVisible
Chart.AllowOverviewZoom = ovAlwaysZoom
phase = Items.AddItem("Shell")
Items.AddBar phase, "Task", #6/30/2026#, #7/2/2026#, "a", "<b>Ines</b>"
Items.ItemBar(phase, "a", ovBarPercent) = 0.5
task = Items.AddItem("Roof")
Items.AddBar task, "Task", #8/1/2026#, #8/2/2026#, "b"
Trovel.EndUpdate
Host.Wait 0

For Each line In Array( _
    "  client: Chart", _
    "    scroll bar: Horizontal Scroll Bar = 3", _
    "      push button: line left", _
    "      push button: page left", _
    "      indicator: position", _
    "      push button: page right", _
    "      push button: line right", _
    "    separator: Splitter", _
    "    grouping: Time Scale", _
    "      row: Month", _
    "        static text: June 2026", _
    "        static text: July 2026", _
    "      row: Day", _
    "        static text: 30", _
    "        static text: 1", _
    "        static text: 2", _
    "        static text: 3", _
    "    table: Bars", _
    "      row: Shell", _
    "        graphic: Ines, Shell, 6/30/2026 - 7/1/2026 = 50%", _
    "      row: Roof")
    expected = expected & vbLf & line
Next
line = Host.Read
Host.Check "all that is seen of the chart", Mid(line, InStr(line, vbLf & "  client: Chart")), expected

Host.Check "a bar is selected", HeardOf(Host.SelectPart("graphic: Ines")), "True: selected "
Host.Check "it says so", InStr(Host.Read, "50% (selected)") > 0, True
Host.Check "a bar is pressed", HeardOf(Host.PressPart("graphic: Ines")), "True: click selected "
Chart.AllowSelectObjects = 0
heard = ""
Host.Check "bars can't be selected", HeardOf(Host.SelectPart("graphic: Ines", 2)), "False: "
Host.Check "the scroll bar's button", HeardOf(Host.PressPart("push button: line right")), "True: "
Host.Check "scrolls by a unit", Chart.FirstVisibleDate, #7/1/2026#
Host.Check "beside the thumb", HeardOf(Host.PressPart("push button: page right")), "True: "
Host.Check "by a page", Chart.FirstVisibleDate > #7/2/2026#, True
Host.Check "a unit of the overview", HeardOf(Host.PressPart("push button: Month")), "True: zoomed click "
Host.Check "is that of the chart", Chart.UnitScale, ovMonth

' The names of what is stacked below the rows.
Chart.Bars("Task").HistogramPattern = 1
Chart.Bars("Task").HistogramColor = 255
Chart.Bars("Task").HistogramType = 256
Chart.Bars("Task").HistogramCumulativeColors = 2
Chart.Bars("Task").HistogramCumulativeShowLegend = 0
Chart.HistogramView = 112
Chart.UnitScale = ovDay
Chart.HistogramHeight = 60
Chart.HistogramVisible = True
Chart.FirstVisibleDate = #6/30/2026#
Host.Resize 500, 300
Host.Wait 50
expected = vbLf & "  grouping: Legend" & vbLf & "    static text: Shell" & vbLf & "  client: Chart"
Host.Check "the legend of the histogram", InStr(Host.Read, expected) > 0, True

' All that is written in the chart, by its dates and each text once: backgrounds, links, notes, marked dates, cells.
Const ovBarCaption = 3, ovBarBackgroundExt = 53, ovLinkText = 12, ovLinkSelected = 257, TakeSelection = 2, ovShapeNone = 0
Chart.HistogramVisible = False
Chart.Bars.Add("Composed").Shape = ovShapeNone
Items.AddBar task, "Composed", #7/2/2026#, #7/3/2026#, "late"
Items.ItemBar(task, "late", ovBarBackgroundExt) = "left[20,text=`<b>ROOF</b>`],client[text=`Two<r>parts`]"
Items.AddBar task, "Task", #7/1/2026#, #7/2/2026#, "soon"
Items.AddLink "link", task, "soon", task, "late"
Items.Link("link", ovLinkText) = "<i>at once</i>"
Chart.Notes.Add "note", task, "soon", "Ask <b>Lena</b>"
Chart.MarkTimeZone "zone", #7/1/2026#, #7/3/2026#, 255, ";;<b>Fair</b>"
Chart.AllowInsideZoom = True
Chart.InsideZooms.Add #7/2/2026#
Chart.ColumnsFormatLevel = "0"
Chart.DefaultInsideZoomFormat.InsideUnit = 65536
Host.Wait 50
line = Host.Read
Host.Wait 50
expected = ""
For Each line In Array( _
    "    grouping: Time Scale", _
    "      row: Day", _
    "        static text: Tuesday", _
    "        static text: Wednesday", _
    "        static text: Thursday", _
    "          static text: 00", _
    "          static text: 04", _
    "          static text: 08", _
    "          static text: 12", _
    "    table: Bars", _
    "      row: Shell (selected)", _
    "        graphic: Ines, Shell, 6/30/2026 - 7/1/2026 = 50%", _
    "        cell: Shell", _
    "      row: Roof", _
    "        graphic: Roof, 7/1/2026", _
    "          link: at once, Roof", _
    "        graphic: ROOF, Two parts, 7/2/2026", _
    "        static text: Ask Lena", _
    "        cell: Roof", _
    "    static text: Fair, 7/1/2026 - 7/2/2026")
    expected = expected & vbLf & line
Next
line = Host.Read
Host.Check "all that is written", Mid(line, InStr(line, vbLf & "    grouping: Time Scale")), expected
Chart.AllowSelectObjects = 3
Host.Check "a link is selected", Host.SelectPart("link: at once") & CBool(Items.Link("link", ovLinkSelected)), "TrueTrue"
Host.Type "{Home}{Down}"
Host.Check "the list has the keys still", Items.FocusItem, task
Host.Wait 0
Host.Heard
Host.SelectPart "graphic: ROOF", TakeSelection
Host.Wait 0
Host.Check "it hears which bar is selected", Host.Heard, "selected graphic: ROOF, Two parts, 7/2/2026 (selected)" & vbLf

' A note hangs below its row, and is read where it stands.
Dim x, y, lowest
For y = 40 To 290 Step 5
    For x = 110 To 490 Step 10
        If Not Chart.NoteFromPoint(x, y) Is Nothing Then lowest = Array(x, y)
    Next
Next
Host.Check "a note below its row", Host.ReadAt(lowest(0), lowest(1)), "static text: Ask Lena"
