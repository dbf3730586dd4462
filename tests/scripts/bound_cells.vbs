' Cells that show bars are edited when these change, so that hosts can store it; the host also hears which got other dates.
Option Explicit
Const ovBarStart = 1, ovBarEnd = 2, ovBarCaption = 3, ovBarKey = 9, ovBarPercent = 12, ovBarParent = 512
Const ovBarMoveStart = 544
Dim Items, Chart, told, first, second, column, other

Sub Trovel_Change(Item, ColIndex, NewValue)
    If ColIndex > 0 Then told = told & Items.CellValue(Item, 0) & ColIndex & "=" & Word(NewValue) & " "
End Sub
Sub Trovel_BarResize(Item, Key)
    told = told & Key & " "
End Sub
Sub Trovel_BarResizing(Item, Key)
    If Key = "x" And other Then Items.ItemBar(second, "z", ovBarMoveStart) = #3/20/2026#
    other = False
End Sub
Function Word(value)
    Word = value
    If VarType(value) = vbDate Then Word = Day(value)
End Function
Sub Expect(what, events)
    Host.Check what, Trim(told), events
    told = ""
End Sub

Set Items = Trovel.Items
Set Chart = Trovel.Chart
Host.Resize 900, 200
Trovel.Columns.Add "Task"
For Each column In Array(ovBarStart, ovBarEnd, ovBarCaption, ovBarPercent)
    With Trovel.Columns.Add("")
        .Def(18) = column  ' ovCellValueToItemBarProperty and its key
        .Def(19) = "x"
    End With
Next
Items.AllowCellValueToItemBar = True
Chart.PaneWidth(True) = 500
Chart.FirstVisibleDate = #3/1/2026#
Chart.AllowUndoRedo = True
first = Items.AddItem("A")
second = Items.AddItem("B")
Host.Wait 0

Items.AddBar first, "Task", #3/3/2026#, #3/6/2026#, "x", "new"
Expect "a new bar", "A1=3 A2=6 A3=new A4=0"
Host.Drag 450, 29, 504, 29, "escape"
Expect "a drag that is given up", ""
Host.Drag 450, 29, 504, 29
Expect "a drag", "A1=6 A2=9 x"
Chart.Undo
Expect "a drag undone", "A1=3 A2=6 x"
Items.ItemBar(first, "x", ovBarPercent) = 0.5
Expect "progress", "A4=0.5 x"
Chart.Undo
Expect "progress undone", "A4=0 x"
Items.AddBar first, "Task", #3/3/2026#, #3/7/2026#, "x", "longer"
Expect "added again", "A2=7 x A3=longer"
Chart.Undo
Expect "as it was before", "A2=6 A3=new x"
Items.ItemBar(first, "x", ovBarParent) = second
Expect "in another row", "A1= A2= A3= A4= B1=3 B2=6 B3=new B4=0"
Items.RemoveBar second, "x"
Expect "removed", "B1= B2= B3= B4="
Chart.Undo
Expect "back", "B1=3 B2=6 B3=new B4=0"
Items.ItemBar(second, "x", ovBarKey) = "z"
Expect "called otherwise", "B1= B2= B3= B4="

' What is typed is read as the bar has it; words and nothing leave that.
Dim typed
Items.AddBar first, "Task", #3/2/2026#, #3/6/2026#, "typed"
Items.ItemBar(first, "typed", ovBarPercent) = 0.4
For Each typed In Array("258|8 days|4", "258||4", "258|3|3", "513|soon|3", "518|half|40", "518|50 %|50", "12|20%|0.2", "21|end - start|end - start", _
        "544|14:30|3/2/2026 2:30:00 PM", "544|5.7.26|3/2/2026 2:30:00 PM", "544|3/3/2026|3/3/2026")
    typed = Split(typed, "|")
    Items.CellValueToItemBar first, 1, typed(0), "typed"
    Items.CellValue(first, 1) = typed(1)
    Host.Check typed(0) & " typed as '" & typed(1) & "'", Items.ItemBar(first, "typed", typed(0)) & "", typed(2)
Next
Items.ItemBar(first, "typed", 11) = False  ' ovBarCanMove
told = ""
Items.CellValue(first, 1) = #3/20/2026#
Expect "refused by the bar", "A1=20 A1=3"
Items.RemoveBar first, "typed"
Items.CellValueToItemBar first, 1, -1

Items.AddBar first, "Task", #3/3/2026#, #3/6/2026#, "x"
Items.AddLink "L", first, "x", second, "z"
told = ""
Items.SchedulePDM first, "x"
Expect "scheduled", "z"
Items.RemoveLink "L"
other = True
Host.Drag 450, 29, 504, 29, "escape"
Expect "moved by the program during a drag", "z"
Host.Check "stays there", Items.ItemBar(second, "z", ovBarStart), #3/20/2026#

Items.AddBar second, "Summary", #3/1/2026#, #3/2/2026#, "x"
Items.AddBar first, "Task", #3/3/2026#, #3/6/2026#, "x"
Items.DefineSummaryBars second, "x", first, "x"
Items.DefineSummaryBars second, "x", second, "z"
told = ""
Items.RemoveItem first
Expect "a summary whose task is gone", "B1=20 x"
Items.ClearBars 0
Expect "no bars any more", "B1= B2= B4="

' Dates that were typed one after the other and are given up come back together, and are one step to undo.
Items.AddBar second, "Task", #3/3/2026#, #3/6/2026#, "x"
told = ""
Trovel.CauseValidateValue = 1
Items.SelectItem(second) = True
For Each column In Array(2, 1)
    Trovel.Columns(column).Editor.EditType = 1
    Trovel.FocusColumnIndex = column
    Host.Wait 0
    Host.Type "3/" & 10 + 2 * column & "/2026{Enter}"
Next
Expect "typed", "B2=14 x B1=12 x"
Trovel.DiscardValidateValue
Expect "given up", "x"
Host.Check "the dates before", Day(Items.ItemBar(second, "x", ovBarStart)) & "-" & Day(Items.ItemBar(second, "x", ovBarEnd)), "3-6"
Chart.Undo
Expect "the giving up undone", "B1=12 B2=14 x"

' A heading has no bar: it shows what its rows have in common.
Trovel.SingleSort = False
Trovel.AllowGroupBy = True
Trovel.Columns(1).SortOrder = 1
Host.Wait 0
Host.Check "the heading of a group", Items.CellCaption(Items.ItemParent(second), 1), Items.CellCaption(second, 1)
