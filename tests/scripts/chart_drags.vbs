' The user plans with the mouse: moves, resizes, draws and links bars. The host hears of it in this order.
Option Explicit
Const Days = 4096, Percent = 12, CanMoveToAnother = 28
Const Start = 1, Finish = 2
Dim Chart, Items, phase, task, hidden, told, refuses, moment, harm, trial

Sub Tell(text)
    told = told & text & " "
    If text <> moment Then Exit Sub
    moment = ""
    If harm = "bars" Then Items.ClearBars 0
    If harm = "item" Then Items.RemoveItem phase
    If harm = "types" Then Chart.Bars.Clear
    If harm = "all" Then Items.RemoveAllItems
    If harm = "window" Then Host.Deactivate
    If harm = "room" Then Host.Resize 0, 0
End Sub
Sub Trovel_ChartStartChanging(Operation)
    If Operation < 16 Then Tell "<" & Operation
End Sub
Sub Trovel_ChartEndChanging(Operation)
    If Operation < 16 Then Tell Operation & ">"
End Sub
' A slow machine sees fewer places of the mouse.
Sub Trovel_BarResizing(Item, Key)
    If Right(told, 10 + Len(Key)) <> "resizing " & Key & " " Then Tell "resizing " & Key
End Sub
Sub Trovel_BarResize(Item, Key)
    Tell "resize " & Key
End Sub
Sub Trovel_BarParentChange(Item, Key, NewItem, Cancel)
    Tell "parent " & Key
    Cancel = refuses
End Sub
Sub Trovel_CreateBar(Item, DateStart, DateEnd)
    Tell "create " & Day(DateStart) & "-" & Day(DateEnd)
End Sub
Sub Trovel_AllowLink(StartItem, StartBarKey, EndItem, EndBarKey, LinkKey, Cancel)
    Tell "allow " & LinkKey
    LinkKey = "mine"
End Sub
Sub Trovel_AddLink(LinkKey)
    Tell "link " & LinkKey
End Sub

Function Dates(item, key)
    Dates = Day(Items.ItemBar(item, key, Start)) & "-" & Day(Items.ItemBar(item, key, Finish))
End Function
Sub Pull(fromDay, fromRow, toDay, toRow)
    Host.Drag 300 + fromDay * 20, 46 + fromRow * 18, 300 + toDay * 20, 46 + toRow * 18
    Host.Wait 0
End Sub
Sub Expect(what, value, expected, events)
    Host.Check what, value, expected
    Host.Check what & ": events", Trim(told), events
    told = ""
End Sub
Sub Plan
    phase = Items.AddItem("A phase")
    Items.AddBar phase, "Task", #6/2/2026#, #6/5/2026#, "a"
    task = Items.AddItem("A task")
    Items.AddBar task, "Task%Progress", #6/8/2026#, #6/12/2026#, "b"
    Host.Wait 0
End Sub

Host.Resize 704, 204
Trovel.Columns.Add "Task"
Set Chart = Trovel.Chart
Set Items = Trovel.Items
Chart.PaneWidth(True) = 406  ' it begins at 300, behind the splitter
Chart.LevelCount = 2
Chart.UnitScale = Days
Chart.UnitWidth = 20
Chart.FirstVisibleDate = #6/1/2026#
Chart.AllowCreateBar = 1
Chart.Bars.Add "Task%Progress"
Plan
Items.ItemBar(task, "b", Percent) = 0.5
Expect "done, as the host says", Items.ItemBar(task, "b", 0), "Task%Progress", "resize b"

Pull 2.5, 0, 3.5, 0
Expect "moved", Dates(phase, "a"), "3-6", "<1 resizing a resize a 1>"
' Nobody who pulls what he has just clicked means a double click.
Host.Click 370, 46
Pull 3.5, 0, 4.5, 0
Pull 4.5, 0, 3.5, 0
Expect "moved right after a click", Dates(phase, "a"), "3-6", _
    "<1 1> <1 resizing a resize a 1> <1 resizing a resize a 1>"
