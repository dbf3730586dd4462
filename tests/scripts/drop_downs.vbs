' Somebody chooses from what drops down below a cell, with the keys and with the mouse.
Option Explicit
Const DropDownType = 2, DropDownListType = 3, CheckListType = 6, PickEditType = 14
Const MemoDropDownType = 18
Const ovMemoDropDownAcceptReturn = 9, ovEditLimitText = 36, ovAutoDropDownList = 37, ovPickAllowEmpty = 54
Const RightAlignment = 2, ovDropDownEditorWidth = 0
Const ListColour = &HCCFFFF
Dim Items, i, told
Set Items = Trovel.Items

Sub Trovel_Change(Item, ColIndex, NewValue)
    told = told & " change:" & Items.CellValue(Item, ColIndex) & ">" & NewValue
End Sub
Sub Trovel_EditClose()
    told = told & " close"
End Sub
Function IsDropped()
    Host.Wait 0
    IsDropped = Host.Pixel(30, 30) <> ListColour
End Function
Sub Press(keys, expected, dropped)
    told = ""
    Host.Type keys
    Host.Wait 0
    Host.Check keys, Trim(told), expected
    Host.Check keys & " leaves it dropped down", IsDropped(), dropped
End Sub
Sub Click(what, x, y, expected, dropped)
    told = ""
    Host.Click x, y
    Host.Wait 0
    Host.Check what, Trim(told), expected
    Host.Check what & ": dropped down", IsDropped(), dropped
End Sub

Trovel.BeginUpdate
Trovel.Appearance = 0
Trovel.BackColor = ListColour
Trovel.HeaderVisible = False
Trovel.ColumnAutoResize = False
Trovel.Chart.PaneWidth(True) = 0
Trovel.Columns.Add("Size").Width = 100
Trovel.Columns.Add("Fruit").Width = 100
With Trovel.Columns(0).Editor
    .EditType = DropDownListType
    .AddItem 1, "small"
    .AddItem 2, "medium"
    .AddItem 3, "large"
    .AddItem 4, "XL|extra large"
End With
With Trovel.Columns(1).Editor
    .EditType = DropDownType
    .AddItem 1, "Apple"
    .AddItem 2, "Banana"
End With
Items.AddItem Array(2, "Pear")
Trovel.EndUpdate
Host.Resize 420, 260
Host.Check "a closed cell shows the caption of its value", Items.CellCaption(Items.FirstVisibleItem, 0), "medium"

Click "a click opens the editor only", 20, 9, "", False
Host.Check "the text of the editor", Trovel.EditingText, "medium"
Press "{F4}", "", True
Press "{F4}", "", False
Press "{Down}", "", True
Press "{Down}", "", True
Press "{Esc}", "close", False
Press "{F2}{Enter}", "", True
Press "{Down}{Enter}", "change:2>3 close", False
Press "{F2}{F4}{End}{Enter}", "change:3>XL close", False
Host.Check "an entry's key stands for it", Items.CellCaption(Items.FirstVisibleItem, 0), "extra large"

Click "the editor", 20, 9, "", False
Click "its button", 92, 9, "", True
Click "its button again", 92, 9, "", False
Click "and again", 92, 9, "", True
Click "an entry", 30, 27, "change:XL>1 close", False
told = ""
Host.Drag 92, 9, 30, 45
Host.Wait 0
Host.Check "from the button straight to an entry", Trim(told), "change:1>2 close"
Click "the editor", 20, 9, "", False
Press "{F4}", "", True
Click "a click elsewhere", 300, 200, "close", False

Trovel.Columns(0).Editor.Locked = True
Click "locked", 20, 9, "", False
Press "{F4}{Down}{Enter}", "close", False
Trovel.Columns(0).Editor.Locked = False

' Typing finds an entry, with the list shown or not.
Press "{F2}", "", False
Press "l", "", False
Trovel.Columns(0).Editor.Option(ovAutoDropDownList) = 1
Press "l{Enter}", "change:2>3 close", False
Trovel.Columns(0).Editor.Option(ovAutoDropDownList) = -1
Press "{F2}Me", "", True
Press "{Enter}", "change:3>2 close", False

' Each entry of a check list is one or several bits.
With Trovel.Columns(0).Editor
    .ClearItems
    .EditType = CheckListType
    .AddItem 1, "Mon"
    .AddItem 2, "Tue"
    .AddItem 4, "Wed"
    .AddItem 6, "both"
