' A plan of linked bars is moved by one call.
Dim events
With Trovel
    .Columns.Add "Task"
    a = .Items.AddItem("A")
    b = .Items.AddItem("B")
    .Items.AddBar a, "Task", #1/5/2026#, #1/8/2026#, "a"
    .Items.AddBar b, "Task", #1/5/2026#, #1/7/2026#, "b"
    Host.Check "no links", .Items.SchedulePDM(a, "a"), 2
    .Items.AddLink "L", a, "a", b, "b"
    .Items.DefSchedulePDM(5) = 255
    Host.Check "scheduled", .Items.SchedulePDM(0, "a"), 0
    Host.Check "the follower", .Items.ItemBar(b, "b", 1), #1/8/2026#
    Host.Check "its end", .Items.ItemBar(b, "b", 2), #1/10/2026#
    Host.Check "events", events, "<12 3 12>"
    Host.Check "no such bar", .Items.SchedulePDM(a, "none"), 1
    Host.Check "an option that nobody set", IsEmpty(.Items.DefSchedulePDM(77)), True
End With

Sub Trovel_ChartStartChanging(operation)
    If operation = 12 Then events = "<12 " & Trovel.Items.SchedulePDM(0, "a")
End Sub
Sub Trovel_ChartEndChanging(operation)
    events = events & " 12>"
End Sub
