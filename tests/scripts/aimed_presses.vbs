' A press acts on what the user saw under the mouse, whatever the program does to the list as it hears of it.
Option Explicit
Dim Items, way, told, i
Set Items = Trovel.Items

Sub Trovel_EditClose()
    Select Case way
    Case "sorts" : Items.SortChildren 0, 0, True
    Case "removes" : Items.RemoveItem Items.FindItem("Task 4", 0)
    Case "adds" : Items.AddItem "New"
    Case "widens" : Trovel.Columns(0).Width = 200
    Case "saves" : Host.Wait 50  ' the button goes up meanwhile
    End Select
End Sub
Sub Trovel_SelectionChanged()
    If way = "loads" Then Host.Wait 50
End Sub
Sub Tell(what, item)
    told = told & what & " " & Items.CellValue(item, 0) & ";"
End Sub
Sub Trovel_CellStateChanged(Item, ColIndex) : Tell "box", Item
    If way = "checked off" Then Items.RemoveItem Item
End Sub
Sub Trovel_ButtonClick(Item, ColIndex, Key) : Tell "button " & Key, Item : End Sub
Sub Trovel_HyperLinkClick(Item, ColIndex) : Tell "link", Item : End Sub
Sub Trovel_AnchorClick(AnchorID, Options) : told = told & "words " & AnchorID & ";" : End Sub
Sub Trovel_ColumnClick(Column) : told = told & Column.Caption & ";" : End Sub
Sub Trovel_Sort() : If way = "widens" Then Trovel.Columns.Remove 1
End Sub
Sub Trovel_RClick() : Tell "menu", Items.SelectedItem(0) : End Sub

' Somebody types into the second row, and then presses the fourth one.
Sub Press(reaction, x, line, how, expected)
    Dim row
    way = ""
    Items.RemoveAllItems
    For i = 1 To 6
        row = Items.AddItem(Array("Task " & i, "", "", "mail", "<a " & i & ">words</a>", ""))
        Items.CellHyperLink(row, 3) = True
        Items.CellEditorVisible(row, 5) = 1
    Next
    Host.Wait 0
    Host.Click 40, 27
    Host.Wait 0
    Host.Type "^aZ"
    told = ""
    way = reaction
    Host.Click x, 9 + 18 * (line - 1), how
    Host.Wait 0
    Host.Check "the program " & reaction & ", " & how & " click at " & x, told, expected
End Sub

Trovel.Appearance = 0
Trovel.HeaderVisible = False
Trovel.Chart.PaneWidth(True) = 0
Trovel.ColumnAutoResize = False
Trovel.RClickSelect = True
For i = 0 To 5 : Trovel.Columns.Add("Column " & i).Width = 80 : Next
Trovel.Columns(0).Editor.EditType = 1
Trovel.Columns(1).Def(0) = True       ' a box
Trovel.Columns(2).Def(2) = True       ' a button
Trovel.Columns(4).Def(17) = 1         ' HTML
Trovel.Columns(5).Editor.EditType = 1
Trovel.Columns(5).Editor.AddButton "pick"
Host.Resize 480, 160

Press "sorts", 88, 4, "", "box Task 4;"
Press "sorts", 200, 4, "", "button  Task 4;"
Press "sorts", 250, 4, "", "link Task 4;"
Press "sorts", 330, 4, "", "words 4;"
Press "sorts", 405, 4, "", "button pick Task 4;"
Press "sorts", 300, 4, "right", "menu Task 4;"
Press "saves", 200, 4, "", "button  Task 4;"
Press "saves", 250, 4, "", "link Task 4;"
Press "loads", 200, 4, "", "button  Task 4;"
Trovel.Columns(0).Editor.EditType = 18  ' a note that drops down
Press "sorts", 200, 4, "", "button  Task 4;"
Trovel.Columns(0).Editor.EditType = 1
Press "removes", 88, 4, "", ""
Press "checked off", 88, 4, "double", "box Task 4;"
Press "adds", 40, 7, "", ""
Host.Check "a press below the rows leaves the new one alone", Items.CellValue(Items.FocusItem, 0), "Z"

' A screen reader presses a box, and the program sorts before that comes.
way = ""
told = ""
For i = 0 To 5 : Items.CellValue(Items.ItemByIndex(i), 1) = "done " & i : Next
Sub PressAndSort()
    Host.PressPart "check button: done 3"
    Items.SortChildren 0, 1, False
End Sub
Host.Later 0, "PressAndSort"
Host.Wait 200
Host.Check "by a screen reader", told, "box Task 4;"

Trovel.HeaderVisible = True
Trovel.HeaderHeight = 18
Press "widens", 200, 1, "", "Column 2;"
