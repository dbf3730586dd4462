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
