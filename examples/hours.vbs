' Days with their weekends, and one of them magnified into its hours.
' ./run examples/hours.vbs PICTURE.png
Option Explicit
Const Days = 4096, Monday = 1, InWhatIsSeen = 17

Sub AddRoom(name, bookings)
    Dim item, i
    item = Trovel.Items.AddItem(name)
    For i = 0 To UBound(bookings) Step 2
        Trovel.Items.AddBar item, "Task", bookings(i), bookings(i + 1), "booking " & i
    Next
End Sub

Host.Resize 900, 188
Trovel.BeginUpdate
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.ShowFocusRect = False
Trovel.Columns.Add("Room").Width = 90
With Trovel.Chart
    .PaneWidth(True) = 800
    .LevelCount = 3
    .FirstWeekDay = Monday
    .UnitScale = Days                                                  ' weeks and months above them
    .Level(1).Alignment = InWhatIsSeen
    .UnitWidth = 22
    .FirstVisibleDate = #5/25/2026#

    .AllowInsideZoom = True
    .InsideZooms.DefaultWidth = 290
    .InsideZooms.Add #6/3/2026#                                        ' the months make room for it
    With .DefaultInsideZoomFormat
        .OwnerLabel = "<b><%dddd%></b>, <%mmmm%> <%d%>"
        .BackColor = RGB(255, 240, 200)
        .BackColorChart = RGB(255, 250, 236)
    End With
End With

AddRoom "Hall", Array(#5/26/2026#, #5/29/2026#, #6/3/2026 8:00 AM#, #6/3/2026 12:00 PM#, #6/10/2026#, #6/13/2026#)
AddRoom "Workshop", Array(#6/1/2026#, #6/3/2026 10:00 AM#, #6/3/2026 2:00 PM#, #6/3/2026 6:00 PM#)
AddRoom "Library", Array(#6/3/2026 9:00 AM#, #6/5/2026#)
AddRoom "Studio", Array(#5/25/2026#, #5/30/2026#, #6/8/2026#, #6/12/2026#)
Trovel.EndUpdate

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
