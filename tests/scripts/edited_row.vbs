' What is typed lands in the row that is meant, whichever has the focus.
Option Explicit
Dim Items, i
Set Items = Trovel.Items

Sub Expect(what, expected)
    Host.Wait 0
    Host.Check what, Items.CellValue(Items.ItemByIndex(0), 0) & " " & Items.CellValue(Items.ItemByIndex(2), 0), expected
End Sub

Trovel.HeaderVisible = False
Trovel.Appearance = 0
Trovel.Columns.Add("Task").Editor.EditType = 1
For i = 1 To 3
    Items.AddItem "Task" & i
Next
Items.SelectableItem(Items.ItemByIndex(1)) = False
Host.Wait 0

Trovel.Edit Items.ItemByIndex(2)
Host.Type "given{Enter}"
Expect "the row that the host names", "Task1 given"
Host.Click 60, 9
Host.Type "{Esc}"
Host.Click 60, 27
Host.Wait 0
Host.Check "a row that can't be selected opens no editor", Trovel.Editing, 0
Host.Type "typed{Enter}"
Expect "nor does typing then", "Task1 given"
Host.Type "{Down}again{Enter}"
Expect "the keys lead on", "Task1 again"

' While the focus stays in its cell, so does the editor, whatever the program does to the list.
Dim row, phase, way
Trovel.ColumnAutoResize = False
Trovel.Columns.Add "Cost"
Items.RemoveAllItems
phase = Items.AddItem("Phase")
row = Items.AddItem("Wall")
For i = 1 To 9 : Items.InsertItem phase, , "Part " & i : Next
Host.Resize 300, 90
Items.SelectItem(row) = True
For Each way In Array("filter", "selection", "rows above", "wide column", "no size", "place", "value")
    Host.Wait 0
    Host.Type "{Esc}12"
    Select Case way
        Case "filter" Trovel.ApplyFilter
        Case "selection" Items.SelectItem(row) = True
        Case "rows above" Items.ExpandItem(phase) = True
        Case "wide column" Trovel.Columns(1).Width = 600 : Trovel.Columns(1).Position = 0
        Case "no size" Host.Resize 0, 0 : Host.Wait 0 : Host.Resize 300, 90
        Case "place" Trovel.ScrollPos(True) = 0
        Case "value" Items.CellValue(row, 0) = "Wall"
    End Select
    Host.Wait 0
    Host.Type "50{Enter}"
    Host.Wait 0
    Host.Check "typed while the program changes the " & way, Items.CellValue(row, 0), "1250"
    Items.CellValue(row, 0) = "Wall"
Next

' Who looks elsewhere with the wheel goes on typing; who goes elsewhere is done.
Host.Type "12"
Host.Wheel 60, 40, 1
Host.Type "50{Enter}"
Host.Check "typed on after the wheel", Items.CellValue(row, 0), "1250"
Host.Type "12"
Host.Wheel 60, 40, 1
Host.Type "{Enter}50{Enter}"
Host.Check "typed anew after Enter", Items.CellValue(row, 0), "50"
Trovel.FilterBarPromptVisible = True
Host.Resize 300, 120
Host.Wait 0
Host.Type "Wall"
Host.Click 60, 94
Host.Check "a click into the filter's prompt ends the editing", Trovel.Editing & Items.CellValue(row, 0), "0Wall"
Trovel.FilterBarPromptVisible = False
Host.Resize 300, 90

' A column that the program hides takes what is typed there with it.
Items.SelectItem(row) = True
Trovel.FocusColumnIndex = 1
Trovel.Columns(0).Editor.EditType = 1
Host.Wait 0
Host.Type "{Esc}{Left}{Right}{Esc}"
Trovel.Columns(1).Visible = False
Host.Wait 0
Host.Type "typed{Enter}"
Host.Check "nothing is typed into the column beside it", Items.CellValue(row, 0), "Wall"
Trovel.Columns(1).Visible = True

' Handlers that let messages through meanwhile: what is typed ahead waits for its turn.
Dim busy
Sub Trovel_Change(Item, ColIndex, NewValue)
    If busy = "Change" Then Host.Wait 30
End Sub
Sub Trovel_EditClose()
    If busy = "EditClose" Then Host.Wait 30
End Sub
Sub Trovel_KeyDown(KeyCode, Shift)
    If busy = "KeyDown" Then Host.Wait 10
    If KeyCode <> 113 Then Exit Sub
    KeyCode = 0
    Trovel.Edit
    Host.Later 0, "TypeOn"
    For i = 1 To 50
        If Trovel.Editing <> 0 Then Host.Wait 50
    Next
End Sub
Sub TypeOn()
    Host.Type "asked{Enter}"
End Sub
Trovel.Columns(1).Editor.EditType = 1
For Each way In Array("Change", "EditClose", "KeyDown")
    Trovel.FocusColumnIndex = 0
    Host.Wait 0
    busy = way
    Host.Type "One{Tab}Two+{Tab}Three{Enter}"
    Host.Wait 200
    Host.Check "typed ahead of " & way, Items.CellValue(row, 0) & Items.CellValue(row, 1), "ThreeTwo"
    busy = ""
Next
Host.Type "{F2}"
Host.Check "a handler that waits for the end of the editing", Items.CellValue(row, 0), "asked"

' What somebody types counts for whoever reads the cell, and isn't stored by that.
Dim saved
Host.Type "draft"
Trovel.SaveXML saved
Host.Check "a document of what is typed", InStr(saved, "draft") > 0, True
saved = Trovel.GetItems()
Host.Check "an array of it", saved(0, UBound(saved, 2)) & Items.CellValue(row, 0) & Items.CellCaption(row, 0), "draftdraftdraft"
Host.Type "{Esc}"
Host.Check "the value before", Items.CellValue(row, 0), "asked"

Sub Trovel_ValidateValue(Item, ColIndex, NewValue, Cancel)
    Cancel = True
End Sub
Trovel.CauseValidateValue = True
Host.Type "refused"
i = Trovel.ScrollPos(True)
Trovel.ScrollPos(True) = 0
Items.EnsureVisibleItem phase
Host.Check "a refused value keeps its cell in view", Trovel.ScrollPos(True), i
Trovel.Columns(0).FilterType = 1  ' blanks
Trovel.ApplyFilter
Host.Wait 0
Host.Check "nobody is held by one in a row that the program hides", Trovel.Editing, 0
Trovel.ClearFilter
Trovel.CauseValidateValue = 1
Items.SelectItem(row) = True
Host.Wait 0
Host.Type "refused{Enter}"
Items.ItemHeight(row) = 0
Items.SelectItem(phase) = True
Host.Check "nor by those of the whole row, which has the old ones again", (Items.FocusItem = phase) & Items.CellValue(row, 0), "Trueasked"
