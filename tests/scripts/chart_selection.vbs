' The user selects bars in the chart, and the host hears once of each change.
Option Explicit
Const Days = 4096, Selected = 257
Const BarsOnly = 1, Objects = 3, OneAlone = 16, JustAdded = 32, JustRemoved = 64
Dim Chart, Items, phase, task, told, anchors

Function Names(which)
    Dim name
    For Each name In Items.SelectedObjects(which)
        Names = Names & " " & Replace(Replace(name, phase & ",", "phase,"), task & ",", "task,")
    Next
    Names = Trim(Names)
End Function
Sub Trovel_ChartSelectionChanged()
    told = told & "[+" & Names(Objects + JustAdded) & " -" & Names(Objects + JustRemoved) & "]"
End Sub
Sub Trovel_AnchorClick(AnchorID, Options)
    anchors = anchors & AnchorID & " " & Options
End Sub
Sub Expect(what, names_, events)
    Host.Wait 0
    Host.Check what, Names(Objects), names_
    Host.Check what & ": events", told, events
    told = ""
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
phase = Items.AddItem("A phase")
Items.AddBar phase, "Task", #6/2/2026#, #6/4/2026#, "a"
Items.AddBar phase, "Task", #6/8/2026#, #6/12/2026#, "b"
Items.AddBar phase, "Task", #6/9/2026#, #6/11/2026#, "c"
task = Items.AddItem("A task")
Items.AddBar task, "Task", #6/3/2026#, #6/6/2026#, "d"
Host.Wait 0

Host.Click 330, 46
Expect "a click", "phase,""a""", "[+phase,""a"" -]"
Host.Click 365, 64, "ctrl"
Expect "one more", "phase,""a"" task,""d""", "[+task,""d"" -]"
Host.Click 330, 46, "ctrl"
Expect "one less", "task,""d""", "[+ -phase,""a""]"
Host.Click 490, 46
Host.Wait 600  ' so that it is no double click
Host.Click 490, 46
Expect "the upper of two, then both", "phase,""c"" phase,""b""", "[+phase,""c"" -task,""d""][+phase,""b"" -]"
Host.Drag 600, 90, 310, 60, "right"
Expect "a frame", "task,""d""", "[+task,""d"" -phase,""c"" phase,""b""]"
Items.LockedItemCount(0) = 1
Items.AddBar Items.LockedItem(0, 0), "Task", #6/3/2026#, #6/6/2026#, "locked"
Host.Drag 600, 70, 310, 42, "right"
Host.Wait 0
Host.Check "locked rows count", UBound(Items.SelectedObjects(BarsOnly)), 3
Items.LockedItemCount(0) = 0
Host.Drag 600, 90, 310, 60, "right"
Host.Wait 0
told = ""
Host.Click 600, 46
Expect "free time", "", "[+ -task,""d""]"

Items.AddBar task, "Task", #6/12/2026#, #6/16/2026#, "e", "<a 7;more>who does it</a>"
Host.Click 560, 64
Expect "a click on an anchor", "", ""
Host.Check "its event", anchors, "7 more"

Items.DefineSummaryBars phase, "a", task, "d"
Items.ItemBar(phase, "a", Selected) = True
Expect "a summary and what it spans", "phase,""a"" task,""d""", "[+phase,""a"" task,""d"" -]"
Chart.AllowSelectObjects = BarsOnly + OneAlone
Expect "a new rule", "", ""
Items.ItemBar(phase, "b", Selected) = True
Items.ItemBar(phase, "a", Selected) = True
Host.Check "one alone", Items.SelectedObjects(Objects + OneAlone), phase & ",""a"""
told = ""
Chart.RemoveSelection
Expect "removed", "", "[+ -phase,""a""]"
Host.Check "with its bar", Items.ItemBar(phase, "a", 0), Empty

' Whatever takes a selected object away, the host hears of it once.
Dim how
Sub TakeAway
    Select Case how
        Case "bars" : Items.ClearBars phase
        Case "row" : Items.RemoveItem phase
        Case "rows" : Items.RemoveAllItems
        Case "links" : Items.ClearLinks
        Case "undo" : Chart.Undo
    End Select
End Sub
Chart.AllowSelectObjects = Objects
For Each how In Array("bars", "row", "rows", "links", "undo")
    Chart.AllowUndoRedo = False
    Items.RemoveAllItems
    phase = Items.AddItem("A phase") : task = Items.AddItem("A task")
    Items.AddBar task, "Task", #6/3/2026#, #6/6/2026#, "d"
    Chart.AllowUndoRedo = True
    Items.AddBar phase, "Task", #6/2/2026#, #6/4/2026#, "a"
    If how <> "undo" Then Items.AddLink "L", phase, "a", task, "d" : Items.Link("L", Selected) = True
    If how <> "links" Then Items.ItemBar(phase, "a", Selected) = True
    Host.Wait 0 : told = ""
    TakeAway
    Host.Wait 0
    Host.Check how & " taken away", UBound(Split(told, "[")) & Names(Objects), "1"
Next
