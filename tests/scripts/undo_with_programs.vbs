' Programs that react to each change: what they make of it is part of the step, and goes back and forth with it.
Option Explicit
Const BarStart = 1, BarEnd = 2, BarMove = 514, BarStartPrev = 515, BarMoveStart = 544, UndoRedoUpdate = 16
Dim Chart, Items, walls, roof, garden, ends, told, tries, program, y, before, update
Set Chart = Trovel.Chart
Set Items = Trovel.Items

Sub MarkEnd
    MarkEndOn Items.ItemBar(roof, "k", BarEnd)
End Sub
Sub MarkEndOn(day)
    Items.AddBar ends, "Milestone", day, day, "end"
End Sub
Sub DrawAnew(Item)
    Dim first, last
    first = Items.ItemBar(Item, "k", BarStart) : last = Items.ItemBar(Item, "k", BarEnd)
    If program = "draws links anew" Then Items.ClearLinks
    If program = "draws the row anew" Then Items.ClearBars Item
    If program = "draws all anew" Then
        Items.ClearBars 0
        MarkEndOn #3/12/2026#
        Items.AddBar roof, "Task", #3/9/2026#, #3/12/2026#, "k" : Items.AddBar garden, "Task", #3/5/2026#, #3/6/2026#, "k"
    End If
    If program <> "draws links anew" Then Items.AddBar Item, "Task", first, last, "k"
    Items.AddLink "L", walls, "k", roof, "k"
End Sub
Sub Trovel_BarResize(Item, Key)
    told = told & Items.CellCaption(Item, 0) & " " & Day(Items.ItemBar(Item, Key, BarStart)) & " "
    If program = "puts back" And Item = walls Then
        program = ""
        Items.ItemBar(Item, Key, BarMoveStart) = Items.ItemBar(Item, Key, BarStartPrev)
    End If
    If InStr(program, "anew") Then DrawAnew Item
    If program = "schedules" Then Items.SchedulePDM walls, "k" : MarkEnd
    If program = "lets the user go on" Then program = "" : Pull 2, ""
    Do While program = "waits for the 20th" And Items.ItemBar(Item, Key, BarStart) < #3/20/2026#
        tries = tries + 1
        Items.ItemBar(Item, Key, BarMove) = 1
    Loop
    Do While program = "waits for a link" And IsEmpty(Items.NextLink("L"))
        tries = tries + 1
        Items.AddLink "try " & tries, garden, "k", walls, "k"
    Loop
End Sub
Sub Trovel_BarResizing(Item, Key)
    If program <> "moves others" Or Item <> walls Then Exit Sub
    Items.ItemBar(roof, "k", BarMove) = 1
    Items.ItemBar(garden, "k", BarMoveStart) = #3/20/2026#
End Sub
Sub Trovel_AddLink(LinkKey)
    If program = "allows no link" Then Items.RemoveLink LinkKey
End Sub
Sub Trovel_ChartStartChanging(operation)
    If program = "hides the mark" Then Items.RemoveBar ends, "end"
End Sub
Sub Trovel_ChartEndChanging(operation)
    If program = "hides the mark" Then MarkEnd
    If program = "schedules each step" And operation = UndoRedoUpdate Then Items.SchedulePDM walls, "k"
End Sub

Function Plan
    Dim item
    For Each item In Array(walls, roof, garden)
        Plan = Plan & Day(Items.ItemBar(item, "k", BarStart)) & "-" & Day(Items.ItemBar(item, "k", BarEnd)) & " "
    Next
    Plan = Plan & Day(Items.ItemBar(ends, "end", BarEnd))
End Function
Sub Pull(days, manner)
    Dim x
    x = 200 + 18 * (Items.ItemBar(walls, "k", BarStart) - #3/2/2026#) + 27
    Host.Drag x, y, x + 18 * days, y, manner
End Sub
Sub Check(what, expected) : Host.Check what, Plan, expected : End Sub

Host.Resize 900, 200
Trovel.Columns.Add "Task"
Chart.PaneWidth(True) = 700
Chart.FirstVisibleDate = #3/2/2026#
Chart.NonworkingDays = 0
walls = Items.AddItem("walls") : roof = Items.AddItem("roof")
garden = Items.AddItem("garden") : ends = Items.AddItem("end")
Items.AddBar walls, "Task", #3/5/2026#, #3/8/2026#, "k"
Items.AddBar roof, "Task", #3/9/2026#, #3/12/2026#, "k"
Items.AddBar garden, "Task", #3/5/2026#, #3/6/2026#, "k"
Items.AddLink "L", walls, "k", roof, "k"
MarkEnd
Chart.AllowUndoRedo = True
Host.Wait 0
y = Trovel.HeaderHeight + 9
before = Plan

program = "schedules"
Pull 2, ""
Check "a pull, and what the program makes of it", "7-10 10-13 5-6 13"
Host.Check "what was pulled is told first", Left(told, 7), "walls 7"
told = ""
Chart.Undo
Check "undone", before
Host.Check "told as it stands", told, "walls 5 roof 9 end 12 "
Host.Check "nothing else was done", Chart.CanUndo, False
Chart.Redo
Check "redone", "7-10 10-13 5-6 13"
Chart.Undo

For Each program In Array("draws links anew", "draws the row anew", "draws all anew")
    Pull 2, ""
    Check program, "7-10 9-12 5-6 12"
    Chart.Undo
    Check program & ", undone", before
    Host.Check program & ": the link", Items.FirstLink, "L"
Next

program = "hides the mark"
Pull 0, ""
Host.Check "a click is no step", Chart.CanUndo, False
Host.Check "and leaves what can be redone", Chart.CanRedo, True
Items.ItemBar(garden, "k", BarMove) = 1
Chart.Undo
Check "a mark that is hidden at each change", before
Host.Check "in the same step", Chart.CanUndo, False

program = "moves others"
Pull 3, "escape"
Check "given up: what hangs on the task is back, too", "5-8 9-12 20-21 12"
Chart.Undo
Check "the rest is a step of its own", before

program = "allows no link"
Items.AddLink "M", garden, "k", walls, "k"
Host.Check "a link that goes at once is no step", Chart.CanUndo, False

program = "puts back"
Pull 4, ""
Check "where it was at the press", before
Host.Check "no step", Chart.CanUndo, False

program = "schedules each step"
update = Items.StartUpdateBar(roof, "k")
Items.ItemBar(roof, "k", BarStart) = #3/10/2026# : Items.ItemBar(roof, "k", BarEnd) = #3/14/2026#
Items.EndUpdateBar update
Check "a dialog has stored both dates before it schedules", "5-8 8-12 5-6 12"
Chart.Undo
Check "a dialog and what the program makes of it, undone", before

Items.ItemBar(walls, "k", BarMove) = 1
program = "lets the user go on"
Chart.Undo
Check "nobody pulls bars before all have heard", before

Items.ItemBar(walls, "k", BarMove) = 1
program = "waits for the 20th"
Chart.Undo
Host.Check "a program that waits for what it does", Items.ItemBar(walls, "k", BarStart), #3/20/2026#

Items.ItemBar(walls, "k", BarMove) = 1
program = "waits for a link"
Chart.Undo
Host.Check "or for a link, each time with another key", Items.Link(Items.NextLink("L"), 0), garden
