' Clicks on the column header sort; pulling its edges resizes, and a double click there fits the width.
Option Explicit
Dim told, i, h
Trovel.Chart.PaneWidth(True) = 0

Sub Trovel_ColumnClick(Column)
    told = told & Column.Caption & " "
End Sub

Function FirstRow()
    FirstRow = Trovel.Items.CellCaption(Trovel.Items.RootItem(0), 0)
End Function

Function Widths()
    Widths = Trovel.Columns(0).Width & " " & Trovel.Columns(1).Width & " " & Trovel.Columns(2).Width
End Function

Trovel.Appearance = 0
Trovel.BeginUpdate
For i = 0 To 2
    Trovel.Columns.Add("Column " & i).DefaultSortOrder = True
Next
For i = 1 To 9
    h = Trovel.Items.AddItem("Row " & (i * 4 Mod 9))
    Trovel.Items.CellValue(h, 1) = 10 - i
Next
Trovel.EndUpdate
Host.Resize 600, 300

Host.Click 100, 8
Host.Check "the first click sorts", FirstRow, "Row 0"
Host.Click 100, 8
Host.Check "the second one turns around", FirstRow, "Row 8"
Host.Click 300, 8
Host.Check "another column sorts by itself", FirstRow, "Row 0"
Host.Check "the host is told", told, "Column 0 Column 0 Column 1 "

Host.Check "the columns fill the list", Widths, "200 200 200"
Host.Drag 200, 8, 250, 8
Host.Check "an edge is pulled", Widths, "250 150 200"
Host.Drag 204, 8, 240, 8
Host.Check "a drag beside it resizes nothing", Widths, "250 150 200"
Host.Click 248, 8, "double"
Host.Check "a double click makes the column narrower", Trovel.Columns(0).Width < 100, True
Host.Check "and the next one takes the rest", Trovel.Columns(0).Width + Trovel.Columns(1).Width, 400

Trovel.Columns(0).Width = 200
Host.Wait 0
Function Positions()
    Positions = Trovel.Columns(0).Position & Trovel.Columns(1).Position & Trovel.Columns(2).Position
End Function
Host.Drag 100, 8, 590, 8
Host.Check "a header dragged to the end", Positions, "201"
Host.Drag 100, 8, 100, 200
Host.Check "a header dropped on the rows stays", Positions, "201"

Dim width
width = Trovel.Columns(1).Width
layouts = 0
Trovel.Columns(1).Def(64) = True  ' the rows follow at once
Host.Drag width, 8, width - 30, 8
Host.Wait 0
Host.Check "a width that is pulled is one new layout", layouts & "/" & (width - Trovel.Columns(1).Width), "1/30"

' In the sort bar there are several keys.
Dim layouts
Sub Trovel_LayoutChanged()
    layouts = layouts + 1
End Sub
Trovel.SortBarVisible = True
Host.Wait 0
layouts = 0
Trovel.Columns(1).SortOrder = 1
Trovel.Columns(0).SortOrder = 1
Host.Wait 0
Host.Check "a shown sort bar takes columns", Trovel.Columns.SortBarColumnsCount, 2
Host.Check "another order is another layout", layouts, 1

' A column that is as wide as its widest text, wherever that stands.
Dim last
For i = 1 To 50
    last = Trovel.Items.AddItem("Row " & i)
Next
Trovel.ColumnAutoResize = False
Trovel.Columns(2).WidthAutoResize = True
For Each h In Array("A text of many words far below what is in view", "A short one")
    Trovel.Items.CellValue(last, 2) = h
    Host.Wait 0
    Host.Check "the width for '" & h & "'", Trovel.Columns(2).Width, Trovel.Columns(2).AutoWidth
    told = told & " " & (Trovel.Columns(2).Width > 200)
Next
Host.Check "wide at first", Right(told, 11), " True False"
width = Trovel.Columns(2).AutoWidth
Trovel.Columns(2).Def(48) = 8
Trovel.Columns(2).Def(49) = 5
Host.Check "the room around the texts", Trovel.Columns(2).AutoWidth - width, 13
Trovel.Columns(2).Def(48) = 0
Trovel.Columns(2).Def(49) = 0

' Beside it the others share the rest, at once and for good.
Dim picture
Trovel.ColumnAutoResize = True
Trovel.Columns(0).Width = 300
Host.Wait 0
Trovel.Items.CellValue(Trovel.Items.ItemByIndex(0), 2) = "A text that needs more room"
Host.Wait 0
picture = Host.Picture
width = Widths
Trovel.Refresh
Host.Wait 0
Host.Check "the widths stay", Widths, width
Host.Check "and were shown", Host.Picture, picture

' From right to left the edge stays under the mouse too, with room beside the columns and without.
Trovel.Columns(2).WidthAutoResize = False
Trovel.SortBarVisible = False
Trovel.ColumnAutoResize = False
Trovel.RightToLeft = True
Trovel.Columns(1).Width = 100
Trovel.ScrollBars = 5  ' no vertical one
For Each i In Array(100, 900)
    Trovel.Columns(0).Width = i
    Host.Wait 0
    Host.Drag 500, 8, 450, 8
    Host.Wait 0
    Host.Drag 450, 8, 480, 8
    Host.Wait 0
    Host.Check "pulled from right to left, beside " & i, Trovel.Columns(1).Width, 120
    Trovel.Columns(1).Width = 100
Next

Trovel.SortBarVisible = True
Trovel.Chart.PaneWidth(True) = 100
Host.Wait 0
Host.Check "the sort bar's ground runs on above the chart", Host.Pixel(50, 5), Host.Pixel(598, 1)

' Captions with markup are turned as others are.
Dim letters
Function DarkPixels
    Dim x, y
    Host.Wait 0
    For x = 2 To 58
        For y = 2 To 88
            If Host.Pixel(x, y) = 0 Then DarkPixels = DarkPixels + 1
        Next
    Next
End Function
Trovel.RightToLeft = False
Trovel.SortBarVisible = False
Trovel.HeaderHeight = 90
Trovel.Columns(0).Width = 60
Trovel.Columns(0).DisplaySortIcon = False
Trovel.Columns(0).HeaderVertical = True
Trovel.Columns(0).Caption = "Responsible"
letters = DarkPixels
Trovel.Columns(0).HTMLCaption = "Respon<b></b>sible"
Host.Check "as many dark pixels", Abs(DarkPixels - letters) < letters / 10, True

' A locked column can't be scrolled: however wide the user makes it, he can pull it back.
Dim way, column
Trovel.Chart.PaneWidth(True) = 0
Trovel.CountLockedColumns = 1
For i = 0 To 2
    Trovel.Columns(i).Position = i
    Trovel.Columns(i).Width = 100
    Trovel.Items.CellValue(Trovel.Items.FirstVisibleItem, i) = String(200, "w")
Next
For Each way In Array("fitted", "pulled", "dropped there")
    Host.Wait 0
    Set column = Trovel.Columns(0)
    Select Case way
        Case "fitted" Host.Click 98, 8, "double"
        Case "pulled" Host.Drag 98, 8, 900, 8
        Case Else
            Set column = Trovel.Columns(1)
            column.Width = 900
            Host.Wait 0
            Host.Drag 300, 8, 20, 8
    End Select
    Host.Wait 0
    Host.Check way, column.Position & " " & column.Width, "0 597"
    column.Width = 100
Next
