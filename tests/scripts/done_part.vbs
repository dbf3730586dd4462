' The done part of a bar stands still while the chart is scrolled.
Const Days = 4096, Percent = 12
Dim Items, item, first, last
Host.Resize 800, 120
Trovel.Columns.Add "Task"
Set Items = Trovel.Items
With Trovel.Chart
    .PaneWidth(True) = 700
    .LevelCount = 2
    .UnitScale = Days
    .UnitWidth = 30
    .Bars.Add("Done").Color = RGB(0, 0, 255)
    .Bars("Done").Pattern = 1
    .Bars.Add("Work").Color = RGB(200, 220, 255)
    .Bars("Work").Pattern = 1
    .Bars.Add "Work%Done"
End With
item = Items.AddItem("Half")
Items.AddBar item, "Work%Done", #6/1/2026#, #6/21/2026#, "bar"
Items.ItemBar(item, "bar", Percent) = 0.5

Function XOf(day)
    XOf = 103 + 30 * (day - Trovel.Chart.FirstVisibleDate)
End Function
Function IsDone(day)
    IsDone = Host.Pixel(XOf(day + 0.5), 46) = RGB(0, 0, 255)
End Function

For Each first In Array(#6/1/2026#, #6/8/2026#, #5/18/2026#)
    Trovel.Chart.FirstVisibleDate = first
    Host.Wait 0
    Host.Check "done from " & first, IsDone(#6/9/2026#), True
    If first <> #5/18/2026# Then Host.Check "open from " & first, IsDone(#6/12/2026#), False
Next

Trovel.Chart.FirstVisibleDate = #6/8/2026#
Host.Wait 0
Host.Drag XOf(#6/11/2026#) - 1, 46, XOf(#6/17/2026#), 46
Host.Check "pulled beside its start", CInt(Items.ItemBar(item, "bar", Percent) * 100), 80
