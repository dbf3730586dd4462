' The user drags rows to other places of the tree. The host may refuse a place, or do harm while it is asked.
Option Explicit
Const Position = 1, KeepIndent = 2, Anywhere = 3, OnRight = 65536
Dim Items, told, refuses, harm

Function Name(item)
    Name = "-"
    If item <> 0 Then Name = Items.CellValue(item, 0)
End Function
Sub Trovel_AllowAutoDrag(Item, NewParent, InsertA, InsertB, Cancel)
    told = Name(Item) & " into " & Name(NewParent) & " between " & Name(InsertA) & " and " & Name(InsertB)
    Cancel = refuses
    If harm = "block" Then Items.RemoveItem Item
    If harm = "all" Then Items.RemoveAllItems
    If harm = "window" Then Host.Deactivate
    harm = ""
End Sub
Function Tree(parent)
    Dim child
    If parent = 0 Then child = Items.RootItem(0) Else child = Items.ItemChild(parent)
    Do While child <> 0
        Tree = Tree & Items.CellValue(child, 0)
        If Items.ItemChild(child) <> 0 Then Tree = Tree & "(" & Tree(child) & ")"
        child = Items.NextSiblingItem(child)
    Loop
End Function
Sub Fill
    Dim parent, child, phase
    Items.RemoveAllItems
    For Each phase In Array("A", "B", "C")
        parent = Items.AddItem(phase)
        For Each child In Array(1, 2)
            Items.InsertItem parent, 0, phase & child
        Next
        Items.ExpandItem(parent) = True
    Next
    Host.Wait 0
End Sub
Sub Pull(fromRow, toRow, right, keys)
    told = ""
    Host.Drag 60, 27 + fromRow * 18, 60 + right, 27 + toRow * 18, keys
    Host.Wait 0
End Sub
Sub Expect(what, expected)
    Host.Check what, "" & Tree(0), expected
    Fill
End Sub

Host.Resize 300, 300
Trovel.Columns.Add "Task"
Set Items = Trovel.Items
Trovel.LinesAtRoot = -1
Fill

Pull 4, 5, 0, ""
Expect "not asked for", "A(A1A2)B(B1B2)C(C1C2)"

Trovel.AutoDrag = Position
Pull 5, 3.9, 0, ""
Host.Check "the host is asked", told, "B2 into B between - and B1"
Host.Check "the row that was dropped is selected", Items.CellValue(Items.SelectedItem(0)), "B2"
Expect "among its siblings", "A(A1A2)B(B2B1)C(C1C2)"
Pull 5, 1, 0, ""
Expect "into another family", "A(A1A2)B(B1B2)C(C1C2)"
Pull 5, 3.9, 0, "escape"
Expect "given up", "A(A1A2)B(B1B2)C(C1C2)"
Pull 0, 8, 0, "ctrl"
Expect "a family in a smaller picture, around which the others close up", "B(B1B2)C(C1C2)A(A1A2)"
refuses = True
Pull 5, 3.9, 0, ""
refuses = False
Expect "refused", "A(A1A2)B(B1B2)C(C1C2)"

Trovel.AutoDrag = KeepIndent
Pull 5, 1, 0, ""
Expect "at the same level", "A(B2A1A2)B(B1)C(C1C2)"

Trovel.AutoDrag = Anywhere
Pull 6, 0, 0, ""
Expect "a family to the top", "C(C1C2)A(A1A2)B(B1B2)"
Pull 5, 5, 40, "hold"
Host.Check "moved right", told, "B2 into B1 between - and -"
Expect "under the one above it", "A(A1A2)B(B1(B2))C(C1C2)"
Pull 5, 5, -30, "hold"
Expect "out of its family", "A(A1A2)B(B1)B2C(C1C2)"

Items.ExpandItem(Items.RootItem(0)) = False
Pull 0, 3, 0, ""
Expect "a closed family", "B(B1B2)A(A1A2)C(C1C2)"

' A closed parent opens.
Items.ExpandItem(Items.RootItem(0)) = False
Pull 1, 1, 40, "hold"
Host.Check "opened", Items.ExpandItem(Items.RootItem(0)), True
Expect "under a closed parent", "A(A1A2B(B1B2))C(C1C2)"

' A block of selected rows stays selected.
Trovel.SingleSel = False
Host.Click 60, 27 + 18
Host.Click 60, 27 + 36, "ctrl"
Pull 1, 4, 0, "hold"
Host.Check "selected still", Items.SelectCount, 2
Expect "a block", "AB(B1B2A1A2)C(C1C2)"
Host.Click 60, 27 + 18
Pull 1, 3, 0, "quick"
Host.Check "moved at once, the mouse selects", Items.SelectCount, 3
Expect "and moves nothing", "A(A1A2)B(B1B2)C(C1C2)"
Trovel.SingleSel = True

Trovel.AutoDrag = OnRight
Pull 5, 3.9, 0, ""
Expect "the other button", "A(A1A2)B(B1B2)C(C1C2)"
Pull 5, 3.9, 0, "right"
Expect "the right button", "A(A1A2)B(B2B1)C(C1C2)"

Trovel.AutoDrag = Anywhere
harm = "block"
Pull 5, 1, 0, ""
Expect "removed while it is dragged", "A(A1A2)B(B1)C(C1C2)"
harm = "all"
Pull 5, 1, 0, ""
Expect "nothing is left", ""
harm = "window"
Pull 5, 1, 0, ""
