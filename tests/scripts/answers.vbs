' What a script puts into an event's arguments decides what the control does.
Option Explicit
Dim Items, parent, cancel
Set Items = Trovel.Items

Sub Trovel_BeforeExpandItem(Item, Refuse)
    Refuse = cancel
End Sub

Trovel.Columns.Add "Name"
parent = Items.AddItem("parent")
Items.InsertItem parent, , "child"

cancel = True
Items.ExpandItem(parent) = True
Host.Check "expanding, refused", Items.ExpandItem(parent), False
cancel = False
Items.ExpandItem(parent) = True
Host.Check "expanding, allowed", Items.ExpandItem(parent), True
