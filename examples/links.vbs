' Links between bars: their shapes, where they begin and end, their looks and texts, and many that meet at one bar.
' ./run --picture PICTURE.png examples/links.vbs
Option Explicit
Const Days = 4096, Solid = 1, HorizontalLines = 1, SolidLines = 48
Const StartPos = 6, EndPos = 7, Color = 8, Style = 9, Width = 10, Text = 12, ShowRound = 15
Const Rectangular = 0, Slanted = 1, Straight = 2, IntoTop = 3, FromBottom = 4, Curved = -1
Const AtStart = 0, AtEnd = 2, SolidLine = 0, Dashes = 1, Spread = 1
Dim Chart, Items, upper, lower, first, number, name, i

' Two rows, with a caption in the first.
Sub AddRows(caption)
    upper = Items.AddItem(caption)
    Items.ItemBold(upper) = True
    lower = Items.AddItem("")
    first = #6/2/2026#
End Sub

' Two bars next to the last ones; answers the key of their link.
Function AddPair(caption)
    number = number + 1
    AddPair = "Link" & number
    Items.AddBar upper, "Task", first, first + 7, "from" & number, caption
    Items.AddBar lower, "Task", first + 10, first + 14, "to" & number
    Items.AddLink AddPair, upper, "from" & number, lower, "to" & number
    first = first + 16
End Function

Sub AddShape(caption, shape)
    Items.Link(AddPair(caption), ShowRound) = shape
End Sub

Sub AddRelation(caption, fromSide, toSide)
    Dim link
    link = AddPair(caption)
    Items.Link(link, StartPos) = fromSide
    Items.Link(link, EndPos) = toSide
End Sub

Sub AddLook(caption, lineColor, lineStyle, lineWidth)
    Dim link
    link = AddPair("")
    Items.Link(link, Text) = caption
    Items.Link(link, Color) = lineColor
    Items.Link(link, Style) = lineStyle
    Items.Link(link, Width) = lineWidth
End Sub

Host.Resize 1060, 272
Trovel.BeginUpdate
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.DefaultItemHeight = 28
Trovel.ShowFocusRect = False
Trovel.HeaderVisible = False
Trovel.AntiAliasing = True
Trovel.Columns.Add("Links").Width = 90
Set Chart = Trovel.Chart
Set Items = Trovel.Items
With Chart
    .PaneWidth(True) = 970
    .UnitScale = Days
    .UnitWidth = 12
    .FirstVisibleDate = #6/1/2026#
    .NonworkingDays = 0
    .MarkTodayColor = .BackColor
    .LinksColor = RGB(90, 98, 110)
    .LinksStyle = SolidLine
    .ShowLinks = Spread
End With
With Chart.Bars("Task")
    .Color = RGB(146, 190, 235)
    .Pattern = Solid
    .Shape = Solid
    .Height = 16
End With

AddRows "Shapes"
AddShape "rectangular", Rectangular
AddShape "into the top", IntoTop
AddShape "from below", FromBottom
AddShape "slanted", Slanted
AddShape "straight", Straight

AddRows "Relations"
AddRelation "end to start", AtEnd, AtStart
AddRelation "start to start", AtStart, AtStart
AddShape "a curve", Curved
AddRelation "start to end", AtStart, AtEnd
AddRelation "end to end", AtEnd, AtEnd

AddRows "Looks"
AddLook "", RGB(200, 60, 50), SolidLine, 2
AddLook "", RGB(40, 140, 90), Dashes, 1
AddLook "", RGB(45, 115, 190), SolidLine, 3
AddLook "<b>2 days</b>", RGB(90, 98, 110), SolidLine, 1

AddRows "Many"
Items.AddBar lower, "Task", #6/23/2026#, #7/8/2026#, "all", "waits for all"
For i = 0 To 2
    Items.AddBar upper, "Task", #6/2/2026# + i * 6, #6/6/2026# + i * 6, "one" & i
    Items.AddLink "all" & i, upper, "one" & i, lower, "all"
Next
Trovel.EndUpdate
