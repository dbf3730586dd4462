' Somebody walks through cells and types into them: nothing typed is lost, and nothing is stored that nobody typed.
Option Explicit
Const EditType = 1, DropDownListType = 3, SpinType = 4, MemoType = 5, CheckListType = 6, DateType = 7, LinkEditType = 15, SliderType = 20
Const MaskType = 8, MemoDropDownType = 18, CalculatorType = 21
Dim Items, Editor, i, row, below, enterIsTab, jumps, saves, scrolls, told, pressed, isAsking, asksAt, picked, reply, replied
Set Items = Trovel.Items
reply = "{Enter}"

Sub Trovel_KeyDown(KeyCode, Shift)
    If enterIsTab And KeyCode = 13 Then KeyCode = 9
    If KeyCode <> asksAt Then Exit Sub
    asksAt = 0
    ShowMessage
    If picked <> "" Then Items.CellValue(row, 1) = picked
End Sub
Sub Trovel_Change(Item, ColIndex, NewValue)
    told = told & " " & NewValue
    If jumps Then Items.SelectItem(Items.ItemByIndex(5)) = True
    If saves Then Host.Wait 200
End Sub
Sub Trovel_KeyPress(KeyAscii)
    pressed = pressed & Chr(KeyAscii)
    If scrolls Then Trovel.ScrollPos(True) = 1 - Trovel.ScrollPos(True)
End Sub
Sub Answer()
    If Not isAsking Then Exit Sub
    Host.Type reply
    Host.Later 300, "Answer"  ' where the message wasn't ready yet
End Sub
Sub ShowMessage()
    isAsking = True
    Host.Later 100, "Answer"
    replied = MsgBox("New mail", vbYesNo)
    isAsking = False
End Sub
Sub Begin(kind, mask, value)
    Editor.EditType = kind
    Editor.Mask = mask
    Items.CellValue(row, 1) = value
    Host.Wait 0
    Host.Click 200, 26
End Sub
Sub Finish(what, expected)
    Host.Type "{Enter}"
    Host.Wait 0
    Host.Check what, Items.CellValue(row, 1), expected
    Host.Type "{Esc}"
    Host.Wait 0
End Sub
' To be pasted: a text that ends with a line break where the keys say so.
Sub Copy(keys)
    Begin MemoType, "", ""
    Host.Type keys & "^a^c{Esc}"
End Sub

Trovel.BeginUpdate
Trovel.Appearance = 0
Trovel.HeaderVisible = False
Trovel.ColumnAutoResize = False
Trovel.Chart.PaneWidth(True) = 0
Trovel.LinesAtRoot = -1
Trovel.Columns.Add("Task").Width = 150
Trovel.Columns.Add("Value").Width = 150
Trovel.Columns(0).Editor.EditType = EditType
Set Editor = Trovel.Columns(1).Editor
For i = 0 To 7
    Items.AddItem Array("Task " & i, i)
Next
row = Items.ItemByIndex(1)
below = Items.ItemByIndex(2)
Trovel.EndUpdate
Host.Resize 340, 200
Host.Wait 0

' Walking, checking boxes and closing branches change no text.
Items.CellHasCheckBox(row, 0) = True
Host.Click 60, 8
Host.Type "{Esc}{Down}"
Host.Wait 0
Host.Type "{Space}{Down}{Up}"
Host.Wait 0
Host.Check "Space on the way checks the box", Items.CellState(row, 0) & Items.CellValue(row, 0), "1Task 1"
Host.Type "{F2}{Space}{Enter}"
Host.Check "Space in an editor that somebody works in", Items.CellValue(row, 0), "Task 1 "
Begin DateType, "", DateSerial(2026, 3, 8)
Items.CellValue(below, 1) = DateSerial(2026, 3, 9)
Host.Type "{Esc}{Down}"
Host.Wait 0
Host.Type "{Down}"
Host.Wait 0
Host.Type "{Down}{Tab}{Esc}"
Host.Check "a date that was passed by", Items.CellValue(below, 1), DateSerial(2026, 3, 9)

