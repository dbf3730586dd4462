' A team before a trade fair: who does what, notes beside three tasks, and the days of the fair. Below the plan stands how
' many people it needs each day, in red where there are too few. The mouse moves the stand by two days; its note comes
' along and tells the new date, and the team's load follows.
' ./run examples/team.vbs PICTURE.png
Option Explicit
Const ovBarResources = 49, ovBarResourcesNames = 267, ovCellValueToItemBarProperty = 18, ovCellValueToItemBarKey = 19
Const ovBarColor = 33, ovBarEffort = 21, TeamSize = 3
Const ovPatternSolid = 1, ovShapeSolid = 1, ovHLines = 1, ovGridLinesSolid = 48, ovNoteEnd = 1
Const Days = 4096, Monday = 1, ListWidth = 256, HeaderHeight = 36, RowHeight = 30, DayWidth = 26
Dim Chart, Items

Sub AddTask(name, firstDay, lastDay, who, effort, color)
    Dim item
    item = Items.AddItem(name)
    Items.AddBar item, "Work", DateSerial(2026, 5, firstDay), DateSerial(2026, 5, lastDay + 1), "task"
    Items.ItemBar(item, "task", ovBarResources) = who
    Items.ItemBar(item, "task", ovBarEffort) = effort
    Items.ItemBar(item, "task", ovBarColor) = color
End Sub

' To the right of its place in the bar.
Sub AddNote(row, place, text)
    With Chart.Notes.Add("note " & row, Items.ItemByIndex(row), "task", text)
        .RelativePosition = place
        .LinkColor = RGB(150, 120, 40)
        .PartHOffset(ovNoteEnd) = 24
        .PartVOffset(ovNoteEnd) = 0
        .PartBackColor(ovNoteEnd) = RGB(255, 248, 214)
        .PartBorderColor(ovNoteEnd) = RGB(214, 190, 120)
    End With
End Sub

Host.Resize 900, 350
Set Chart = Trovel.Chart
Set Items = Trovel.Items
Trovel.BeginUpdate
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.DefaultItemHeight = RowHeight
Trovel.DrawGridLines = ovHLines
Trovel.GridLineStyle = ovGridLinesSolid
Trovel.GridLineColor = RGB(228, 231, 235)
Trovel.SelBackColor = RGB(204, 228, 250)
Trovel.SelForeColor = vbBlack
Trovel.ShowFocusRect = False
Trovel.Columns.Add("Task").Width = 80
With Trovel.Columns.Add("Who")
    .Width = 170
    .Def(ovCellValueToItemBarProperty) = ovBarResourcesNames
    .Def(ovCellValueToItemBarKey) = "task"
End With
Items.AllowCellValueToItemBar = True
With Chart
    .PaneWidth(True) = 902 - ListWidth
    .LevelCount = 2
    .FirstWeekDay = Monday
    .UnitScale = Days
    .UnitWidth = DayWidth
    .FirstVisibleDate = #5/4/2026#
    .DrawGridLines = ovHLines
    .GridLineStyle = ovGridLinesSolid
    .NonworkingDaysPattern = ovPatternSolid
    .NonworkingDaysColor = RGB(244, 245, 247)
    .MarkTimeZone "fair", #5/21/2026#, #5/24/2026#, RGB(110, 190, 140), "60;1;<b>Trade fair</b>;33"
End With

With Chart.Bars.Add("Work")
    .Color = RGB(130, 135, 145)
    .Pattern = ovPatternSolid
    .Shape = ovShapeSolid
    .Height = 16
    .HistogramPattern = ovPatternSolid
    .HistogramColor = RGB(150, 185, 225)
    .HistogramItems = -5
    .HistogramCriticalValue = TeamSize
    .HistogramCriticalColor = RGB(225, 85, 75)
    .HistogramRulerLinesColor = RGB(110, 115, 125)
    .HistogramGridLinesColor = RGB(228, 231, 235)
    .ShowHistogramValues = "4210752"
End With
Chart.HistogramVisible = True
Chart.HistogramHeight = 110

AddTask "Brochure", 4, 8, "Ann Lee", 1, RGB(91, 141, 239)
AddTask "Stand", 6, 13, "Bob Ray,Cem Aydin", 2, RGB(240, 160, 75)
AddTask "Demo", 11, 15, "Ann Lee[50%],Dana Fox", 1.5, RGB(122, 178, 104)
AddTask "Rehearsal", 18, 19, "Ann Lee,Bob Ray,Dana Fox", 3, RGB(180, 130, 200)
AddNote 0, "E0", "Proofs go to <b>Dana</b> first"
AddNote 1, "E-0.5", "The truck leaves on <b><%dddd%></b>"
AddNote 3, "E0", "In hall 3"
Trovel.EndUpdate
Host.Wait 50

Host.Drag ListWidth + 4 * DayWidth, HeaderHeight + 1.5 * RowHeight, ListWidth + 6 * DayWidth, HeaderHeight + 1.5 * RowHeight
Host.Wait 50
If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
