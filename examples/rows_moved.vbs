' Rows that the user drags to another place and level of the plan. The first phase takes no more tasks.
' The bars of the phases follow: the old one no longer spans the task that left, the new one does.
' ./run examples/rows_moved.vbs PICTURE.png
Option Explicit
Const Anywhere = 3, LinesAtRoot = -1
Dim Items, phase, task, first, dragged, oldPhase, asked, i

Sub Trovel_AllowAutoDrag(Item, NewParent, InsertA, InsertB, Cancel)
    Cancel = NewParent = first
    dragged = Item
    oldPhase = Items.ItemParent(Item)
    asked = asked + 1
    If asked = 9 And Host.ArgCount > 0 Then Host.Shot Host.Args(0)
End Sub
' The row moves when this event is over. Where there is no Host, a timer of the form calls what comes next.
Sub Trovel_MouseUp(Button, Shift, X, Y)
    If dragged <> 0 Then Host.Later 0, "FollowTask"
End Sub
' Undo moves no row back. Where it is allowed, forget each of these two changes: Trovel.Chart.UndoRemoveAction , 1
Sub FollowTask
    If oldPhase <> 0 Then Items.UndefineSummaryBars oldPhase, "phase", dragged, "task"
    If Items.ItemParent(dragged) <> 0 Then Items.DefineSummaryBars Items.ItemParent(dragged), "phase", dragged, "task"
    dragged = 0
End Sub

Host.Resize 704, 304
Trovel.Columns.Add "Task"
Trovel.LinesAtRoot = LinesAtRoot
Trovel.AutoDrag = Anywhere
Trovel.Chart.PaneWidth(True) = 460
Trovel.Chart.FirstVisibleDate = #6/1/2026#
Set Items = Trovel.Items
For Each phase In Array("Design", "Building", "Opening")
    i = i + 3
    phase = Items.AddItem(phase)
    Items.AddBar phase, "Summary", #6/1/2026# + i, #6/4/2026# + i, "phase"
    If first = 0 Then first = phase
    For Each task In Array("Plan", "Do", "Check")
        task = Items.InsertItem(phase, 0, task)
        Items.AddBar task, "Task", #6/1/2026# + i, #6/4/2026# + i, "task"
        Items.DefineSummaryBars phase, "phase", task, "task"
        i = i + 1
    Next
    Items.ExpandItem(phase) = True
Next
If Host.ArgCount > 0 Then
    Host.Wait 0
    Host.Drag 60, 115, 60, 220, "escape"
End If
