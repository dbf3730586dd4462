' Bars move together: those that are tied, and summaries with what they span. A change that one of them refuses is none.
Option Explicit
Const ovBarStart = 1, ovBarEnd = 2, ovPreserveBarLengthB = 2, ovBarMaxEnd = 25, ovBarParent = 512, ovBarMove = 514
Const ovBarStartPrev = 515, ovBarsGroup = 522
Dim Items : Set Items = Trovel.Items
Trovel.Columns.Add "Task"

Dim events
Sub Trovel_BarResizing(Item, Key)
    events = events & " ~" & Key
End Sub
Sub Trovel_BarResize(Item, Key)
    events = events & " " & Key
End Sub
Sub Trovel_BarParentChange(Item, Key, NewItem, Cancel)
    Cancel = Items.CellCaption(NewItem, 0) = "Full"
End Sub

Function Spans(keys)
    Dim key, item
    For Each key In keys
        item = Items.FindBar(key)
        Spans = Spans & " " & Items.ItemBar(item, key, ovBarStart) * 1 & "-" & Items.ItemBar(item, key, ovBarEnd) * 1
    Next
    Spans = Mid(Spans, 2)
End Function

Function Told()
    Told = Mid(events, 2)
    events = ""
End Function

Dim top, first, second
top = Items.AddItem("Project")
first = Items.InsertItem(top, , "Full")
second = Items.InsertItem(top, , "Second")
Items.AddBar top, "Summary", 1, 2, "S"
Items.AddBar first, "Task", 10, 12, "a"
Items.AddBar second, "Task", 14, 18, "b"

Host.Check "summary", Items.DefineSummaryBars(top, "S", -1, "<*>"), Empty
Host.Check "spans its children", Spans(Array("S")), "10-18"
events = ""
Items.GroupBars first, "a", False, second, "b", True, ovPreserveBarLengthB
Items.ItemBar(first, "a", ovBarMove) = 3
Host.Check "follow", Spans(Array("a", "b", "S")), "13-15 17-21 13-21"
Host.Check "events", Told(), "~a a b S"
Host.Check "before", Items.ItemBar(second, "b", ovBarStartPrev) * 1, 14
Dim partner
For Each partner In Items.ItemBar(first, "a", ovBarsGroup)
    Host.Check "group", partner, second & ",""b"""
Next

Items.ItemBar(second, "b", ovBarMaxEnd) = 22
Items.ItemBar(first, "a", ovBarMove) = 2
Host.Check "a limit refuses all", Spans(Array("a", "b", "S")) & Told(), "13-15 17-21 13-21"
Items.ItemBar(second, "b", ovBarMaxEnd) = 0
Items.ItemBar(top, "S", ovBarStart) = 5
Host.Check "a summary has no dates of its own", Spans(Array("S")), "13-21"
Items.ItemBar(top, "S", ovBarMove) = -3
Host.Check "a summary takes all along", Spans(Array("a", "b", "S")), "10-12 14-18 10-18"

Items.ItemBar(second, "b", ovBarParent) = first
Host.Check "the host refuses", Items.FindBar("b"), second
Items.ItemBar(first, "a", ovBarParent) = second
Host.Check "another item", Items.FindBar("a"), second

Items.UngroupBars second, "a", second, "b"
Items.ItemBar(second, "a", ovBarEnd) = 13
Host.Check "untied", Spans(Array("a", "b")), "10-13 14-18"
Items.RemoveBar second, "b"
Host.Check "the summary shrinks", Spans(Array("S")), "10-13"
Items.RemoveItem second
Items.ItemBar(top, "S", ovBarStart) = 5
Host.Check "no summary any more", Spans(Array("S")), "5-13"
