' Programs react as an editor closes: keys lead on from what the user saw as he pressed them.
Option Explicit
Dim Items, way, isBusy, i, pressed
Set Items = Trovel.Items

Sub Fill()
    Items.RemoveAllItems
    For i = 1 To 5 : Items.AddItem Array(Chr(64 + i), "open") : Next
End Sub
Function Names()
    For i = 0 To Items.ItemCount - 1
        Names = Names & Items.CellValue(Items.ItemByIndex(i), 0) & Left(Items.CellValue(Items.ItemByIndex(i), 1), 1) & " "
    Next
End Function

Sub Trovel_EditClose()
    If isBusy Then Exit Sub
    isBusy = True
    Select Case way
        Case "sorts" Items.SortChildren 0, 0, True
        Case "filters" Trovel.ApplyFilter
        Case "reads anew" Fill
        Case "removes" If Items.CellValue(Items.FocusItem, 1) = "done" Then Items.RemoveItem Items.FocusItem
        Case "adds a row" If Items.CellValue(Items.ItemByIndex(Items.ItemCount - 1), 0) <> "" Then Items.AddItem Array("", "new")
        Case "chooses" Items.SelectItem(Items.ItemByIndex(3)) = True
    End Select
    isBusy = False
End Sub

Sub Expect(what, row, column, keys, expected)
    way = ""
    Host.Type "{Esc}"
    Trovel.ClearFilter
    Fill
    Host.Wait 0
    Host.Click 50 + 100 * column, 9 + 18 * row
    way = what
    Host.Type keys
    Host.Wait 0
    Host.Check "the program " & what & ": " & keys, Names(), expected
End Sub

Trovel.Appearance = 0
Trovel.HeaderVisible = False
Trovel.Chart.PaneWidth(True) = 0
Trovel.ColumnAutoResize = False
For Each i In Array("Task", "State")
    Trovel.Columns.Add(i).Editor.EditType = 1
    Trovel.Columns(i).Width = 100
Next
Trovel.Columns(1).FilterType = 3  ' ovPattern
Trovel.Columns(1).Filter = "open"
Host.Resize 300, 200

Expect "sorts", 1, 0, "Z{Down}Y{Enter}", "Ao Zo Yo Do Eo "
Expect "sorts", 3, 0, "0{Up}1{Enter}", "Ao Bo 1o 0o Eo "
Expect "filters", 2, 1, "done{Down}done{Enter}", "Ao Bo Cd Dd Eo "
Expect "filters", 4, 1, "done{Down}done{Enter}", "Ao Bo Co Do Ed "
Expect "removes", 2, 1, "done{Down}x{Enter}", "Ao Bo Dx Eo "
Expect "removes", 2, 1, "done{Tab}x{Tab}x{Enter}", "Ao Bo Do Eo "
Expect "reads anew", 2, 0, "x{Tab}x{Enter}", "Ao Bo Co Do Eo "
Expect "reads anew", 2, 0, "x{Down}x{Enter}", "Ao Bo Co Do Eo "
Expect "adds a row", 4, 0, "x{Down}F{Enter}", "Ao Bo Co Do xo Fn n "
Expect "chooses", 0, 0, "x{Down}y{Enter}", "xo Bo Co Do yo "

' Nothing is selected yet: whoever types in the first row has chosen it.
way = ""
Fill
Host.Wait 0
Trovel.FocusColumnIndex = 0
Host.Type "{Right}"
Host.Wait 0
Host.Check "an editor opens and selects nothing", (Trovel.Editing <> 0) & Items.SelectCount, "True0"
Host.Type "{Delete}x{Enter}{Down}y{Enter}"
Host.Check "typed in a row that isn't selected", Names(), "Ax By Co Do Eo "

' A program leads on from what is selected: nothing typed gets lost on the way.
Sub Trovel_SelectionChanged()
    If way = "leads on" And Items.SelectItem(Items.ItemByIndex(0)) Then Items.SelectItem(Items.ItemByIndex(1)) = True
    If way = "locks" Then Trovel.ReadOnly = True
    If way = "waits" Then Host.Wait 15
    If way = "ends" Then Trovel.EditClose
End Sub
Sub Trovel_KeyPress(KeyAscii)
    pressed = pressed & KeyAscii & " "
End Sub
Fill
way = "leads on"
Host.Wait 0
Host.Type "{Home}{Esc}"
Items.SelectItem(Items.ItemByIndex(1)) = False
Trovel.FocusColumnIndex = 0
Host.Wait 0
Host.Type "{Esc}new{Enter}"
Host.Check "typed where the program led", Names(), "Ao newo Co Do Eo "

Fill
way = "locks"
Host.Wait 0
Host.Type "{F2}x{Enter}"
Host.Check "typed where the program allows nothing", Names(), "Ao Bo Co Do Eo "
Trovel.ReadOnly = False

Dim keys, change
For Each keys In Array("{End}x Axo", "{End}{Backspace} o", "{Home}{Delete}x xo")
    change = Split(keys)
    Fill
    way = "ends"
    Host.Wait 0
    pressed = ""
    Host.Type "{F2}" & change(0)
    Host.Check "each character is told once", UBound(Split(pressed)), 1
    Host.Type "{Enter}"
    Host.Check "the program ends the editing: " & change(0), Names(), change(1) & " Bo Co Do Eo "
Next

' Space ticks the box of a cell that somebody has only come to.
Fill
way = "waits"
Items.CellHasCheckBox(Items.ItemByIndex(1), 0) = True
Items.SelectItem(Items.ItemByIndex(2)) = True
Trovel.FocusColumnIndex = 1
Host.Wait 0
Host.Type "{Up}{Left} {Down}"
Host.Check "ticked while keys wait", Items.CellState(Items.ItemByIndex(1), 0) & Names(), "1Ao Bo Co Do Eo "
way = ""

' Somebody types on and clicks another row while the program stores his first value.
Sub Trovel_Change(Item, ColIndex, NewValue)
    If way <> "stores" Or NewValue <> "x" Then Exit Sub
    Host.Type "y"
    Host.Click 50, 63
    Host.Type "z{Enter}"
    Host.Wait 0
End Sub
Expect "stores", 1, 0, "x{Tab}", "Ao xy Co zo Eo "

' A form makes the control's window anew while keys wait for a handler.
Dim isFirst, picked
Sub Trovel_KeyDown(KeyCode, Shift)
    If way = "asks for a row" Then
        Host.Click 50, 63
        Host.Wait 0
        picked = Items.ItemToIndex(Items.FocusItem)
    End If
    If Not isFirst Then Exit Sub
    isFirst = False
    Host.Type "{Down}"
    Host.Wait 0
    Host.Deactivate
End Sub
Host.Click 50, 9
Host.Type "{Esc}"
isFirst = True
Host.Type "{Down}"
Host.Activate
Host.Wait 0
Host.Click 50, 9
Host.Type "{Esc}{Down}{Down}"
Host.Check "the keys work on in a new window", Items.CellValue(Items.FocusItem, 0), "C"

' A program waits for a click on a row in the very key that asked for it.
way = "asks for a row"
Host.Type "{Enter}"
Host.Check "clicked while the key is at work", picked, 3