' A column that has room for the tree alone.
Trovel.Columns(0).Width = 10
Host.Wait 0
Host.Click 5, 44
Host.Type "narrow{Enter}"
Host.Check "typed into a narrow column", Items.CellValue(below, 0), "narrow"
Trovel.Columns(0).Width = 150

' The keypad's signs.
Items.InsertItem row, , "child"
Items.ExpandItem(row) = True
Begin EditType, "", 1
Host.Type "{Esc}{Subtract}5"
Finish "a sign beside the tree is typed", "-5"
Host.Check "the branch stays open", Items.ExpandItem(row), True
Host.Click 60, 26
Host.Type "{Esc}{Up}{Down}"
Host.Wait 0
Host.Type "{Subtract}{Enter}"
Host.Check "in the tree it collapses", Items.ExpandItem(row) & Items.CellValue(row, 0), "FalseTask 1 "
Items.RemoveItem Items.ItemChild(row)

Begin LinkEditType, "", "plan"
Host.Type "/june"
Finish "behind an address, of which nothing is selected", "plan/june"

Begin MemoType, "", "Ask Anna"
Host.Type "{F2} and Ben^{Enter}"
Finish "written on behind a note", "Ask Anna and Ben"
Begin MemoType, "", "Ask Anna"
Host.Type "Ben^{Enter}"
Finish "typed over a note", "Ben"
Begin MemoDropDownType, "", "Ask Anna"
pressed = ""
Host.Type "Ben"
Host.Check "each letter is told once, also the one that drops the note down", pressed, "Ben"
Host.Type "{F4}"
Begin MemoType, "", "Ask Anna"
Host.Type "{Enter}{Tab}"
Finish "Enter in passing leaves a note alone", "Ask Anna"
Begin MemoType, "", String(30100, "x")
Host.Type "{F2}yz"
Host.Type "^{Enter}"
Host.Check "a long note grows on", Right(Items.CellValue(row, 1), 3) & Len(Items.CellValue(row, 1)), "xyz30102"

' Numbers stay numbers where nothing else can be typed.
Copy "12{Enter}"
Begin EditType, "", 90
Host.Type "100{Enter}"
Host.Check "any text", VarType(Items.CellValue(row, 1)), vbString
Editor.Numeric = 1
Begin EditType, "", 90
Host.Type "1.5"
Finish "a number over a number", 1.5
Begin EditType, "", 90
Host.Type "^v"
Finish "a number from a spreadsheet", 12.0
Begin EditType, "", ""
Host.Type "1.5"
Finish "the first number", 1.5
Begin EditType, "", 8
Host.Type "007"
Finish "a code keeps its zeros", "007"
Trovel.Columns(1).SortType = 1
Begin EditType, "", 3
Host.Type "08"
Finish "but not in a column of numbers", 8.0
Trovel.Columns(1).SortType = 0
Begin EditType, "", "4111111111111111"
Host.Type "{End}{Backspace}2"
Finish "a long one all its digits", "4111111111111112"
Begin MaskType, "-###,###,##0.00;;;float", 68.5
Host.Type "1200.5"
Finish "a number with groups of digits", 1200.5
Editor.Numeric = 0
Begin CalculatorType, "", ""
Host.Type "1.50"
Finish "a number of a calculator", 1.5
Begin SliderType, "", 40
Host.Type "x"
Finish "a slider without a number", 40
Begin SliderType, "00", 40
Host.Type "25"
Finish "a slider with a mask", 25

' What the program stores meanwhile is typed over, as what stood there.
Dim kind
For Each kind In Array(SpinType, CalculatorType)
    Begin kind, "", 1
    Items.CellValue(row, 1) = 2
    Host.Type "3"
    Finish "typed over a new value in an editor of type " & kind, 3.0
Next

