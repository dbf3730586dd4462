' A year at a glance: months above the numbers of their weeks.
' ./run examples/year.vbs PICTURE.png
Option Explicit
Const Months = 16, Weeks = 256, Monday = 1, ISO8601 = 0, InWhatIsSeen = 17, VerticalLines = 2

Sub AddPhase(name, start, finish)
    Trovel.Items.AddBar Trovel.Items.AddItem(name), "Task", start, finish
End Sub

Host.Resize 1130, 168
Trovel.BeginUpdate
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.ShowFocusRect = False
Trovel.Columns.Add("Phase").Width = 110
With Trovel.Chart
    .PaneWidth(True) = 1020
    .LevelCount = 2
    .FirstWeekDay = Monday
    .WeekNumberAs = ISO8601
    .DrawGridLines = VerticalLines
    With .Level(0)
        .Label = "<%m3%><|><%mmmm%><||><||>" & Months                  ' as much of the name as every month has room for
        .Alignment = InWhatIsSeen
        .DrawGridLines = True
    End With
    .Level(1).Label = "<%ww%><||><||>" & Weeks
    .UnitWidth = 19
    .MarkTodayColor = .BackColor                                   ' not marked
    .FirstVisibleDate = #1/1/2026#
End With

AddPhase "Design", #1/12/2026#, #3/21/2026#
AddPhase "Foundations", #3/23/2026#, #5/9/2026#
AddPhase "Frame and roof", #5/11/2026#, #8/15/2026#
AddPhase "Inside", #8/3/2026#, #11/14/2026#
AddPhase "Garden", #9/7/2026#, #10/10/2026#
Trovel.EndUpdate

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
