' Columns that open into others, which then stand below them in the header.
Option Explicit
Dim columns, lists, name, test, i, told

' The shown columns in their order, with a star at those that are expanded.
Function Shown()
    Dim position, column
    For position = 0 To columns.Count - 1
        For Each column In columns
            If column.Position = position And column.Visible Then Shown = Shown & column.Caption
            If column.Position = position And column.Expanded Then Shown = Shown & "*"
        Next
    Next
End Function

Sub Start(expandColumns)
    columns.Clear
    For i = 0 To 4
        columns.Add(Chr(65 + i)).ExpandColumns = expandColumns(i)
    Next
End Sub

Sub Trovel_LayoutChanged()
    told = told + 1
End Sub

Set columns = Trovel.Columns
Trovel.ColumnAutoResize = False
Trovel.Chart.PaneWidth(True) = 0
' The lists of the columns, what is seen at first, and once the first of them is collapsed and expanded again.
For Each test In Array( _
    Array(Array("1,2,3", "", "", "", ""), "*BCDE", "AE", "*BCDE"), _
    Array(Array("0,1,2", "", "", "", ""), "A*BCDE", "ADE", "A*BCDE"), _
    Array(Array("1,2", "", "3,4", "", ""), "*B*DE", "A", "*BC"), _
    Array(Array("1,2,", "", "", "", ""), "A*BCDE", "ADE", "A*BCDE"), _
    Array(Array("", "", "x", "", ""), "*ABDE", "*ABDE", "*ABDE"), _
    Array(Array("x,7,-1,99999999999", "", "", "", ""), "ABCDE", "ABCDE", "ABCDE"), _
    Array(Array("1", "0", "3", "", ""), "ABCDE", "ABCDE", "ABCDE"), _
    Array(Array("1", "", "1,3", "", ""), "*B*DE", "A*DE", "*B*DE"))
    lists = test(0)
    name = lists(0) & ";" & lists(1) & ";" & lists(2)
    Start lists
    Host.Check name, Shown(), test(1)
    columns(0).Expanded = False
    Host.Check name & " collapsed", Shown(), test(2)
    columns(0).Expanded = True
    Host.Check name & " expanded", Shown(), test(3)
Next

' What a column has opened into goes with it.
Start Array("1,2", "", "", "", "")
columns(0).Position = 4
Host.Check "moved", Shown(), "DE*BC"
columns(0).Expanded = False
Host.Check "and collapsed there", Shown(), "DEA"

' The button in the header, and the header above the others.
Start Array("1,2", "", "", "", "")
Trovel.HeaderHeight = 20
Host.Wait 50
Host.Check "above both", Trovel.ColumnFromPoint(70, 10) & Trovel.ColumnFromPoint(70, 30) & Trovel.ColumnFromPoint(10, 30), "021"
If Host.ArgCount Then Host.Shot Host.Args(0)
told = 0
Host.Click 7, 10
Host.Wait 50
Host.Check "collapsed by its button", Shown() & told, "ADE1"
Host.Click 7, 10
Host.Check "expanded again", Shown(), "*BCDE"
columns(0).DisplayExpandButton = False
Host.Click 7, 10
Host.Check "sorted without a button", Shown() & columns(0).SortOrder, "*BCDE2"

' From right to left it is one header, too, with one button.
Trovel.RightToLeft = True
Start Array("1,2", "", "", "", "")
Host.Wait 50
For i = 0 To 799
    If Trovel.ColumnFromPoint(i, 10) = 0 Then Exit For
Next
Host.Click i + columns(1).Width + 7, 10
Host.Check "in its middle", Shown(), "EDCB*"
Host.Click i + 7, 10
Host.Check "at its left end", Shown(), "EDA"

' Its columns are read in their order, and go together.
Start Array("0,1,2", "", "", "", "")
columns(0).Expanded = False
Host.Check "collapsed from right to left", Shown(), "EDA"
columns(0).Expanded = True
Host.Check "expanded from right to left", Shown(), "EDCBA*"
Start Array("0,1,2", "", "", "", "")
Host.Check "columns added there", Shown(), "EDCBA*"
Trovel.Appearance = 0
Host.Resize 400, 200
Host.Check "one header above the family", Trovel.ColumnFromPoint(390, 10) & Trovel.ColumnFromPoint(220, 10), "00"
Host.Drag 176, 30, 390, 10
Host.Wait 50
Host.Check "another one dragged before it", Shown(), "ECBA*D"

' However few levels the chart has, and beside a header of several lines.
Trovel.RightToLeft = False
Trovel.HeaderHeight = 20
Function HeaderAt(x)
    For i = 10 To 50 Step 20
        HeaderAt = HeaderAt & " " & Trovel.ColumnFromPoint(x, i)
    Next
End Function
Trovel.Chart.LevelCount = 1
Start Array("1,2", "", "", "", "")
For Each i In columns
    i.Width = 80
Next
Host.Wait 0
Host.Check "the expanded column's header", HeaderAt(100), " 0 2 -1"
columns(3).FormatLevel = "3/4/1"
Host.Wait 0
Host.Check "of three lines", HeaderAt(200), " 3 4 1"
Host.Check "beside it", HeaderAt(100), " -1 0 2"

' A column among its own family keeps its button in a header that it arranges.
Start Array("0,1,2", "", "", "", "")
columns(0).FormatLevel = "0/4"
Host.Wait 0
For Each i In Array("ADE", "A*BCDE")
    Host.Click 7, 10
    Host.Wait 0
    Host.Check "by its button", Shown(), i
Next

' Within one update: the chart has the level that the columns need, and who opens into none is shown again.
Start Array("", "", "", "", "")
Trovel.Chart.PaneWidth(True) = 200
Host.Wait 0
Trovel.BeginUpdate
columns(0).ExpandColumns = "1,2"
Trovel.Chart.Level(0).Label = "<%ddd%>"
Trovel.EndUpdate
Host.Wait 0
Host.Check "the label of the upper level", Trovel.Chart.Level(0).Label, "<%ddd%>"
columns(0).ExpandColumns = ""
Host.Check "without a list", Shown(), "ABCDE"
columns(0).ExpandColumns = "4"
Host.Wait 0
columns.Remove 4
Host.Check "without the column that stood for it", Shown(), "BCDA"

Start Array("", "", "", "", "")
Trovel.Chart.PaneWidth(True) = 0
Trovel.SearchColumnIndex = 0
Host.Wait 0
columns(0).ExpandColumns = "1"
Host.Wait 0
Host.Check "the search goes on in a column that is seen", Trovel.SearchColumnIndex <> 0, True
