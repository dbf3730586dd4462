' A second control shows a plan from the side of its people; what is changed there goes back into the plan.
Option Explicit
Const ovBarStart = 1, ovBarEnd = 2, ovBarCaption = 3, ovBarPercent = 12, ovBarEffort = 21, ovBarResources = 49
Const ovBarParent = 512, ovBarMove = 514, Load = 1, Save = 2
Dim Plan, People, Tasks, Shares, design, build, test, team, text, row, own

Set Plan = Trovel
Plan.Columns.Add "Task"
Set Tasks = Plan.Items
design = Tasks.AddItem("Design")
build = Tasks.AddItem("Build")
Tasks.AddBar design, "Task", #3/2/2026#, #3/6/2026#, "d"
Tasks.AddBar build, "Task", #3/9/2026#, #3/13/2026#, "b"
Sub Give(item, key, names)
    Tasks.ItemBar(item, key, ovBarResources) = names
End Sub
Function Has(item, key)
    Has = Tasks.ItemBar(item, key, ovBarResources)
End Function

' Names of people, and how much of each.
For Each row In Array( _
        Array("Ann Lee,Bob Ray[50%]", "Ann Lee,Bob Ray[50%]"), Array("Bob, Ann", "Ann,Bob"), _
        Array("Anna 50%", "Anna[50%]"), Array("Jean-Luc O'Neil 12.5%", "Jean-Luc O'Neil[12.50%]"), _
        Array("Dr. J. Smith,Dr. Jones. 50%,R&D", "Dr. J. Smith,Dr. Jones[50%],R&D"), _
        Array("Crane 1,Crane 2[-50%]", "Crane 1,Crane 2[50%]"), Array("Bob (floor 2)[50%]", "Bob[50%]"), _
        Array("A[50],B[100%],C[0%]", "A,B,C[0%]"), _
        Array("Анна,नीय[5%]", "Анна,नीय[5%]"))
    Give design, "d", row(0)
    Host.Check "people of " & row(0), Has(design, "d"), row(1)
Next
Give design, "d", "A[29%],B[57%]"
Give design, "d", "+C[58%]"
Give design, "d", "-C"
Host.Check "percentages don't drift", Has(design, "d"), "A[29%],B[57%]"

Give design, "d", "Ann Lee,Bob[50%],Dan[150%]"
Give build, "b", "Bob"
Set People = Host.NewControl()
Set Shares = People.Items
Function Bars(item)
    Dim key
    Bars = Shares.CellCaption(item, 0) & ":"
    key = Shares.FirstItemBar(item)
    Do Until IsEmpty(key)
        Bars = Bars & Shares.ItemBar(item, key, ovBarCaption) & Shares.ItemBar(item, key, ovBarPercent) & _
            "/" & Day(Shares.ItemBar(item, key, ovBarStart)) & " "
        key = Shares.NextItemBar(item, key)
    Loop
End Function
Function Shown
    Dim i
    For i = 0 To Shares.ItemCount - 1
        Shown = Shown & Bars(Shares.ItemByIndex(i))
    Next
    Shown = Trim(Shown)
End Function
Function KeyOf(item)
    KeyOf = Shares.FirstItemBar(item)
End Function

People.PutRes Plan.ResHandle, Load
Host.Check "a column for the people", People.Columns(0).Key, "Resources"
Host.Check "each with his tasks", Shown, "Ann Lee:Design1/2 Bob:Design0.5/2 Build1/9 Dan:Design1/2"
People.PutRes Plan.ResHandle, Load
Host.Check "loaded anew", Shown, "Ann Lee:Design1/2 Bob:Design0.5/2 Build1/9 Dan:Design1/2"

' What doesn't change stays, also what is more than a bar can show.
Plan.PutRes People.ResHandle, Save
Host.Check "nothing was changed", Has(design, "d") & "; " & Has(build, "b"), "Ann Lee,Bob[50%],Dan[150%]; Bob"

' One is moved in time and the others follow; another one hands his task over; a third has it no more.
Dim ann, bob, dan, cid
ann = Shares.ItemByIndex(0) : bob = Shares.ItemByIndex(1) : dan = Shares.ItemByIndex(2)
cid = Shares.AddItem("Cid")
Shares.ItemBar(ann, KeyOf(ann), ovBarMove) = 1
Host.Check "they move together", Shown, "Ann Lee:Design1/3 Bob:Design0.5/3 Build1/9 Dan:Design1/3 Cid:"
Shares.ItemBar(bob, KeyOf(bob), ovBarPercent) = 0.25
Shares.RemoveBar dan, KeyOf(dan)
Shares.ItemBar(ann, KeyOf(ann), ovBarParent) = cid  ' to another item
test = Tasks.AddItem("Test")
Tasks.AddBar test, "Task", #3/16/2026#, #3/20/2026#, "t"
Give test, "t", "Eve"
Plan.PutRes People.ResHandle, Save
Host.Check "carried back", Has(design, "d") & " from the " & Day(Tasks.ItemBar(design, "d", ovBarStart)), "Bob[25%],Cid from the 3"
Host.Check "a task made since keeps its people", Has(test, "t"), "Eve"

