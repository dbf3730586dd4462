' Rows of the chart show cells of the list over their bars, whose boxes and icons act as they do there.
Option Explicit
Const Days = 4096, ovCellHasCheckBox = 0
Dim Chart, Items, parent, child, told, toolTips

Sub Trovel_AnchorClick(AnchorID, Options)
    told = told & AnchorID & " "
End Sub
Sub Trovel_HyperLinkClick(Item, ColIndex)
    told = told & "cell " & ColIndex & " "
End Sub
Sub Trovel_ToolTip(Item, ColIndex, Visible, X, Y, CX, CY)
    toolTips = toolTips & ColIndex & " "
End Sub

Host.Resize 704, 204                                     ' 700 by 200 without the border
Trovel.BeginUpdate
Trovel.Columns.Add("Task").Def(ovCellHasCheckBox) = True
Trovel.Columns.Add("Who").Width = 60
Trovel.LinesAtRoot = -1
Trovel.DefaultItemHeight = 20
Set Chart = Trovel.Chart
Set Items = Trovel.Items
Chart.PaneWidth(True) = 423                              ' it begins at 283
Chart.UnitScale = Days
Chart.UnitWidth = 20
Chart.FirstVisibleDate = #6/1/2026#
parent = Items.AddItem("parent")
child = Items.InsertItem(parent, , "child")
Items.CellBackColor(parent, 1) = RGB(0, 0, 200)
Items.ExpandItem(parent) = True
Items.AddBar parent, "Task", #6/1/2026#, #6/11/2026#, "a"
Trovel.EndUpdate
Host.Wait 0

' The box of the first row stands at 310, its text at 330; the second column from 383 on.
Host.Drag 310, 28, 310, 28
Host.Check "nothing without a format level", Items.CellState(parent, 0), 0
Chart.ColumnsFormatLevel = "0:100,1"
Host.Wait 0
Host.Shot "build/chart_columns.png"
Host.Check "as wide as its size and its column", Hex(Host.Pixel(390, 22)) & Hex(Host.Pixel(440, 22)), "C80000C80000"
Host.Check "the dates stay", Items.ItemBar(parent, "a", 1), #6/1/2026#
Host.Click 310, 28
Host.Check "a box is checked", Items.CellState(parent, 0), 1
Host.Click 340, 28
Host.Check "a caption leaves the press to the chart", Items.CellState(parent, 0), 1
Host.Click 292, 28
Host.Check "a button closes its row", Items.ExpandItem(parent), False
Items.ExpandItem(parent) = True

' The child's caption begins at 347, over a bar.
Items.CellValueFormat(child, 0) = 1                      ' HTML
Items.CellValue(child, 0) = "<a here>child</a>"
Items.CellValue(child, 1) = "site"
Items.CellHyperLink(child, 1) = True
Items.CellToolTip(child, 1) = "a page"
Items.AddBar child, "Task", #6/1/2026#, #6/11/2026#, "b"
Items.ItemBar(child, "b", 6) = "a bar"                   ' ovBarToolTip
Host.Wait 0
Host.Click 355, 48
Host.Click 390, 48
Host.Check "links in captions and cells that are links are clicked", told, "here cell 1 "
Host.Check "the bar's tooltip, where the cell has none", toolTips, "-1 1 "

Chart.ColumnsTransparent = 50
Host.Wait 0
Host.Check "half of it shows through", Hex(Host.Pixel(390, 22)) <> "C80000", True
Chart.ColumnsTransparent = 100
Host.Click 310, 28
Host.Check "unseen, it still acts", Items.CellState(parent, 0), 0
Chart.ColumnsFont = Trovel.Font
Host.Check "a font of its own", Chart.ColumnsFont.Name, Trovel.Font.Name
Chart.ColumnsFormatLevel = "17"
Host.Wait 0
Host.Click 310, 28
Host.Check "columns that aren't there", Items.CellState(parent, 0), 0
