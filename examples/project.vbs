' A house is built: phases with their tasks, who does them, and when, as texts and as bars. ./run shows this one.
' It finds its icons from the project's folder.
Option Explicit
Const TaskColumn = 0
Const FolderIcon = 1, TaskIcon = 2, FlagIcon = 3                   ' in the order of adding
Const LeftAlignment = 0, RightAlignment = 2, SortAscending = 1, SortDate = 2, Checked = 1
Const ovCellPaddingLeft = 48, ovCellPaddingRight = 49, ovHeaderPaddingLeft = 52, ovHeaderPaddingRight = 53
Const ovLinesAtRoot = -1, ovNoLine = 0, ovArrow = 1, ovHLines = 1, ovGridLinesSolid = 48
Const ovBarHAlignCaption = 4, ovBarPercent = 12, OutsideRight = 18
Const ovPatternSolid = 1, ovShapeSolid = 1, Days = 4096, Months = 16, Monday = 1, InWhatIsSeen = 17
Const ovOverviewShowAllVisible = 2
Const Today = #6/15/2026#
Dim Columns, Items, Chart, name, phase, before

Function AddColumn(caption, width, alignment)
    Dim side
    Set AddColumn = Columns.Add(caption)
    AddColumn.Width = width
    AddColumn.Alignment = alignment
    AddColumn.HeaderAlignment = alignment
    AddColumn.DefaultSortOrder = True                              ' the first click sorts upwards
    For Each side In Array(ovCellPaddingLeft, ovCellPaddingRight, ovHeaderPaddingLeft, ovHeaderPaddingRight)
        AddColumn.Def(side) = 4
    Next
End Function

' A type of bars, and what it takes for the part that is done.
Sub AddType(name, color, doneColor)
    With Chart.Bars.Add("Done " & name)
        .Color = doneColor
        .Pattern = ovPatternSolid
        .Shape = ovShapeSolid
        .Height = 16
    End With
    With Chart.Bars.Add(name)
        .Color = color
        .Pattern = ovPatternSolid
        .Shape = ovShapeSolid
        .Height = 16
    End With
    Chart.Bars.Add name & "%Done " & name
End Sub

Sub AddPhase(caption, start, finish)
    phase = Items.AddItem(Array(caption, start))
    Items.ItemBold(phase) = True
    Items.ItemBackColor(phase) = RGB(246, 248, 250)
    Chart.ItemBackColor(phase) = RGB(246, 248, 250)
    ShowAs phase, FolderIcon
    Items.AddBar phase, "Summary", start, finish + 1, "phase"
    before = 0
End Sub

' Each follows the one before it in its phase.
Sub Follow(item)
    If before <> 0 Then Items.AddLink item, before, "bar", item, "bar"
    before = item
End Sub

Sub AddTask(caption, owner, start, finish, done)
    Dim task
    task = Items.InsertItem(phase, , Array(caption, start))
    ShowAs task, TaskIcon
    Items.CellState(task, TaskColumn) = -(done = 1)
    Items.AddBar task, "Work%Done Work", start, finish + 1, "bar", owner
    Items.ItemBar(task, "bar", ovBarPercent) = done
    Items.DefineSummaryBars phase, "phase", task, "bar"
    Follow task
End Sub

Sub AddMilestone(caption, due)
    Dim flag
    flag = Items.InsertItem(phase, , Array(caption, due))
    ShowAs flag, FlagIcon
    Items.AddBar flag, "Milestone", due, due + 1, "bar", MonthName(Month(due)) & " " & Day(due)
    Items.ItemBar(flag, "bar", ovBarHAlignCaption) = OutsideRight
End Sub

Sub ShowAs(item, icon)
    Items.CellHasCheckBox(item, TaskColumn) = True
    Items.CellImage(item, TaskColumn) = icon
End Sub

Host.Resize 1100, 470
Trovel.BeginUpdate
For Each name In Array("folder", "task", "flag")
    Trovel.Images "examples/icons/" & name & ".ico"
