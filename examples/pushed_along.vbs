' What every planner wants: a task that becomes later pushes those that come after it, and those before it stay.
' The script pulls a task by five days, as a planner would. The free days before the last task take up a part of it.
Option Explicit
Const ovBarKeepWorkingCount = 20, ovBarWorkingCount = 258
Const ovPreserveBarLengthB = 2, ovIgnoreOriginalInterval = 4, ovLimitIntervalMin = 8
Const Days = 4096, Monday = 1, ovHLines = 1, ovGridLinesSolid = 48, ovPatternSolid = 1, ovShapeSolid = 1
Dim Items, Chart, before
Set Items = Trovel.Items
Set Chart = Trovel.Chart

Sub AddTask(name, start, workingDays)
    Dim task
    task = Items.AddItem(name)
    Items.AddBar task, "Task", start, start + 1, "bar"
    Items.ItemBar(task, "bar", ovBarKeepWorkingCount) = True
    Items.ItemBar(task, "bar", ovBarWorkingCount) = workingDays
    If Not IsEmpty(before) Then
        Items.AddLink "to " & name, before, "bar", task, "bar"
        ' From the end of the one before to the start of this one: any interval, but none below 0.
        Items.GroupBars before, "bar", False, task, "bar", True, _
                        ovPreserveBarLengthB + ovIgnoreOriginalInterval + ovLimitIntervalMin
    End If
    before = task
End Sub

Host.Resize 760, 180
Trovel.DefaultItemHeight = 24
Trovel.DrawGridLines = ovHLines
Trovel.GridLineStyle = ovGridLinesSolid
Trovel.GridLineColor = RGB(232, 234, 237)
Trovel.Columns.Add("Task").Width = 120
With Chart
    .PaneWidth(False) = 130
    .FirstWeekDay = Monday
    .LevelCount = 2
    .UnitScale = Days
    .UnitWidth = 20
    .FirstVisibleDate = #6/1/2026#
    .NonworkingDaysPattern = ovPatternSolid
    .NonworkingDaysColor = RGB(243, 244, 246)
    .MarkTodayColor = .BackColor
End With
With Chart.Bars("Task")
    .Color = RGB(98, 160, 220)
    .Pattern = ovPatternSolid
    .Shape = ovShapeSolid
End With
AddTask "Survey the site", #6/2/2026#, 2
AddTask "Draw the plans", #6/4/2026#, 4
AddTask "Get the permit", #6/10/2026#, 3
AddTask "Pour the foundation", #6/17/2026#, 3
Host.Wait 0

Host.Drag 215, 73, 315, 73  ' by five days
Host.Wait 0
