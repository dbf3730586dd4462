' Somebody works in the list: what clicks and keys do, and the events in their order.
Option Explicit
Dim Items, i, p, told
Set Items = Trovel.Items
Trovel.Chart.PaneWidth(True) = 0

Function NameOf(item)
    If item Then NameOf = Items.CellCaption(item, 0)
End Function
Sub Tell(text)
    told = told & text & " "
End Sub
Sub Trovel_SelectionChanged()
    Tell "selected " & Items.SelectCount
End Sub
Sub Trovel_FocusChanged()
    Tell "focus " & NameOf(Items.FocusItem) & "/" & Trovel.FocusColumnIndex
End Sub
Sub Trovel_AfterExpandItem(Item)
    Tell "expanded " & Items.ExpandItem(Item)
End Sub
Sub Trovel_CellStateChanged(Item, ColIndex)
    Tell "checked " & Items.CellState(Item, ColIndex)
End Sub
Sub Trovel_CellImageClick(Item, ColIndex)
    Tell "image"
End Sub
Sub Trovel_ButtonClick(Item, ColIndex, Key)
    Tell "button"
End Sub
Sub Trovel_HyperLinkClick(Item, ColIndex)
    Tell "link"
End Sub
Sub Trovel_AnchorClick(AnchorID, Options)
    Tell "anchor " & AnchorID
End Sub
Sub Trovel_DblClick(Shift, X, Y)
    Tell "double"
End Sub

Sub Expect(what, expected)
    Host.Wait 0
    Host.Check what, Trim(told), expected
    told = ""
End Sub
Sub Press(keys, expected)
    Host.Type keys
    Expect keys, expected
End Sub
Sub ClickAt(x, row, keys, expected)
    Host.Click x, 27 + 18 * row, keys
    Expect x & " in row " & row & " " & keys, expected
End Sub

Trovel.Appearance = 0
Trovel.LinesAtRoot = -1
Trovel.BeginUpdate
For Each p In Array("Task", "Who", "Cost")
    Trovel.Columns.Add p
Next
For i = 1 To 5
    p = Items.AddItem(Array("Phase " & i, "Ann", i * 100))
    Items.InsertItem p, , Array("Task " & i, "Bob", 1)
Next
Items.CellHasCheckBox(Items.ItemByIndex(0), 1) = True
Items.CellHyperLink(Items.ItemByIndex(0), 2) = True
Items.CellHasButton(Items.ItemByIndex(2), 1) = True
Items.CellImage(Items.ItemByIndex(4), 1) = 1
Items.CellValueFormat(Items.ItemByIndex(6), 1) = 1
Items.CellValue(Items.ItemByIndex(6), 1) = "<a more>more</a>"
Items.SelectableItem(Items.ItemByIndex(8)) = False
Trovel.EndUpdate
Host.Resize 420, 260
Host.Wait 0
told = ""

ClickAt 60, 0, "", "selected 1"
Press "{Down}", "selected 1 focus Phase 2/0"
Press "{Right}", "expanded True"
Press "{Right}{Right}", "focus Phase 2/1 focus Phase 2/2"
Press "{Right}", "selected 1 focus Task 2/0"
Press "{Left}", "selected 1 focus Phase 2/2"
Press "{Left}{Left}{Left}", "expanded False focus Phase 2/1 focus Phase 2/0"
Press "{Tab}+{Tab}", "focus Phase 2/1 focus Phase 2/0"
Press "{End}", "selected 1 focus Phase 4/0"  ' the last one can't be selected
Press "{Home}", "selected 1 focus Phase 1/0"

ClickAt 146, 0, "", "checked 1"
ClickAt 300, 0, "", "focus Phase 1/2 link"
ClickAt 200, 1, "", "selected 1 focus Phase 2/1 button"
ClickAt 155, 3, "", "anchor more"
ClickAt 10, 1, "", "expanded True"
ClickAt 60, 1, "double", "focus Phase 2/0 expanded False double"

Trovel.SearchColumnIndex = 0
Press "Phase 4", "selected 1 focus Phase 3/0 selected 1 focus Phase 4/0"
Press "{Home} ", "selected 1 focus Phase 1/0"
Items.SelectItem(Items.FindItem("Task 4", 0)) = True
Expect "a row below a collapsed one", "focus Task 4/0 selected 1"
Press "x{Home}", "selected 1 focus Phase 1/0"
Trovel.Columns(0).AutoSearch = 1
Press "SE 3", "selected 1 focus Phase 2/0 selected 1 focus Phase 3/0"
Press "{Home}phase{F3}{F3}", "selected 1 focus Phase 1/0 selected 1 focus Phase 2/0 selected 1 focus Phase 3/0 " & _
    "selected 1 focus Phase 4/0"
Trovel.ExpandOnSearch = True
Press "{Home}taxx{Backspace 2}sk 4", "selected 1 focus Phase 1/0 expanded True selected 1 focus Task 1/0 expanded True " & _
    "selected 1 focus Task 4/0"
Press "phase{Backspace 6}phase 3", "selected 1 focus Phase 3/0"

