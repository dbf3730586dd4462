' A click on a row selects it, with Ctrl it joins others, with Shift those between them too.
Option Explicit
Dim Items, i, told, selectsAgain
Set Items = Trovel.Items

Sub Trovel_SelectionChanged()
    told = told & "!"
    If selectsAgain Then Items.SelectItem(Items.SelectedItem(0)) = True
End Sub

Sub ClickRow(row, keys, expected)
    told = ""
    Host.Click 100, 27 + row * 18, keys
    Host.Check "row " & row & " " & keys, Items.SelectCount & told, expected
End Sub

Trovel.Appearance = 0
Trovel.SingleSel = False
Trovel.Columns.Add "Task"
For i = 1 To 6
    Items.AddItem "Row " & i
Next
Items.LockedItemCount(0) = 1
Items.SelectableItem(Items.ItemByIndex(5)) = False
Host.Wait 0

ClickRow 2, "", "1!"
ClickRow 2, "", "1"
ClickRow 3, "ctrl", "2!"
ClickRow 0, "", "2"  ' locked
ClickRow 6, "", "2"  ' not selectable
ClickRow 5, "shift", "4!"
ClickRow 4, "ctrl", "3!"
ClickRow 4, "", "1!"

' Ctrl and a drag add rows, also where blocks of rows and columns are selected.
Dim mode
For Each mode In Array(-1, 1)  ' ovItemSel, ovRectSel
    Trovel.FullRowSelect = mode
    Host.Drag 100, 45, 100, 63
    Host.Drag 100, 99, 100, 81, "ctrl"
    Host.Check "dragged with Ctrl, FullRowSelect " & mode, Items.SelectCount, 4
Next

' A program that selects the selected row hears of it, but not for ever.
Trovel.SingleSel = True
Items.SelectItem(Items.ItemByIndex(1)) = True
selectsAgain = True
told = ""
Items.SelectItem(Items.ItemByIndex(1)) = True
Host.Check "selected again", told, "!"
