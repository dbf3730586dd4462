' A row for each editor: what it is, and a value to try it on. F4 or the arrow opens what drops down.
' ./run examples/editors.vbs PICTURE.png
Option Explicit
Const EditType = 1, DropDownType = 2, DropDownListType = 3, SpinType = 4, MemoType = 5, CheckListType = 6
Const DateType = 7, MaskType = 8, ColorType = 9, FontType = 10, PictureType = 11, ButtonType = 12
Const ProgressBarType = 13, PickEditType = 14, LinkEditType = 15, ColorListType = 17
Const MemoDropDownType = 18, CheckValueType = 19, SliderType = 20, CalculatorType = 21
Const ovSpinStep = 40, ovSliderWidth = 41, ovSliderStep = 42, ovSliderTickFrequency = 53
Const ovEditorVisible = 1
Dim Items, opened

' The editor of the new row.
Function Row(caption, kind, value)
    Dim item
    item = Items.AddItem(Array(caption, value))
    If kind = DropDownListType Then opened = item
    Items.CellEditorVisible(item, 1) = ovEditorVisible
    Items.CellSingleLine(item, 1) = kind <> MemoType
    Set Row = Items.CellEditor(item, 1)
    Row.EditType = kind
End Function

Host.Resize 460, 500
Trovel.BeginUpdate
Trovel.ColumnAutoResize = False
Trovel.DrawGridLines = -1
Trovel.Chart.PaneWidth(True) = 0
Trovel.Columns.Add("Editor").Width = 180
Trovel.Columns.Add("Value").Width = 220
Trovel.Images "examples/icons/folder.ico"
Trovel.Images "examples/icons/task.ico"
Set Items = Trovel.Items

Row "A text", EditType, "Draw the plan"
Row("A text with a mask", MaskType, "(555) 123-4567").Mask = "(000) 000-0000;;;invalid=A number has ten digits."
Row("An amount", MaskType, 1250.5).Mask = "-###,###,##0.00;2;;float"
Row("A number in steps", SpinType, 2.5).Option(ovSpinStep) = 0.5
Row("A date in weeks", SpinType, DateSerial(2026, 3, 2)).Option(ovSpinStep) = 7
With Row("A number in a range", SliderType, 40)
    .Option(ovSliderWidth) = 120
    .Option(ovSliderStep) = 10
    .Option(ovSliderTickFrequency) = 10
End With
Row "A long text", MemoType, "Ask the neighbours" & vbCrLf & "and the town"
With Row("A text, or one of a list", DropDownType, "Order timber")
    .AddItem 1, "Order timber", 2
    .AddItem 2, "Lay the floor", 2
    .AddItem 3, "The whole house", 1
    .ItemToolTip(3) = "All tasks <b>together</b>"
End With
With Row("One of a list", DropDownListType, 12)
    .AddItem 1, "Wood"
    .InsertItem 11, "Oak", , 1
    .InsertItem 12, "Larch", , 1
    .AddItem 2, "Stone"
    .InsertItem 21, "Granite", , 2
    .ExpandAll
End With
With Row("Completed while typing", PickEditType, "March")
    .AddItem 1, "March"
    .AddItem 2, "May"
    .AddItem 3, "June"
End With
With Row("Several of a list", CheckListType, 5)
    .AddItem 1, "Monday"
    .AddItem 2, "Tuesday"
    .AddItem 4, "Wednesday"
End With
Row "A long text below the cell", MemoDropDownType, "Order the timber early: it takes two weeks."
Row "A date", DateType, DateSerial(2026, 3, 9)
Row "A sum", CalculatorType, 1250
Row "A colour", ColorType, &H3C8CFF
Row "One of a few colours", ColorListType, &HFF0000
Row "A font", FontType, "Arial"
Items.CellPicture(opened, 0) = "examples/icons/folder.ico"
Row "A picture", PictureType, Items.CellPicture(opened, 0)
Items.CellPicture(opened, 0) = Empty
Row "How much is done", ProgressBarType, 65
Row "Yes or no", CheckValueType, True
Row "A text and a button", ButtonType, "Ask for more"
Row "An address", LinkEditType, "www.example.org"
Trovel.EndUpdate

Items.SelectItem(opened) = True
Trovel.FocusColumnIndex = 1
Host.Wait 0
Items.CellEditor(opened, 1).DropDown

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