Trovel.SingleSel = False
ClickAt 60, 0, "", "selected 1 focus Phase 1/0"
Press "+{Down}", "selected 2 focus Task 1/0"
Press "^{Down}", "focus Phase 2/0"
Press "^ ", "selected 3"
Host.Drag 60, 27, 200, 27 + 18 * 2
Expect "a drag over rows", "selected 1 focus Phase 1/0 selected 2 selected 3 focus Phase 2/0"
Host.Click 60, 27
Host.Drag 60, 27, 200, 27 + 18 * 2
Expect "and right after a click", "selected 1 focus Phase 1/0 selected 2 selected 3 focus Phase 2/0"
Press "1", "selected 1 focus Phase 1/0"
Trovel.RClickSelect = True
ClickAt 60, 1, "right", "selected 1 focus Task 1/0"

Trovel.ItemsAllowSizing = -1
Host.Drag 60, 18 * 2, 60, 18 * 2 + 10
Host.Wait 0
Host.Check "a row pulled higher", Items.ItemHeight(Items.ItemByIndex(0)), 28
Dim pulled
For pulled = 0 To 1  ' the first row has none above it
    Trovel.DefaultItemHeight = 18
    Items.ItemHeight(Items.ItemByIndex(0)) = 18
    Host.Wait 0
    Host.Drag 60, 36 + 18 * pulled, 60, 10
    Host.Wait 0
    Host.Check "row " & pulled & " pulled shut", Items.ItemHeight(Items.ItemByIndex(pulled)), 0
    Host.Drag 60, 19 + 18 * pulled, 60, 29 + 18 * pulled
    Host.Wait 0
    Host.Check "and open again", Items.ItemHeight(Items.ItemByIndex(pulled)), 10
Next
Items.ItemHeight(Items.ItemByIndex(0)) = 0
Host.Wait 0
Host.Drag 60, 19, 60, 29
Host.Wait 0
Host.Check "not one that the host has hidden", Items.ItemHeight(Items.ItemByIndex(0)), 0
Items.ItemHeight(Items.ItemByIndex(0)) = 28
Items.ItemHeight(Items.ItemByIndex(1)) = 18

' An editor opens under the mouse: the host hears of the click all the same.
Dim isTold
Sub Trovel_MouseUp(Button, Shift, X, Y)
    If isTold Then Tell "up"
End Sub
Sub Trovel_Click()
    If isTold Then Tell "click"
End Sub
Sub Trovel_EditOpen()
    Tell "open"
End Sub
Trovel.SingleSel = True
Trovel.Columns(1).Editor.EditType = 1
Items.CellHyperLink(Items.ItemByIndex(0), 1) = True
Host.Wait 0
told = ""
isTold = True
ClickAt 190, 0, "", "selected 1 focus Phase 1/1 open up click link"
ClickAt 190, 0, "", "up click"
ClickAt 190, 0, "double", "up click double up"
Trovel.EditClose
ClickAt 190, 0, "double", "open up click link double up"
isTold = False
Items.SelectItem(Items.ItemByIndex(2)) = True
Expect "editing goes on where the host moves the focus", "focus Phase 2/1 selected 1 open"
Trovel.Columns(1).Editor.EditType = 0

isTold = True
Host.Drag 60, 8, 200, 100
Expect "a header that is dragged isn't clicked", "up"
Host.Drag 60, 8, 200, 8, "escape"
Expect "nor one whose drag is given up", "up"
isTold = False

' Rows that the host hides don't get the focus.
Items.ItemHeight(Items.ItemByIndex(0)) = 0
Press "{Home}{End}{PgUp}", "selected 1 focus Task 1/1 selected 1 focus Task 4/1 selected 1 focus Task 1/1"

' Tab goes on in the direction of reading.
Trovel.RightToLeft = True
Host.Wait 0
told = ""
Press "{Tab}{Tab}", "focus Task 1/2 focus Task 1/0"
Trovel.RightToLeft = False

' Rows end with their columns.
Trovel.SingleSel = False
Trovel.ColumnAutoResize = False
For i = 0 To Trovel.Columns.Count - 1
    Trovel.Columns(i).Width = 100
Next
Host.Drag 350, 27, 390, 27 + 18 * 2
Host.Check "a drag beside them", Items.SelectCount, 0
Host.Drag 350, 27, 60, 27 + 18
Host.Check "a drag that reaches them", Items.SelectCount, 2

' A handler that is asked for the text under the mouse removes its row.
Dim armed, removing
Sub Trovel_MouseDown(Button, Shift, X, Y)
    If armed Then removing = Items.ItemByIndex(0)
End Sub
Sub Trovel_FormatColumn(Item, ColIndex, Value)
    If Item = removing Then
        removing = 0
        Items.RemoveItem Item
    End If
End Sub
Items.RemoveAllItems
Items.AddItem "First"
Items.AddItem "Second"
Host.Wait 0
Trovel.Columns(0).FireFormatColumn = True
Host.Wait 0
armed = True
Host.Click 60, 27
Host.Wait 0
Host.Check "the row is gone", Items.ItemCount & "/" & Items.SelectCount & "/" & NameOf(Items.FocusItem), "1/0/Second"
