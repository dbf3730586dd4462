' A user's view, stored as a text and restored, here or in another control.
Option Explicit
Const SortAscending = 1, SortDescending = 2, ovDay = 4096, ovExclude = 512, ovPattern = 3
Dim Second, Items, stored, i, told, seenThen, misbehaves

Sub Fill(control)
    Dim i, parent
    control.BeginUpdate
    control.SingleSel = False
    control.SingleSort = False
    control.ColumnAutoResize = False
    For i = 0 To 3
        control.Columns.Add("Column " & i).Key = Mid("abcd", i + 1, 1)
    Next
    For i = 0 To 99
        If i Mod 10 = 0 Then parent = control.Items.AddItem(99 - i) Else control.Items.InsertItem parent, , 99 - i
    Next
    control.EndUpdate
End Sub

' What can be seen of the arrangement.
Function Seen(control)
    Dim column, i, items
    Set items = control.Items
    For Each column In control.Columns
        Seen = Seen & column.Key & column.Position & "," & column.Width & "," & column.Visible & "," & column.SortOrder & _
               "," & column.FilterType & "," & column.Filter & "," & column.FormatLevel & vbLf
    Next
    For i = 0 To items.SelectCount - 1
        Seen = Seen & " " & items.ItemToIndex(items.SelectedItem(i))
    Next
    Seen = Seen & "|" & items.ItemToIndex(items.FocusItem) & "|" & items.VisibleItemCount & "|" & control.ScrollPos(True) & _
           "|" & control.ScrollPos(False) & "|" & control.FilterBarPromptVisible & control.FilterBarPromptPattern & "|" & control.FocusColumnIndex & "|" & _
           control.TreeColumnIndex & "|" & control.Chart.FirstVisibleDate & "|" & control.Chart.UnitWidth & "|" & _
           control.Chart.UnitScale & "|" & control.Chart.PaneWidth(True) & "|" & UBound(control.Chart.SelectDates)
End Function

told = 1  ' and more doesn't matter yet
Fill Trovel
Set Items = Trovel.Items
Host.Check "nothing to tell without columns", Host.NewControl().Layout, ""
Trovel.Columns(2).Position = 0
Trovel.Columns(0).Width = 391
Trovel.Columns(3).Visible = False
Trovel.Columns(1).FormatLevel = "0,2"
Trovel.Columns(0).FilterType = ovPattern + ovExclude
Trovel.Columns(0).Filter = "5"" x 7"
Trovel.ApplyFilter
Trovel.Columns(0).SortOrder = SortAscending
Trovel.FocusColumnIndex = 1
For i = 0 To 9
    If i Mod 3 Then Items.ExpandItem(Items.ItemByIndex(i * 10)) = True
Next
For Each i In Array(10, 11, 12, 20)
    Items.SelectItem(Items.ItemByIndex(i)) = True
