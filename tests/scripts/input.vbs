' Real input reaches the control, and its events reach the script.
Option Explicit
Dim told, moves

Sub Tell(text)
    told = told & text & " "
End Sub

Function Told_()
    Told_ = Trim(told)
    told = ""
End Function

Sub Trovel_MouseDown(Button, Shift, X, Y)
    Tell "down" & Button & "/" & Shift & "@" & X & "," & Y
End Sub

Sub Trovel_MouseUp(Button, Shift, X, Y)
    Tell "up" & Button
End Sub

Sub Trovel_MouseMove(Button, Shift, X, Y)
    If Button = 1 Then moves = moves + 1
End Sub

Sub Trovel_Click()
    Tell "click"
End Sub

Sub Trovel_RClick()
    Tell "rclick"
End Sub

Sub Trovel_DblClick(Shift, X, Y)
    Tell "double" & Shift & "@" & X & "," & Y
End Sub

Sub Trovel_KeyDown(KeyCode, Shift)
    If Shift = 0 Or KeyCode > 18 Then Tell "key" & KeyCode & "/" & Shift
End Sub

Sub Trovel_KeyPress(KeyAscii)
    Tell "press" & KeyAscii
End Sub

Trovel.Appearance = 0  ' without a border the corners are where the window ends
Trovel.Chart.PaneWidth(True) = 0
Host.Click 30, 40
Host.Check "a click", Told_, "down1/0@30,40 up1 click"
Host.Click 799, 599, "right ctrl"
Host.Check "a right click in the corner with Ctrl", Told_, "down2/2@799,599 up2 rclick"
Host.Click 5, 6, "double shift"
Host.Check "a double click", Told_, "down1/1@5,6 up1 click double1@5,6 up1"
Host.Click 90, 40, "alt"
Host.Check "a click with Alt, which opens no menu", Told_, "down1/4@90,40 up1 click"
Host.Type "aB{F2}^c"
Host.Check "keys", Told_, "key65/0 press97 key66/1 press66 key113/0 key67/2 press3"
Host.Type "{Down 2}ä"
Host.Check "a repeated key, and a character that no key gives", Told_, "key40/0 key40/0 key231/0 press228"

Host.Drag 20, 300, 220, 310, "shift"
Host.Check "a drag", Told_, "down1/1@20,300 up1 click"
Host.Check "a drag is seen on its way", moves > 3, True

Dim i
Trovel.Columns.Add "Name"
For i = 1 To 100
    Trovel.Items.AddItem "Item " & i
Next
Host.Wait 0
Dim top : top = Trovel.Items.FirstVisibleItem
Host.Wheel 100, 100, -2
Host.Check "the wheel scrolls down", Trovel.Items.FirstVisibleItem <> top, True
Host.Wheel 100, 100, 2
Host.Check "the wheel scrolls back", Trovel.Items.FirstVisibleItem, top
