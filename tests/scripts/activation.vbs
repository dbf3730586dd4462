' The control lives on while a form designer takes its window away and gives it a new one.
Option Explicit
Dim clicks, second

Sub Trovel_Click()
    clicks = clicks + 1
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
