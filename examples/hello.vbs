' The least that a script can do: ./run examples/hello.vbs World
If Host.ArgCount > 0 Then
    Host.Echo "Hello,", Host.Args(0) & "!"
Else
    Host.Echo "Hello!"
End If
