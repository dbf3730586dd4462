' What a hand does in the chart is meant for what the user saw there, whatever the program changes as it hears of it.
Option Explicit
Const ovBarStart = 1, ovBarPercent = 12, ovBarsCount = 256, ovBarSelected = 257
Const First = #3/2/2026#
Dim Chart, Items, phases(1), i, phase, task, value, way, follows, x, y
Set Chart = Trovel.Chart : Set Items = Trovel.Items

' The list shows the phase of the chosen task alone, and the chart may follow to its bar.
Sub Trovel_SelectionChanged()
    If Items.SelectCount = 0 Then Exit Sub
    If Items.ItemParent(Items.SelectedItem(0)) <> phases(1) Then Exit Sub
    Items.ExpandItem(phases(0)) = False
    If follows Then Chart.FirstVisibleDate = First + 2
End Sub

Sub Start()
    Trovel.BeginUpdate
    Items.RemoveAllItems
    Chart.FirstVisibleDate = First
    For phase = 0 To 1
        phases(phase) = Items.AddItem(Chr(65 + phase))
        For i = 1 To 3 + 3 * phase
            task = Items.InsertItem(phases(phase), , Chr(65 + phase) & i)
            Items.AddBar task, "Task%Progress", First + 3, First + 9, "k"
            Items.ItemBar(task, "k", ovBarPercent) = 0.5
        Next
        Items.ExpandItem(phases(phase)) = True
    Next
    Trovel.EndUpdate
    Host.Wait 0
End Sub

' The tasks that a property tells apart, with what it says.
Function Tasks(key, property, usual)
    For i = 0 To Items.ItemCount - 1
        task = Items.ItemByIndex(i)
        value = usual
        If Items.ItemBar(task, key, ovBarsCount) > 0 Then value = Items.ItemBar(task, key, property)
        If value <> usual Then Tasks = Tasks & Items.CellValue(task, 0) & "=" & value & " "
    Next
End Function

Host.Resize 900, 400
Trovel.LinesAtRoot = -1
Trovel.Columns.Add "Task"
Chart.PaneWidth(True) = 700
Chart.NonworkingDays = 0
Chart.Bars.Add "Task%Progress"
Chart.UnitWidth = 20
x = 204 + 3 * 20
y = Trovel.HeaderHeight + 9 + 5 * 18                     ' the first task of the second phase

For Each way In Array(False, True)
    follows = way
    Start
    Host.Drag x + 30, y, x + 30 + 40, y
    Host.Check "moved", Tasks("k", ovBarStart, First + 3), "B1=" & First + 5 & " "
    Start
    Host.Drag x + 60, y, x + 60 + 60, y
    Host.Check "done", Tasks("k", ovBarPercent, 0.5), "B1=1 "
    Start
    Host.Click x + 30, y
    Host.Check "selected", Tasks("k", ovBarSelected, False), "B1=True "
    Start
    Chart.AllowCreateBar = 1
    Host.Drag x + 200, y, x + 260, y
    Host.Check "drawn", Tasks("newbar", ovBarsCount, 0), "B1=1 "
    Chart.AllowCreateBar = 0
Next

Start
Items.LockedItemCount(0) = 1
task = Items.LockedItem(0, 0)
Items.AddBar task, "Task", First + 3, First + 9, "k"
Host.Wait 0
Host.Drag x + 60, Trovel.HeaderHeight + 9, x + 100, Trovel.HeaderHeight + 9
Host.Check "in a locked row", Items.ItemBar(task, "k", ovBarStart), First + 5
