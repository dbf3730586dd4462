Option Explicit
' A host filters the items by what the filters of the columns say, joined by its criteria.
Const Pattern = 3, Numeric = 5, Check = 6, Exclude = &H200, RootsWithoutChilds = 2
Dim Items, heard, each_
Set Items = Trovel.Items
Trovel.Columns.Add "Name"
Trovel.Columns.Add "Cost"
For Each each_ In Array(Array("oak", 5), Array("ash", 50), Array("elm", 500), Array("beech", 5000))
    Items.AddItem each_
Next

Sub Trovel_FilterChanging()
    heard = heard & "<"
End Sub
Sub Trovel_FilterChange()
    heard = heard & ">"
End Sub
Function Shown()
    Dim i, item
    item = Items.FirstVisibleItem
    Do While item <> 0
        Shown = Trim(Shown & " " & Items.CellCaption(item, 0))
        item = Items.NextVisibleItem(item)
    Loop
End Function

Trovel.Columns(0).FilterType = Pattern
Trovel.Columns(0).Filter = "*e*"
Trovel.Columns(1).FilterType = Numeric
Trovel.Columns(1).Filter = "< 1000"
Host.Check "not yet", Shown(), "oak ash elm beech"
Trovel.ApplyFilter
Host.Check "all of them", Shown(), "elm"
Trovel.FilterCriteria = "%0 or %1"
Trovel.ApplyFilter
Host.Check "one of them", Shown(), "oak ash elm beech"
Trovel.FilterCriteria = "not %0"
Trovel.ApplyFilter
Host.Check "others than named must pass", Shown(), "oak ash"
Trovel.FilterCriteria = "%0 OR"
Trovel.ApplyFilter
Host.Check "wrong criteria", Shown(), "elm"
Trovel.Columns(0).FilterType = Pattern + Exclude
Trovel.FilterCriteria = ""
Trovel.ApplyFilter
Host.Check "excluded", Shown(), "oak ash"
Trovel.ClearFilter
Host.Check "cleared", Shown(), "oak ash elm beech"

Trovel.Columns(0).FilterType = Pattern
Trovel.Columns(0).Filter = "*e*"
Trovel.ApplyFilter
Trovel.PutItems Array("elder", "fir")
Host.Check "what is put in passes or stays hidden", Shown(), "elm beech elder"
Items.ItemPosition(Items.ItemByIndex(5)) = 0
Items.ItemPosition(Items.ItemByIndex(4)) = 0
Host.Check "moved among the shown ones", Shown(), "elder elm beech"
Trovel.ClearFilter
Host.Check "and among all", Shown(), "oak ash fir elder elm beech"
Items.RemoveItem Items.ItemByIndex(5)
Items.RemoveItem Items.ItemByIndex(4)

heard = ""
Trovel.ClearFilter
Host.Check "nothing to clear", heard, ""
Trovel.ApplyFilter
Host.Check "events", heard, "<>"

' The headings of groups are no rows: what is empty in them matches nothing.
Trovel.AllowGroupBy = True
Trovel.SingleSort = False
Trovel.Columns(0).SortOrder = 1
Host.Wait 0
Trovel.Columns(0).FilterType = 0
Trovel.Columns(1).Filter = "< 50"
Trovel.ApplyFilter
Host.Check "grouped", Shown(), "oak oak"

' The row with the focus is brought into view.
Dim i
Trovel.Columns.Clear
Trovel.Columns.Add "Number"
For i = 1 To 300
    Items.AddItem i
Next
Host.Wait 0
Items.SelectItem(Items.ItemByIndex(200)) = True
Trovel.Columns(0).FilterType = Numeric
Trovel.Columns(0).Filter = "> 10"
Trovel.ApplyFilter
Host.Check "the focus after filtering", Items.IsItemVisible(Items.FocusItem), True

' Dates and numbers pass by themselves, not by how they are shown.
Trovel.Columns.Clear
Trovel.Columns.Add("Due").FormatColumn = "`soon`"
Trovel.Columns.Add("Done").Editor.EditType = 13
Items.AddItem Array(#5/4/2026#, 40)
Items.AddItem Array(#5/5/2026#, 60)
Items.AddItem Array(#5/6/2026#, 80)
Trovel.Columns(0).FilterType = 4
Trovel.Columns(0).Filter = #5/5/2026#
Trovel.Columns(1).FilterType = Numeric
Trovel.Columns(1).Filter = "< 70"
Trovel.ApplyFilter
Host.Check "from a date, below a number", Items.VisibleCount & Items.CellValue(Items.FirstVisibleItem, 1), "160"
Trovel.Columns(1).Editor.EditType = 1
Trovel.Columns(1).FormatColumn = "value + ' %'"
Trovel.Columns.Add("Left").ComputedField = "100 - %1"
Trovel.Columns(2).FormatColumn = "value + ' %'"
Items.CellValue(Items.ItemByIndex(1), 1) = "60"
Trovel.Columns(2).FilterType = Numeric
Trovel.Columns(2).Filter = "> 30"
Trovel.ApplyFilter
Host.Check "as a text, and computed", Items.VisibleCount & Items.CellValue(Items.FirstVisibleItem, 1), "160"

' A date without a time counts whole.
Dim passed
Trovel.Columns.Clear
Trovel.Columns.Add "Delivery"
For i = 8 To 20 Step 4
    Items.AddItem #3/9/2026# + i / 24
Next
Trovel.Columns(0).FilterType = 4
For Each each_ In Array(Array("3/9/2026 10:00 to 3/9/2026 16:00", "12 16"), Array("to 3/9/2026 12:00", "8 12"), _
                        Array("3/9/2026 14:00 to", "16 20"), Array("3/9/2026 9:00 to 3/9/2026", "12 16 20"), _
                        Array("3/9/2026 12:00", "12"))
    Trovel.Columns(0).Filter = each_(0)
    Trovel.ApplyFilter
    passed = ""
    For i = 0 To 3
        If Items.IsItemVisible(Items.ItemByIndex(i)) Then passed = Trim(passed & " " & 8 + 4 * i)
    Next
    Host.Check each_(0), passed, each_(1)
Next

' Rows that are hidden in their places come back as high as the host made them, also from a document.
Dim plan
Trovel.FilterInclude = 4
Trovel.ApplyFilter
Items.ItemHeight(Items.ItemByIndex(2)) = 40
Host.Check "hidden", Items.ItemHeight(Items.ItemByIndex(2)), 0
Trovel.SaveXML plan
Trovel.ClearFilter
Host.Check "back", Items.ItemHeight(Items.ItemByIndex(2)), 40
Trovel.LoadXML plan
Host.Check "back from a document", Items.ItemHeight(Items.ItemByIndex(2)), 40

' A column that goes takes its filter with it.
Trovel.ClearFilter
Trovel.Columns.Add("Done").FilterType = 2
Trovel.ApplyFilter
Trovel.Columns.Remove "Done"
Host.Check "all are back", Items.VisibleItemCount, 4
