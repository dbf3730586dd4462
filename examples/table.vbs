' A plain table: columns, rows, and a click on a header sorts.
' ./run examples/table.vbs PICTURE.png
Option Explicit
Const RightAlignment = 2, SortNumeric = 1, SortDescending = 2
Const ovAllLines = -1, ovGridLinesSolid = 48
Dim row, column, side

Host.Resize 560, 232
Trovel.BeginUpdate
Trovel.Chart.PaneWidth(True) = 0                                   ' the list alone
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.ShowFocusRect = False
Trovel.DrawGridLines = ovAllLines
Trovel.GridLineStyle = ovGridLinesSolid
Trovel.GridLineColor = RGB(220, 224, 230)

Trovel.Columns.Add("City").Width = 160
Trovel.Columns.Add("Country").Width = 160
With Trovel.Columns.Add("Orders")
    .Width = 90
    .Alignment = RightAlignment
    .HeaderAlignment = RightAlignment
    .SortType = SortNumeric                                        ' 96 comes before 1,240
End With
With Trovel.Columns.Add("Sales")
    .Width = 120
    .Alignment = RightAlignment
    .HeaderAlignment = RightAlignment
    .SortType = SortNumeric
    .FormatColumn = "value format `2|.|3|,`"                       ' the cell keeps the number
End With
For Each column In Trovel.Columns
    column.DefaultSortOrder = True                                 ' the first click sorts upwards
    For Each side In Array(48, 49, 52, 53)                         ' left and right of its cells and of its header
        column.Def(side) = 4
    Next
Next

For Each row In Array( _
    Array("Lisbon", "Portugal", 312, 48210.5), Array("Porto", "Portugal", 158, 21904), _
    Array("Lyon", "France", 274, 39871.25), Array("Nantes", "France", 96, 12480), _
    Array("Graz", "Austria", 121, 17360.9), Array("Vienna", "Austria", 1240, 183455.4), _
    Array("Bergen", "Norway", 88, 15720), Array("Oslo", "Norway", 405, 77618.75), _
    Array("Ghent", "Belgium", 203, 30115.6), Array("Turin", "Italy", 347, 52990))
    Trovel.Items.AddItem row
Next
Trovel.Columns("Sales").SortOrder = SortDescending
Trovel.EndUpdate

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