Pull 4.9, 0, 6.9, 0
Expect "its end", Dates(phase, "a"), "3-8", "<3 resizing a resize a 3>"
Pull 2.1, 0, 12, 0
Expect "its start stays before the end", Dates(phase, "a"), "7-8", _
    "<2 resizing a resize a 2>"
Chart.ResizeUnitCount = 3
Pull 6.5, 0, 11, 0
Expect "moved by steps of three days", Dates(phase, "a"), "10-11", "<1 resizing a resize a 1>"
Pull 9.5, 0, 6.5, 0
Expect "and back", Dates(phase, "a"), "7-8", "<1 resizing a resize a 1>"
Chart.ResizeUnitCount = 1
Pull 9, 1, 10, 1
Expect "how much is done", Items.ItemBar(task, "b", Percent), 0.75, "<5 resize b 5>"
Pull 6.5, 0, 7.1, 1
Expect "a link", Items.Link("mine", 257), False, "<1 <4 allow Link1 link mine 4> 1>"
Pull 0.5, 0, 3.5, 0
Expect "a new bar", Dates(phase, "newbar"), "1-4", "<6 create 1-4 6>"
Pull 3.5, 2, 5.5, 2
Expect "in a new row", Items.ItemCount & " " & Dates(Items.ItemByIndex(2), "newbar"), "3 4-6", "<6 create 4-6 6>"

Chart.AllowLinkBars = False
Items.ItemBar(phase, "a", CanMoveToAnother) = True
refuses = True
Pull 6.5, 0, 6.6, 1
Expect "refused", Dates(phase, "a"), "7-8", "<1 parent a 1>"
refuses = False
Pull 6.5, 0, 6.6, 1
Expect "to another row", Dates(task, "a"), "7-8", "<1 parent a 1>"
Chart.AllowUndoRedo = True
Pull 6.5, 1, 3.5, 0
Chart.Undo
told = ""
Expect "one step to undo", Dates(task, "a"), "7-8", ""

Trovel.ItemsAllowSizing = -1
Pull 10, 0.5, 10, 1
Expect "a taller row", Items.ItemHeight(phase), 27, ""
Pull 10, 1, 10, 0.5
Expect "a lower row", Items.ItemHeight(phase), 18, ""
Trovel.ItemsAllowSizing = 0

Chart.ShowCollapsedBars = True
hidden = Items.InsertItem(task, , "A detail")
Items.AddBar hidden, "Task", #6/14/2026#, #6/16/2026#, "c"
Items.ItemBar(hidden, "c", CanMoveToAnother) = True
Pull 14, 1, 15, 1
Expect "from the row of its parent", Dates(hidden, "c"), "15-17", "<1 resizing c resize c 1>"

' A form that is minimised leaves the chart no room, and no dates to pull to.
harm = "room"
moment = "resizing c"
Pull 15.1, 1, 14, 1
Host.Resize 704, 204
Host.Check "pulled without room", Year(Items.ItemBar(hidden, "c", Start)) & moment, "2026"
told = ""

' Whatever a handler removes, the drag ends with it.
For Each trial In Array( _
        Array("bars", "<1", "<1 1>"), Array("bars", "resizing a", "<1 resizing a 1>"), Array("bars", "5>", "<5 resize b 5>"), _
        Array("bars", "resize b", "<5 resize b 5>"), _
        Array("types", "resizing a", "<1 resizing a resize a 1>"), Array("item", "resizing a", "<1 resizing a 1>"), _
        Array("all", "resize a", "<1 resizing a resize a 1>"), Array("window", "resizing a", "<1 resizing a 1>"))
    Items.RemoveAllItems
    Plan
    told = ""
    harm = trial(0)
    moment = trial(1)
    If Left(trial(2), 2) = "<5" Then Pull 7, 1, 10, 1 Else Pull 2.5, 0, 3.5, 0
    Expect harm & " at " & trial(1), moment, "", trial(2)
Next
