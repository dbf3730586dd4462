Option Explicit
' A host colours rows and cells by what stands in them.
Const Red = &HFF, Green = &HFF00&, White = &HFFFFFF
Dim Formats, Items, low, high, big, key, top
Set Formats = Trovel.ConditionalFormats
Set Items = Trovel.Items
Trovel.Chart.PaneWidth(True) = 0

' Whether a row shows a colour in the free part of one of its cells.
Sub CheckColours(what, row, first, second)
    Host.Wait 1
    Dim y : y = top + 18 * row + 9
    Host.Check what & ", first column", Hex(Host.Pixel(180, y)), Hex(first)
    Host.Check what & ", second column", Hex(Host.Pixel(380, y)), Hex(second)
End Sub

Host.Resize 400, 200
Trovel.BeginUpdate
Trovel.Columns.Add "Name"
Trovel.Columns.Add "Cost"
low = Items.AddItem(Array("a", 5))
high = Items.AddItem(Array("b", 50))
Trovel.EndUpdate

Formats.Add("1").BackColor = Red
Host.Wait 1
Do Until Host.Pixel(190, top) = Red Or top > 100
    top = top + 1
Loop
Formats.Clear

Set big = Formats.Add("%1 > 10")
big.BackColor = Red
CheckColours "rows where it is true", 1, Red, Red
CheckColours "rows where it isn't", 0, White, White
Items.CellValue(low, 1) = 11
CheckColours "a value that changes", 0, Red, Red
big.ApplyTo = 1
CheckColours "for the cells of a column", 1, White, Red
Formats.Add("1", "0later").BackColor = Green
CheckColours "cells win over their row", 1, Green, Red
big.Expression = "%1 > 20"
CheckColours "another condition", 0, Green, Green
big.Enabled = False
CheckColours "switched off", 1, Green, Green
Formats.Clear
CheckColours "no formats", 1, White, White
big.Enabled = True
Host.Check "a removed format", big.Expression & big.Enabled, "%1 > 20True"

' They follow cells that begin to show bars, and days off that these count.
Dim row : row = Trovel.Items.ItemByIndex(0)
Trovel.Items.AddBar row, "Task", #3/2/2026#, #3/12/2026#, "k"
Trovel.Items.CellValueToItemBar row, 1, 258, "k"  ' the days of work
Trovel.Items.CellValue(row, 1) = 0
Formats.Add("%1 > 7", "bar").BackColor = Green
CheckColours "its own value", 0, White, White
Trovel.Items.AllowCellValueToItemBar = True
CheckColours "eight days of work", 0, Green, Green
Trovel.Chart.AddNonworkingDate #3/4/2026#
CheckColours "a day off", 0, White, White
Trovel.Items.AllowCellValueToItemBar = False
Formats.Remove "bar"

' Keys are texts in their order; numbers are places.
Formats.Add "%0", "b"
Formats.Add "%1", "a"
Formats.Add "%2"
key = "b"
Host.Check "by key", Formats(key).Expression, "%0"
Host.Check "by place", Formats(1).Expression, "%1"
Host.Check "the key of its own", Formats(0).Key, "2"
Host.Check "nothing there", Formats("c") Is Nothing And Formats(3) Is Nothing, True
Dim all, each_
For Each each_ In Formats
    all = all & each_.Key
Next
Host.Check "one after the other", all, "2ab"
Formats.Remove "a"
Host.Check "count", Formats.Count, 2
On Error Resume Next
Formats.Add "%3"
Host.Check "a key that is taken", Err.Number <> 0, True
