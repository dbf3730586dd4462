' A house is built: phases with their tasks, who does them, when, and for how much. ./run shows this one.
' It finds its icons from the project's folder.
Option Explicit
Const TaskColumn = 0, CostColumn = 5
Const FolderIcon = 1, TaskIcon = 2, FlagIcon = 3                   ' in the order of adding
Const LeftAlignment = 0, RightAlignment = 2, SortAscending = 1, SortDate = 2, Checked = 1
Const ovCellPaddingLeft = 48, ovCellPaddingRight = 49, ovHeaderPaddingLeft = 52, ovHeaderPaddingRight = 53
Const ovLinesAtRoot = -1, ovNoLine = 0, ovArrow = 1, ovHLines = 1, ovGridLinesSolid = 48, ovBottom = 2
Dim Columns, Items, name, phase, total

Function AddColumn(caption, width, alignment)
    Dim side
    Set AddColumn = Columns.Add(caption)
    AddColumn.Width = width
    AddColumn.Alignment = alignment
    AddColumn.HeaderAlignment = alignment
    AddColumn.DefaultSortOrder = True                              ' the first click sorts upwards
    For Each side In Array(ovCellPaddingLeft, ovCellPaddingRight, ovHeaderPaddingLeft, ovHeaderPaddingRight)
        AddColumn.Def(side) = 4
    Next
End Function

Sub AddPhase(caption, start, finish)
    phase = Items.AddItem(Array(caption, "", start, finish, finish - start + 1, 0))
    Items.ItemBold(phase) = True
    Items.ItemBackColor(phase) = RGB(246, 248, 250)
    ShowAs phase, FolderIcon
End Sub

' What it costs is added to its phase and to the total.
Sub AddTask(caption, owner, start, finish, cost)
    Dim sum
    ShowAs Items.InsertItem(phase, , Array(caption, owner, start, finish, finish - start + 1, cost)), TaskIcon
    For Each sum In Array(phase, total)
        Items.CellValue(sum, CostColumn) = Items.CellValue(sum, CostColumn) + cost
    Next
End Sub

Sub AddMilestone(caption, day)
    ShowAs Items.InsertItem(phase, , Array(caption, "", day, day)), FlagIcon
End Sub

Sub ShowAs(item, icon)
    Items.CellHasCheckBox(item, TaskColumn) = True
    Items.CellImage(item, TaskColumn) = icon
End Sub

Trovel.BeginUpdate
Trovel.Chart.PaneWidth(True) = 0                                   ' the list alone
For Each name In Array("folder", "task", "flag")
    Trovel.Images "examples/icons/" & name & ".ico"
Next
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.DefaultItemHeight = 22
Trovel.HeaderHeight = 26
Trovel.LinesAtRoot = ovLinesAtRoot
Trovel.HasLines = ovNoLine
Trovel.HasButtons = ovArrow
Trovel.DrawGridLines = ovHLines
Trovel.GridLineStyle = ovGridLinesSolid
Trovel.GridLineColor = RGB(228, 231, 235)
Trovel.SelBackColor = RGB(204, 228, 250)
Trovel.SelForeColor = vbBlack
Trovel.ShowFocusRect = False

Set Columns = Trovel.Columns
AddColumn("Task", 290, LeftAlignment).PartialCheck = True          ' a phase shows how far its tasks are
AddColumn "Owner", 90, LeftAlignment
AddColumn("Start", 100, RightAlignment).SortType = SortDate
AddColumn "Finish", 100, RightAlignment
AddColumn "Days", 70, RightAlignment
AddColumn("Cost", 110, RightAlignment).FormatColumn = "value ? value format `0||3|,` : ``"

Set Items = Trovel.Items
Items.LockedItemCount(ovBottom) = 1                                ' stays in view below the others
total = Items.LockedItem(ovBottom, 0)
Items.CellValue(total, TaskColumn) = "Total"
Items.CellValue(total, CostColumn) = 0
Items.ItemBold(total) = True

AddPhase "Planning", #3/2/2026#, #5/6/2026#
AddTask "Survey the site", "Ines", #3/2/2026#, #3/4/2026#, 1800
AddTask "Draw the plans", "Ines", #3/5/2026#, #3/25/2026#, 12500
AddTask "Wait for the permit", "Karim", #3/26/2026#, #5/6/2026#, 950
AddPhase "Shell", #5/7/2026#, #7/17/2026#
AddTask "Dig and pour the foundation", "Tomasz", #5/7/2026#, #5/22/2026#, 31000
AddTask "Raise the walls", "Tomasz", #5/25/2026#, #6/19/2026#, 46500
AddTask "Close the roof", "Tomasz", #6/22/2026#, #7/3/2026#, 28000
AddMilestone "Topping out", #7/3/2026#
AddTask "Fit windows and doors", "Karim", #7/6/2026#, #7/17/2026#, 23900
AddPhase "Interior", #7/20/2026#, #9/18/2026#
AddTask "Pipes", "Lena", #7/20/2026#, #7/31/2026#, 9800
AddTask "Wires", "Lena", #7/27/2026#, #8/7/2026#, 12600
AddTask "Plaster and floors", "Marek", #8/10/2026#, #9/2/2026#, 19700
AddTask "Paint", "Marek", #9/3/2026#, #9/11/2026#, 5200
AddTask "Kitchen and bathrooms", "Lena", #9/7/2026#, #9/18/2026#, 26400
AddPhase "Garden", #9/7/2026#, #9/25/2026#
AddTask "Terrace and paths", "Ines", #9/7/2026#, #9/18/2026#, 8900
AddTask "Trees and lawn", "Karim", #9/21/2026#, #9/25/2026#, 3400
AddMilestone "Keys to the owners", #9/25/2026#
Items.ExpandItem(0) = True                                         ' all of them
For Each name In Array("Survey the site", "Draw the plans", "Wait for the permit", "Dig and pour the foundation")
    Items.CellState(Items.FindItem(name, TaskColumn), TaskColumn) = Checked
Next
Columns("Start").SortOrder = SortAscending
Items.SelectItem(Items.FindItem("Raise the walls", TaskColumn)) = True
Trovel.EndUpdate
