' A picture of the selected rows, or of the bar under the mouse, goes with dragged data. The host sets its look and place.
Option Explicit
Const Ground = 33, HasPicture = 34, Align = 40, OnRight = &H2000000, OnLeft = &H1000000, Below = &H4000000
Dim x, y, seen, test

Sub Trovel_MouseDown(Button, Shift, X, Y)
    Trovel.OLEDrag
End Sub
Sub Trovel_OLEStartDrag(Data, AllowedEffects)
    Data.SetData "Design"
End Sub
Sub Trovel_OLEGiveFeedback(Effect, DefaultCursors)
    seen = Host.Pixel(x, y)
End Sub
Sub Pull(fromX, right, down)
    x = fromX + right
    y = 60 + down
    Host.Drag fromX, 27, fromX, 60, ""
End Sub
Sub Expect(what, fromX, right, down, colour)
    Pull fromX, right, down
    Host.Check what, Hex(seen), Hex(colour)
End Sub

Host.Resize 600, 200
Trovel.Columns.Add "Task"
Trovel.Chart.PaneWidth(True) = 300
Trovel.Chart.FirstVisibleDate = #6/1/2026#
Trovel.Chart.NonworkingDays = 0
Trovel.Items.AddBar Trovel.Items.AddItem("Design"), "Task", #6/2/2026#, #6/6/2026#
Trovel.Items.SelectItem(Trovel.Items.FirstVisibleItem) = True
Trovel.Background(Ground) = vbYellow
Host.Wait 0

For Each test In Array(Array("above", 0, 0, -14), Array("right", OnRight, 20, 0), Array("left", OnLeft, -20, 0), _
        Array("below", Below, 0, 14), Array("around the mouse", &H3000000, 20, 0), Array("where it was", &HFF000000, 20, 0))
    Trovel.Background(Align) = test(1)
    Expect test(0), 150, test(2), test(3), vbYellow
    Expect test(0) & " and nowhere else", 150, -test(2), -test(3) - 24 * (test(2) <> 0), vbWhite
Next
Trovel.Background(Align) = OnRight
Pull 340, 20, 0
Host.Check "a bar", seen <> vbWhite, True
Expect "not its whole row", 340, 120, 0, vbWhite
Trovel.Background(HasPicture) = vbWhite
Expect "no picture", 150, 20, 0, vbWhite
