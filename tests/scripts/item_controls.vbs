' Items show controls of others: here lists within the list.
Option Explicit
Dim Items, first, second, locked, told, i

Sub Trovel_ItemOleEvent(Item, Ev)
    If Ev.Name = "Click" Then told = told & " " & Items.CellValue(Item, 0)
    If Ev.Name = "DblClick" Then Items.RemoveItem Item
End Sub
Sub Trovel_AddItem(Item)
    told = told & " added"
End Sub
Sub Expect(what, expected)
    Host.Wait 0
    Host.Check what, Trim(told), expected
    told = ""
End Sub

Trovel.Appearance = 0
Trovel.HeaderVisible = False
Trovel.ScrollBySingleLine = True
Trovel.Chart.PaneWidth(True) = 0
Trovel.ColumnAutoResize = False
Trovel.Columns.Add("List").Width = 200
Trovel.Columns.Add("More").Width = 100
Set Items = Trovel.Items
Host.Resize 300, 300

first = Items.InsertControlItem(0, "Kimbaret.Trovel")
Expect "an item like any other", "added"
Items.CellValue(first, 0) = "first"
Host.Check "its height", Items.ItemHeight(first), 128
Host.Check "its control", Items.ItemControlID(first), "Kimbaret.Trovel"
Host.Check "its window", Items.ItemWindowHost(first) <> 0, True
With Items.ItemObject(first)
    .BackColor = vbRed
    .HeaderVisible = False
    .Chart.PaneWidth(True) = 0
    .Columns.Add "Inner"
    .Items.AddItem "Inner item"
End With
second = Items.InsertControlItem(0, "Kimbaret.Trovel")
Items.ItemObject(second).Columns.Add "Inner"
Items.ItemObject(second).Chart.PaneWidth(False) = 60
Host.Wait 0
Host.Check "a width that its list was given before it had a size", Items.ItemObject(second).Chart.PaneWidth(False), 60
Host.Check "leaves room for its chart", Items.ItemObject(second).Chart.PaneWidth(True) > 50, True
Items.RemoveItem second
second = Items.InsertControlItem(0, "No.Such.Control")
Host.Check "one that can't be made", Items.ItemObject(second) Is Nothing, True
Host.Check "leaves its item", Items.ItemCount, 2
told = ""

Host.Wait 0
Host.Check "it lies over its cell", Hex(Host.Pixel(100, 100)), "FF"
Host.Check "with a margin", Hex(Host.Pixel(100, 2)), "FFFFFF"
Host.Check "and over no other", Hex(Host.Pixel(250, 60)), "FFFFFF"
Host.Click 100, 60
Expect "the host hears its events", "first"

Items.ItemWidth(first) = -32001
Host.Wait 0
Host.Check "it moves to another cell", Hex(Host.Pixel(250, 100)) & " " & Hex(Host.Pixel(100, 100)), "FF FFFFFF"
Items.ItemWidth(first) = 50
Host.Wait 0
Host.Check "it has a width", Hex(Host.Pixel(50, 100)) & " " & Hex(Host.Pixel(70, 100)), "FF FFFFFF"
Dim picture
picture = Host.Picture
Items.CellValue(first, 0) = "a caption that is longer than the control"
Host.Wait 0
Host.Check "the caption beneath it isn't seen beside it", Host.Picture, picture
Items.CellValue(first, 0) = "first"
Items.ItemWidth(first) = 300
Host.Check "the column's own width leaves room for it", Trovel.Columns(0).AutoWidth >= 300, True
Items.ItemWidth(first) = -1
Host.Wait 0
picture = Host.Picture
For i = 1 To 5
    Items.ItemAppearance(first) = i
    Host.Wait 0
    Host.Check "frame " & i, Host.Picture <> picture, True
Next
Items.ItemAppearance(first) = 0
Host.Wait 0
Host.Check "none", Host.Picture, picture

For i = 1 To 30
    Items.AddItem i
Next
Items.EnsureVisibleItem Items.ItemByIndex(31)
Host.Wait 0
Host.Check "it scrolls away", Hex(Host.Pixel(100, 100)), "FFFFFF"
Items.EnsureVisibleItem first
Host.Wait 0
Host.Check "and back", Hex(Host.Pixel(100, 100)), "FF"
With Items.ItemObject(first).Items
    .LockedItemCount(2) = 1
    .ItemBackColor(.LockedItem(2, 0)) = vbGreen
End With
Host.Wait 0
Host.Check "it fills its row", Hex(Host.Pixel(100, 115)), "FF00"
Host.Resize 300, 100
Host.Wait 0
Host.Check "it keeps its size where the row is cut off", Hex(Host.Pixel(100, 75)), "FF"
Host.Resize 300, 300
Host.Deactivate
Host.Activate
Host.Wait 0
Host.Check "it comes back with the window", Hex(Host.Pixel(100, 100)), "FF"

Items.ItemObject(first).UseTabKey = False
Items.SelectItem(first) = True
Host.Click 100, 60
Host.Type "{Down}"
Host.Check "it has the keys", Items.FocusItem, first
Host.Type "{Tab}{Down}"
Host.Check "until it doesn't want a Tab", Items.FocusItem <> first, True

told = ""
Host.Click 100, 60, "double"
Host.Wait 50
Host.Check "an item may go in the middle of its control's event", Items.ItemCount, 31

' In pictures it paints itself, even if its row wasn't in view since the list got its window.
Dim files, path, row
Set files = CreateObject("Scripting.FileSystemObject")
path = files.BuildPath(files.GetSpecialFolder(2), "hosted test.bmp")
Items.RemoveAllItems
first = Items.InsertControlItem(0, "Kimbaret.Trovel")
With Items.ItemObject(first)
    .BackColor = vbRed
    .HeaderVisible = False
    .Chart.PaneWidth(True) = 0
End With
Host.Resize 300, 60
For i = 1 To 4
    row = Items.AddItem(i)
Next
Items.EnsureVisibleItem row
Host.Wait 0
Host.Deactivate
Host.Activate
Host.Wait 0
Host.Check "written", Trovel.CopyTo(path), True
Items.RemoveAllItems
Host.Resize 300, 300
row = Items.AddItem("")
Items.CellPicture(row, 0) = path
Items.ItemHeight(row) = 200
Host.Wait 0
Host.Check "in the picture", Hex(Host.Pixel(100, 100)), "FF"

' A control leaves the check box of its cell free.
Items.RemoveAllItems
Trovel.Columns(0).Def(0) = True
row = Items.InsertControlItem(0, "Kimbaret.Trovel")
Host.Wait 0
Host.Click 8, Items.ItemHeight(row) / 2
Host.Check "checked beside its control", Items.CellState(row, 0), 1

' It has the keys when its row goes, or isn't seen any more: the list takes them.
Dim way, keys
Sub Trovel_KeyDown(KeyCode, Shift)
    keys = keys & KeyCode
End Sub
For Each way In Array("removed", "in a closed row", "without height")
    Items.RemoveAllItems
    first = Items.AddItem("Phase")
    row = Items.InsertControlItem(first, "Kimbaret.Trovel")
    Items.ExpandItem(first) = True
    Host.Wait 20
    Host.Click 100, 100
    keys = ""
    Select Case way
        Case "removed": Items.RemoveItem row
        Case "in a closed row": Items.ExpandItem(first) = False
        Case Else: Items.ItemHeight(row) = 0
    End Select
    Host.Wait 20
    Host.Type "{Down}"
    Host.Check way, keys, "40"
Next
