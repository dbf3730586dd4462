' A house is built: a tree of tasks with their days, costs and progress. ./run shows this one.
Option Explicit
Dim Columns, Items
Set Columns = Trovel.Columns
Set Items = Trovel.Items

Sub AddNumberColumn(caption)
    With Columns.Add(caption)
        .Alignment = RightAlignment
        .HeaderAlignment = RightAlignment
    End With
End Sub

Function AddTask(phase, caption, start, days, cost)
    AddTask = Items.InsertItem(phase, , Array(caption, start, days, cost))
End Function

Function AddPhase(caption)
    AddPhase = Items.AddItem(caption)
    Items.ItemBold(AddPhase) = True
End Function

Const RightAlignment = 2
Dim phase

Trovel.BeginUpdate
Columns.Add "Task"
AddNumberColumn "Start"
AddNumberColumn "Days"
AddNumberColumn "Cost"

phase = AddPhase("Planning")
AddTask phase, "Survey the site", #3/2/2026#, 3, 1800
AddTask phase, "Draw the plans", #3/5/2026#, 15, 12500
AddTask phase, "Wait for the permit", #3/26/2026#, 30, 950
Items.ExpandItem(phase) = True

phase = AddPhase("Shell")
AddTask phase, "Dig and pour the foundation", #5/7/2026#, 12, 31000
AddTask phase, "Raise the walls", #5/25/2026#, 20, 46500
AddTask phase, "Close the roof", #6/22/2026#, 10, 28000
Items.ExpandItem(phase) = True

phase = AddPhase("Interior")
AddTask phase, "Pipes and wires", #7/6/2026#, 15, 22400
AddTask phase, "Plaster and floors", #7/27/2026#, 18, 19700
AddTask phase, "Paint", #8/20/2026#, 6, 5200
Items.ExpandItem(phase) = True
Trovel.EndUpdate

' Once they are shown, the columns fill the window: what one of them takes, the next ones give.
Host.Wait 0
Columns("Task").Width = 440
Columns("Start").Width = 120
Columns("Days").Width = 80
