' Marks in the host's colours show where dragged data would come down.
Option Explicit
Const OnTop = 35, AtBottom = 36, Over = 38, Between = 39, ListLine = 96, ChartLine = 97
Dim i, x, y, seen, part

Sub Trovel_MouseDown(Button, Shift, X, Y)
    Trovel.OLEDrag
End Sub
Sub Trovel_OLEStartDrag(Data, AllowedEffects)
    Data.SetData "Design"
End Sub
Sub Trovel_OLEGiveFeedback(Effect, DefaultCursors)
    seen = Host.Pixel(x, y)
End Sub
Sub Expect(what, toX, toY, markX, markY, part)
    x = markX
    y = markY
    seen = vbWhite
    Host.Drag toX, 50, toX, toY, ""  ' the button may go up before the last place is told
    Host.Wait 0
    Host.Check what, seen, part
    Host.Check what & ", gone after the drop", Host.Pixel(x, y), vbWhite
End Sub

Host.Resize 500, 200
Trovel.Columns.Add "Task"
Trovel.Chart.PaneWidth(True) = 250
For i = 1 To 5
    Trovel.Items.AddItem "Row " & i
Next
Trovel.OLEDropMode = 1
For Each part In Array(OnTop, AtBottom)
    Trovel.Background(part) = part
Next
Host.Wait 0
Expect "upper half of any row", 30, 78, 200, 82, OnTop
Expect "lower half", 30, 86, 200, 82, AtBottom
Trovel.Background(Over) = Over
Trovel.Background(Between) = Between
Expect "on a row", 30, 78, 200, 82, Over
Expect "between two", 30, 88, 200, 82, Between
Expect "above the first", 30, 23, 200, 30, OnTop
Expect "below the last", 30, 106, 200, 100, AtBottom
Trovel.Background(ListLine) = ListLine
Trovel.Background(ChartLine) = ChartLine
Expect "a line at the row's edge", 30, 78, 200, 71, ListLine
Expect "a line at the date", 370, 100, 360, 60, ChartLine
