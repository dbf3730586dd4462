' Somebody fills in cells: what is typed, which keys go on to the next cell, and the events in their order.
Option Explicit
Dim Items, i, told, refused, answer, input, givesUp, explains
Set Items = Trovel.Items

Sub Trovel_Edit(Item, ColIndex, Cancel)
    told = told & " edit" & ColIndex
    If refused = "edit" Then Cancel = True
End Sub
Sub Trovel_EditOpen()
    told = told & " open"
    If refused = "open" Then Trovel.EditClose
End Sub
Sub Trovel_ValidateValue(Item, ColIndex, NewValue, Cancel)
    told = told & " validate:" & NewValue
    If refused = NewValue Then Cancel = True
    If explains Then
        Host.Later 100, "CloseMessage"
        MsgBox "Not this one"
    End If
    If givesUp Then Trovel.DiscardValidateValue
End Sub
Sub CloseMessage()
    Host.Type "{Enter}"
End Sub
Sub Trovel_Change(Item, ColIndex, NewValue)
    told = told & " change:" & Items.CellValue(Item, ColIndex) & ">" & NewValue
    If answer <> "" Then NewValue = answer
    If answer = "remove" Then Items.RemoveItem Item
End Sub
Sub Trovel_EditClose()
    told = told & " close"
End Sub
Sub Trovel_ButtonClick(Item, ColIndex, Key)
    told = told & " button:" & Key
End Sub
Sub Trovel_MouseDown(Button, Shift, X, Y)
    input = input & " down" & X & "," & Y
End Sub
Sub Trovel_MouseUp(Button, Shift, X, Y)
    input = input & " up" & X & "," & Y
End Sub
Sub Trovel_Click()
    input = input & " click"
End Sub
Sub Trovel_KeyPress(KeyAscii)
    input = input & " " & KeyAscii
End Sub
Sub Expect(what, expected)
    Host.Wait 0
    Host.Check what, Trim(told), expected
    told = ""
End Sub
Sub Press(keys, expected)
    Host.Type keys
    Expect keys, expected
End Sub

Trovel.BeginUpdate
Trovel.Appearance = 0
Trovel.HeaderVisible = False
Trovel.ColumnAutoResize = False
For i = 0 To 2
    With Trovel.Columns.Add("Column " & i)
        .Width = 100
        If i < 2 Then .Editor.EditType = 1
    End With
Next
Trovel.Columns(1).Editor.Numeric = -1
For i = 1 To 30
    Items.CellValue(Items.AddItem("Task " & i), 1) = i
Next
Trovel.EndUpdate
Host.Resize 420, 260
Host.Wait 0

told = ""
Host.Click 50, 9
Expect "a click opens the editor", "edit0 open"
Host.Check "its text", Trovel.EditingText, "Task 1"
Host.Click 60, 9
Host.Wait 0
Host.Check "the mouse over it", input, " down50,9 up50,9 click down60,9 up60,9 click"
input = ""
Host.Drag 20, 9, 60, 9
Host.Wait 0
Host.Check "a drag that selects text is no click", input, " down20,9 up60,9"
Host.Check "its window", Trovel.Editing <> 0, True
Host.Type "{F2}Plan"
Host.Check "a host reads what is typed", Items.CellValue(Items.FocusItem, 0), "Plan"
Press "{Enter}", "change:Task 1>Plan close"
Host.Check "stored", Items.CellValue(Items.FocusItem, 0), "Plan"
Host.Check "nothing is edited", Trovel.Editing & Trovel.EditingText, "0"

input = ""
Press "x{Esc}", "edit0 open close"
Host.Check "the key that ends it is a character too", input, " 120 27"
Press "Build{Tab}", "edit0 open change:Plan>Build close edit1 open"
Press "1a2{Down}", "change:1>12 close edit1 open"
Press "{Left}", "close edit0 open"
Press "{End}{Left}b{Enter}", "change:Task 2>Task b2 close"
Press "{F2}{Enter}", "edit0 open close"

