' What a member changes shows at once, as it does after everything was laid out and painted anew.
Option Explicit
Dim It, first, third, child, shown, i, calls
Set It = Trovel.Items
Host.Resize 400, 200
Trovel.BeginUpdate
Trovel.ColumnAutoResize = False
Trovel.Columns.Add("Task").Width = 120
Trovel.Columns.Add("Who").Width = 80
Trovel.Columns.Add("Note").Width = 80
For i = 1 To 9
    It.AddItem Array("a task with a name " & i, "Ann", "none")
Next
Trovel.EndUpdate
first = It.ItemByIndex(0)
third = It.ItemByIndex(2)
Host.Wait 0

Sub ShowsLikeAnew(change)
    shown = Host.Picture
    Trovel.Refresh
    Host.Check change, shown, Host.Picture
End Sub

It.CellFormatLevel(It.ItemByIndex(1), 0) = """no."",1": Host.Wait 0
It.ItemBold(first) = True: ShowsLikeAnew "a bold row above the text of a format level"
It.CellFormatLevel(It.ItemByIndex(1), 0) = ""
It.ItemBold(first) = False
It.ItemHeight(first) = 50: ShowsLikeAnew "a taller row"
It.ItemHeight(first) = 20: ShowsLikeAnew "a lower row"
It.ItemHeight(0) = 24: ShowsLikeAnew "the height of all rows"
i = It.ItemHeight(first)
It.ItemMinHeight(first) = 40: ShowsLikeAnew "the least height"
It.ItemMinHeight(first) = 0: ShowsLikeAnew "no least height"
Host.Check "the height that the row had", It.ItemHeight(first), i
It.ItemMinHeight(first) = 40
Trovel.Columns(0).Def(16) = False: ShowsLikeAnew "texts that wrap"
It.ItemMaxHeight(third) = 30: ShowsLikeAnew "the greatest height"
Trovel.Columns(0).Def(16) = True: ShowsLikeAnew "texts on one line"
Trovel.Columns(1).Def(16) = False
Trovel.Columns(1).FormatColumn = "`a text that is much too long for it`": ShowsLikeAnew "a format"
Trovel.Columns(2).ComputedField = "%0 + `, and more of it`": ShowsLikeAnew "a formula"
Trovel.Columns(2).WidthAutoResize = True: ShowsLikeAnew "a width that follows the texts"
Trovel.Columns(2).MaxWidthAutoResize = 50: ShowsLikeAnew "its limit"
It.ItemDivider(third) = 0: ShowsLikeAnew "a divider"
Trovel.SingleSel = False
Trovel.FullRowSelect = 0
It.SelectAll
ShowsLikeAnew "a column of the selection"
Trovel.FocusColumnIndex = 1: ShowsLikeAnew "the next column of the selection"
Trovel.BackColorHeader = vbYellow: ShowsLikeAnew "a header"
Trovel.BackColor = RGB(240, 250, 240): ShowsLikeAnew "the ground"
Host.Check "that of the chart, too", Trovel.Chart.BackColor, Trovel.BackColor
Trovel.BackColor = vbWhite

Trovel.Columns(0).WidthAutoResize = True
Host.Wait 0
i = It.AddItem("a new task, whose name is the longest of all"): ShowsLikeAnew "the width for a new row"
It.InsertItem third, , "a task that nobody sees has a name that is even longer": ShowsLikeAnew "the width without a closed row"
It.ExpandItem(third) = True: ShowsLikeAnew "the width for a row that opened"
Dim widest : widest = It.ItemChild(third)
It.SetParent widest, 0: ShowsLikeAnew "the width after the widest row moved up"
It.SetParent widest, third: ShowsLikeAnew "the width after it moved down"
It.ExpandItem(third) = False: ShowsLikeAnew "the width after it closed"
It.CellValue(widest, 0) = "short now"
It.ExpandItem(third) = True: ShowsLikeAnew "the width for a row that changed while it was closed"
It.ExpandItem(third) = False
It.RemoveItem It.ItemChild(third)
Trovel.BeginUpdate
It.RemoveItem i
Trovel.EndUpdate
ShowsLikeAnew "the width after the widest row went"
i = It.AddItem("above")
It.ItemPosition(i) = 0
It.FormatCell(first, 0) = "(1 pos '') = 1 ? 'the first row of all has a long text of its own' : 'a'"
ShowsLikeAnew "the width for a text that counts the rows"
It.RemoveItem i: ShowsLikeAnew "the width for the same text in the first row"
It.FormatCell(first, 0) = ""
i = It.AddItem("a phase, bold once it is done")
Trovel.Columns(1).Def(0) = True
Trovel.Columns(1).PartialCheck = True
Trovel.ConditionalFormats.Add("%CS1 = 1").Bold = True
ShowsLikeAnew "a phase"
It.CellState(It.InsertItem(i), 1) = 1: ShowsLikeAnew "the width for a phase that is done"
It.RemoveItem i
Trovel.ConditionalFormats.Clear
Trovel.Columns(1).PartialCheck = False
Trovel.Columns(1).Def(0) = False
Trovel.Columns(0).WidthAutoResize = False

Trovel.Chart.FirstVisibleDate = #3/1/2026#
Trovel.Chart.PaneWidth(False) = 150
It.AddBar first, "Task", #3/2/2026#, #3/4/2026#
It.AddBar third, "Task", #3/5/2026#, #3/8/2026#
It.AddLink "next", first, "", third, ""
ShowsLikeAnew "a link"
It.ItemBar(first, "", 3) = "<%=%C1%>": Host.Wait 0
It.CellValue(first, 1) = "Eve": ShowsLikeAnew "a bar that shows a cell"
Trovel.ConditionalFormats.Add("%1 = `Bob`").BarColor = vbRed
Trovel.ConditionalFormats(0).ApplyToBars = "Task": Host.Wait 0
It.CellValue(third, 1) = "Bob": ShowsLikeAnew "the colour that a cell gives a bar"
Trovel.ConditionalFormats.Clear
Trovel.Chart.ColumnsFormatLevel = "1": Host.Wait 0
It.CellValue(It.ItemByIndex(3), 1) = "Eve": ShowsLikeAnew "a cell beside the bars"
Trovel.Chart.ColumnsFormatLevel = ""
It.ClearBars third: ShowsLikeAnew "the link of a bar that went"

Trovel.Columns(1).FormatColumn = ""
Trovel.Columns(0).Def(16) = False
Trovel.DefaultItemHeight = 40: ShowsLikeAnew "the least height of rows that wrap"
Trovel.DefaultItemHeight = 18
Trovel.Columns(0).Def(16) = True
Trovel.Columns(0).Width = 900
It.ItemHeight(0) = 18
Host.Wait 0
It.CellValue(It.ItemByIndex(4), 1) = "more than one line in its column"
Host.Wait 0
Trovel.ScrollPos(False) = 800: ShowsLikeAnew "texts that wrap where the list is scrolled to"
Trovel.ScrollPos(False) = 0
Trovel.Columns(0).Width = 120
It.AddBar first, "Task", #3/5/2026#, #3/8/2026#, "length"
Trovel.Columns(1).Def(18) = 513
Trovel.Columns(1).Def(19) = "length"
It.AllowCellValueToItemBar = True: ShowsLikeAnew "cells that show the length of bars"
It.RemoveBar first, "length": ShowsLikeAnew "the length of a bar that went"

Trovel.Chart.OverviewVisible = 2
child = It.InsertItem(third, , "child")
It.AddBar child, "Task", #4/5/2026#, #4/8/2026#: ShowsLikeAnew "the overview with a bar that nobody sees"
Trovel.Chart.ShowCollapsedBars = True: ShowsLikeAnew "the overview with bars of closed parents"
Trovel.Chart.ShowEmptyBars = 5: ShowsLikeAnew "the overview with longer bars"
Trovel.Chart.OverviewVisible = 0
It.ExpandItem(third) = True
It.AddBar third, "Summary", #3/2/2026#, #3/3/2026#, "phase"
It.AddBar child, "Task", #3/2/2026#, #3/7/2026#, "part"
It.DefineSummaryBars third, "phase", child, "part"
It.EnsureVisibleItem child
Host.Wait 0
It.ItemBar(third, "phase", 34) = vbYellow: ShowsLikeAnew "the colour that a summary gives the rows below it"
It.ItemBar(third, "phase", 34) = 0: ShowsLikeAnew "rows below a summary without a colour"
It.ItemBar(third, "phase", 34) = vbYellow: Host.Wait 0
It.RemoveBar third, "phase": ShowsLikeAnew "rows below a summary that went"
It.ExpandItem(third) = False

' Few positions lead the thumb to another pixel, but captions of the track move with it.
Trovel.ScrollPos(True) = 1: ShowsLikeAnew "the bar of the rows"
Trovel.ScrollPartCaption(0, 512) = "a": Host.Wait 0
Trovel.ScrollPos(True) = 0: ShowsLikeAnew "a caption beside its thumb"

' Without the bar of the rows there is room for all columns.
Trovel.Chart.PaneWidth(True) = 0
Trovel.Columns.Clear
Trovel.Columns.Add("Task").Width = 390
For i = 1 To 20
    It.AddItem i
Next
Host.Wait 0
Host.Resize 400, 600
ShowsLikeAnew "scroll bars that went"

' A text stays in its row, however low that is.
Dim x, y, marks
Trovel.Columns.Clear
Trovel.Columns.Add "Task"
It.AddItem ""
It.ItemHeight(It.AddItem("MMMMMM")) = 3
It.AddItem ""
It.SelectItem(It.ItemByIndex(0)) = False
Host.Wait 0
For x = 20 To 40
    For Each y In Array(33, 34, 35, 39, 40, 41)
        If Host.Pixel(x, y) <> vbWhite Then marks = marks + 1
    Next
Next
Host.Check "what a low row paints on its neighbours", marks, Empty

' A handler that scrolls each time lets the list come to rest all the same.
Sub Trovel_FormatColumn(Item, ColIndex, Value)
    calls = calls + 1
    Trovel.ScrollPos(True) = calls Mod 7
End Sub
For i = 1 To 40
    It.AddItem i
Next
Trovel.Columns(0).FireFormatColumn = True
Host.Wait 0
shown = calls
Host.Wait 50
Host.Check "a list that its handler scrolls while it is painted", calls, shown
