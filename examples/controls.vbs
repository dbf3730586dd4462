' Controls of others: one stands in an item, another one edits cells. Here both are lists again.
' ./run examples/controls.vbs PICTURE.png
Option Explicit
Const UserEditorType = 16, Sunken = 2, ovAllLines = -1
Dim Items, phase, team, people, person

' What the user chose goes back into the cell.
Sub Trovel_UserEditorOpen(Object, Item, ColIndex)
    Object.Items.SelectItem(Object.Items.FindItem(Items.CellValue(Item, ColIndex), 0)) = True
End Sub
Sub Trovel_UserEditorClose(Object, Item, ColIndex)
    Items.CellValue(Item, ColIndex) = Object.Items.CellValue(Object.Items.FocusItem, 0)
End Sub
Sub Trovel_UserEditorOleEvent(Object, Ev, CloseEditor, Item, ColIndex)
    CloseEditor = Ev.Name = "DblClick"
End Sub

Sub Fill(list)
    list.Appearance = 0
    list.Chart.PaneWidth(True) = 0
    list.Columns.Add "Name"
    list.Columns.Add "Days a week"
    For Each person In Array("Amara", "Bruno", "Chloe", "Dmitri", "Elif")
        list.Items.CellValue(list.Items.AddItem(person), 1) = 3 + Len(person) Mod 3
    Next
End Sub

Host.Resize 480, 300
Trovel.BeginUpdate
Trovel.Chart.PaneWidth(True) = 0
Trovel.DrawGridLines = ovAllLines
Trovel.DefaultItemHeight = 24
Trovel.Columns.Add("Phase").Width = 300
With Trovel.Columns.Add("Who")
    .Editor.UserEditor "Kimbaret.Trovel", ""
    .Editor.EditType = UserEditorType
    Fill .Editor.UserEditorObject
    .Editor.UserEditorObject.HeaderVisible = False
End With
Set Items = Trovel.Items

phase = Items.AddItem(Array("Foundation", "Bruno"))
team = Items.InsertControlItem(phase, "Kimbaret.Trovel")
Items.ItemAppearance(team) = Sunken
Fill Items.ItemObject(team)
Items.AddItem Array("Walls", "Elif")
Items.AddItem Array("Roof", "Amara")
Items.ExpandItem(phase) = True
Trovel.EndUpdate

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
