Option Explicit
' Somebody looks for rows: what is typed below the list filters it, and the band there says what is filtered.
Const ovNumeric = 5, ContainsAny = 2, CaseSensitive = 256
Dim Items, each_, heard
Set Items = Trovel.Items
Host.Resize 300, 200
Trovel.Appearance = 0
Trovel.Chart.PaneWidth(True) = 0
Trovel.Columns.Add "Name"
Trovel.Columns.Add "Cost"
For Each each_ In Array(Array("red car", 5), Array("blue car", 50), Array("red bus", 500))
    Items.AddItem each_
Next

Sub Trovel_FilterChange()
    heard = heard & "*"
End Sub
Function Shown()
    Dim item
    item = Items.FirstVisibleItem
    Do While item <> 0
        Shown = Shown & "/" & Items.CellCaption(item, 0)
        item = Items.NextVisibleItem(item)
    Loop
    Shown = Mid(Shown, 2)
End Function

' From code
Trovel.FilterBarPromptPattern = "car red"
Trovel.ApplyFilter
Host.Check "a hidden prompt", Shown(), "red car/blue car/red bus"
Trovel.FilterBarPromptVisible = True
Trovel.ApplyFilter
Host.Check "all of the words", Shown(), "red car"
Host.Check "a count below 0 tells of a filter", Items.VisibleItemCount, -2
Trovel.FilterBarPromptType = ContainsAny
Trovel.FilterBarPromptPattern = "blue 500"
Trovel.ApplyFilter
Host.Check "any of them, in any column", Shown(), "blue car/red bus"
Trovel.FilterBarPromptColumns = 0
Trovel.ApplyFilter
Host.Check "in one column", Shown(), "blue car"
Trovel.FilterBarPromptColumns = -1
Trovel.ClearFilter
Host.Check "cleared", Shown() & Trovel.FilterBarPromptPattern, "red car/blue car/red bus"

' By hand. The prompt is the whole bar while no column is filtered.
heard = ""
Host.Wait 0
Host.Click 100, 190
Host.Type "bus"
Host.Check "while it is typed", Shown(), "red car/blue car/red bus"
Host.Wait 700
Host.Check "after a pause", Shown() & heard, "red bus*"
Host.Type "{Backspace}{Backspace}{Backspace}CAR{Down}"
Host.Check "at once by a key that leads into the list", Shown() & heard, "red car/blue car**"
Host.Type "%{Up}"
Host.Type "blue{Enter}"
Host.Check "and back by Alt+Up", Shown() & "=" & Trovel.FilterBarPromptPattern, "blue car=blue"
Host.Type "{Down}"
Host.Check "the keys begin at what is left", Items.CellCaption(Items.SelectedItem(0), 0), "blue car"
Host.Check "a screen reader finds it", InStr(Host.Read, "text: FilterBarPrompt") > 0, True

' The button
Host.Click 10, 190
Host.Wait 0
Host.Check "its button shows all again", Shown() & Trovel.FilterBarPromptPattern, "red car/blue car/red bus"
