' A plan that is wider and longer than its window, as a picture of all its rows and dates, and as a PDF.
' ./run examples/paper.vbs PICTURE.png [PLAN.pdf]
Option Explicit
Const Weeks = 256, Months = 16, InWhatIsSeen = 17, HorizontalLines = 1, SolidLines = 48, Solid = 1, Monday = 1
Dim rooms, room, works, work, item, before, day

Host.Resize 600, 150
Trovel.BeginUpdate
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.ColumnAutoResize = False
Trovel.LinesAtRoot = -1
Trovel.DrawGridLines = HorizontalLines
Trovel.GridLineColor = RGB(228, 231, 235)
Trovel.GridLineStyle = SolidLines
Trovel.Columns.Add("Room").Width = 130
With Trovel.Chart
    .PaneWidth(True) = 460
    .LevelCount = 2
    .FirstWeekDay = Monday
    .Level(0).Label = "<b><%mmmm%></b> <%yyyy%><||><||>" & Months
    .Level(0).Alignment = InWhatIsSeen
    .Level(1).Label = "<%d%><||><||>" & Weeks
    .UnitWidth = 40
    .DrawGridLines = HorizontalLines
    .GridLineStyle = SolidLines
    .NonworkingDays = 0
    .MarkTodayColor = .BackColor                                   ' not marked
    .LinksColor = RGB(130, 140, 155)
    .FirstVisibleDate = #5/4/2026#
    With .Bars("Task")
        .Color = RGB(168, 205, 240)
        .Pattern = Solid
        .Shape = Solid
        .Height = 14
    End With
End With

rooms = Array("Kitchen", "Bath", "Hall", "Study")
works = Array("Pipes", "Walls", "Floor", "Paint")
For Each room In rooms
    room = Trovel.Items.AddItem(room)
    Trovel.Items.ItemBold(room) = True
    day = #5/4/2026# + 14 * (Trovel.Items.ItemCount \ 5)
    before = 0
    For Each work In works
        item = Trovel.Items.InsertItem(room, , work)
        Trovel.Items.AddBar item, "Task", day, day + 18, "bar", work
        If before <> 0 Then Trovel.Items.AddLink item, before, "bar", item, "bar"
        before = item
        day = day + 21
    Next
    Trovel.Items.ExpandItem(room) = True
Next
Trovel.EndUpdate

' The extension chooses the format. For PDF the paper may follow, its margins, and "single" for one page.
If Host.ArgCount > 0 Then Host.Echo Trovel.CopyTo(Host.Args(0))
If Host.ArgCount > 1 Then Host.Echo Trovel.CopyTo(Host.Args(1) & "|297 mm x 210 mm|10 mm 10 mm 10 mm 10 mm|single")
