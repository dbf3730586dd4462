' Somebody enters tasks: click a cell or just type; Tab and the arrows lead on, Enter takes it over, Escape doesn't.
' ./run examples/task_entry.vbs PICTURE.png
Option Explicit
Const EditType = 1, DateType = 7, ProgressBarType = 13, CheckValueType = 19
Const ovInteger = -1, ovProgressBarAlignment = 12, ovValidateCell = -1
Dim Items, names, progress, i

Sub AddColumn(caption, width, kind)
    With Trovel.Columns.Add(caption)
        .Width = width
        .Editor.EditType = kind
    End With
End Sub

' More than a hundred days is no task: the editor stays open until there is another number.
Sub Trovel_ValidateValue(Item, ColIndex, NewValue, Cancel)
    If ColIndex = 1 And Len(NewValue) > 2 Then Cancel = True
End Sub

Host.Resize 520, 240
Trovel.BeginUpdate
Trovel.ColumnAutoResize = False
Trovel.DrawGridLines = -1
Trovel.Chart.PaneWidth(True) = 0
AddColumn "Task", 160, EditType
AddColumn "Days", 50, EditType
AddColumn "Start", 90, DateType
AddColumn "Done", 50, CheckValueType
AddColumn "Progress", 130, ProgressBarType
Trovel.Columns(1).Editor.Numeric = ovInteger
Trovel.Columns(1).Alignment = 2
Trovel.Columns(4).Editor.Option(ovProgressBarAlignment) = 2
Trovel.CauseValidateValue = ovValidateCell

Set Items = Trovel.Items
progress = Array(100, 100, 65, 20, 0, 0)
names = Array("Ask the neighbours", "Draw the plan", "Order timber", "Lay the floor", "Paint", "Move in")
For i = 0 To UBound(names)
    Items.AddItem Array(names(i), i + 2, DateSerial(2026, 3, 2 + 7 * i), i < 2, progress(i))
Next
Trovel.EndUpdate
Host.Wait 0
Trovel.Edit

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