Next
Trovel.Chart.UnitScale = ovDay
Trovel.Chart.UnitWidth = 25
Trovel.Chart.FirstVisibleDate = #3/14/2031#
Trovel.Chart.SelectDate(#3/16/2031#) = True
Trovel.Chart.PaneWidth(True) = 500
Trovel.ScrollPos(True) = 7
Trovel.ScrollPos(False) = 20
stored = Trovel.Layout
Set Second = Host.NewControl()
Fill Second
Second.Layout = stored
Host.Check "the same view", Seen(Second), Seen(Trovel)
Host.Wait 50
Host.Check "the same text", Second.Layout, stored
Second.Chart.PaneWidth(True) = 100
Host.Wait 0
Second.Layout = stored
Host.Check "scrolled as far beside a wider chart", Second.ScrollPos(False), 20

' Views name rows in the order of creation, which a document keeps for them when the rows stand in another.
Dim document, loaded
Function Selected(control)
    Dim i
    For i = 0 To control.Items.SelectCount - 1
        Selected = Selected & control.Items.CellCaption(control.Items.SelectedItem(i), 0) & " "
    Next
End Function
Trovel.SaveXML document
Set loaded = Host.NewControl()
loaded.SingleSel = False
loaded.LoadXML document
loaded.Layout = stored
Host.Check "the same rows are selected", Selected(loaded), Selected(Trovel)
Host.Check "and open", loaded.Items.VisibleItemCount, Items.VisibleItemCount
loaded.LoadXML Replace(document, "CreationIndex=""1", "CreationIndex=""-7")
Host.Check "no order is as good as damaged ones", loaded.Items.ItemCount, Items.ItemCount

' The host hears of it once, and may store it then.
Sub Trovel_LayoutChanged()
    told = told + 1
    If told > 1 Then Exit Sub
    seenThen = Seen(Trovel)
    Trovel.Layout = "HScroll=0"
End Sub
Trovel.Columns(0).Width = 50
Trovel.Columns(2).Position = 3
Trovel.Columns(3).Visible = True
Trovel.ClearFilter
Host.Wait 50
told = 0
Trovel.Layout = stored
Host.Wait 50
Host.Check "told once", told, 1
Host.Check "all was restored then", seenThen, Seen(Second)

' Columns are found by their keys, wherever they stand by now, in format levels too.
Set Second = Host.NewControl()
Second.SingleSort = False
Second.Columns.Add "new"
Fill Second
Second.Layout = "Columns=3;c0.key=""b"";c0.position=0;c0.width=77;c0.formatlevel=""1/2:20"";c1.key=""c"";c2.key=""gone"";" & _
                "c2.width=9;SearchColumnIndex=1;TreeColumnIndex=2;MultipleSort=""C1:2"""
Host.Check "its width", Second.Columns("b").Width, 77
Host.Check "its place", Second.Columns("b").Position, 0
Host.Check "the others keep their order", Second.Columns("new").Position & Second.Columns("a").Position, "12"
Host.Check "columns in a format level", Second.Columns("b").FormatLevel, "3/2:20"
Host.Check "searched and sorted by", Second.SearchColumnIndex & Second.Columns("c").SortOrder, "3" & SortDescending
Host.Check "a column that is gone leaves the tree where it was", Second.TreeColumnIndex, 0

' The rows are sorted again, not only the header, and stay where they were scrolled to.
Dim sorted, row, order
Set sorted = Host.NewControl()
sorted.Columns.Add "a"
For row = 101 To 200
    sorted.Items.AddItem row
Next
sorted.Columns(0).SortOrder = SortDescending
Host.Wait 0
sorted.ScrollPos(True) = 10
stored = sorted.Layout
For Each order In Array(SortAscending, SortDescending)
    sorted.Columns(0).SortOrder = order
    sorted.Layout = stored
    Host.Wait 0
    Host.Check "the first row after " & order, sorted.Items.CellValue(sorted.Items.FirstVisibleItem, 0), 190
Next

' A column that the restored groups hide is there again without them.
Set Second = Host.NewControl()
Second.AllowGroupBy = True
Fill Second
Second.Layout = "Columns=3;c0.visible=0;c1.visible=1;c2.visible=1;MultipleSort=""C0:1"""
Host.Check "grouped", Second.IsGrouping & Second.Columns(0).Visible, "TrueFalse"
Second.Ungroup
Host.Check "ungrouped", Second.Columns(0).Visible, True

' What groups and families hide, and whether there are groups, comes back in a view; a document has neither.
Function Columns_(control)
    Dim column
    For Each column In control.Columns
        Columns_ = Columns_ & -CInt(column.Visible)
    Next
    Columns_ = Columns_ & control.IsGrouping
End Function
Dim grouped, ungrouped, zoomed, days
Set Second = Host.NewControl()
Second.AllowGroupBy = True
Fill Second
Second.Columns(0).ExpandColumns = "1,2"
Second.Columns(3).SortOrder = SortAscending
Host.Wait 0
Second.Columns(2).Visible = False
Host.Check "one is open, one makes groups", Columns_(Second), "0100True"
Second.TreeColumnIndex = 3
Second.Group
Host.Check "the tree stands in another column", Second.TreeColumnIndex, 1
grouped = Second.Layout
Second.SaveXML document
Second.Ungroup
Second.Columns(0).Expanded = False
Host.Check "neither", Columns_(Second), "1001False"
ungrouped = Second.Layout
Second.Layout = grouped
Host.Check "open and grouped", Columns_(Second), "0100True"
Second.Columns(3).Visible = True
Second.Layout = grouped
Host.Check "without what was shown since", Columns_(Second), "0100True"
Second.Layout = ungrouped
Host.Check "neither again", Columns_(Second), "1001False"
Second.AllowGroupBy = False
Second.Layout = grouped
Host.Check "the tree without groups", Second.TreeColumnIndex, 3
Second.AllowGroupBy = True
Second.LoadXML document
Host.Check "loaded", Columns_(Second), "1101False"

' A view hides columns beside those of its groups, and closes families that these belong to.
Set Second = Host.NewControl()
Second.AllowGroupBy = True
Fill Second
Second.Columns(1).Visible = False
Second.Columns(0).SortOrder = SortAscending
Host.Wait 0
grouped = Second.Layout
Second.Ungroup
Second.Columns(1).Visible = True
Second.Layout = grouped
Host.Check "the tree stands in a column that is seen", Second.TreeColumnIndex, 2
Second.Columns(2).Visible = False
Host.Wait 0
Host.Check "also when that is hidden", Second.TreeColumnIndex, 3
Second.Columns(2).Visible = True
Second.Columns(1).Visible = True
Second.Columns(2).ExpandColumns = "3"
Host.Wait 0
Second.Columns(3).SortOrder = SortAscending
Host.Wait 0
Second.Columns(2).Expanded = False
Second.Layout = Second.Layout
Host.Check "a closed family", Columns_(Second), "0110True"
grouped = Second.Layout
Second.Columns(3).Visible = True
stored = Second.Layout
For Each i In Array(Array(grouped, "0110True"), Array(stored, "0111True"))
    Set Second = Host.NewControl()
    Second.AllowGroupBy = True
    Fill Second
    Second.Columns(2).ExpandColumns = "3"
    Second.Layout = i(0)
    Host.Check "the same the next day", Columns_(Second), i(1)
Next

' Headings come anew with each grouping: a row that came later is told from them, and the same ones are closed though
' others were added.
Dim teams, task
Set teams = Host.NewControl()
teams.SingleSort = False
teams.AllowGroupBy = True
teams.Columns.Add "Task"
teams.Columns.Add "Team"
Function IsOpen(task)
    IsOpen = teams.Items.ExpandItem(teams.Items.ItemParent(teams.Items.FindItem(task, 0)))
End Function
teams.Items.AddItem Array("a", "X")
teams.Items.AddItem Array("b", "Y")
teams.Columns(1).SortOrder = SortAscending
Host.Wait 0
task = teams.Items.AddItem(Array("c", "W"))
teams.Items.SelectItem(task) = True
teams.Items.ExpandItem(teams.Items.ItemParent(teams.Items.FindItem("a", 0))) = False
stored = teams.Layout
teams.Ungroup
teams.Items.AddItem Array("d", "V")
teams.Layout = stored
Host.Check "a row that came into a group", Selected(teams), "c "
Host.Check "its team is closed", IsOpen("a") & IsOpen("b") & IsOpen("c") & IsOpen("d"), "FalseTrueTrueTrue"
teams.Columns(1).SortOrder = SortDescending
Host.Wait 0
teams.Layout = "MultipleSort=""C1:2"";Collapse=""4"";Select=""4"""
Host.Check "older views count headings as they were made", Selected(teams) & IsOpen("a") & IsOpen("b"), "Y TrueFalse"

' As many days stand together as in the view.
Second.Chart.PaneWidth(True) = 300
Second.Chart.LevelCount = 2
Second.Chart.UnitScale = ovDay
Host.Wait 0
stored = Second.Layout
Second.Chart.Zoom #6/1/2026#, #7/1/2026#
Host.Check "zoomed", Second.Chart.Level(1).Count > 1, True
zoomed = Second.Layout
days = Second.Chart.Level(1).Count
Second.Layout = stored
Host.Check "single days", Second.Chart.Level(1).Count, 1
Second.Layout = zoomed
Host.Check "several", Second.Chart.Level(1).Count, days
Second.Layout = "Chart.UnitScale=" & Second.Chart.UnitScale
Host.Check "an older view doesn't tell how many", Second.Chart.Level(1).Count, days

' What is left out of a view wasn't there.
Second.Items.SelectItem(Second.Items.ItemByIndex(3)) = True
Second.FilterBarPromptVisible = True
Second.FilterBarPromptPattern = "no such row"
Second.ApplyFilter
Second.Layout = "HasFilter=0;Collapse=""0-19"""
Host.Check "neither words nor selection", Second.FilterBarPromptPattern & Second.Items.SelectCount, "0"
Host.Check "all rows but those of the two", Second.Items.VisibleItemCount, 82
Second.FilterBarPromptVisible = True
Second.FilterBarPromptPattern = "no such row"
Second.ApplyFilter
Second.FilterBarPromptVisible = False  ' the list is filtered anew after a pause
Second.Layout = "HasFilter=0;Collapse=""0-19"""
Host.Check "before that pause", Second.Items.VisibleItemCount, 82
Second.Layout = "Select=""0-2147483647 0-2147483647"";Collapse="""""
Host.Check "everything", Second.Items.SelectCount & " " & Second.Items.VisibleItemCount, "100 82"
Second.Layout = "nothing of a view"
Host.Check "still", Second.Items.SelectCount, 100

' Handlers may take away what is being restored.
Sub Trovel_BeforeExpandItem(item, Cancel)
    If misbehaves Then Items.RemoveAllItems
End Sub
Sub Trovel_FilterChange()
    If misbehaves And Trovel.Columns.Count > 2 Then Trovel.Columns.Remove 0
End Sub
stored = Trovel.Layout
Trovel.Layout = "Collapse=""0-99"""
misbehaves = True
Trovel.Layout = stored
Host.Check "nothing is left to restore", Items.ItemCount & " " & Trovel.Columns.Count, "0 3"

' The days of a filter stay where dates are written another way.
sorted.Columns.Add("day").FilterType = 4
sorted.Columns("day").Filter = "3/2/2026 to 3/12/2026"
stored = sorted.Layout
Host.Country "en-GB"
sorted.Layout = stored
Host.Check "days", sorted.Columns("day").Filter, "02/03/2026 to 12/03/2026"

' So do numbers and chosen values, as each column words them; the same control follows as well.
Dim rows, column, kept(4), passed(4)
Set rows = sorted.Items
Function Passed_()
    For i = 0 To 11
        If rows.IsItemVisible(rows.ItemByIndex(i)) Then Passed_ = Passed_ & i & " "
    Next
End Function
Host.Country "en-US"
sorted.ClearFilter
sorted.Columns.Clear
sorted.Columns.Add "amount"
sorted.Columns.Add("weight").FormatColumn = "value + ' kg'"
sorted.Columns.Add("double").ComputedField = "%0 * 1.5"
sorted.Columns.Add "version"
sorted.Columns.Add "day"
For i = 0 To 11
    rows.AddItem Array(i + 0.5, i + 0.5, "", "1." & i, DateSerial(2026, 1 + i, 10))
Next
For column = 0 To 4
    sorted.Columns(column).FilterType = 240
    sorted.Columns(column).Filter = rows.CellCaption(rows.ItemByIndex(10), column) & "|" & _
                                    rows.CellCaption(rows.ItemByIndex(3), column)
    If column = 0 Then sorted.Columns(0).FilterType = 5
    If column = 0 Then sorted.Columns(0).Filter = "> 3.25 < 5.75"
    sorted.ApplyFilter
    passed(column) = Passed_()
    kept(column) = sorted.Layout
    sorted.ClearFilter
Next
Host.Check "a number, chosen values", passed(0) & "," & passed(4), "3 4 5 ,3 10 "
For Each told In Array("en-GB", "de-DE")
    Host.Country told
    For column = 0 To 4
        sorted.Layout = kept(column)
        Host.Check sorted.Columns(column).Filter & " in " & told, Passed_(), passed(column)
        kept(column) = sorted.Layout
    Next
Next
Host.Country "en-US"
sorted.ApplyFilter
Host.Check sorted.Columns(4).Filter & " back home", Passed_(), passed(4)
