' Links are drawn between the bars, and found where they were drawn.
Option Explicit
Const Days = 4096, Color = 8, Text = 12, ToolTip = 13, ovBarEnd = 2, ShowLinks = -1, HideLinks = 0, BehindBars = 2, InFront = 18
Dim Chart, Items, phase, one, other, far, i, toolTips, picture, item

Sub Trovel_ToolTip(item, column, visible, x, y, width, height)
    toolTips = toolTips & " " & item & column
End Sub

Host.Resize 704, 204                                               ' 700 by 200 without the border
Trovel.Columns.Add "Task"
Trovel.DefaultItemHeight = 20
Set Chart = Trovel.Chart
Set Items = Trovel.Items
Chart.PaneWidth(True) = 406                                        ' it begins at 283, beside the scroll bar's 17
Chart.UnitScale = Days
Chart.UnitWidth = 20
Chart.FirstVisibleDate = #6/1/2026#
Chart.LinksStyle = 0                                               ' solid
Chart.LinksColor = RGB(255, 0, 0)
phase = Items.AddItem("phase")
one = Items.InsertItem(phase, , "one")
other = Items.InsertItem(phase, , "other")
Items.ExpandItem(phase) = True
Items.AddBar one, "Task", #6/2/2026#, #6/4/2026#, "a"              ' from 303 to 343
Items.AddBar other, "Task", #6/9/2026#, #6/11/2026#, "b"           ' from 443 to 483
For i = 1 To 20
    far = Items.AddItem("more")
Next
Items.AddBar far, "Task", #6/12/2026#, #6/14/2026#, "c"
Items.AddLink "ab", one, "a", other, "b"
Host.Wait 0

Function Top(row)                                                  ' the middle of a row
    Top = 18 + row * 20 + 10
End Function

Host.Check "a line leaves the first bar", Host.Pixel(348, Top(1)), RGB(255, 0, 0)
Host.Check "and ends with an arrow at the second", Host.Pixel(441, Top(2) - 1), RGB(255, 0, 0)
Host.Check "the link under the mouse", Chart.LinkFromPoint(403, Top(2) + 2), "ab"
Host.Check "none above it", Chart.LinkFromPoint(403, Top(2) - 5), Empty
Items.Link("ab", Text) = "<b>three days</b>"
Host.Wait 0
Host.Check "its text counts too", Chart.LinkFromPoint(398, Top(2) - 5), "ab"

Items.ItemBar(one, "a", ovBarEnd) = #6/5/2026#
Host.Wait 0
picture = Host.Picture
Trovel.Refresh
Host.Wait 0
Host.Check "links follow their bars", Host.Picture = picture, True
Items.ItemBar(one, "a", ovBarEnd) = #6/4/2026#

' The bar of a row that is scrolled away lies below the others.
Items.AddLink "ac", one, "a", far, "c"
Host.Check "not yet painted", Chart.LinkFromPoint(355, Top(5)), Empty
Host.Wait 0
Host.Check "a link that leaves the chart", Chart.LinkFromPoint(355, Top(5)), "ac"
Items.ItemHeight(far) = 0
Host.Wait 0
Host.Check "none to a row that is hidden", Chart.LinkFromPoint(355, Top(5)), Empty
Items.ItemHeight(far) = 20
Items.RemoveLink "ac"
Host.Check "removed", Chart.LinkFromPoint(355, Top(5)), Empty

Items.Link("ab", Color) = Chart.BackColor
Host.Wait 0
Host.Check "hidden in the chart's colour", Chart.LinkFromPoint(403, Top(2)), Empty
Items.Link("ab", Color) = RGB(0, 0, 255)
Chart.ShowLinks = HideLinks
Host.Wait 0
Host.Check "while all are hidden", Chart.LinkFromPoint(403, Top(2)), Empty
Chart.ShowLinks = ShowLinks
Items.ExpandItem(phase) = False
Host.Wait 0
Host.Check "between rows that are hidden", Host.Pixel(348, Top(0)), RGB(255, 255, 255)
Chart.ShowCollapsedBars = True
Host.Wait 0
Host.Check "between their bars in the row above", Chart.LinkFromPoint(403, Top(0)), "ab"
Trovel.Columns(0).Filter = "one"
Trovel.Columns(0).FilterType = 3
Trovel.ApplyFilter
Host.Wait 0
Host.Check "to one that is filtered out", Chart.LinkFromPoint(403, Top(0)), Empty
Trovel.ClearFilter
Chart.ShowCollapsedBars = False

' Where a link crosses a bar, either may lie above.
Items.ExpandItem(phase) = True
Items.AddBar other, "Task", #6/5/2026#, #6/7/2026#, "between"
Trovel.Chart.Bars("Task").Pattern = 1
Trovel.Chart.Bars("Task").Color = RGB(0, 255, 0)
Items.Link("ab", Text) = ""
Chart.ShowLinks = BehindBars
Host.Wait 0
Host.Check "behind the bars", Host.Pixel(383, Top(2)), RGB(0, 255, 0)
Chart.ShowLinks = InFront
Host.Wait 0
Host.Check "in front", Host.Pixel(383, Top(2)), RGB(0, 0, 255)

Host.Move 100, 150                                                  ' from wherever the mouse was
Host.Wait 0
toolTips = Empty
Host.Move 403, Top(2)
Host.Check "no tooltip", toolTips, Empty
Items.Link("ab", ToolTip) = "<b>waits</b>"
Host.Move 404, Top(2)
Host.Check "that of the link", toolTips, " 0-1"

' The row that the mouse holds stands nowhere, so no link leads to it.
Dim below
Sub Trovel_AllowAutoDrag(item, newParent, insertA, insertB, cancel)
    below = Chart.LinkFromPoint(355, Top(7))
End Sub
item = Items.ItemByIndex(3)
Items.AddBar item, "Task", #6/9/2026#, #6/11/2026#, "d"
Items.AddLink "ad", one, "a", item, "d"
Trovel.SingleSel = True
Trovel.AutoDrag = 1
Host.Drag 60, Top(3), 60, Top(6), "hold"
Host.Check "no link while its row is dragged", below, Empty