Next
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.DefaultItemHeight = 22
Trovel.LinesAtRoot = ovLinesAtRoot
Trovel.HasLines = ovNoLine
Trovel.HasButtons = ovArrow
Trovel.DrawGridLines = ovHLines
Trovel.GridLineStyle = ovGridLinesSolid
Trovel.GridLineColor = RGB(228, 231, 235)
Trovel.SelBackColor = RGB(204, 228, 250)
Trovel.SelForeColor = vbBlack
Trovel.ShowFocusRect = False

Set Columns = Trovel.Columns
Set Items = Trovel.Items
Set Chart = Trovel.Chart
AddColumn("Task", 256, LeftAlignment).PartialCheck = True          ' a phase shows how far its tasks are
AddColumn("Start", 80, RightAlignment).SortType = SortDate

With Chart
    .PaneWidth(True) = 757
    .LevelCount = 2
    .FirstWeekDay = Monday
    .UnitScale = Days
    .Level(0).Label = "<b><%mmmm%></b> <%yyyy%><||><||>" & Months
    .Level(0).Alignment = InWhatIsSeen
    .Level(1).Label = "<font ;7><%d1%></font><||><||>" & Days
    .UnitWidth = 13
    .FirstVisibleDate = #6/1/2026#
    .DrawGridLines = ovHLines
    .GridLineStyle = ovGridLinesSolid
    .SelBackColor = RGB(230, 242, 253)
    .NonworkingDaysPattern = ovPatternSolid
    .NonworkingDaysColor = RGB(242, 243, 245)
    .LinksColor = RGB(130, 140, 155)
    .OverviewVisible = ovOverviewShowAllVisible                     ' the whole plan, to scroll and zoom by
    .OverviewHeight = 50
    .OverviewSelBackColor = RGB(120, 170, 225)
    .OverviewSelTransparent(True) = 55
    .MarkTodayColor = .BackColor                                   ' the plan has a today of its own
    .MarkNow = Today
    .MarkNowUnit = Days
    .MarkNowWidth = 2
    .MarkNowColor = RGB(220, 60, 50)
End With
AddType "Work", RGB(168, 205, 240), RGB(98, 160, 220)
With Chart.Bars("Summary")
    .Color = RGB(84, 92, 104)
    .StartColor = .Color
    .EndColor = .Color
End With

AddPhase "Planning", #3/2/2026#, #5/6/2026#
AddTask "Survey the site", "Ines", #3/2/2026#, #3/4/2026#, 1
AddTask "Draw the plans", "Ines", #3/5/2026#, #3/25/2026#, 1
AddTask "Wait for the permit", "Karim", #3/26/2026#, #5/6/2026#, 1
AddPhase "Shell", #5/7/2026#, #7/17/2026#
AddTask "Pour the foundation", "Tomasz", #5/7/2026#, #5/29/2026#, 1
AddTask "Raise the walls", "Tomasz", #6/1/2026#, #6/19/2026#, 0.7
AddTask "Close the roof", "Tomasz", #6/22/2026#, #7/3/2026#, 0
AddTask "Fit windows and doors", "Karim", #7/6/2026#, #7/17/2026#, 0
AddMilestone "Topping out", #7/3/2026#
AddPhase "Interior", #6/22/2026#, #7/24/2026#
AddTask "Pipes", "Lena", #6/22/2026#, #7/1/2026#, 0
AddTask "Wires", "Lena", #7/2/2026#, #7/8/2026#, 0
AddTask "Plaster and floors", "Marek", #7/9/2026#, #7/23/2026#, 0
AddMilestone "Keys to the owners", #7/24/2026#
AddPhase "Garden", #6/8/2026#, #6/26/2026#
AddTask "Terrace and paths", "Ines", #6/8/2026#, #6/17/2026#, 0.6
AddTask "Trees and lawn", "Karim", #6/18/2026#, #6/26/2026#, 0
Items.ExpandItem(0) = True                                         ' all of them
Items.ExpandItem(Items.FindItem("Planning", TaskColumn)) = False
Items.SelectItem(Items.FindItem("Raise the walls", TaskColumn)) = True
Trovel.EndUpdate
