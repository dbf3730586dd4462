' The chart is scrolled by its bar, and shares the width with the list by its splitter.
Option Explicit
Const Splitter = 10, ArrowsAndSplitter = 512, NoSplitter = 128, StartDate = 0, EndDate = 1
Dim operations, Chart

Sub Trovel_ChartStartChanging(operation)
    operations = operations & " +" & operation
End Sub
Sub Trovel_ChartEndChanging(operation)
    operations = operations & " -" & operation
End Sub

Function Told()
    Told = LTrim(operations)
    operations = ""
End Function

Host.Resize 700, 200
Trovel.Columns.Add "Task"
Set Chart = Trovel.Chart
Chart.PaneWidth(True) = 456
Chart.UnitScale = 4096
Chart.FirstVisibleDate = #5/25/2026#
Host.Wait 0

' Its bar stands below the chart: arrows step a day, the track a page of 25.
Const Y = 192
Host.Click 693, Y
Host.Check "one day on", Chart.FirstVisibleDate, #5/26/2026#
Host.Click 255, Y
Host.Click 255, Y
Host.Check "two days back", Chart.FirstVisibleDate, #5/24/2026#
Host.Click 670, Y
Host.Check "a page on", Chart.FirstVisibleDate, #6/18/2026#
Host.Drag 475, Y, 505, Y
Host.Check "the thumb leads on", Chart.FirstVisibleDate > #6/18/2026#, True

Chart.ScrollRange(StartDate) = #6/1/2026#
Chart.ScrollRange(EndDate) = #7/30/2026#
Chart.FirstVisibleDate = #6/1/2026#
Host.Wait 0
Host.Drag 300, Y, 690, Y
Host.Check "the end of the range is the last day seen", Chart.FirstVisibleDate, #7/6/2026#
Host.Drag 600, Y, 250, Y
Host.Check "and its start the first", Chart.FirstVisibleDate, #6/1/2026#
Chart.ScrollRange(EndDate) = #6/5/2026#
Chart.BackColor = RGB(1, 2, 3)
Trovel.Items.AddItem "Row"
Chart.ItemBackColor(Trovel.Items.ItemByIndex(0)) = RGB(0, 200, 0)
Host.Wait 0
Host.Check "rows reach to the end of the range", Host.Pixel(246 + 80, 25), RGB(0, 200, 0)
Host.Check "and no further", Host.Pixel(246 + 100, 25), RGB(1, 2, 3)
Chart.BackColor = RGB(255, 255, 255)
Chart.ScrollRange(EndDate) = Empty

' The splitter
Host.Drag 243, 100, 343, 120
Host.Check "the drag is one change", Told(), "+10 -10"
Host.Check "the chart is narrower", Chart.PaneWidth(True), 356
Host.Check "the list is wider", Chart.PaneWidth(False), 340
Trovel.OnResizeControl = NoSplitter
Host.Wait 0
Host.Drag 343, 100, 243, 120
Host.Check "a disabled splitter stays", Chart.PaneWidth(True) & Told(), "356"
Trovel.OnResizeControl = ArrowsAndSplitter
Host.Wait 0
Host.Click 344, 9
Host.Wait 0
Host.Check "the upper arrow gives the chart everything", Chart.PaneWidth(False) & " " & Told(), "0 +10 -10"
Host.Click 4, 17
Host.Wait 0
Host.Check "the lower one leaves it the splitter", Chart.PaneWidth(True), 8

' With the window grows the list, or the chart.
Trovel.OnResizeControl = 0
Chart.PaneWidth(True) = 300
Host.Wait 0
Host.Resize 800, 200
Host.Check "the list grows", Chart.PaneWidth(True), 300
Trovel.OnResizeControl = 1
Host.Resize 900, 200
Host.Check "the chart grows", Chart.PaneWidth(True), 400

Chart.ScrollBar = False
Host.Wait 0
Host.Check "without a bar rows reach further down", Host.Pixel(880, 192), RGB(255, 255, 255)

Host.Resize 20, 20
Host.Wait 0
Host.Resize 900, 200
Host.Check "also after the window was narrower than the list", Chart.PaneWidth(True), 400
