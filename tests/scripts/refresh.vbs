' What a member changes shows at once, as it does after everything was laid out and painted anew.
Option Explicit
Dim It, first, third, shown, i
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

It.ItemHeight(first) = 50: ShowsLikeAnew "a taller row"
It.ItemHeight(first) = 20: ShowsLikeAnew "a lower row"
It.ItemHeight(0) = 24: ShowsLikeAnew "the height of all rows"
It.ItemMinHeight(first) = 40: ShowsLikeAnew "the least height"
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

Trovel.Chart.FirstVisibleDate = #3/1/2026#
Trovel.Chart.PaneWidth(False) = 150
It.AddBar first, "Task", #3/2/2026#, #3/4/2026#
It.AddBar third, "Task", #3/5/2026#, #3/8/2026#
It.AddLink "next", first, "", third, ""
ShowsLikeAnew "a link"
It.ClearBars third: ShowsLikeAnew "the link of a bar that went"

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
