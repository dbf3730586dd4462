' Three years by their quarters: what a product gets, and when it ships.
' ./run examples/roadmap.vbs PICTURE.png
Option Explicit
Const Years = 0, Quarters = 2, HorizontalLines = 1, AllLines = -1, Solid = 1
Const SolidLines = 48, BehindBars = 256, OutsideRight = 18, ovBarHAlignCaption = 4
Dim Chart, Items, theme

Sub AddTheme(name, color)
    theme = name
    With Chart.Bars.Add(name)
        .Color = color
        .Pattern = Solid
        .Shape = Solid
        .Height = 18
    End With
End Sub

Sub AddWork(name, start, length)
    Items.AddBar Items.AddItem(Array(name, theme)), theme, start, DateAdd("m", length, start), "", length & " months"
End Sub

Sub AddRelease(name, day)
    Dim item
    item = Items.AddItem(Array(name, ""))
    Items.ItemBold(item) = True
    Items.AddBar item, "Milestone", day, day + 1, "", "<b>" & name & "</b>"
    Items.ItemBar(item, "", ovBarHAlignCaption) = OutsideRight
End Sub

Host.Resize 1000, 330
Trovel.BeginUpdate
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.DefaultItemHeight = 26
Trovel.ShowFocusRect = False
Trovel.DrawGridLines = HorizontalLines
Trovel.GridLineStyle = SolidLines
Trovel.GridLineColor = RGB(226, 229, 233)
Trovel.Columns.Add("Work").Width = 150
Trovel.Columns.Add("Theme").Width = 80
Set Chart = Trovel.Chart
Set Items = Trovel.Items
With Chart
    .PaneWidth(True) = 750
    .LevelCount = 2
    .Level(0).Label = "<b><%yyyy%></b><||><||>" & Years
    .Level(0).DrawGridLines = True
    .Level(1).Label = "Q<%q%><||><||>" & Quarters
    .Level(1).DrawGridLines = True
    .UnitWidth = 61
    .FirstVisibleDate = #1/1/2026#
    .DrawGridLines = AllLines
    .GridLineStyle = SolidLines + BehindBars
    .NonworkingDays = 0
    .MarkTodayColor = .BackColor                                   ' the plan has a today of its own
    .MarkNow = #8/15/2026#
    .MarkNowUnit = 4096
    .MarkNowWidth = 2
    .MarkNowColor = RGB(220, 60, 50)
End With

AddTheme "Speed", RGB(150, 200, 170)
AddWork "New storage", #2/1/2026#, 8
AddWork "Searches while typing", #9/1/2026#, 5
AddRelease "Version 4", #1/15/2027#
AddTheme "Reach", RGB(160, 190, 235)
AddWork "Twelve languages", #6/1/2026#, 9
AddWork "Right to left", #1/1/2027#, 6
AddWork "Phones", #4/1/2027#, 12
AddRelease "Version 5", #5/1/2028#
AddTheme "Trust", RGB(240, 200, 140)
AddWork "Audits", #10/1/2026#, 18
AddWork "Own keys", #1/1/2028#, 7
Trovel.EndUpdate

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
