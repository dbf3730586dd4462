' Somebody picks dates in the calendar that drops down below a cell, with the keys and with the mouse.
Option Explicit
Const DateType = 7, ovDateAllowNullDate = 14, ovDateFirstWeekDay = 32
Const ListColour = &HCCFFFF
Dim Items, row, told
Set Items = Trovel.Items

Sub Trovel_Change(Item, ColIndex, NewValue)
    told = told & " change:" & NewValue
End Sub
Sub Trovel_EditClose()
    told = told & " close"
End Sub
Function IsDropped()
    Host.Wait 0
    IsDropped = Host.Pixel(60, 60) <> ListColour
End Function
Sub Press(keys, expected, dropped)
    told = ""
    Host.Type keys
    Host.Wait 0
    Host.Check keys, Trim(told), expected
    Host.Check keys & " leaves it dropped down", IsDropped(), dropped
End Sub

Trovel.BeginUpdate
Trovel.Appearance = 0
Trovel.BackColor = ListColour
Trovel.HeaderVisible = False
Trovel.ColumnAutoResize = False
Trovel.Chart.PaneWidth(True) = 0
Trovel.Columns.Add("Due").Width = 120
With Trovel.Columns(0).Editor
    .EditType = DateType
    .Option(ovDateFirstWeekDay) = 0
End With
row = Items.AddItem(DateSerial(2026, 3, 10))
Trovel.EndUpdate
Host.Resize 320, 300

Host.Click 20, 9
Press "{F4}", "", True
Press "^{Right}", "", True
Press "{Down}", "", True
Press "{Esc}", "close", False
Host.Check "Escape keeps the old date", Items.CellValue(row, 0), DateSerial(2026, 3, 10)
Press "{F2}{Down}^{Right}{Enter}", "change:3/11/2026 close", False

Sub Click(what, x, y, expected, dropped)
    told = ""
    Host.Click x, y
    Host.Wait 0
    Host.Check what, Trim(told), expected
    Host.Check what & ": dropped down", IsDropped(), dropped
End Sub
Click "the cell", 20, 9, "", False
Click "its button", 112, 9, "", True
Click "next month", 118, 34, "", True
Click "a day", 50, 105, "change:4/14/2026 close", False
Click "the cell", 20, 9, "", False
Click "its button", 112, 9, "", True
Click "the day that it has", 50, 105, "close", False

Press "{F2}^a5/1/2026{Enter}", "change:5/1/2026 close", False
Press "{F2}^asoon{Enter}", "close", False
Host.Check "what is no date leaves the old one", Items.CellValue(row, 0), DateSerial(2026, 5, 1)
Press "{F2}^a{Delete}{Enter}", "change: close", False
Host.Check "no text is no date", IsEmpty(Items.CellValue(row, 0)), True
Press "{F2}{F4}{Enter}", "close", False

Items.CellValue(row, 0) = DateSerial(2026, 5, 1)
Trovel.Columns(0).Editor.Option(ovDateAllowNullDate) = False
Press "{F2}^a{Delete}{Enter}", "close", False
Host.Check "there must be a date", Items.CellValue(row, 0), DateSerial(2026, 5, 1)
Items.CellValue(row, 0) = "after the summer"
Press "{F2}{Enter}{Enter}", "close", False
Host.Check "a word stays", Items.CellValue(row, 0), "after the summer"
Items.CellValue(row, 0) = Empty
Press "{F2}^asoon{Enter}", "close", False
Host.Type "{F2}{F4}{Enter}"
Host.Check "an empty cell takes the date that it is offered", Abs(Now - Items.CellValue(row, 0)) < 1, True
Items.CellValue(row, 0) = DateSerial(2026, 5, 1)
told = ""

Trovel.Columns(0).Editor.Mask = "##/##/####;;;leading"
Press "{F2}^a06012026{Enter}", "change:6/1/2026 close", False

Sub Shows(value, expected)
    Items.CellValue(row, 0) = value
    Host.Check "a closed cell with " & value, Items.CellCaption(row, 0), expected
End Sub
Trovel.Columns(0).Editor.Mask = ""
Shows 45000.5, "3/15/2023 12:00:00 PM"
Shows "2026-03-10", "3/10/2026"
Shows "soon", "soon"
Shows Empty, ""
