' Must fail with (4): Object doesn't support this property or method

Sub Trovel_Click()
    Trovel.NoSuchMember
End Sub

Trovel.Enabled = True
Host.Click 10, 10
Host.Echo "This is never reached"
