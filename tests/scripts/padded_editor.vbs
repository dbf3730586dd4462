' A text on the right stays within the column's padding as its editor opens.
Option Explicit
Dim item, closed
Function FirstInk()
    Dim y
    For FirstInk = 5 To 120
        For y = 22 To 34
            If Host.Pixel(FirstInk, y) = vbBlack Then Exit Function
        Next
    Next
End Function
Trovel.Columns.Add("Hours").Alignment = 2
Trovel.Columns(0).Def(49) = 12  ' ovCellPaddingRight
Trovel.Columns(0).Width = 130
Trovel.ColumnAutoResize = False
Trovel.Columns(0).Editor.EditType = 1
item = Trovel.Items.AddItem(42)
Host.Wait 0
closed = FirstInk()
Trovel.Items.SelectItem(item) = True
Trovel.Edit
Host.Type "{End}"
Host.Check "it moves", Abs(FirstInk() - closed) > 2, False
