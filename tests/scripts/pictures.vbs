' Pixels that went wrong once.
Option Explicit
Dim It, first, x
Set It = Trovel.Items
Trovel.Chart.PaneWidth(True) = 0
Host.Resize 400, 200
Trovel.Appearance = 0
Trovel.BeginUpdate
Trovel.ColumnAutoResize = False
Trovel.DefaultItemHeight = 20
Trovel.Columns.Add("Task").Width = 100
Trovel.Columns.Add("Who").Width = 100
Trovel.Columns.Add("Note").Width = 100
For x = 1 To 4
    It.AddItem Array("a", "b", "c")
Next
first = It.ItemByIndex(0)
Trovel.BackColorHeader = vbYellow
Trovel.EndUpdate
Host.Check "the header has its colour to the edge", Host.Pixel(350, 9), vbYellow

Trovel.SelBackColor = vbBlue
Trovel.FullRowSelect = 1
Trovel.Columns(0).Selected = True
It.SelectItem(first) = True
Host.Check "the selected part of the first column", Host.Pixel(60, 30) & "/" & Host.Pixel(160, 30), vbBlue & "/" & vbWhite
It.ItemDivider(first) = 2
Host.Check "a selected row that is one cell", Host.Pixel(160, 30), vbBlue
It.ItemDivider(first) = -1
It.UnselectAll

Trovel.HotBackColor = vbGreen
Host.Move 250, 30
Trovel.FullRowSelect = -1
Host.Check "the row under the mouse", Host.Pixel(160, 30), vbGreen
Host.Move 350, 190

Trovel.CountLockedColumns = 1
It.CellMerge(first, 0) = 1
It.CellMerge(first, 0) = 2
It.CellValue(first, 0) = "one two three four five six seven eight nine ten"
Host.Wait 0
Host.Check "a merged text runs on where the columns begin to scroll", _
    Trovel.WordFromPoint(5, 28, False) & "/" & (Trovel.WordFromPoint(110, 28, False) = "one"), "one/False"

It.LockedItemCount(0) = 1
Host.Wait 0
Host.Check "a locked row is in view", It.IsItemVisible(It.LockedItem(0, 0)), True

Trovel.BackColorAlternate = vbRed
Trovel.HTMLPicture("star") = "examples/icons/star.png"
Set Trovel.Picture = Trovel.HTMLPicture("star")
Host.Wait 0
Host.Check "rows tint a picture behind them", Host.Pixel(250, 50) = vbRed Or Host.Pixel(250, 70) = vbRed, False
