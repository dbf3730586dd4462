' In a column with partial checks parents follow their children, and no row loses its check.
Option Explicit
Dim Items, phase, sand, done
Set Items = Trovel.Items

Function States()
    Dim i
    Host.Wait 0
    For i = 0 To Items.ItemCount - 1
        States = States & Items.CellState(Items.ItemByIndex(i), 0)
    Next
End Function

Trovel.Columns.Add("Task").Def(0) = True
Trovel.Columns.Add "Who"
phase = Items.AddItem(Array("Garden", "Ann"))
sand = Items.InsertItem(phase, , Array("Sand", "Ann"))
Items.InsertItem phase, , Array("Grass", "Bob")
done = Items.AddItem(Array("Plan", "Bob"))
Items.ExpandItem(phase) = True
Items.CellState(sand, 0) = 1
Items.CellState(done, 0) = 1
Trovel.Columns("Task").PartialCheck = True
Host.Check "set for rows that are checked", States, "2101"
Items.CellState(sand, 0) = 0
Items.SetParent done, phase
Host.Check "a checked row comes", States, "2001"
Items.SetParent done, 0
Host.Check "and goes", States, "0001"

Trovel.AllowGroupBy = True
Trovel.SortBarVisible = True
Trovel.Columns("Who").SortOrder = 1
Host.Wait 0
Host.Check "grouped", Items.CellState(done, 0) & Items.CellState(Items.ItemParent(done), 0), "11"
Trovel.Ungroup
Host.Check "no longer grouped", States, "0001"

' Checks that are the values of their cells: whoever changes one changes what all above it show.
Dim seen
Trovel.Columns("Task").Editor.EditType = 19
Host.Wait 0
Items.CellValue(sand, 0) = True
Host.Wait 0
seen = Host.Picture
Trovel.Refresh
Host.Wait 0
Host.Check "a value is checked", Items.CellState(phase, 0), 2
Host.Check "and seen above", Host.Picture, seen

' Whoever checks a phase checks its tasks, and the host is asked about each.
Sub Trovel_ValidateValue(Item, ColIndex, NewValue, Cancel)
    Cancel = Item = sand And NewValue
End Sub
Dim kind
Items.CellState(phase, 0) = 0
Items.SelectItem(phase) = True
Trovel.FocusColumnIndex = 0
For Each kind In Array(-1, 1)
    Trovel.CauseValidateValue = kind
    Host.Type " "
    Host.Check "one of them is refused", States, "2010"
    Host.Type " "
    Host.Check "all are unchecked", States, "0000"
Next

Trovel.Columns("Task").ComputedField = "2 > 1"
Host.Check "a condition that holds is checked", Items.CellState(sand, 0), 1
