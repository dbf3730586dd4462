' Ctrl, Shift and the right button drag a description of what lies under the mouse, by which templates find it.
Option Explicit
Dim told, found, i

Sub Trovel_OLEDragDrop(Data, Effect, Button, Shift, X, Y)
    Dim format, hexadecimal
    For format = &HC000 To -1  ' registered ones have these numbers
        If Data.GetFormat(format) Then Exit For
    Next
    With CreateObject("Msxml2.DOMDocument").createElement("bytes")
        .dataType = "bin.hex"
        .nodeTypedValue = Data.GetData(format)
        hexadecimal = .text
    End With
    told = ""
    For i = 1 To Len(hexadecimal) Step 2
        told = told & Chr(CLng("&H" & Mid(hexadecimal, i, 2)))
    Next
End Sub
Sub Expect(what, x, y, property, value)
    told = "o=?;"
    Host.Drag x, y, x, 120, "right ctrl shift hold"
    Host.Wait 0
    Host.Check what, Right(told, 11), vbCrLf & "<object>" & Chr(0)
    Host.Check what & ", found by its number", _
        Trovel.ExecuteTemplate("<" & Mid(told, 3, InStr(told, ";") - 3) & ">." & property), value
End Sub

Trovel.Columns.Add "Task"
Trovel.Items.AddItem "Design"
Trovel.Chart.PaneWidth(True) = 200
Trovel.OLEDropMode = 1
Host.Resize 400, 200
Host.Wait 0
Expect "a column", 30, 9, "Caption", "Task"
Expect "the items", 30, 27, "ItemCount", 1
Expect "the chart", 350, 27, "PaneWidth(True)", 200
If Host.ArgCount Then Host.Echo told
