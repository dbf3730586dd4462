' Reads, selects and presses as a screen reader does, which hears of the control what the system tells of every program.
Option Explicit
Const TakeSelection = 2, AddToSelection = 8
Dim Columns, Items, phase, task, last, heard, refuses

Sub Trovel_SelectionChanged() : heard = heard & "selected " : End Sub
Sub Trovel_BeforeExpandItem(Item, Cancel)
    heard = heard & "expanding "
    Cancel = refuses
End Sub
Sub Trovel_CellStateChanged(Item, ColIndex) : heard = heard & "checked " & ColIndex & " " : End Sub
Sub Trovel_CellImageClick(Item, ColIndex) : heard = heard & "icon " : End Sub
Sub Trovel_ButtonClick(Item, ColIndex, Key) : heard = heard & "button " : End Sub
Sub Trovel_AnchorClick(AnchorID, Options) : heard = heard & "link " & AnchorID & " " : End Sub
Sub Trovel_Click() : heard = heard & "click " : End Sub
Sub Trovel_ColumnClick(Column) : heard = heard & "column " & Column.Caption & " " : End Sub

Function HeardOf(action)
    HeardOf = action & ": " & heard
    heard = ""
End Function

Host.Resize 450, 200
Set Columns = Trovel.Columns
Set Items = Trovel.Items
Trovel.BeginUpdate
Trovel.LinesAtRoot = -1
Trovel.SingleSel = False
Columns.Add("Task").HTMLCaption = "<b>Task</b>"
Columns.Add "Owner"
Columns(1).DisplayFilterButton = True
phase = Items.AddItem(Array("Shell", ""))
task = Items.InsertItem(phase, , Array("<b>Raise</b> walls", "Tomasz"))
Items.CellValueFormat(task, 0) = 1
Items.CellHasCheckBox(task, 0) = True
Items.CellImage(task, 0) = 1
Items.CellHasButton(task, 1) = True
last = Items.AddItem(Array("Garden", "Ines"))
Items.EnableItem(last) = False
Items.ExpandItem(phase) = True
Items.SelectItem(phase) = True
Trovel.EndUpdate
Host.Wait 0
heard = ""

Dim line, expected
For Each line In Array( _
    "client", _
    "  grouping: Header", _
    "    column header: Task", _
    "    column header: Owner", _
    "      drop down button: Filter", _
    "  outline: Items", _
    "    outline item: Shell = 0 (selected, focused, expanded)", _
    "      outline button: Collapse", _
    "      cell: Shell (selected, focused)", _
    "      cell (selected)", _
    "    outline item: Raise walls = 1", _
    "      cell: Raise walls", _
    "        check button: Raise walls", _
    "        graphic: Icon", _
    "      push button: Tomasz", _
    "    outline item: Garden = 0 (unavailable)", _
    "      cell: Garden (unavailable)", _
    "      cell: Ines (unavailable)")
    expected = expected & vbLf & line
Next
Host.Check "all that is seen of the list", Left(vbLf & Host.Read, Len(expected)), expected

Host.Check "a row is selected", HeardOf(Host.SelectPart("outline item: Garden")), "True: selected "
Host.Check "a second one, too", HeardOf(Host.SelectPart("outline item: Raise walls", AddToSelection)), "True: selected "
Host.Check "now there are two", Items.SelectCount, 2
Items.SelectableItem(phase) = False
Host.Check "one that can't be selected", HeardOf(Host.SelectPart("outline item: Shell", TakeSelection)), "False: "

Host.Check "check box", HeardOf(Host.PressPart("check button: Raise")), "True: checked 0 click "
Host.Check "it says so", InStr(Host.Read, "check button: Raise walls (checked)") > 0, True
Host.Check "icon", HeardOf(Host.PressPart("graphic")), "True: selected icon click "
Host.Check "button", HeardOf(Host.PressPart("push button: Tomasz")), "True: click button "
Items.CellValue(task, 0) = "<b>Raise</b> <a walls>wa<b>lls</b></a>"
Host.Check "a link", HeardOf(Host.PressPart("link: walls")), "True: link walls click "
Host.Check "a header sorts", HeardOf(Host.PressPart("column header: Owner")), "True: click column Owner "
Host.Check "and says how", InStr(Host.Read, "column header: Owner = Descending") > 0, True
refuses = True
Host.Check "the host refuses", HeardOf(Host.PressPart("outline item: Shell")), "False: expanding "
refuses = False
Host.Check "collapsed by its button", HeardOf(Host.PressPart("outline button")), "True: expanding click "
Host.Check "the row is collapsed", Items.ExpandItem(phase), False

Host.Check "what lies there", Host.ReadAt(30, 5), "column header: Task"

' What drops down is read, too.
Dim dropped
Sub ReadFilter() : dropped = Host.Read : End Sub
Sub LeaveFilter() : Host.Type "{Esc}" : End Sub
Host.Later 200, "ReadFilter"
Host.Later 500, "LeaveFilter"
Host.PressPart "drop down button: Filter"
For Each line In Array("client: Filter", "static text: Filter For:", "outline item: (All)", "cell: Tomasz")
    Host.Check "in the filter, " & line, InStr(dropped, line) > 0, True
Next

' Columns that have opened into others, and one that shows others in its header.
Dim heading, opened
Trovel.Columns.Clear
For Each heading In Array("Dates", "Start", "End", "Place", "Street", "Town")
    Trovel.Columns.Add(heading).Visible = heading <> "Street" And heading <> "Town"
Next
Trovel.Columns(0).ExpandColumns = "1,2"
Trovel.Columns(3).FormatLevel = "5,4,""Where"""
Host.Wait 50
heard = ""
opened = Host.Read
expected = ""
For Each line In Array("  grouping: Header", "    column header: Dates", "      outline button: Collapse (expanded)", _
    "    column header: Start", "    column header: End", "    column header: Town", "    column header: Street", "    static text: Where", "  ")
    expected = expected & vbLf & line
Next
Host.Check "headers above and in others", Mid(opened, InStr(opened, vbLf & "  grouping: Header"), Len(expected)), expected
Host.Check "columns collapse by their button", HeardOf(Host.PressPart("outline button: Collapse")) & Trovel.Columns(0).Expanded, "True: click False"
Host.Check "it says so", InStr(Host.Read, "outline button: Expand (collapsed)") > 0, True
Host.Check "a header in another sorts", HeardOf(Host.PressPart("column header: Street")), "True: click column Street "

' From right to left the header is read as the rows are.
Trovel.Columns.Clear
Trovel.Columns.Add "First"
Trovel.Columns.Add "Second"
Trovel.RightToLeft = True
Host.Wait 50
Host.Check "from right to left", InStr(Host.Read, "    column header: First" & vbLf & "    column header: Second") > 0, True

' Small windows beside the list.
Trovel.RightToLeft = False
Trovel.Appearance = 0
Trovel.Chart.PaneWidth(True) = 0
Trovel.Columns(1).Visible = False
Host.Resize 500, 200
Host.Wait 0
Trovel.ColumnsFloatBarVisible = True
Host.Wait 0
Host.Resize 300, 200
Host.Wait 0
Host.Check "a hidden column", Host.ReadAt(430, 8), "column header: Second"
Trovel.ColumnsFloatBarVisible = False
Trovel.ToolTipDelay = 1
Trovel.ShowToolTip "<b>Due</b> tomorrow", "Roof", 0, 50, 100
Host.Wait 200
Host.Check "a tooltip", Host.ReadAt(55, 105), "tool tip: Roof, Due tomorrow"
