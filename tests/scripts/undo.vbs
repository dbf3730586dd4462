' Changes of bars and links are taken back and made again, by members and by keys.
Dim operations, a, b, ended, follows
With Trovel
    .Columns.Add "Task"
    a = .Items.AddItem("A")
    .Items.AddBar a, "Task", #1/5/2026#, #1/8/2026#, "a"
    Host.Check "off at first", .Chart.AllowUndoRedo, False
    .Items.ItemBar(a, "a", 1) = #1/6/2026#
    .Chart.AllowUndoRedo = True
    Host.Check "nothing is known of before", .Chart.CanUndo, False

    operations = ""
    .Items.ItemBar(a, "a", 1) = #1/7/2026#
    Host.Check "the host hears of a new action", operations, "16 "
    operations = ""
    .Chart.Undo
    Host.Check "taken back", .Items.ItemBar(a, "a", 1), #1/6/2026#
    Host.Check "its events", operations, "17 "
    .Chart.Redo
    Host.Check "made again", .Items.ItemBar(a, "a", 1), #1/7/2026#
    Host.Check "its line", .Chart.UndoListAction, "MoveBar;" & a & ";a;1/6/2026;1/8/2026;1/7/2026;1/8/2026"

    Host.Click 20, 30
    Host.Type "^z"
    Host.Check "Ctrl+Z", .Items.ItemBar(a, "a", 1), #1/6/2026#
    Host.Type "^y"
    Host.Check "Ctrl+Y", .Items.ItemBar(a, "a", 1), #1/7/2026#

    update = .Items.StartUpdateBar(a, "a")
    .Items.ItemBar(a, "a", 3) = "Text"
    .Items.EndUpdateBar update
    Host.Check "an update", .Chart.UndoListAction(11), "UpdateBar;" & a & ";a;3;;Text"
    .Chart.Undo
    Host.Check "its caption", .Items.ItemBar(a, "a", 3) & "", ""

    b = .Items.AddItem("B")
    .Items.AddBar b, "Task", #1/9/2026#, #1/10/2026#, "b"
    .Items.AddLink "L", a, "a", b, "b"
    .Items.AddBar a, "Milestone", #1/20/2026#, #1/22/2026#, "a", "new"
    .Items.AddLink "L", b, "b", a, "a"
    .Chart.Undo
    Host.Check "a link that was given other bars", .Items.Link("L", 0), a
    .Chart.Undo
    Host.Check "a bar that was added again", .Items.ItemBar(a, "a", 0) & .Items.ItemBar(a, "a", 3), "Task"
    Host.Check "its date", .Items.ItemBar(a, "a", 1), #1/7/2026#

    ' What the host changes as it hears of a change goes back with it.
    Dim before : before = .Items.ItemBar(a, "a", 1) & .Items.ItemBar(b, "b", 1) & .Items.ItemBar(b, "b", 12)
    follows = True
    .Items.SchedulePDM a, "a"
    follows = False
    Host.Check "the host follows", .Items.ItemBar(b, "b", 12), 0.5
    .Chart.Undo
    Host.Check "both at once", .Items.ItemBar(a, "a", 1) & .Items.ItemBar(b, "b", 1) & .Items.ItemBar(b, "b", 12), before

    Set .Items.ItemBar(a, "a", 17) = New Ending
    .Items.ItemBar(a, "a", 17) = 0
    Host.Check "data that removes its bar as it ends", .Items.ItemBar(a, "<*>", 256), 0
    Set .Items.ItemBar(b, "b", 17) = New Ending
    .Items.RemoveBar b, "b"
    .Chart.AllowUndoRedo = False
    Host.Check "data in the queue", ended, 2
End With

Class Ending
    Sub Class_Terminate
        ended = ended + 1
        Trovel.Items.RemoveBar a, "a"
        Trovel.Chart.AllowUndoRedo = False
    End Sub
End Class

Sub Trovel_ChartStartChanging(operation)
    operations = operations & operation & " "
End Sub
Sub Trovel_ChartEndChanging(operation)
    If follows And operation = 12 Then Trovel.Items.ItemBar(b, "b", 12) = 0.5
End Sub
