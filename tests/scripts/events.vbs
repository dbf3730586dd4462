' The control tells a script of the mouse and the keys, and the script changes what comes.
heard = ""

Sub Trovel_Event(id)
    heard = heard & Trovel.EventParam(-2) & ";"
    If id = -602 Then Trovel.EventParam(0) = Trovel.EventParam(0) + 1
End Sub
Sub Trovel_KeyDown(KeyCode, Shift)
    heard = heard & "KeyDown " & KeyCode & ";"
End Sub
Sub Trovel_MouseDown(Button, Shift, X, Y)
    heard = heard & "MouseDown " & Button & " " & Shift & " " & X & " " & Y & ";"
End Sub

Host.Move 30, 40
heard = ""
Trovel.Appearance = 0
Host.Click 30, 40, "right ctrl"
Host.Check "a click", Mid(heard, InStr(heard, "MouseDown/")), _
    "MouseDown/-605( 2 , 2 , 30 , 40 );MouseDown 2 2 30 40;MouseUp/-607( 2 , 2 , 30 , 40 );RClick/11;" & _
    "KeyUp/-604( =17 , 0 );"
heard = ""
Host.Type "{F3}"
Host.Check "a key that the script changes", heard, "KeyDown/-602( =114 , 0 );KeyDown 115;KeyUp/-604( =114 , 0 );"

On Error Resume Next
Trovel.EventParam 0
Host.Check "no parameters outside events", Err.Number <> 0, True
