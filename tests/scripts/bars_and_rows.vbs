' Somebody drags bars to other rows, which may refuse them, and draws new ones below the last row.
Option Explicit
Const Days = 4096, CanMoveToAnother = 28, DateStart = 1, EditBox = 1
Dim Items, Chart, a, b, c, asked, changes

' C is busy until Tuesday.
Sub Trovel_BarParentChange(Item, Key, NewItem, Cancel)
    asked = asked & Items.CellCaption(NewItem, 0)
    Cancel = NewItem = c And Items.ItemBar(Item, Key, DateStart) < #3/4/2026#
End Sub
Sub Trovel_SelectionChanged()
    changes = changes + 1
End Sub
Sub Pull(fromDay, fromRow, toDay, toRow)
    Host.Drag 204 + fromDay * 40, 29 + fromRow * 18, 204 + toDay * 40, 29 + toRow * 18
    Host.Wait 0
End Sub
Function Place()
    Place = Items.CellCaption(Items.FindBar("shift"), 0) & " " & Items.ItemBar(Items.FindBar("shift"), "shift", DateStart)
End Function

Host.Resize 900, 200
Trovel.Columns.Add("Who").Width = 60
Trovel.Columns(0).Editor.EditType = EditBox
Set Items = Trovel.Items
Set Chart = Trovel.Chart
Chart.PaneWidth(False) = 200
Chart.UnitScale = Days
Chart.UnitWidth = 40
Chart.AllowLinkBars = False
Chart.FirstVisibleDate = #3/2/2026#
a = Items.AddItem("A")
b = Items.AddItem("B")
c = Items.AddItem("C")
Items.AddBar a, "Task", #3/2/2026#, #3/3/2026#, "shift"
Items.ItemBar(a, "shift", CanMoveToAnother) = True
Host.Wait 0

Pull 0.5, 0, 0.6, 2
Host.Check "refused, it goes back past the row between", Place(), "A 3/2/2026"
Host.Check "the host hears of the rows in their order", asked, "BCA"
Pull 0.5, 0, 2.5, 2
Host.Check "the row is asked again for another date", Place(), "C 3/4/2026"

Host.Click 500, 29
Host.Wait 0
changes = 0
Host.Click 520, 29
Host.Check "a click on the row that is selected", changes, 0

Chart.AllowCreateBar = 1
Pull 3.5, 4, 6.5, 4
Host.Check "rows for a bar below the last one", Items.ItemCount, 5
Host.Type "Paint{Enter}"
Host.Wait 0
Host.Check "what is typed next names it", Items.CellValue(a, 0) & Items.CellValue(Items.ItemByIndex(4), 0), "APaint"

' Of bars that stand exactly upon each other only the last is seen, but all that the others show beside it.
Dim parent, lower, upper, plain, i, seen
Trovel.Items.RemoveAllItems
Trovel.Chart.ShowCollapsedBars = True
parent = Trovel.Items.AddItem("closed")
lower = Trovel.Items.InsertItem(parent)
upper = Trovel.Items.InsertItem(parent)
For Each i In Array(lower, upper)
    Trovel.Items.AddBar i, "Task", Trovel.Chart.FirstVisibleDate + 1, Trovel.Chart.FirstVisibleDate + 3, "bar"
Next
Host.Wait 0
plain = Host.Picture
Trovel.Items.ItemBar(lower, "bar", 4) = 18
Trovel.Items.ItemBar(lower, "bar", 3) = "beside": Host.Wait 0
Host.Check "the caption of a covered bar", Host.Picture <> plain, True
Trovel.Items.RemoveBar lower, "bar": Host.Wait 0
Host.Check "a bar without the one below it", Host.Picture = plain, True

' Locked rows have no parent that could show their bars.
Dim locked
Items.LockedItemCount(0) = 1
locked = Items.LockedItem(0, 0)
Items.AddBar locked, "Task", Chart.FirstVisibleDate + 1, Chart.FirstVisibleDate + 3, "first"
Items.AddBar upper, "Task", Chart.FirstVisibleDate + 5, Chart.FirstVisibleDate + 6, "second"
Items.AddLink "link", locked, "first", upper, "second": Host.Wait 0
plain = Host.Picture
Items.RemoveLink "link": Host.Wait 0
Host.Check "a link from a locked row", Host.Picture <> plain, True
plain = Host.Picture
Items.RemoveBar locked, "first": Host.Wait 0
Host.Check "a bar that leaves a locked row", Host.Picture <> plain, True
Items.RemoveBar upper, "second"
Items.LockedItemCount(0) = 0

' A bar leaves its place in a stack behind.
Const Offset = 18, Parent_ = 512, Stack = 3
Trovel.Items.AddBar upper, "Task", Trovel.Chart.FirstVisibleDate + 1, Trovel.Chart.FirstVisibleDate + 3, "other"
Trovel.Items.ExpandItem(parent) = True
Trovel.Chart.Bars("Task").OverlaidType = Stack: Host.Wait 0
Host.Check "stacked", Trovel.Items.ItemBar(upper, "other", Offset) <> 0, True
Trovel.Chart.Bars("Task").OverlaidType = 0
Trovel.Items.ItemBar(upper, "other", Parent_) = lower: Host.Wait 0
Host.Check "alone in another row", Trovel.Items.ItemBar(lower, "other", Offset), 0

' The row of a group goes with the grouping: no hand puts a bar there.
Dim row, count
Trovel.Items.RemoveAllItems
Trovel.Chart.Bars("Task").OverlaidType = 0
a = Items.AddItem("A") : b = Items.AddItem("B")
Trovel.Columns.Add "What"
Trovel.SingleSort = False
Trovel.AllowGroupBy = True
Trovel.Columns(0).SortOrder = 1
Items.AddBar a, "Task", #3/2/2026#, #3/3/2026#, "shift"
Items.ItemBar(a, "shift", CanMoveToAnother) = True
Host.Wait 0
Pull 0.5, 1, 0.6, 2
Host.Check "a bar on the row of a group", Items.FindBar("shift"), a
Pull 3.5, 2, 5.5, 2
Pull 3.5, 3, 5.5, 3
For row = 0 To Items.ItemCount - 1
    count = count & Items.ItemBar(Items.ItemByIndex(row), "<*>", 256)
Next
Host.Check "the bars of A, B and their groups", count, "1100"
