' A plan goes into an XML document, and comes back in a second control on a machine that writes dates and numbers as in
' Germany. What the document doesn't hold, such as lines and the room for the chart, both get from Prepare.
' Two names behind it save what both show.
Option Explicit
Const TaskColumn = 0, StartColumn = 1, SortNumeric = 1, SortDate = 2
Const ovLinesAtRoot = -1, ovArrow = 1, ovHLines = 1, ovGridLinesSolid = 48
Const ovBarPercent = 12, ovPatternSolid = 1, Days = 4096, Months = 16, Monday = 1
Dim Second, plan, phase, before

Sub Prepare(control)
    control.DefaultItemHeight = 22
    control.LinesAtRoot = ovLinesAtRoot
    control.HasButtons = ovArrow
    control.DrawGridLines = ovHLines
    control.GridLineStyle = ovGridLinesSolid
    control.GridLineColor = RGB(228, 231, 235)
    control.Chart.DrawGridLines = ovHLines
    control.Chart.NonworkingDaysPattern = ovPatternSolid
    control.Chart.NonworkingDaysColor = RGB(242, 243, 245)
    control.Chart.PaneWidth(True) = 470
    control.Chart.LevelCount = 2
End Sub

Sub AddPhase(caption, start, finish, cost)
    phase = Trovel.Items.AddItem(Array(caption, start, cost))
    Trovel.Items.ItemBackColor(phase) = RGB(246, 248, 250)
    Trovel.Chart.ItemBackColor(phase) = RGB(246, 248, 250)
    Trovel.Items.AddBar phase, "Summary", start, finish, "phase"
    before = 0
End Sub

' Each follows the one before it in its phase.
Sub AddTask(caption, start, finish, cost, done)
    Dim task
    task = Trovel.Items.InsertItem(phase, , Array(caption, start, cost))
    Trovel.Items.AddBar task, "Task%Progress", start, finish, "bar"
    Trovel.Items.ItemBar(task, "bar", ovBarPercent) = done
    Trovel.Items.DefineSummaryBars phase, "phase", task, "bar"
    If before <> 0 Then Trovel.Items.AddLink caption, before, "bar", task, "bar"
    before = task
End Sub

Prepare Trovel
Trovel.Columns.Add("Task").Width = 170
Trovel.Columns.Add("Start").SortType = SortDate
Trovel.Columns.Add("Cost").SortType = SortNumeric
Trovel.Chart.FirstWeekDay = Monday
Trovel.Chart.UnitScale = Days
Trovel.Chart.Level(0).Label = "<b><%mmmm%></b> <%yyyy%><||><||>" & Months
Trovel.Chart.Level(1).Label = "<%d1%><||><||>" & Days
Trovel.Chart.UnitWidth = 14
Trovel.Chart.FirstVisibleDate = #6/1/2026#
Trovel.Chart.Bars.Add "Task%Progress"
AddPhase "Shell", #6/1/2026#, #6/27/2026#, 41200.5
AddTask "Raise the walls", #6/1/2026#, #6/13/2026#, 23100, 0.7
AddTask "Close the roof", #6/15/2026#, #6/20/2026#, 9800.25, 0
AddTask "Fit windows and doors", #6/22/2026#, #6/27/2026#, 8300.25, 0
AddPhase "Garden", #6/8/2026#, #6/30/2026#, 12499.9
AddTask "Terrace and paths", #6/8/2026#, #6/18/2026#, 9999.9, 0.6
AddTask "Trees and lawn", #6/18/2026#, #6/30/2026#, 2500, 0
Trovel.Items.ExpandItem(0) = True                                  ' all of them

Trovel.SaveXML plan
Host.Country "de-DE"
Set Second = Host.NewControl()
Prepare Second
Second.LoadXML plan
Trovel.Refresh                                                     ' its dates are written in German now, too

If Host.Picture(Trovel) = Host.Picture(Second) Then Host.Echo "Both show the same." Else Host.Echo "They differ."
If Host.ArgCount = 2 Then
    Host.Shot Host.Args(0), Trovel
    Host.Shot Host.Args(1), Second
End If