Trovel.CauseValidateValue = -1
refused = "no"
Press "no{Enter}", "edit0 open validate:no"
Host.Click 50, 60
Expect "a refused value keeps the user there", "validate:no"
Host.Check "its text stays", Trovel.EditingText, "no"
explains = True
Press "{Enter}", "validate:no"
explains = False
Press "{Esc}", "close"
Host.Check "nothing was stored", Items.CellValue(Items.FocusItem, 0), "Task b2"

' The cells of a row together, as the focus leaves it.
Trovel.CauseValidateValue = 1
refused = "bad"
Press "{F2}bad{Tab}7{Enter}", "edit0 open change:Task b2>bad close edit1 open change:2>7 close"
Press "{Down}", "validate:bad edit1 open"
Host.Check "the focus comes back", Items.ItemToIndex(Items.FocusItem), 1
Trovel.DiscardValidateValue
Expect "giving up", "close"
Host.Check "the values of before", Items.CellValue(Items.FocusItem, 0) & Items.CellValue(Items.FocusItem, 1), "Task b22"
refused = 8
Items.CellEditor(Items.ItemByIndex(2), 1).EditType = 19
Press "{F2}8{Enter}", "edit1 open change:2>8 close"
Host.PressPart "check button"
Expect "the check box of another row", "edit1 validate:8"
Trovel.DiscardValidateValue
Items.DeleteCellEditor Items.ItemByIndex(2), 1
refused = ""
Press "{F2}8{Left}{Left}9{Enter}", "edit1 open change:2>8 close edit0 open change:Task b2>9 close"
givesUp = True
Press "{Down}", "validate:8 edit0 open"
Host.Check "giving up while asked", Items.CellValue(Items.ItemByIndex(1), 0) & Items.CellValue(Items.ItemByIndex(1), 1), "Task b22"
givesUp = False
Press "{Esc}", "close"
Trovel.CauseValidateValue = -1

refused = "edit"
Host.Click 50, 60
Expect "a refused Edit", "edit0"
refused = "open"
Press "{F2}", "edit0 open close"
refused = ""

answer = "42"
Press "5{Enter}", "edit0 open validate:5 change:Task 4>5 close"
Host.Check "the handler's value", Items.CellValue(Items.FocusItem, 0), "42"
answer = "remove"
Press "6{Enter}", "edit0 open validate:6 change:42>6 close"
Host.Check "its row is gone", Items.ItemCount, 29
answer = ""

Press "{F2}typed", "edit0 open"
Items.CellValue(Items.FocusItem, 0) = "Set"
Host.Check "what the host stores meanwhile", Trovel.EditingText, "Set"
Press "{Enter}", "change:typed>Set close"

Press "{F2}!", "edit0 open"
Trovel.ReadOnly = -1
Expect "the host ends all editing", "validate:! change:Set>! close"
Press "{F2}", ""
Trovel.ReadOnly = 0

' A check box that is the value of its cell.
Trovel.Columns(2).Editor.EditType = 19
refused = True
Host.Click 208, 60
Expect "a refused check", "edit2 validate:True"
refused = ""
Host.Click 208, 60
Expect "an accepted one", "edit2 validate:True change:>True"
Host.Click 50, 60
Expect "the text beside it", "edit0 open"
Press "{Esc}", "close"

' Scrolling, another type and the end of the column end the editing.
Press "{F2}", "edit0 open"
Trovel.Columns(0).Editor.EditType = 1
Expect "another type", "close"
Press "{F2}", "edit0 open"
Dim editor
Set editor = Trovel.Columns(0).Editor
editor.AddButton "more", 1, 1
editor.ButtonWidth = 16
Press "{Esc}{F2}", "close edit0 open"
Host.Click 90, 60
Expect "its button", "button:more"
Press "{Esc}", "close"
Host.Click 90, 60
Expect "the closed cell with the focus has it too", "button:more"
Press "{F2}", "edit0 open"
Trovel.Columns.Remove 0
Expect "the column goes", "close"
On Error Resume Next
editor.EditType = 3
Host.Check "the editor of a removed column", Err.Number <> 0, True
