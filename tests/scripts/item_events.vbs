' Handlers that remove what the control is just working with.
Option Explicit
Dim Items : Set Items = Trovel.Items
Trovel.Columns.Add "Task"
Trovel.Columns.Add "Days"

Dim step, told
Sub Trovel_AddItem(Item)
    told = told & "+" & Items.CellCaption(Item, 0)
    If step = "add" Then Items.RemoveItem Item
    If step = "add all" Then Items.RemoveAllItems
End Sub
Sub Trovel_RemoveItem(Item)
    told = told & "-" & Items.CellCaption(Item, 0)
    If step = "remove" Then
        step = ""
        Items.RemoveItem Item
    End If
End Sub
Sub Trovel_BeforeExpandItem(Item, Cancel)
    If step = "expand" Then Items.RemoveAllItems
    If step = "refuse" Then Cancel = True
    If step = "fill" Then Items.InsertItem Item, , "child"
End Sub
Sub Trovel_FormatColumn(Item, ColIndex, Value)
    If step = "format" Then Items.RemoveItem Item
    Value = Value & "!"
End Sub
Sub Trovel_Change(Item, ColIndex, NewValue)
    If step = "change" Then Items.RemoveItem Item
    If step = "correct" Then NewValue = UCase(NewValue)
End Sub
Sub Trovel_RemoveColumn(Column)
    told = told & "-" & Column.Caption
End Sub

step = "add"
Items.AddItem "a"
Host.Check "removed as it comes", told & Items.ItemCount, "+a-a0"

step = "add all"
Items.AddItem Array("b", 1)
Host.Check "all removed as one comes", Items.ItemCount, 0

step = "remove" : told = ""
Dim item : item = Items.AddItem("c")
Items.RemoveItem item
Host.Check "removed while it goes", told & Items.ItemCount, "+c-c0"

step = ""
item = Items.AddItem("d")
Items.InsertItem item, , "child"
step = "refuse"
Items.ExpandItem(item) = True
Host.Check "refused", Items.ExpandItem(item), False
step = "expand"
Items.ExpandItem(item) = True
Host.Check "gone before it expands", Items.ItemCount, 0

step = ""
item = Items.AddItem("e")
step = "fill"
Items.ExpandItem(item) = True
Host.Check "filled as it expands", Items.ChildCount(item), 1
step = "expand"
Items.AddItem "f"
Items.ExpandItem(0) = False
Host.Check "all gone while all collapse", Items.ItemCount, 0

step = ""
Trovel.Columns("Task").FireFormatColumn = True
item = Items.AddItem("g")
Host.Check "formatted", Items.CellCaption(item, 0), "g!"
Items.AddItem "h"
step = "format"
Host.Check "gone while they are searched", Items.FindItem("h!", 0), 0
Host.Check "none left", Items.ItemCount, 0
Trovel.Columns("Task").FireFormatColumn = False

step = "change"
Host.Check "gone as it is filled", Items.AddItem(Array("j", "k")) > 0, True
Host.Check "none left again", Items.ItemCount, 0
step = "correct"
item = Items.AddItem("i")
Host.Check "corrected", Items.CellValue(item, 0), "I"
Host.Check "the first that stays has the focus", Items.FocusItem, item

step = "" : told = ""
Items.RemoveAllItems
Host.Check "all at once", told, "-I"
Items.AddItem "k"
told = ""
Trovel.Columns.Clear
Host.Check "columns, and what stands in them", told, "-k-Task-Days"
