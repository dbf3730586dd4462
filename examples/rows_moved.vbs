' Rows that the user drags to another place and level of the plan. The first phase takes no more tasks.
' ./run examples/rows_moved.vbs PICTURE.png
Option Explicit
Const Anywhere = 3, LinesAtRoot = -1
Dim Items, phase, task, first, i

Sub Trovel_AllowAutoDrag(Item, NewParent, InsertA, InsertB, Cancel)
    Cancel = NewParent = first
End Sub
Sub TakePicture
    Host.Shot Host.Args(0)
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
    If first = 0 Then first = phase
    For Each task In Array("Plan", "Do", "Check")
        task = Items.InsertItem(phase, 0, task)
        Items.AddBar task, "Task", #6/1/2026# + i, #6/4/2026# + i
    Next
    Items.ExpandItem(phase) = True
Next
If Host.ArgCount > 0 Then
    Host.Wait 0
    Host.Later 160, "TakePicture"
    Host.Drag 60, 115, 60, 220, "escape"
End If
