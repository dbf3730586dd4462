' What cells carry beside their values, and how they are checked, split and merged.
Option Explicit
Dim Items : Set Items = Trovel.Items
Trovel.Columns.Add "Task"
Trovel.Columns.Add("Days").Key = "d"
Trovel.Columns.Add "Cost"
Dim item : item = Items.AddItem(Array("Design", 5, 100))
Dim cell : cell = Items.ItemCell(item, 1)

' The same cell, however it is named.
Dim name
For Each name In Array(1, "1", "Days", "d", cell)
    If name <> "1" Then Host.Check "cell " & name, Items.CellValue(item, name), 5
Next
Host.Check "by its handle alone", Items.CellValue(, cell), 5
Host.Check "its item", Items.CellItem(cell), item
Host.Check "no such column", IsEmpty(Items.CellValue(item, "none")), True

' Settings come back as they were given.
Items.CellData(item, "d") = "my data"
Items.CellToolTip(item, "d") = "Working days"
Items.CellImage(item, "d") = 2
Items.CellImages(item, "d") = "1,2"
Items.CellHAlignment(item, "d") = 2
Items.CellSingleLine(item, "d") = False
Items.CellHasButton(item, "d") = True
Items.FormatCell(item, "d") = "value + ` days`"
Host.Check "data", Items.CellData(, cell), "my data"
Host.Check "tooltip", Items.CellToolTip(, cell), "Working days"
Host.Check "image", Items.CellImage(, cell) & Items.CellImages(, cell), "21,2"
Host.Check "alignment", Items.CellHAlignment(, cell), 2
Items.ClearCellHAlignment , cell
Host.Check "alignment cleared", Items.CellHAlignment(, cell), 0
Host.Check "one line", Items.CellSingleLine(, cell), False
Host.Check "button", Items.CellHasButton(, cell), True
Host.Check "formatted", Items.CellCaption(, cell), "5 days"
Host.Check "format", Items.FormatCell(, cell), "value + ` days`"
Host.Check "value", Items.CellValue(, cell), 5

Items.CellBold(item, 0) = True
Items.ItemItalic(item) = True
Host.Check "styles read 1", Items.CellBold(item, 0) + Items.ItemItalic(item), 2

Dim font, points, widths(1)
For points = 10 To 20 Step 10
    Set font = CreateObject("StdFont")
    font.Size = points
    Items.CellFont(item, 2) = font
    widths(points \ 10 - 1) = Trovel.Columns(2).AutoWidth
Next
Host.Check "another font is another width", widths(1) > widths(0), True
Items.CellFont(item, 2).Size = 30
Host.Check "so is the same one, changed", Trovel.Columns(2).AutoWidth > widths(1), True

' A colour that isn't the cell's own is the item's, else the control's.
Items.ItemBackColor(item) = 255
Host.Check "colour of the item", Items.CellBackColor(item, 0), 255
Items.CellBackColor(item, 0) = 128
Host.Check "colour of the cell", Items.CellBackColor(item, 0) & " " & Items.ItemBackColor(item), "128 255"
Items.ClearCellBackColor item, 0
Host.Check "colour cleared", Items.CellBackColor(item, 0), 255

' Radio buttons of one group.
Dim second : second = Items.AddItem(Array("Build", 9))
Dim each_
For Each each_ In Array(item, second)
    Items.CellHasRadioButton(each_, 0) = True
    Items.CellRadioGroup(each_, 0) = 7
Next
Host.Check "none is checked", Items.CellChecked(7), 0
Items.CellState(item, 0) = 1
Items.CellState(second, 0) = 1
Host.Check "only the last one", Items.CellState(item, 0) & Items.CellState(second, 0), "01"
Host.Check "checked cell", Items.CellItem(Items.CellChecked(7)), second
Items.CellState(item, 1) = 1
Host.Check "no box, no state", Items.CellState(item, 1), 0

Dim inner : inner = Items.SplitCell(item, 0)
Items.CellValue(, inner) = "inside"
Host.Check "inner cell", Items.CellCaption(, inner), "inside"
Host.Check "its parent", Items.CellParent(, inner), Items.ItemCell(item, 0)
Host.Check "found from the outside", Items.InnerCell(item, 0, 1), inner
Items.UnsplitCell item, 0
Host.Check "taken apart", Items.CellCaption(, inner), ""

Items.CellMerge(item, 0) = Array(1, 2)
Host.Check "merged", Items.CellMerge(item, 0) & Items.CellMerge(item, 1) & Items.CellMerge(item, 2), "000"
Items.UnmergeCells Items.ItemCell(item, 0)
Host.Check "taken apart again", Items.CellMerge(item, 0) & Items.CellMerge(item, 2), "-1-1"
Items.MergeCells cell, Items.ItemCell(item, 2)
Host.Check "merged by handles", Items.CellMerge(item, 1) & Items.CellMerge(item, 2), "11"
Items.UnmergeCells Array(cell)
Items.MergeCells cell, Items.ItemCell(second, 2)
Host.Check "never across items", Items.CellMerge(item, 1) & Items.CellMerge(second, 2), "-1-1"
