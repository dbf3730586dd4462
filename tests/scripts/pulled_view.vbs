' The user takes hold of the list or the chart and pulls the view.
Option Explicit
Const Scroll = 16, OnTouch = 4096
Dim Items, told, i

Sub Trovel_OffsetChanged(Horizontal, NewVal)
    told = told & CBool(Horizontal) & NewVal & " "
End Sub
Sub Pull(x, y, right, down, keys)
    told = ""
    Host.Drag x, y, x + right, y + down, keys
    Host.Wait 0
End Sub
Host.Resize 600, 240
Trovel.Columns.Add "Task"
Trovel.Chart.PaneWidth(True) = 300
Trovel.Chart.UnitWidth = 20
Trovel.Chart.FirstVisibleDate = #6/1/2026#
Trovel.Chart.AllowCreateBar = 0
Set Items = Trovel.Items
For i = 0 To 99
    Items.AddItem i
Next
Trovel.AutoDrag = Scroll
Host.Wait 0

Pull 60, 200, 0, -92, ""  ' five rows and two pixels
Host.Check "rows", Trovel.ScrollPos(True), 5
Host.Check "told once", told, "False5 "
Host.Check "nothing is selected", Items.SelectCount, 0
Pull 60, 60, 0, 92, "escape"
Host.Check "Escape leaves the view there", Trovel.ScrollPos(True), 0
Pull 60, 60, 0, 92, ""
Host.Check "at the end", told, ""

Pull 500, 100, -70, 0, ""
Host.Check "time", Trovel.Chart.FirstVisibleDate, #6/4/2026#
Pull 500, 200, 0, -92, ""
Host.Check "rows beside the chart", Trovel.ScrollPos(True), 5
Pull 60, 60, 0, 2, ""
Host.Check "a click selects", Items.SelectCount, 1

' Let go on the move, it runs on.
Trovel.AutoDrag = Scroll + OnTouch
Trovel.ScrollPos(True) = 0
Pull 60, 200, 0, -92, "quick"
Host.Check "runs on", Trovel.ScrollPos(True) > 6, True

' Where there is less to scroll the list goes back by itself.
Trovel.ScrollPos(True) = 80
Host.Wait 0 : told = ""
For i = 1 To 50
    Items.RemoveItem Items.ItemByIndex(0)
Next
Host.Wait 0
Host.Check "fewer rows", told, "False" & Trovel.ScrollPos(True) & " "
told = ""
Host.Resize 600, 2000
Host.Wait 0
Host.Check "room for all", told, "False0 "
