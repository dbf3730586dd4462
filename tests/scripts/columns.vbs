' Columns as a host adds, finds, changes and removes them.
Option Explicit
Dim Columns : Set Columns = Trovel.Columns

Dim name, days
Set name = Columns.Add("Name")
Set days = Columns.Add("Days")
days.Key = "d"
Columns.Add "Cost"

' What names a column, and the caption of the one that is found.
Dim row
For Each row In Array(Array("days", "Days"), Array("d", "Days"), Array("D", ""), Array(2, "Cost"), Array("2", "Cost"), _
        Array(99, ""), Array(-1, ""), Array("none", ""))
    Dim found : Set found = Columns.Item(row(0))
    If found Is Nothing Then
        Host.Check "column " & row(0), "", row(1)
    Else
        Host.Check "column " & row(0), found.Caption, row(1)
    End If
Next
Host.Check "the same object", Columns("Name") Is name, True

' Each loop goes through a snapshot of its own.
Dim outer, inner, seen
For Each outer In Columns
    For Each inner In Columns : seen = seen & Left(inner.Caption, 1) : Next
Next
Host.Check "nested loops", seen, "NDCNDCNDC"

Dim before : before = days.Width
name.Width = name.Width - 30
Host.Check "the next column takes the room", days.Width - before, 30
days.Width = -5
Host.Check "narrowest", days.Width, 3
days.HeaderBold = True
Host.Check "header styles read 1", 0 + days.HeaderBold, 1
days.Selected = True
days.Enabled = False
Host.Check "disabled columns aren't selected", days.Selected, False
days.Enabled = True

Host.Check "never set", IsEmpty(days.Def(4)), True
days.Def(4) = 255
Host.Check "default", days.Def(4), 255
Host.Check "order of the parts", days.Def(34), "check,icon,icons,picture,caption"
days.Def(34) = "caption,check"
Host.Check "order of the parts, changed", days.Def(34), "caption,check,icon,icons,picture"

days.Position = 0
Host.Check "moved", name.Position & days.Position & days.Index, "101"

' A computed column shows the result of its formula.
Dim item : item = Trovel.Items.AddItem(Array("Task", 4, 0))
Columns("Cost").ComputedField = "%1 * 100"
Host.Check "computed", Trovel.Items.CellCaption(item, "Cost"), "400"
Trovel.Items.CellValue(item, "Days") = 5
Host.Check "the value follows its row", Trovel.Items.CellValue(item, "Cost"), "500"
Columns("Cost").ComputedField = ""
Host.Check "no longer computed: its own value is back", Trovel.Items.CellValue(item, "Cost"), 0
Trovel.Items.CellValue(item, "Cost") = 7

' The host may hold a column longer than the list does.
Columns.Remove "Days"
Columns.Remove "no such column"
Host.Check "count", Columns.Count, 2
Host.Check "cells move up", Trovel.Items.CellValue(item, 1), 7
Host.Check "removed", days.Index, -1
days.Caption = "Still here"
days.Width = 10
Host.Check "removed, but alive", days.Caption, "Still here"

' The list's own columns follow.
Columns.Add "Extra"
Trovel.TreeColumnIndex = 2
Trovel.SearchColumnIndex = 1
Trovel.SelectColumnIndex = 2
Trovel.FilterBarPromptColumns = "0,1,2"
Dim format
Set format = Trovel.ConditionalFormats.Add("1")
format.ApplyTo = 2
Columns.Remove 1
Host.Check "columns with a role", Trovel.TreeColumnIndex & Trovel.SearchColumnIndex & Trovel.SelectColumnIndex, "101"
Host.Check "columns that are searched", Trovel.FilterBarPromptColumns, "0,1"
Host.Check "the column of a format", format.ApplyTo, 1

Trovel.SelectColumn = True
Trovel.SearchColumnIndex = 1
Columns.Clear
Host.Check "cleared", Columns.Count & Trovel.Items.ItemCount, "00"
Host.Check "settings are for the columns that come next", _
    Trovel.TreeColumnIndex & Trovel.SearchColumnIndex & Trovel.SelectColumnIndex & format.ApplyTo, "1111"
Host.Check "also what is searched", Trovel.FilterBarPromptColumns, "0,1"
Columns.Add "Only one"
Host.Check "the first one has their part", _
    Trovel.TreeColumnIndex & Trovel.SearchColumnIndex & Trovel.SelectColumnIndex, "000"