' Who looks elsewhere with the wheel goes on with the text, until he leaves the cell.
For i = 8 To 40 : Items.AddItem i : Next
Sub AfterWheel(kind, first, keys, expected)
    Begin kind, "", 7
    Host.Type first
    Host.Wheel 60, 60, -1
    Host.Type keys
    Finish first & ", the wheel, " & keys, expected
    Trovel.ScrollPos(True) = 0
End Sub
AfterWheel EditType, "12", "5", "125"
AfterWheel EditType, "12", "{Backspace}5", "15"
AfterWheel EditType, "12", "{Home}5", "512"
AfterWheel EditType, "12", "^a5", "5"
AfterWheel EditType, "12", "^z", "7"
AfterWheel EditType, "123+{Left}", "+{Left}5", "15"
AfterWheel MemoType, "12", "{Enter}5^{Enter}", "12" & vbCrLf & "5"
AfterWheel MemoDropDownType, "12", "{Home}5{F4}", "512"
AfterWheel CalculatorType, "12{Add}", "3", 15.0
AfterWheel CalculatorType, "12{Add}4", "5", 57.0
Begin EditType, "", 7
Host.Type "12"
Host.Click 332, 192  ' the arrow of the scroll bar
Host.Type "5"
Finish "12, the scroll bar, 5", "125"
Trovel.ScrollPos(True) = 0

' A locked row never has the focus: the program opens its editor.
Items.LockedItemCount(0) = 1
Trovel.Edit Items.LockedItem(0, 0)
Host.Type "12"
Host.Wheel 60, 60, -1
Host.Type "5{Enter}"
Host.Check "12 in a locked row, the wheel, 5", Items.CellValue(Items.LockedItem(0, 0), 1), "125"
Items.LockedItemCount(0) = 0
Trovel.ScrollPos(True) = 0

' A message comes up: who has answered it goes on, too.
Begin EditType, "", 7
Host.Type "12"
ShowMessage
Host.Type "5"
Finish "12, a message, 5", "125"
Begin EditType, "", 7
Host.Type "{F2}"
ShowMessage
Host.Type "{Home}5"
Finish "the caret, a message, Home, 5", "57"
Begin MemoDropDownType, "", 7
Host.Type "{F4}{End}12{Left}"
reply = "%y"  ' Alt would close the note, and the message with it
ShowMessage
reply = "{Enter}"
Host.Check "the message over a note is answered", replied, vbYes
Host.Type "5{F4}"
Finish "a note, a message, 5", "7152"
Begin EditType, "", 7
Trovel.FilterBarPromptVisible = True
Host.Wait 0
Host.Click 200, 190
Host.Type "Ta"
ShowMessage
Host.Type "sk"
Host.Check "the filter's prompt, a message", Trovel.FilterBarPromptPattern & Items.CellValue(row, 1), "Task7"
Trovel.FilterBarPromptPattern = ""
Trovel.FilterBarPromptVisible = False
Host.Wait 0

' The program answers Enter with one: the text was complete.
Begin EditType, "", 7
Host.Type "12"
asksAt = 13
Host.Type "{Enter}"
Host.Type "5"
Finish "12, Enter, a message, 5", "5"

' A letter opens a list to pick from.
Begin EditType, "", 7
asksAt = Asc("A")
picked = "Oak"
Host.Type "a"
Finish "a letter that opens a dialog", "Oak"
picked = ""

' A program scrolls as it hears of each letter.
Begin EditType, "", 7
scrolls = True
Host.Type "abc"
scrolls = False
Finish "typed while the program scrolls", "abc"
Trovel.ScrollPos(True) = 0

' Keys that are no text.
Begin EditType, "", "old"
Host.Type "^{Space}"
Finish "Ctrl+Space", "old"
Begin EditType, "", "old"
Host.Type "Ben+{Left 4}Ann"
Finish "marked to the start and further", "Ann"
Begin DateType, "", #1/12/2026#
Host.Type "^{Enter}3/4/2026"
Finish "Ctrl+Enter, and another date", #3/4/2026#

