' Every editor that cells can have: what it is for, a value to try it on, and the name and number of its type.
' Just type, or press F4 or the arrow for what drops down. Enter keeps the new value, Escape the old one.
' ./run examples/editors.vbs PICTURE.png [PICTURE.png …]: the further pictures show a group each, with an open editor
Option Explicit
Const ovSpinStep = 40, ovSliderWidth = 41, ovSliderStep = 42, ovSliderTickFrequency = 53
Const ovEditorVisible = 1, Value = 1                               ' the column that is edited
Dim Items, types, groups(5), group, opened, list, name, i

' A type's number is its place here, from 0.
types = Split("ReadOnly EditType DropDownType DropDownListType SpinType MemoType CheckListType DateType MaskType " & _
    "ColorType FontType PictureType ButtonType ProgressBarType PickEditType LinkEditType UserEditorType " & _
    "ColorListType MemoDropDownType CheckValueType SliderType CalculatorType")

Sub AddGroup(index, caption)
    group = Items.AddItem(caption)
    groups(index) = group
    Items.ItemBold(group) = True
    Items.ItemBackColor(group) = RGB(228, 236, 246)
    Items.ExpandItem(group) = True
End Sub

' Adds a row and returns its editor, which has further settings.
Function Row(caption, typeName, text)
    Dim item, number
    Do Until types(number) = typeName
        number = number + 1
    Loop
    item = Items.InsertItem(group, , Array(caption, text, typeName & " = " & number))
    Items.CellEditorVisible(item, Value) = ovEditorVisible
    Items.CellSingleLine(item, Value) = typeName <> "MemoType"
    Set Row = Items.CellEditor(item, Value)
    Row.EditType = number
End Function

' Another control is filled when it opens over its cell, and read when it closes.
Sub Trovel_UserEditorOpen(Object, Item, ColIndex)
    Object.Items.SelectItem(Object.Items.FindItem(Items.CellValue(Item, ColIndex), 0)) = True
End Sub
Sub Trovel_UserEditorClose(Object, Item, ColIndex)
    Items.CellValue(Item, ColIndex) = Object.Items.CellValue(Object.Items.FocusItem, 0)
End Sub

Sub Open(caption)
    Dim item
    item = Items.FindItem(caption, 0)
    Items.SelectItem(item) = True
    Trovel.FocusColumnIndex = Value
    Host.Wait 0
    Trovel.Edit
    Items.CellEditor(item, Value).DropDown
End Sub

Host.Resize 570, 640
Trovel.BeginUpdate
Trovel.ColumnAutoResize = False
Trovel.DrawGridLines = -1
Trovel.LinesAtRoot = -1
Trovel.ShowFocusRect = False
Trovel.Chart.PaneWidth(True) = 0
Trovel.Columns.Add("Editor").Width = 190
Trovel.Columns.Add("Value").Width = 220
Trovel.Columns.Add("EditType").Width = 150
Trovel.Images "examples/icons/folder.ico"
Trovel.Images "examples/icons/task.ico"
Set Items = Trovel.Items

AddGroup 0, "Texts"
Row "A text", "EditType", "Draw the plan"
Row("A text with a mask", "MaskType", "(555) 123-4567").Mask = "(000) 000-0000;;;rich,invalid=A number has ten digits."
Row "A long text", "MemoType", "Ask the neighbours" & vbCrLf & "and the town"
Row "A long text below the cell", "MemoDropDownType", "Order the timber early: it takes two weeks."
Row "A text and a button", "ButtonType", "Ask for more"
Row "An address", "LinkEditType", "www.example.org"

AddGroup 1, "Colours, fonts and pictures"
Row "A colour", "ColorType", RGB(255, 140, 60)
Row "One of a few colours", "ColorListType", vbBlue
Row "A font", "FontType", "Arial"
Items.CellPicture(group, 0) = "examples/icons/folder.ico"
Row "A picture", "PictureType", Items.CellPicture(group, 0)
Items.CellPicture(group, 0) = Empty

AddGroup 2, "Dates"
Row "A date", "DateType", DateSerial(2026, 3, 9)
Row("A date in weeks", "SpinType", DateSerial(2026, 3, 2)).Option(ovSpinStep) = 7

AddGroup 3, "Numbers"
Row "A sum", "CalculatorType", 1250
Row("An amount", "MaskType", 1250.5).Mask = "-###,###,##0.00;;;float"
Row("A number in steps", "SpinType", 2.5).Option(ovSpinStep) = 0.5
With Row("A number in a range", "SliderType", 40)
    .Option(ovSliderWidth) = 120
    .Option(ovSliderStep) = 10
    .Option(ovSliderTickFrequency) = 10
End With
Row "How much is done", "ProgressBarType", 65

AddGroup 4, "Choices"
Row "Yes or no", "CheckValueType", True
With Row("One of a list", "DropDownListType", 12)
    .AddItem 1, "Wood"
    .InsertItem 11, "Oak", , 1
    .InsertItem 12, "Larch", , 1
    .AddItem 2, "Stone"
    .InsertItem 21, "Granite", , 2
    .ExpandAll
End With
With Row("Several of a list", "CheckListType", 5)
    .AddItem 1, "Monday"
    .AddItem 2, "Tuesday"
    .AddItem 4, "Wednesday"
End With
With Row("A text, or one of a list", "DropDownType", "Order timber")
    .AddItem 1, "Order timber", 2
    .AddItem 2, "Lay the floor", 2
    .AddItem 3, "The whole house", 1
    .ItemToolTip(3) = "All tasks <b>together</b>"
End With
With Row("Completed while typing", "PickEditType", "March")
    .AddItem 1, "March"
    .AddItem 2, "May"
    .AddItem 3, "June"
End With

AddGroup 5, "Anything else"
With Row("Any other control", "UserEditorType", "Bruno")
    .UserEditor "Kimbaret.Trovel", ""                              ' here a list again
    Set list = .UserEditorObject
End With
Items.ItemHeight(Items.FindItem("Any other control", 0)) = 56
list.Appearance = 0
list.HeaderVisible = False
list.Chart.PaneWidth(True) = 0
list.Columns.Add "Name"
For Each name In Array("Amara", "Bruno", "Chloe")
    list.Items.AddItem name
Next
Trovel.EndUpdate

Open "One of a list"
If Host.ArgCount > 0 Then Host.Shot Host.Args(0)

If Host.ArgCount > 1 Then
    Trovel.Columns(2).Visible = False
    Host.Resize 416, 300
End If
opened = Array("A long text below the cell", "A colour", "A date", "A sum", "Several of a list", "Any other control")
For i = 1 To Host.ArgCount - 1
    For Each group In groups
        Items.ExpandItem(group) = group = groups(i - 1)
    Next
    Open opened(i - 1)
    Host.Shot Host.Args(i)
Next
