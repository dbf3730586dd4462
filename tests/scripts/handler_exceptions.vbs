' Handlers end in an exception, which some languages show to the user: it reaches the program when the control is done,
' and the user goes on as before.
Option Explicit
Dim Items, first, second, raising, pulled, name, caught
Set Items = Trovel.Items

Sub Raise(name)
    If raising = name Then
        raising = ""
        Host.Raise
    End If
End Sub
Sub Trovel_Edit(Item, ColIndex, Cancel)
    Raise "Edit"
End Sub
Sub Trovel_Change(Item, ColIndex, NewValue)
    Raise "Change"
End Sub
Sub Trovel_ValidateValue(Item, ColIndex, NewValue, Cancel)
    Raise "ValidateValue"
End Sub
Sub Trovel_BarResizing(Item, Key)
    Raise "BarResizing"
End Sub
Sub Trovel_BarResize(Item, Key)
    pulled = pulled + 1
    Raise "BarResize"
End Sub

Host.Resize 900, 200
Trovel.Columns.Add("Task").Editor.EditType = 1
Trovel.CauseValidateValue = True
Trovel.Chart.PaneWidth(True) = 500
Trovel.Chart.FirstVisibleDate = #3/1/2026#
first = Items.AddItem("first")
second = Items.AddItem("second")

For Each name In Array("Edit", "ValidateValue", "Change", "BarResizing", "BarResize")
    Items.AddBar first, "Task", #3/3/2026#, #3/6/2026#, "k"
    Items.AddBar second, "Task", #3/3/2026#, #3/6/2026#, "k"
    caught = Host.Caught
    raising = name
    Host.Click 100, 29
    Host.Type "no" & name & "{Enter}"
    Host.Drag 450, 29, 504, 29
    Host.Wait 50
    Host.Check name & " reaches the program", Host.Caught, caught + 1

    pulled = 0
    Host.Click 100, 47
    Host.Type name & "{Enter}"
    Host.Drag 450, 47, 504, 47
    Host.Check name & " leaves the user typing", Items.CellValue(second, 0), name
    Host.Check name & " leaves the user pulling", pulled, 1
Next