Trovel.Items.AddItem "Walls"
Trovel.Items.AddItem "Roof"
Trovel.FilterBarPromptColumns = "1,2"
Trovel.FilterBarPromptVisible = True
Trovel.FilterBarPromptPattern = "Roof"
Trovel.ApplyFilter
Host.Check "words are found where none of their columns is there", Trovel.Items.VisibleItemCount, -2
Trovel.FilterBarPromptPattern = ""
Trovel.FilterBarPromptVisible = False
Columns.Add "Another"
Host.Check "until these come", Trovel.TreeColumnIndex & Trovel.SearchColumnIndex & Trovel.SelectColumnIndex, "111"
Columns.Clear
Trovel.TreeColumnIndex = 1
Trovel.SearchColumnIndex = 2
Trovel.SelectColumnIndex = 1
Columns.Add "First"
Host.Check "a form names columns that are still to come", _
    Trovel.TreeColumnIndex & Trovel.SearchColumnIndex & Trovel.SelectColumnIndex, "121"
Columns.Clear
Trovel.SelectColumn = False
Trovel.TreeColumnIndex = 0
Trovel.SearchColumnIndex = 0
Trovel.FilterBarPromptColumns = -1
Trovel.ConditionalFormats.Clear
Host.Check "no item without columns", Trovel.Items.AddItem("x"), 0

' The list's width is shared out; who comes back has the share from before.
Trovel.Appearance = 0
Trovel.Chart.PaneWidth(True) = 0
Host.Resize 600, 200
For Each name In Array("Task", "Who", "Cost")
    Columns.Add(name).Width = 200
Next
Host.Wait 0
Columns(2).Visible = False
Host.Wait 0
Host.Check "the others fill the list", Columns(0).Width, 300
Columns(2).Visible = True
Host.Wait 0
Host.Check "hidden and shown", Columns(0).Width & " " & Columns(2).Width, "200 200"

Trovel.FullRowSelect = 0
Trovel.SelectColumnIndex = 1
item = Trovel.Items.AddItem("first")
Host.Check "the column that is selected stays with the first row", Trovel.SelectColumnIndex, 1
Host.Wait 0
Host.Click 50, 27
Host.Check "and follows a click", Trovel.SelectColumnIndex, 0
For Each name In Array("more 1", "more 2", "more 3") : Columns.Add name : Next
Trovel.FocusColumnIndex = Columns.Count - 1
Trovel.SelectColumnIndex = Columns.Count - 2
Columns.Remove Columns.Count - 3
Host.Wait 0
Host.Check "and stays in its column when another one goes", Columns(Trovel.SelectColumnIndex).Caption, "more 2"

' Columns share the list by the widths that they are given, from either side.
Dim fromRight, side, given, index, widths(1)
For side = 0 To 1
    Set fromRight = Host.NewControl()
    fromRight.Chart.PaneWidth(True) = 0
    If side = 0 Then fromRight.RightToLeft = True
    For Each given In Array(150, 100, 60)
        fromRight.Columns.Add("").Width = given
    Next
    If side = 1 Then fromRight.RightToLeft = True
    Host.Wait 0
    For index = 0 To 2
        widths(side) = widths(side) & fromRight.Columns(index).Width & " "
    Next
Next
Host.Check "widths from right to left", widths(0), widths(1)

' A column as wide as its texts follows the words that its editor has for them.
Columns(0).WidthAutoResize = True
Columns(0).Editor.EditType = 3
Trovel.Items.CellValue(item, 0) = 1
Host.Wait 0
Dim width : width = Columns(0).Width
Columns(0).Editor.AddItem 1, "a text that is longer than the number that stands for it"
Host.Wait 0
Host.Check "wider", Columns(0).Width > width, True

' Texts that name columns go on with those that they meant; the one that is gone has no place in them.
Dim i
Columns.Clear
For i = 0 To 4
    Columns.Add Chr(65 + i)
Next
item = Trovel.Items.AddItem("first")
Columns("B").ExpandColumns = "1,2"
Columns("D").FormatLevel = "(0/3):80,4"
Columns("D").Def(32) = "3,4"  ' ovCellFormatLevel
Trovel.Items.CellFormatLevel(item, 3) = "4,0,""total"""
Trovel.Chart.HistogramView = 4 + 3 * 65536
Trovel.Chart.ColumnsFormatLevel = "0,4"
Trovel.Chart.Bars("Task").HistogramCumulativeShowLegend = 3
Columns.Remove 0
Host.Check "a family", Columns("B").ExpandColumns, "0,1"
Host.Check "a header", Columns("D").FormatLevel, "2:80,3"
Host.Check "cells", Columns("D").Def(32) & " " & Trovel.Items.CellFormatLevel(item, 2), "2,3 3,""total"""
Host.Check "the checks that the histogram goes by", Trovel.Chart.HistogramView, 4 + 2 * 65536
Host.Check "cells in the chart", Trovel.Chart.ColumnsFormatLevel, "3"
Host.Check "the legend's names", Trovel.Chart.Bars("Task").HistogramCumulativeShowLegend, 2
