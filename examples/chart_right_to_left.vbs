' A plan for languages that are written from right to left: the list stands on the right, the chart on its left.
' ./run examples/chart_right_to_left.vbs PICTURE.png
Option Explicit
Const ovLinesAtRoot = -1, HorizontalLines = 1, SolidLines = 48, Solid = 1, Days = 4096, Months = 16, InWhatIsSeen = 17
Const ovBarHAlignCaption = 4, OutsideRight = 18
Dim Chart, Items, phase

Sub AddPhase(caption)
    phase = Items.AddItem(caption)
    Items.ItemBold(phase) = True
    Items.AddBar phase, "Summary", #6/1/2026#, #6/2/2026#, "phase"
End Sub

Sub AddTask(caption, owner, start, length)
    Dim task
    task = Items.InsertItem(phase, , caption)
    Items.AddBar task, "Work", start, start + length, "work", owner
    Items.ItemBar(task, "work", ovBarHAlignCaption) = OutsideRight
    Items.DefineSummaryBars phase, "phase", task, "work"
End Sub

Host.Resize 860, 270
Trovel.BeginUpdate
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.DefaultItemHeight = 22
Trovel.ShowFocusRect = False
Trovel.RightToLeft = True
Trovel.ChartOnLeft = True
Trovel.LinesAtRoot = ovLinesAtRoot
Trovel.DrawGridLines = HorizontalLines
Trovel.GridLineStyle = SolidLines
Trovel.GridLineColor = RGB(226, 229, 233)
Trovel.Columns.Add "משימה"                                         ' task
Set Chart = Trovel.Chart
Set Items = Trovel.Items
With Chart
    .PaneWidth(True) = 640
    .LevelCount = 2
    .MonthNames = "ינואר פברואר מרץ אפריל מאי יוני יולי אוגוסט ספטמבר אוקטובר נובמבר דצמבר"
    .UnitScale = Days
    .Level(0).Label = "<b><%mmmm%></b> <%yyyy%><||><||>" & Months
    .Level(0).Alignment = InWhatIsSeen
    .Level(1).Label = "<%d%><||><||>" & Days
    .UnitWidth = 20
    .FirstVisibleDate = #5/31/2026#
    .DrawGridLines = HorizontalLines
    .GridLineStyle = SolidLines
    .NonworkingDays = 96                                           ' Friday and Saturday
    .NonworkingDaysPattern = Solid
    .NonworkingDaysColor = RGB(242, 243, 245)
    .MarkTodayColor = .BackColor                                   ' not marked
    With .Bars.Add("Work")
        .Color = RGB(120, 175, 225)
        .Pattern = Solid
        .Shape = Solid
        .Height = 12
    End With
End With

AddPhase "תכנון"                                                   ' planning
AddTask "מדידת השטח", "דנה", #6/1/2026#, 3
AddTask "שרטוט התוכניות", "דנה", #6/4/2026#, 8
AddPhase "שלד"                                                     ' shell
AddTask "יסודות", "אורי", #6/10/2026#, 6
AddTask "קירות", "אורי", #6/16/2026#, 7
AddPhase "גמר"                                                     ' interior
AddTask "חשמל", "מאיה", #6/18/2026#, 5
AddTask "צבע", "מאיה", #6/23/2026#, 4
Items.ExpandItem(0) = True                                         ' all of them
Trovel.EndUpdate

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
