' A host fills the list, finds its items again and reads them in every order.
Option Explicit
Const E_HANDLE = "80070006"
Dim Items : Set Items = Trovel.Items
Trovel.Columns.Add "Task"
Trovel.Columns.Add "Days"

Trovel.BeginUpdate
Dim project, design, build
project = Items.AddItem("Project")
design = Items.InsertItem(project, 7, Array("Design", 5))
build = Items.InsertItem(project, "seven", Array("Build", 9, "too many"))
Trovel.EndUpdate

' What an item can be given as its value, and what its two cells show then.
Dim row, item
For Each row In Array(Array("text", "text", ""), Array(12.5, "12.5", ""), Array(Array("a"), "a", ""), _
        Array(Array("a", Empty), "a", ""), Array(Array(1, 2), "1", "2"))
    item = Items.AddItem(row(0))
    Host.Check "first cell", Items.CellCaption(item, 0), row(1)
    Host.Check "second cell", Items.CellCaption(item, 1), row(2)
    Items.RemoveItem item
Next
item = Items.AddItem()
Host.Check "no value", IsEmpty(Items.CellValue(item, 0)), True
Host.Check "no data", IsEmpty(Items.ItemData(item)), True
Host.Check "no control", (Items.ItemObject(item) Is Nothing) & Items.ItemWindowHost(item), "True0"
Items.RemoveItem item

Host.Check "count", Items.ItemCount, 3
Host.Check "by index", Items(1), design
Host.Check "index out of range", Items(-1) & Items(3), "00"
Host.Check "index of an item", Items.ItemToIndex(build), 2
Host.Check "no valid parent", Items.ItemParent(Items.InsertItem(99, , "x")), 0
Items.RemoveItem Items(3)

Dim seen
For Each item In Items
    seen = seen & Items.CellCaption(item, 0) & " "
    If item = project Then Items.AddItem "added meanwhile"
Next
Host.Check "each item once", seen, "Project Design Build "

Host.Check "find a caption", Items.FindItem("DESIGN", "Task"), design
Host.Check "find from an index", Items.FindItem("Design", 0, 2), 0
Host.Check "find in no column", Items.FindItem("Design", 2), 0
Items.CellValue(design, 0) = #5/14/2026 10:30#
Host.Check "find a date", Items.FindItem(#5/14/2026 10:30#, 0), design
Host.Check "find another time of that day", Items.FindItem(#5/14/2026#, 0), 0
Items.CellValue(design, 0) = -12.5
Host.Check "find a number", Items.FindItem("-12.5", 0), design
Host.Check "find another number", Items.FindItem("12.5", 0), 0
Items.CellValue(design, 0) = "Design"
Host.Check "find data", Items.FindItemData(7), design
Host.Check "data of another type", Items.FindItemData("7"), 0
Host.Check "path", Items.FullPath(build), "Project\Build"
Host.Check "find a path", Items.FindPath("project\build"), build
Items.PathSeparator = ""
Host.Check "separator", Items.PathSeparator, "\"

Items.DefaultItem = design
Host.Check "default item", Items.CellCaption(), "Design"
Items.DefaultItem = 0

' What isn't there: the codes that hosts know, and nothing changes.
Dim gone : gone = Items(3)
Items.RemoveItem gone
On Error Resume Next
Items.ItemBold(gone) = True
Fails "a setting of a removed item", E_HANDLE
Items.CellValue(gone, 0) = "x"
Fails "the value of a removed item", E_HANDLE
Items.CellValue(design, "none") = "x"
Fails "the value in no column", E_HANDLE & " Not found: " & design & ", none."
Items.CellValue(design, 2) = "x"
Fails "the value of no cell", E_HANDLE
Items.ExpandItem(-5) = True
Fails "expanding nothing", E_HANDLE
item = Items.ItemCell(design, "none")
Fails "a cell in no column", "80020009 Column not found."
Items.AddLink "link", design, "none", design, "neither"
Fails "a link from no bar", "80004005 Not found: " & design & ", none."
Items.RemoveItem gone
Fails "removing twice", ""
Items.CellBold(design, 2) = True
Fails "a setting of no cell", ""
Items.SetParent project, build
Fails "an item under its own child", ""
Host.Check "it stays", Items.ItemParent(project) & Items.AcceptSetParent(project, build), "0False"
Items.RemoveItem project
Fails "removing a parent", ""
Host.Check "nothing is lost", Items.ItemCount, 3

Items.RemoveAllItems
Host.Check "empty", Items.ItemCount & Items.RootCount & Items.FocusItem, "000"

Sub Fails(what, expected)
    Dim found : found = ""
    If Err.Number Then found = Hex(Err.Number)
    If InStr(expected, " ") Then found = found & " " & Err.Description
    Err.Clear
    Host.Check what, found, expected
End Sub
