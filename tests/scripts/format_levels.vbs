' A wide cell shows other cells of its row, and its header their headers: all that these do works there.
Option Explicit
Dim Items, first, second, told, i, c, column, hit
Set Items = Trovel.Items
Trovel.Chart.PaneWidth(True) = 0
Trovel.Appearance = 0

Sub Trovel_ColumnClick(Column)
    told = told & "clicked " & Column.Caption & " "
End Sub
Sub Trovel_LayoutChanged()
    told = told & "arranged "
End Sub
Sub Trovel_AnchorClick(AnchorID, Options)
    told = told & "anchor " & AnchorID & " "
End Sub
Sub Trovel_Edit(Item, ColIndex, Cancel)
    told = told & "edits " & ColIndex & " "
End Sub

Sub Expect(what, expected)
    Host.Wait 0
    Host.Check what, Trim(told), expected
    told = ""
End Sub
Sub Press(keys, expected)
    Host.Type keys
    Host.Wait 0
    Host.Check keys, Items.CellCaption(Items.FocusItem, Trovel.FocusColumnIndex), expected
End Sub

' Contact: 1 Name          | 5 Notes
'          2 Street 3 City |
Trovel.BeginUpdate
Trovel.DefaultItemHeight = 36
For Each c In Array("Contact", "Name", "Street", "City", "Never", "Notes")
    Set column = Trovel.Columns.Add(c)
    column.Visible = c = "Contact" Or c = "Notes"
Next
Trovel.Columns(0).FormatLevel = "1/2,3"
Trovel.Columns(0).Def(32) = "1/2,3"
Trovel.Columns(2).Def(0) = True ' a check box
Trovel.Columns(3).Editor.EditType = 1
For i = 1 To 2
    first = Items.AddItem()
    For c = 1 To 5
        Items.CellValue(first, c) = Trovel.Columns(c).Caption & i
    Next
Next
second = first
first = Items.RootItem(0)
Trovel.EndUpdate
Host.Resize 400, 200
Host.Wait 0

' The header has two lines of 18 pixels, the rows begin below.
Items.SelectItem(first) = True
Trovel.FocusColumnIndex = 1
told = ""
Press "{Down}", "Street1"
Press "{Right}", "City1"
Press "{Up}", "Name1"
Press "{Down 2}", "Name2"
Press "{Up}", "Street1"
Press "{Right 2}", "Notes1"
Press "{Left}", "Name1"
Press "{Tab}", "Street1"
Press "{Tab}", "City1"
Press "{Tab}", "Notes1"
Trovel.RightToLeft = True
Press "{Tab}", "Name1"
Trovel.RightToLeft = False
Trovel.FocusColumnIndex = 5
Host.Wait 0
told = ""

Host.Click 10, 36 + 27
Host.Check "the box of a part", Items.CellState(first, 2), 1
Expect "a cell without an editor", ""
Host.Click 150, 36 + 36 + 27
Expect "an editor in a part", "edits 3"
Host.Type "x{Enter}"
Host.Wait 0
Host.Check "what was typed", Items.CellValue(second, 3), "x"
With Trovel.Columns(3).Editor
    .EditType = 3
    .AddItem 1, "one"
    .AddItem 2, "two"
End With
Host.Click 150, 36 + 36 + 27
Host.Type "{F4}"
Host.Wait 0
Host.Click 110, 36 + 72 + 27
Host.Check "what drops down has rows as high as its texts", Items.CellValue(second, 3), 2
told = ""

Host.Click 150, 27
Expect "the header of a part sorts", "clicked City"
Host.Check "by its column", Trovel.Columns(3).SortOrder <> 0, True
Host.Drag 10, 27, 10, 9
Expect "headers trade places", "arranged"
Host.Check "in the header", Trovel.Columns(0).FormatLevel, "2/1,3"
Host.Check "and the cells", Trovel.Columns(0).Def(32), "2/1,3"
Trovel.HeaderAppearance = 1
Trovel.Columns(0).FormatLevel = "2/1[bg=65535],3"
Host.Wait 0
Host.Check "a part has the colour that the level gives it", Host.Pixel(90, 27), 65535

' Captions of the text itself have links too.
Trovel.Columns(0).Def(32) = """<a 7>call</a>"",3"
Host.Wait 0
Host.Click 8, 36 + 18
Expect "a link between the parts", "anchor 7"

' A text without a meaning leaves everything as it was.
Trovel.Columns(0).Def(32) = "[b=0]"
Items.CellValue(second, 0) = "Contact2"
Host.Wait 0
Trovel.FocusColumnIndex = 0
Press "{Right}", "Notes2"
Press "{Left}", "Contact2"

' A part comes into view by the column that shows it, and a wide one scrolls as far as it needs.
Trovel.ColumnAutoResize = False
Trovel.Columns(0).Width = 900
Items.CellFormatLevel(second, 0) = "1,2,3"
Items.CellFormatLevel(second, 5) = "4"
Host.Wait 0
Trovel.EnsureVisibleColumn 2
Host.Check "the second third of 900 pixels", Trovel.ScrollPos(False), 200
Trovel.EnsureVisibleColumn 4
Host.Check "another column", Trovel.ScrollPos(False) > 500, True

' Rows grow with the texts that wrap in a part: each line without a height as much as the highest.
Trovel.Columns(0).Width = 200
Items.CellFormatLevel(first, 0) = "20;1/2:100,3/4"
Items.CellFormatLevel(first, 5) = ""
Items.CellSingleLine(first, 2) = False
Items.CellValue(first, 2) = "one" & vbCrLf & "two" & vbCrLf & "three"
Host.Wait 0
Host.Check "one line of 20 pixels and two of three texts", Items.ItemHeight(first) > 20 + 2 * 36, True
Items.CellValue(first, 2) = "one"
Host.Wait 0
Host.Check "and shrink again", Items.ItemHeight(first) < 20 + 2 * 25, True
Items.CellSingleLine(first, 2) = True
Host.Wait 0
Host.Check "to their own height where nothing wraps", Items.ItemHeight(first), 36
