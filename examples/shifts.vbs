' Who works when: a plan of shifts by the hour, with the nights between them.
' ./run examples/shifts.vbs PICTURE.png
Option Explicit
Const Hours = 65536, Days = 4096, InWhatIsSeen = 17, AllLines = -1, Solid = 1, SolidLines = 48, BehindBars = 256
Const ovBarForeColor = 8
Dim Chart, Items, person

Sub AddShift(name, color, textColor)
    With Trovel.Chart.Bars.Add(name)
        .Color = color
        .Pattern = Solid
        .Shape = Solid
        .Height = 20
        .Def(ovBarForeColor) = textColor
    End With
End Sub

' A letter for each day, from Monday: early, late, night, free.
Sub AddPerson(name, shifts)
    Dim day, shift, start
    person = Items.AddItem(name)
    For day = 0 To Len(shifts) - 1
        shift = Mid(shifts, day + 1, 1)
        start = #6/8/2026# + day
        If shift = "e" Then Items.AddBar person, "Early", start + 6 / 24, start + 14 / 24, day, "Early"
        If shift = "l" Then Items.AddBar person, "Late", start + 14 / 24, start + 22 / 24, day, "Late"
        If shift = "n" Then Items.AddBar person, "Night", start + 22 / 24, start + 30 / 24, day, "Night"
    Next
End Sub

Host.Resize 1000, 260
Trovel.BeginUpdate
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.DefaultItemHeight = 26
Trovel.ShowFocusRect = False
Trovel.DrawGridLines = AllLines
Trovel.GridLineStyle = SolidLines
Trovel.GridLineColor = RGB(226, 229, 233)
Trovel.Columns.Add("Crew").Width = 100
Set Chart = Trovel.Chart
Set Items = Trovel.Items
With Chart
    .PaneWidth(True) = 890
    .LevelCount = 2
    .Level(0).Label = "<b><%dddd%></b>, <%mmmm%> <%d%><||><||>" & Days
    .Level(0).Alignment = InWhatIsSeen
    .Level(0).DrawGridLines = True
    .Level(1).Label = "<%hh%><||>2<||>" & Hours
    .Level(1).DrawGridLines = False
    .UnitWidth = 24
    .FirstVisibleDate = #6/8/2026 4:00 AM#
    .DrawGridLines = AllLines
    .GridLineStyle = SolidLines + BehindBars
    .MarkTodayColor = .BackColor                                   ' not marked
    .NonworkingDays = 0
    .NonworkingHours = &HC0003F                                    ' from 22 to 6: a bit for each hour
    .NonworkingHoursPattern = Solid
    .NonworkingHoursColor = RGB(243, 244, 248)
End With
AddShift "Early", RGB(255, 214, 130), RGB(90, 60, 0)
AddShift "Late", RGB(140, 200, 160), RGB(10, 70, 35)
AddShift "Night", RGB(92, 102, 150), vbWhite

AddPerson "Amara", "eell"
AddPerson "Bruno", "lnn "
AddPerson "Chiyo", "nn e"
AddPerson "Dario", " eel"
AddPerson "Elif", "ll n"
AddPerson "Fabian", "e le"
Trovel.EndUpdate

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
