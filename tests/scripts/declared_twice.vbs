' Must fail with (5): Shared is declared in another script too
Sub Count
    Dim number
End Sub
Const Shared = 2
Host.Run "tests/scripts/declared_twice.vbs"