End With
Host.Check "the captions of a check list", Items.CellCaption(Items.FirstVisibleItem, 0), "Tue"
Click "the check list", 20, 9, "", False
Press "{F4}", "", True
Click "a box", 9, 81, "", True
Click "another box", 9, 27, "", True
Click "a caption", 40, 45, "change:2>7 close", False
Host.Check "what is checked", Items.CellCaption(Items.FirstVisibleItem, 0), "Mon,Tue,Wed,both"
Press "{F2}{F4}{End}{Space}{Enter}", "change:7>1 close", False
With Trovel.Columns(0).Editor
    .DropDownAlignment = RightAlignment
    .DropDownAutoWidth = ovDropDownEditorWidth
    Press "{F2}{F4}", "", True
    Click "a box at the right", 156, 45, "", True
    Press "{Enter}", "change:1>3 close", False
    .DropDownAlignment = 0
End With

With Trovel.Columns(0).Editor
    .ClearItems
    .EditType = PickEditType
    .AddItem 1, "Apple"
    .AddItem 2, "Apricot"
End With
Press "{F2}a{Enter}", "change:3>Apple close", False
Press "{F2}apr{Enter}", "change:Apple>Apricot close", False
Press "{F2}x{Enter}", "change:Apricot>Apple close", False
Press "{F2}apr{Backspace}{Enter}", "close", False
Press "{F2}{Backspace}{Enter}", "close", False
Trovel.Columns(0).Editor.Option(ovPickAllowEmpty) = True
Press "{F2}{Backspace}{Enter}", "change:Apple> close", False
With Trovel.Columns(0).Editor
    .Mask = "L*"
    Press "{F2}1apr{Enter}", "change:>Apricot close", False
    .ClearItems
    .Mask = "(##) ###"
    Press "{F2}12345{Enter}", "change:Apricot>(12) 345 close", False
    .Mask = ""
    Items.CellValue(Items.FirstVisibleItem, 0) = ""
End With

Trovel.Columns(0).Editor.EditType = MemoDropDownType
Press "{F2}{F4}", "", True
Press "one{Enter}two^{Enter}", "change:>one" & vbCrLf & "two close", False
Press "{F2}{F4}lost{Esc}", "close", False
Press "two", "", True
Press "{F4}", "change:one" & vbCrLf & "two>two close", False
Press "{F2}{F4}{F2} and three{F4}", "change:two>two and three close", False
Trovel.Columns(0).Editor.Option(ovMemoDropDownAcceptReturn) = False
Press "{F2}{F4}a^{Enter}b{Enter}", "change:two and three>a" & vbCrLf & "b close", False
Trovel.Columns(0).Editor.Option(ovEditLimitText) = 3
Press "{F2}{F4}{End}c{F4}", "close", False
Trovel.Columns(0).Editor.Option(ovEditLimitText) = 0
Press "{F2}{F4}four", "", True
Host.Click 300, 200
Host.Check "a click elsewhere keeps the text", Items.CellValue(Items.FirstVisibleItem, 0), "four"
Press "{F2}{F4}lost", "", True
Trovel.Columns(0).Editor.EditType = 0
Host.Check "an editor that becomes another one closes", IsDropped(), False
Trovel.Columns(0).Editor.EditType = MemoDropDownType
Press "{F2}{F4}five", "", True
Host.Deactivate
Host.Check "so does the end of the window", Items.CellValue(Items.FirstVisibleItem, 0), "five"

' The cell moves on while its text is dropped down.
Dim moves, last
Sub Trovel_KeyDown(KeyCode, Shift)
    If moves Then Items.ItemPosition(Items.AddItem("")) = 0
    moves = False
End Sub
Host.Activate
last = Items.FirstVisibleItem
Press "{F2}{F4}six", "", True
moves = True
Host.Type "{Right}"
Host.Wait 0
Host.Check "its text goes with it", Items.CellValue(last, 0), "six"

' The second half of a double click on an entry isn't meant for the row behind it.
Trovel.Columns(0).Editor.EditType = DropDownListType
Items.RemoveAllItems
For i = 0 To 5
    Trovel.Columns(0).Editor.AddItem i, "Size " & i
    Items.AddItem Array(0, "")
Next
Host.Click 20, 9
Host.Type "{F4}"
Host.Click 15, 45, "double"
Host.Wait 0
Host.Check "a double click on an entry", Items.CellValue(Items.ItemByIndex(0), 0), 1
Host.Check "leaves the focus there", Items.ItemToIndex(Items.FocusItem), 0
