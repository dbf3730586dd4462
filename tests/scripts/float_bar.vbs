' The Columns float bar: hidden columns are dragged out of it, others are dropped on it, and a click sorts.
Option Explicit
Dim i, told
Trovel.Chart.PaneWidth(True) = 0

Sub Trovel_LayoutChanged()
    told = told & "layout "
End Sub
Sub Trovel_ColumnClick(Column)
    told = told & "click " & Column.Caption & " "
End Sub
Function Shown()
    Dim place, column, text
    For place = 0 To Trovel.Columns.Count - 1
        For i = 0 To Trovel.Columns.Count - 1
            Set column = Trovel.Columns(i)
            If column.Visible And column.Position = place Then text = text & column.Caption
        Next
    Next
    Shown = text
End Function
Sub Expect(what, expected)
    Host.Wait 0
    Host.Check what, Shown & " " & Trim(told), expected
    told = ""
End Sub

Trovel.Appearance = 0
For i = 0 To 4
    Trovel.Columns.Add Chr(97 + i)
Next
Trovel.Columns(3).Visible = False
Trovel.Columns(4).Visible = False
Trovel.Items.AddItem "Task"
Host.Resize 500, 300
Host.Wait 0
Trovel.ColumnsFloatBarVisible = True
Trovel.ColumnsFloatBarSortOrder = 2
Host.Wait 0
' The bar stays where the upper right corner of the list was.
Host.Resize 300, 300
Host.Wait 0
told = ""

Host.Drag 430, 8, 50, 8
Expect "the first entry, on the first header", "eabc layout"
Host.Drag 180, 8, 430, 60
Expect "a header, on the bar", "eac layout"
Host.Click 430, 8
Expect "a click on an entry", "eac click d"
For i = 0 To Trovel.Columns.Count - 1 : Trovel.Columns(i).Visible = False : Next
Host.Wait 0
told = ""
Host.Drag 430, 8, 50, 8
Expect "an entry, where all columns are hidden", "e layout"
Trovel.ColumnsFloatBarVisible = False
Host.Check "closed", Trovel.ColumnsFloatBarVisible, False

Dim y, coloured
For i = 0 To 11
    Trovel.Columns.Add("more " & i).Visible = False
Next
Trovel.Background(88) = vbGreen                          ' of its scroll buttons
Trovel.ColumnsFloatBarVisible = True
Host.Wait 0
For y = 0 To 299
    If Host.Pixel(390, y) = vbGreen Then coloured = coloured + 1
Next
Host.Check "a scroll button in its own colour", coloured > 5, True
