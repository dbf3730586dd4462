' Keys and screen readers come to every cell of a row and to its end, whatever stands between merged cells, and however
' often a cell is shown.
Option Explicit
Dim Items, row, column, seen
Host.Resize 500, 120
Trovel.Chart.PaneWidth(True) = 0
Trovel.UseTabKey = True
Trovel.ColumnAutoResize = True
For Each column In Array("a", "b", "c", "d")
    Trovel.Columns.Add column
Next
Set Items = Trovel.Items
row = Items.AddItem(Array("a", "b", "c", "d"))
Items.SelectItem(row) = True

Sub Trovel_KeyUp(KeyCode, Shift) : seen = seen & Trovel.FocusColumnIndex : End Sub
Function Focused(key)
    seen = ""
    Trovel.FocusColumnIndex = 0
    Host.Type "{" & key & " 4}"
    Do Until Len(seen) = 4
        Host.Wait 1
    Loop
    Focused = seen
End Function

Function Read()
    Dim line
    For Each line In Split(Host.Read, vbLf)
        If Left(line, 12) = "      cell: " Then Read = Read & Mid(line, 13, 1)
    Next
End Function

Sub Expect(name, byArrow, byTab, cells)
    Host.Wait 0
    Host.Check name & ", Right", Focused("Right"), byArrow
    Host.Check name & ", Tab", Focused("Tab"), byTab
    Host.Check name & ", read", Read, cells
End Sub

Expect "single cells", "1233", "1230", "abcd"
Items.CellFormatLevel(row, 0) = "1,0,1"
Expect "one that another shows twice", "2333", "2310", "bacd"
Items.CellFormatLevel(row, 0) = ""

Items.CellMerge(row, 0) = 1
Expect "merged cells", "2333", "2302", "acd"
Trovel.Columns(2).Position = 1
Expect "a column between merged cells", "2133", "2130", "acbd"
Items.CellMerge(row, 0) = 3
Expect "a column between the first and the others", "2222", "2020", "ac"
