' The control lives on while a form designer takes its window away and gives it a new one.
Option Explicit
Dim clicks, second, shown, endsWhenScrolled, i

Sub Trovel_Click()
    clicks = clicks + 1
End Sub

Sub Trovel_OffsetChanged(IsHorizontal, Position)
    If endsWhenScrolled And Position > 5 Then endsWhenScrolled = False : Host.Deactivate
End Sub

Trovel.UseTabKey = False
Trovel.Appearance = 0
Host.Click 10, 10
Host.Deactivate
Host.Check "the window of a control that isn't active", Trovel.hWnd, 0
Host.Click 10, 10
Host.Check "clicks while it wasn't active", clicks, 1
Host.Activate
Host.Click 10, 10
Host.Check "clicks after it was active again", clicks, 2
Host.Check "a property kept its value", Trovel.UseTabKey, False

Set second = Host.NewControl()
Host.Check "a second control has settings of its own", second.UseTabKey, True
Host.Click 10, 10
Host.Check "clicks with a second control", clicks, 3

Trovel.Chart.PaneWidth(True) = 0  ' its scroll bar takes clicks for itself
Host.Resize 300, 200
Host.Click 299, 199
Host.Check "clicks in the corner of a smaller control", clicks, 4

Trovel.Columns.Add "Task"
For i = 1 To 40
    Trovel.Items.AddItem i
Next
Host.Deactivate
Trovel.ScrollPos(True) = 17
Host.Check "a place to scroll to, before there is a window", Trovel.ScrollPos(True), 17
Host.Activate
Host.Check "the place in the window", Trovel.ScrollPos(True), 17
Trovel.ScrollPos(True) = 0
endsWhenScrolled = True
Host.Drag 292, 25, 292, 80
Host.Activate
Trovel.ScrollPos(True) = 0
Host.Wait 0
Host.Drag 292, 25, 292, 80
Host.Check "a thumb that was pulled as the window ended can be pulled again", Trovel.ScrollPos(True) > 10, True

Trovel.Chart.Zoom #1/1/2026#, #2/28/2026#
Trovel.Chart.PaneWidth(True) = 290
Host.Wait 0
shown = Trovel.Chart.UnitScale & " " & Trovel.Chart.UnitWidth
Trovel.Chart.Zoom #1/1/2026#, #2/28/2026#
Host.Check "dates to show, before there is a chart", shown, Trovel.Chart.UnitScale & " " & Trovel.Chart.UnitWidth