' Either way is one step to undo, whole.
Dim before
before = Has(design, "d")
Plan.Chart.AllowUndoRedo = True
Shares.ItemBar(cid, KeyOf(cid), ovBarMove) = 1
Shares.ItemBar(cid, KeyOf(cid), ovBarPercent) = 0.5
Plan.PutRes People.ResHandle, Save
Host.Check "saved", Has(design, "d") & Day(Tasks.ItemBar(design, "d", ovBarStart)), "Bob[25%],Cid[50%]4"
Plan.Chart.Undo
Host.Check "not saved", Has(design, "d") & Day(Tasks.ItemBar(design, "d", ovBarStart)), before & "3"
Plan.PutRes People.ResHandle, Save
Host.Check "saved again", Has(design, "d") & Day(Tasks.ItemBar(design, "d", ovBarStart)), "Bob[25%],Cid[50%]4"
Plan.Chart.Undo
own = Shown
People.Chart.AllowUndoRedo = True
People.PutRes Plan.ResHandle, Load
People.Chart.Undo
Host.Check "loaded and undone", Replace(Shown, " Eve:", ""), own
Plan.PutRes People.ResHandle, Save
Host.Check "a task that isn't there again keeps its people", Has(test, "t"), "Eve"

' A task that is gone stands for no other, and neither does a control.
Tasks.RemoveBar build, "b"
Tasks.AddBar build, "Task", #3/9/2026#, #3/13/2026#, "b"
Give build, "b", "Eve"
Plan.PutRes People.ResHandle, Save
Host.Check "another one of its key", Has(build, "b"), "Eve"
own = Shown
People.PutRes People.ResHandle, Load
People.PutRes 0, Load
People.PutRes Plan.ResHandle, 3
Host.Check "itself, nobody, and neither way", Shown, own

' Only what was changed there goes back into the plan, where other things have changed meanwhile.
Dim phase, part
phase = Tasks.AddItem("Phase")
part = Tasks.InsertItem(phase, , "Part")
Tasks.AddBar phase, "Summary", #3/2/2026#, #3/6/2026#, "p"
Tasks.AddBar part, "Task", #3/2/2026#, #3/6/2026#, "x"
Tasks.DefineSummaryBars phase, "p", part, "x"
Tasks.AddBar design, "Task", #3/2/2026#, #3/6/2026#, "d"
Tasks.GroupBars design, "d", False, build, "b", True
Give design, "d", "Ann[50%],Bob,Cid"
Give build, "b", "Bob"
Give test, "t", "Eve"
Give phase, "p", "Fay"
Function Planned(item, key)
    Planned = Has(item, key) & " " & Day(Tasks.ItemBar(item, key, ovBarStart)) & "-" & _
        Day(Tasks.ItemBar(item, key, ovBarEnd))
End Function
Function AllPlanned
    AllPlanned = Planned(design, "d") & "; " & Planned(build, "b") & "; " & Planned(test, "t") & "; " & _
        Planned(phase, "p") & ";" & Planned(part, "x")
End Function

Set People = Host.NewControl()
Set Shares = People.Items
People.PutRes Plan.ResHandle, Load
People.Columns.Add "Head"
For row = 0 To 4
    Shares.CellValue(Shares.ItemByIndex(row), 1) = "Ann"
Next
People.SortBarVisible = True
People.AllowGroupBy = True
People.Columns(1).SortOrder = 1
Host.Wait 0
People.PutRes Plan.ResHandle, Load
own = Bars(Shares.ItemByIndex(0)) & Bars(Shares.ItemByIndex(5))
Host.Check "the heading of Ann's team isn't Ann", own, "Ann:Design0.5/2 Ann:"

Shares.CellValueFormat(Shares.ItemByIndex(0), 0) = 1
Shares.CellValue(Shares.ItemByIndex(0), 0) = "<b>Ann</b> (floor 2)"
Tasks.ItemBar(test, "t", ovBarMove) = 1
Give test, "t", "+Gil"
own = AllPlanned
Plan.PutRes People.ResHandle, Save
Host.Check "nothing was changed there", AllPlanned, own
cid = Shares.ItemByIndex(2)
Shares.RemoveBar Shares.ItemByIndex(0), KeyOf(Shares.ItemByIndex(0))
Shares.ItemBar(cid, KeyOf(cid), ovBarMove) = 2
Shares.ItemBar(Shares.ItemByIndex(4), KeyOf(Shares.ItemByIndex(4)), ovBarMove) = 7
Plan.PutRes People.ResHandle, Save
Host.Check "what was", AllPlanned, "Bob,Cid 4-8; Bob 11-13; Eve,Gil 17-21; Fay 9-13; 9-13"

