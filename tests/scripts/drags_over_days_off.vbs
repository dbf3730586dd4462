' Tasks that keep their working time are pulled over weekends: as much work is left as there was.
Option Explicit
Const Start = 1, KeepWorkingCount = 20, WorkingCount = 258
Dim Items, Chart, phase, first, second
Set Items = Trovel.Items
Set Chart = Trovel.Chart
Host.Resize 900, 200
Trovel.Columns.Add("Task").Width = 60
Chart.PaneWidth(False) = 200
Chart.UnitScale = 4096
Chart.UnitWidth = 20
Chart.FirstVisibleDate = #3/2/2026#

Function State(item)
    State = Day(Items.ItemBar(item, "", Start)) & ":" & Items.ItemBar(item, "", WorkingCount) & " "
End Function
Sub Pull(row, fromDay, toDay)
    Host.Drag 164 + fromDay * 20, 29 + row * 18, 164 + toDay * 20, 29 + row * 18
    Host.Wait 0
End Sub

phase = Items.AddItem("Phase")
first = Items.InsertItem(phase, , "First")
second = Items.InsertItem(phase, , "Second")
Items.ExpandItem(phase) = True
Items.AddBar phase, "Summary", #3/2/2026#, #3/3/2026#
Items.AddBar first, "Task", #3/2/2026#, #3/5/2026#
Items.AddBar second, "Task", #3/5/2026#, #3/10/2026#
Items.ItemBar(0, "<*>", KeepWorkingCount) = True
Host.Wait 0

Pull 1, 3.5, 6.5
Host.Check "a task", State(first), "5:3 "
Pull 1, 6.5, 3.5
Host.Check "and back", State(first), "2:3 "
Items.DefineSummaryBars phase, "", first, ""
Items.DefineSummaryBars phase, "", second, ""
Host.Wait 0
Pull 0, 4.5, 11.5
Host.Check "a phase by a week", State(phase) & State(first) & State(second), "9:6 9:3 12:3 "
Pull 0, 11.5, 8.5
Host.Check "back over the weekend", State(first) & State(second), "6:3 11:3 "

' One on a weekend has no work to keep: it stays as long as it is where other days are off.
Dim weekend, other
weekend = Items.AddItem("Weekend")
other = Items.AddItem("Other days")
Items.ItemNonworkingUnits(other) = "weekday(value) in (3,4)"
Items.AddBar weekend, "Task", #3/7/2026#, #3/9/2026#
Items.ItemBar(weekend, "", KeepWorkingCount) = True
Items.ItemBar(weekend, "", 28) = True  ' ovBarCanMoveToAnother
Host.Wait 0
Host.Drag 164 + 8 * 20, 29 + 3 * 18, 164 + 11 * 20, 29 + 4 * 18
Host.Wait 0
Host.Check "a weekend task in another row", Day(Items.ItemBar(other, "", Start)) & "-" & Day(Items.ItemBar(other, "", 2)), "10-12"
