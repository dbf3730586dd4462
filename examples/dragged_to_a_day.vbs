' Tasks that have no dates yet are dragged into the chart, to the day on which they begin. Files become tasks.
' ./run examples/dragged_to_a_day.vbs PICTURE.png
Option Explicit
Const Manual = 1, Ground = 33, Align = 40, RightOfMouse = &H2000000, DayLine = 97
Dim Items, task, dragged, isThere

Sub Trovel_MouseMove(Button, Shift, X, Y)
    If Button = 1 And X < Trovel.Chart.PaneWidth(False) And Items.FocusItem <> 0 Then Trovel.OLEDrag
End Sub
Sub Trovel_OLEStartDrag(Data, AllowedEffects)
    dragged = Items.FocusItem
    Data.SetData Items.CellValue(dragged, 0)
End Sub
Sub Trovel_OLEDragOver(Data, Effect, Button, Shift, X, Y, State)
    isThere = X = 420  ' where the picture shows it
    If Trovel.Chart.DateFromPoint(X, Y) = 0 And Not Data.GetFormat(15) Then Effect = 0
End Sub
Sub Trovel_OLEDragDrop(Data, Effect, Button, Shift, X, Y)
    Dim day, file
    For Each file In Data.Files
        Items.AddItem file
    Next
    day = Trovel.Chart.DateFromPoint(X, Y)
    If Data.GetFormat(1) And day <> 0 Then Items.AddBar dragged, "Task", Int(day), Int(day) + 3
End Sub
Sub Trovel_OLEGiveFeedback(Effect, DefaultCursors)
    If Host.ArgCount = 0 Or Not isThere Then Exit Sub
    Host.Wait 50                           ' what is dragged follows the mouse a moment later
    Host.Shot Host.Args(0)
End Sub

Host.Resize 704, 204
Trovel.Columns.Add "Task"
Trovel.Chart.PaneWidth(True) = 500
Trovel.Chart.FirstVisibleDate = #6/1/2026#
Trovel.OLEDropMode = Manual
Trovel.Background(Ground) = RGB(255, 244, 200)
Trovel.Background(Align) = RightOfMouse
Trovel.Background(DayLine) = RGB(220, 80, 40)
Set Items = Trovel.Items
For Each task In Array("Design", "Building", "Painting", "Opening")
    Items.AddItem task
Next
Items.AddBar Items.ItemByIndex(0), "Task", #6/2/2026#, #6/5/2026#
If Host.ArgCount > 0 Then
    Host.Wait 0
    Host.Drag 60, 45, 420, 80, ""
    Host.Wait 0
End If