' A note that has dropped down gets the keys that waited for the program.
Begin MemoDropDownType, "", "old"
Host.Type "{Esc}"
Host.Click 60, 26
saves = True
Host.Type "^aEve{Tab}called{F4}"
Host.Wait 100
saves = False
Host.Check "a note that waited", Items.CellValue(row, 1), "called"

' A click into an editor that the arrows opened is one on the closed cell.
Begin EditType, "", 1
Items.CellValue(below, 1) = 42
Host.Type "{Esc}{Down}"
Host.Wait 600  ' no double click
Host.Click 200, 44
Host.Type "5{Enter}"
Host.Check "clicked on the way", Items.CellValue(below, 1), "5"

' Dates.
Copy "4/5/2026"
Begin DateType, "00/00/0000", DateSerial(2026, 3, 9)
Host.Type "^v"
Finish "a pasted date", DateSerial(2026, 4, 5)
Begin DateType, "00/00/0000", DateSerial(2026, 3, 9)
Host.Type "4/5/26"
Finish "a short year", DateSerial(2026, 4, 5)
Begin DateType, "00/00/0000;;;overtype", DateSerial(2026, 3, 9)
Host.Type "{Home}4/15"
Finish "a date typed over another", DateSerial(2026, 4, 15)

' The host has the last word about keys and rows.
enterIsTab = True
Host.Click 60, 26
Host.Type "new{Enter}"
Host.Wait 0
Host.Check "Enter as Tab moves on", Trovel.FocusColumnIndex & Items.CellValue(row, 0), "1new"
Begin MemoType, "", "long text"
Host.Type "{Enter}"
Host.Wait 0
Host.Check "also out of a memo", Items.CellValue(row, 1), "long text"
enterIsTab = False
Host.Type "{Esc}"
jumps = True
Begin EditType, "", "x"
Host.Type "y{Enter}"
Host.Wait 0
Host.Check "a handler of Change selects another row", Items.ItemToIndex(Items.FocusItem), 5
jumps = False

Begin EditType, "", "x"
Host.Type "typed"
Trovel.Enabled = False
Host.Type "too late"
Trovel.Enabled = True
Host.Check "a host disables the control meanwhile", Items.CellValue(row, 1), "typed"

' Letters in lists that drop down.
Editor.AddItem 1, "Apple"
Editor.AddItem 2, "Banana"
Editor.AddItem 4, "Cherry"
Begin DropDownListType, "", 1
Host.Type "{F4}cb"
Finish "a letter that doesn't go on with the others", 2
Begin CheckListType, "", 0
Host.Type "{F4}b{Space}"
Finish "Space ticks what a letter found", 2

' A time keeps its day, a day its time, and what is neither both.
Dim keys
For Each keys In Array("^a14:30 3/9/2026 2:30:00 PM", "^a1.5 3/9/2026 10:15:00 AM", _
        "{F4}^{Right}{Enter} 3/10/2026 10:15:00 AM")
    Begin DateType, "", #3/9/2026 10:15:00 AM#
    Host.Type Left(keys, InStr(keys, " ") - 1) & "{Enter}"
    Host.Check keys, Items.CellValue(row, 1) & "", Mid(keys, InStr(keys, " ") + 1)
    Host.Type "{Esc}"
Next

' A cell that shows a bar's property.
Trovel.Chart.Bars.Add "Work"
Items.AllowCellValueToItemBar = True
Items.AddBar row, "Task", #6/8/2026#, #6/11/2026#, "b"
Trovel.Columns(1).Def(18) = 1
Trovel.Columns(1).Def(19) = "b"
Begin DateType, "", #6/8/2026#
told = ""
Host.Type "^a6/9/2026"
Finish "the bar's start", #6/9/2026#
Host.Check "is told once", told, " 6/9/2026"
