' A plan that is made with the mouse alone: bars are drawn into free time, linked, moved, and pulled to how far they are.
' The script moves the mouse as a planner would; what the host adds are the names and looks of new bars.
' ./run examples/planning.vbs PICTURE.png
Option Explicit
Const ovBarName = 0, ovBarMoveStart = 544, ovBarDuration = 513, ovCellValueToItemBarProperty = 18, ovCellValueToItemBarKey = 19
Const ovCreateBarAuto = 1, ovPatternSolid = 1, ovShapeSolid = 1, ovHLines = 1, ovGridLinesSolid = 48
Const Days = 4096, Monday = 1, RightAlignment = 2
Const ListWidth = 270, HeaderHeight = 36, RowHeight = 28, DayWidth = 24
Dim Chart, Items, names, moves, pictureAt

' Below the last row, the control adds a row for each bar that is drawn.
Sub Trovel_CreateBar(Item, DateStart, DateEnd)
    Items.CellValue(Item, 0) = names(Items.ItemCount - 1)
    Items.ItemBar(Item, "newbar", ovBarName) = "Task%Done"
End Sub

' The picture shows a bar while it is moved.
Sub Trovel_MouseMove(Button, Shift, X, Y)
    moves = moves + 1
    If moves = pictureAt And Host.ArgCount > 0 Then Host.Shot Host.Args(0)
End Sub

' Days and rows are counted from 0.
Sub Pull(fromDay, fromRow, toDay, toRow)
    moves = 0
    Host.Drag ListWidth + fromDay * DayWidth, HeaderHeight + (fromRow + 0.5) * RowHeight, _
              ListWidth + toDay * DayWidth, HeaderHeight + (toRow + 0.5) * RowHeight
    Host.Wait 0
End Sub

Sub AddType(name, color)
    With Chart.Bars.Add(name)
        .Color = color
        .Pattern = ovPatternSolid
        .Shape = ovShapeSolid
        .Height = 16
    End With
End Sub

Sub ShowOfBar(caption, width, barProperty)
    With Trovel.Columns.Add(caption)
        .Width = width
        .Alignment = RightAlignment
        .HeaderAlignment = RightAlignment
        .Def(ovCellValueToItemBarProperty) = barProperty
        .Def(ovCellValueToItemBarKey) = "newbar"
    End With
End Sub

names = Array("Survey the site", "Draw the plans", "Get the permit", "Pour the foundation")
Host.Resize 900, 220
Set Chart = Trovel.Chart
Set Items = Trovel.Items
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.DefaultItemHeight = RowHeight
Trovel.DrawGridLines = ovHLines
Trovel.GridLineStyle = ovGridLinesSolid
Trovel.GridLineColor = RGB(228, 231, 235)
Trovel.SelBackColor = RGB(204, 228, 250)
Trovel.SelForeColor = vbBlack
Trovel.ShowFocusRect = False
Trovel.Columns.Add("Task").Width = 140
ShowOfBar "Start", 80, ovBarMoveStart
ShowOfBar "Days", 40, ovBarDuration
Items.AllowCellValueToItemBar = True
With Chart
    .PaneWidth(True) = 902 - ListWidth
    .LevelCount = 2
    .FirstWeekDay = Monday
    .UnitScale = Days
    .UnitWidth = DayWidth
    .FirstVisibleDate = #6/1/2026#
    .DrawGridLines = ovHLines
    .GridLineStyle = ovGridLinesSolid
    .SelBackColor = RGB(230, 242, 253)
    .NonworkingDaysPattern = ovPatternSolid
    .NonworkingDaysColor = RGB(242, 243, 245)
    .LinksColor = RGB(130, 140, 155)
    .MarkTodayColor = .BackColor
    .AllowCreateBar = ovCreateBarAuto
    .DrawDateTicker = True                                         ' the dates of a bar while it is pulled
    .DateTickerLabel = "<%ddd%> <%d%>"
End With
AddType "Task", RGB(168, 205, 240)
AddType "Done", RGB(98, 160, 220)
Chart.Bars.Add "Task%Done"
Host.Wait 0

Pull 1.2, 0, 4.1, 0                                                ' new bars, each below the one before
Pull 4.2, 1, 10.1, 1
Pull 10.2, 2, 15.1, 2
Pull 15.2, 3, 21.1, 3
Pull 3.5, 0, 4.4, 1                                                ' down to another bar: a link
Pull 9.5, 1, 10.4, 2
Pull 14.5, 2, 15.4, 3
Pull 1, 0, 4, 0                                                    ' the first is done, the second half of it
Pull 4, 1, 7, 1
pictureAt = 9
Pull 17.5, 3, 20.5, 3                                              ' later
