' What lies under a point of the control.
Option Explicit
Dim item, y, i
Trovel.Appearance = 0
Trovel.ColumnAutoResize = False
Trovel.ColumnsAllowSizing = True
Trovel.Columns.Add("Task").Width = 100
Trovel.Columns.Add("Days").Width = 100
item = Trovel.Items.AddItem("<a one>first</a>")
Trovel.Items.CellValueFormat(item, 0) = 1
Host.Wait 1

Host.Check "the second header", Trovel.ColumnFromPoint(150, 5), 1
Host.Check "its right edge", Trovel.ColumnFromPoint(199, 5), -257
Host.Check "beside the headers", Trovel.ColumnFromPoint(400, 5), -1
Host.Check "the rows have no headers", Trovel.ColumnFromPoint(50, 300), -1
Host.Move 50, 5
Host.Check "under the cursor", Trovel.ColumnFromPoint(-1, -1), 0

For y = 20 To 30
    If Trovel.AnchorFromPoint(10, y) = "one" Then Exit For
Next
Host.Check "a link in the first row", y < 30, True
Host.Check "no link", Trovel.AnchorFromPoint(150, y), ""
Dim column, part
Host.Check "the first row", Trovel.ItemFromPoint(10, y, column, part) = item, True
Host.Check "its column, and the caption in it", column & "/" & part, "0/20"
Host.Check "the edge of a header", Trovel.ItemFromPoint(199, 5, column, part) & "/" & column, "0/-257"
Host.Check "no row", Trovel.ItemFromPoint(10, 300, column, part) & "/" & column, "0/-1"

' Words as they are drawn, whatever lays them out.
Trovel.Items.CellValue(Trovel.Items.AddItem("plain text"), 0) = "plain text"
Host.Wait 0
Host.Check "with markup", Trovel.WordFromPoint(10, 27, False), "first"
Host.Check "without", Trovel.WordFromPoint(10, 45, False) & "/" & Trovel.WordFromPoint(35, 45, False), "plain/text"
Host.Check "beside them", Trovel.WordFromPoint(90, 45, False), ""
Host.Check "headers are asked for", Trovel.WordFromPoint(10, 9, False) & "/" & Trovel.WordFromPoint(110, 9, True, 5), _
    "/Days"

' What a drop there would be near to.
For Each i In Array(Array("the upper half", 2, 0), Array("the lower half", 10, 2048), Array("between two rows", 16, 6144), _
                    Array("below the last row", 34, 2048))
    item = Trovel.ItemFromPoint(60, 18 + i(1), column, part)
    Host.Check i(0), part And 6144, i(2)
Next

' A row goes on beside the list.
Host.Resize 600, 200
Trovel.Chart.PaneWidth(True) = 200
Host.Wait 0
Host.Check "in the chart", (Trovel.ItemFromPoint(500, 45, column, part) = Trovel.Items.ItemByIndex(1)) & column & "/" & part, _
    "True-1/256"
Host.Check "in its header", Trovel.ItemFromPoint(500, 5, column, part), 0

' Bars and the time scale have words too.
Trovel.Chart.FirstVisibleDate = DateSerial(2026, 3, 2)
Trovel.Items.AddBar Trovel.Items.ItemByIndex(1), "Task", DateSerial(2026, 3, 2), DateSerial(2026, 3, 12), "", "Paint walls"
Host.Wait 0
Dim x, words
For x = 400 To 599
    i = Trovel.WordFromPoint(x, 45, False)
    If Len(i) > 1 And InStr(words, i) = 0 Then words = words & i & " "
Next
Host.Check "on a bar", words, "Paint walls "
Host.Check "in the time scale", Trovel.WordFromPoint(414, 8, True, 2), "2"