' A share that was changed there goes along with the task.
bob = Shares.ItemByIndex(1)
Shares.ItemBar(bob, KeyOf(bob), ovBarPercent) = 0.25
Shares.ItemBar(bob, KeyOf(bob), ovBarParent) = Shares.AddItem("Hal")
Plan.PutRes People.ResHandle, Save
Host.Check "handed over", Has(design, "d") & "; " & Has(build, "b"), "Cid,Hal[25%]; Bob"

' Three share a task that keeps its working time. The program numbers the people and draws a row anew.
Dim key, share
Const ovBarKeepWorkingCount = 20
Tasks.RemoveAllItems
design = Tasks.AddItem("Design")
build = Tasks.AddItem("Build")
Tasks.AddBar design, "Task", #3/2/2026#, #3/6/2026#, "d"
Tasks.AddBar build, "Task", #3/9/2026#, #3/13/2026#, "b"
Tasks.ItemBar(design, "d", ovBarKeepWorkingCount) = True
Give design, "d", "Ann,Bob[50%],Cid"
Give build, "b", "Ann"
Set People = Host.NewControl()
Set Shares = People.Items
With People.Columns.Add("Who")
    .Key = "Resources"
    .FormatColumn = "(1 pos '') + '. ' + value"
End With
People.PutRes Plan.ResHandle, Load
ann = Shares.ItemByIndex(0) : bob = Shares.ItemByIndex(1) : cid = Shares.ItemByIndex(2) : key = KeyOf(bob)

Shares.RemoveBar ann, key
Shares.ItemBar(bob, key, ovBarEnd) = #3/7/2026#
Host.Check "without the first they go on together", _
    Shares.ItemBar(cid, key, ovBarStart) & "-" & Shares.ItemBar(cid, key, ovBarEnd), "3/2/2026-3/7/2026"
Shares.ItemBar(cid, key, ovBarPercent) = CSng(0.35)
Plan.PutRes People.ResHandle, Save
Host.Check "by their names", Planned(design, "d"), "Bob[50%],Cid[35%] 2-7"

Tasks.ItemBar(design, "d", ovBarMove) = 7
Give build, "b", "Eve"
share = Shares.ItemBar(bob, key, ovBarPercent)
Shares.RemoveBar bob, key
Shares.AddBar bob, "Task", #3/2/2026#, #3/7/2026#, key
Shares.ItemBar(bob, key, ovBarPercent) = share
Shares.CellValue(ann, 0) = "Anna"
Plan.PutRes People.ResHandle, Save
Host.Check "drawn anew", Planned(design, "d"), "Bob[50%],Cid[35%] 9-14"
Host.Check "renamed, and still off the task", Has(build, "b"), "Eve"

' The program gives the task to one more, with his effort alone. The user changes his percentage, and takes it back.
dan = Shares.AddItem("Dan")
Shares.AddBar dan, "Task", #3/9/2026#, #3/14/2026#, key
Shares.ItemBar(dan, key, ovBarEffort) = 0.25
Plan.PutRes People.ResHandle, Save
People.Chart.AllowUndoRedo = True
Shares.ItemBar(dan, key, ovBarPercent) = 1
People.Chart.Undo
Plan.PutRes People.ResHandle, Save
Host.Check "his share is as before", Has(design, "d"), "Bob[50%],Cid[35%],Dan[25%]"

' The format may also make the name, from those of other columns.
Set People = Host.NewControl()
With People.Columns.Add("Who")
    .Key = "Resources"
    .FormatColumn = "%1 + ' ' + %2"
End With
People.Columns.Add "First"
People.Columns.Add "Last"
People.Items.AddItem Array("", "Ann", "Lee")
Give design, "d", "Ann Lee"
People.PutRes Plan.ResHandle, Load
Host.Check "a name from two columns", People.Items.ItemCount, 2  ' the other is Eve

' A thousand meet. Whoever leaves, the others stay together.
Dim i, apart
text = "P1"
For i = 2 To 1000 : text = text & ",P" & i : Next
Give design, "d", text
Give build, "b", ""
Set People = Host.NewControl()
Set Shares = People.Items
People.Chart.AllowUndoRedo = True
People.PutRes Plan.ResHandle, Load
key = KeyOf(Shares.ItemByIndex(0))
For i = 0 To 9
    Shares.RemoveBar Shares.ItemByIndex(i), key
Next
Shares.ItemBar(Shares.ItemByIndex(999), key, ovBarMove) = 1
For i = 10 To 999
    If Day(Shares.ItemBar(Shares.ItemByIndex(i), key, ovBarStart)) <> 10 Then apart = apart + 1
Next
Host.Check "all but those who left", apart, Empty
