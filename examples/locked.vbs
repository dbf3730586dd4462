' Locked columns and rows stay in view while the others scroll: names at the left, the year's total at the bottom.
' ./run examples/locked.vbs PICTURE.png
Option Explicit
Const RightAlignment = 2, ovBottom = 2, ovAllLines = -1, ovGridLinesSolid = 48
Dim Items, month, person, item, total, days, column, side

Host.Resize 560, 250
Trovel.BeginUpdate
Trovel.Chart.PaneWidth(True) = 0                                   ' the list alone
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.ShowFocusRect = False
Trovel.ColumnAutoResize = False                                    ' columns keep their widths, and scroll
Trovel.DrawGridLines = ovAllLines
Trovel.GridLineStyle = ovGridLinesSolid
Trovel.GridLineColor = RGB(220, 224, 230)
Trovel.BackColorLock = RGB(244, 246, 249)

Trovel.Columns.Add("Days at work").Width = 130
Trovel.CountLockedColumns = 1
For month = 1 To 12
    With Trovel.Columns.Add(MonthName(month))
        .Width = 82
        .Alignment = RightAlignment
        .HeaderAlignment = RightAlignment
    End With
Next
For Each column In Trovel.Columns
    For Each side In Array(48, 49, 52, 53)                         ' left and right of its cells and of its header
        column.Def(side) = 4
    Next
Next

Set Items = Trovel.Items
Items.LockedItemCount(ovBottom) = 1
total = Items.LockedItem(ovBottom, 0)
Items.ItemBold(total) = True
Items.CellValue(total, 0) = "Total"
For Each person In Array("Amara", "Bruno", "Chloe", "Dmitri", "Elif", "Farid", "Greta", "Hugo", "Ines", "Jonas", _
                         "Karim", "Lena", "Marek", "Nora", "Oskar", "Paula")
    item = Items.AddItem(person)
    For month = 1 To 12
        days = 23 - (Len(person) * month + Asc(person)) Mod 6
        Items.CellValue(item, month) = days
        Items.CellValue(total, month) = Items.CellValue(total, month) + days
    Next
Next
Trovel.EndUpdate

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
