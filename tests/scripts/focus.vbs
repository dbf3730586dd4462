' Keys act on the row and the cell that the user sees and means, whatever the program does to the list meanwhile.
Option Explicit
Const ovPattern = 3
Dim Items, first, second, phase, task, i
Set Items = Trovel.Items

Sub Trovel_BeforeExpandItem(Item, Cancel)
    If Items.ChildCount(Item) = 0 Then Items.InsertItem Item, , "Fresh"
End Sub
Sub Fill()
    Items.RemoveAllItems
    first = Items.AddItem(Array("First", "", "a"))
    second = Items.AddItem(Array("Second", "", "b"))
    phase = Items.AddItem(Array("Phase", "", "a"))
    task = Items.InsertItem(phase, , Array("Task", "", "b"))
    Items.ExpandItem(phase) = True
    Host.Wait 0
End Sub
Sub Press(keys)
    Host.Wait 0
    Host.Type keys
    Host.Wait 0
End Sub
Function Names(onlySelected)
    For i = 0 To Items.ItemCount - 1
        If Items.SelectItem(Items.ItemByIndex(i)) Or Not onlySelected Then _
            Names = Trim(Names & " " & Items.CellCaption(Items.ItemByIndex(i), 0))
    Next
End Function
Function Checked()
    Checked = 0
    For i = 0 To Items.ItemCount - 1
        Checked = Checked + Items.CellState(Items.ItemByIndex(i), 1)
    Next
End Function

Trovel.Appearance = 0
Trovel.HeaderVisible = False
Trovel.LinesAtRoot = -1
Trovel.Chart.PaneWidth(True) = 0
Trovel.Columns.Add("Task").Editor.EditType = 1
Trovel.Columns.Add("Done").Def(0) = True
Trovel.Columns.Add("Kind")
Host.Resize 400, 200

' The row goes, or is hidden, while somebody types into it: the other rows keep their names.
Sub Interrupt(what, expected)
    Fill
    If what = "closed" Then Items.SelectItem(task) = True Else Items.SelectItem(second) = True
    Press "new"
    Select Case what
        Case "removed": Items.RemoveItem second
        Case "reloaded": Fill
        Case "closed": Items.ExpandItem(phase) = False
        Case "without height": Items.ItemHeight(second) = 0
        Case "filtered out"
            Trovel.Columns(2).FilterType = ovPattern
            Trovel.Columns(2).Filter = "a"
            Trovel.ApplyFilter
    End Select
    Press "er {Enter}"
    Host.Check what, Names(False), expected
    Host.Check what & ": no box is checked", Checked, 0
    Trovel.ClearFilter
End Sub
Interrupt "removed", "First Phase Task"
Interrupt "reloaded", "First Second Phase Task"
Interrupt "closed", "First Second Phase new"
Interrupt "without height", "First new Phase Task"
Interrupt "filtered out", "First new Phase Task"
Press "{Home}x{Enter}"
Host.Check "after a key that moves, typing is meant", Names(False), "x new Phase Task"

' Letters that look for a row go on doing so where it could be edited.
Fill
Items.CellEnabled(first, 0) = False
Items.SelectItem(first) = True
Press "Se"
Host.Check "found", Names(True), "Second"
Press "{Backspace 2}Ph{Enter}"
Host.Check "and another one", Names(True) & "/" & Names(False), "Phase/First Second Phase Task"
Press "{F2}{End}!{Enter}"
Host.Check "F2 edits it", Names(False), "First Second Phase! Task"

Items.ItemHasChildren(second) = True
Trovel.ExpandOnSearch = True
Press "{Home}Fresh"
Host.Check "in a row that is filled as it opens", Names(True), "Fresh"
Trovel.ExpandOnSearch = False

' Shift selects what is seen.
Trovel.SingleSel = False
Fill
Items.ItemHeight(second) = 0
Items.SelectItem(first) = True
Press "{Home}+{Down}"
Host.Check "past a row without height", Names(True), "First Phase"
Press "{End}^{Up}"
Items.ExpandItem(phase) = False
Press "+{Up}"
Host.Check "from a task that is hidden now", Names(True), "First Phase"
Trovel.SingleSel = True

' Space ticks what the user sees, also after he has looked elsewhere.
Fill
For i = 1 To 20 : Items.AddItem "More" : Next
Items.SelectItem(first) = True
Trovel.FocusColumnIndex = 1
Host.Wait 0
Host.Wheel 100, 100, -5
Press " "
Host.Check "ticked and seen", Checked & Items.CellCaption(Items.FirstVisibleItem, 0), "1First"

' Whoever has to correct a row stays there: the program hears of the focus once.
Dim told
Sub Trovel_ValidateValue(Item, ColIndex, NewValue, Cancel) : Cancel = True : End Sub
Sub Trovel_FocusChanged() : told = told & Items.CellValue(Items.FocusItem, 0) : End Sub
Trovel.CauseValidateValue = 1
Items.SelectItem(second) = True
Trovel.FocusColumnIndex = 0
Press "bad"
told = ""
Host.Click 100, 8
Host.Wait 0
Host.Check "the focus is told", told, "bad"
Trovel.CauseValidateValue = 0
Host.Type "{Esc}"

' The focus stands in a column that is shown.
Fill
Items.SelectItem(first) = True
Trovel.FocusColumnIndex = 1
Trovel.Columns(1).Visible = False
Host.Wait 0
Host.Check "its column is hidden", Trovel.FocusColumnIndex, 2
Press " "
Host.Check "no box is checked there", Checked, 0
Trovel.FocusColumnIndex = 0
Trovel.AllowGroupBy = True
Trovel.SingleSort = False
Trovel.Columns(2).SortOrder = 1
Trovel.Group
Host.Wait 0
Host.Click 100, 8
Press "{Down}{Esc}"
Host.Check "below a heading it goes on where it was", Trovel.FocusColumnIndex, 0

' Sorting makes the heading with the focus anew. The program hears nothing of the rows below it.
Press "{Home}"
told = ""
Trovel.Columns(2).SortOrder = 2
Host.Wait 0
Host.Check "a heading keeps the focus", told & Items.GroupItem(Items.FocusItem), "a2"
