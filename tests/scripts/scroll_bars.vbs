' Every part of the scroll bars answers to the mouse, and the host hears of it.
Option Explicit
Const Vertical = 0, Horizontal = 1
Const LeftButton = &H400, LowerTrack = &H200, Thumb = &H100, UpperTrack = &H80, RightButton = &H40
Dim heard, extraButtons, bar, barEnd, place, i, follows, across
Trovel.Chart.PaneWidth(True) = 0
extraButtons = Array(&H8000&, &H4000, &H2000, &H1000, &H800, &H20, &H10, 8, 4, 2, 1)

Sub Trovel_OffsetChanged(IsHorizontal, Position)
    If heard = "" Then heard = "scroll "
    If IsHorizontal Then across = Position
    If follows And Not IsHorizontal Then Trovel.ScrollPos(False) = 30
End Sub

Sub Trovel_ScrollButtonClick(ScrollBar, ScrollPart)
    heard = heard & "click " & ScrollBar & "/" & ScrollPart & " "
End Sub

' A place along the bar, as a point of the window.
Function X(along)
    If bar = Vertical Then X = 790 Else X = along
End Function

Function Y(along)
    If bar = Vertical Then Y = along Else Y = 590
End Function

Function Click(part)
    Click = "click " & bar & "/" & part & " "
End Function

' The position depends on the bar: the one counts rows, the other pixels.
Sub Check(what, expected, positions)
    Host.Check what & " of bar " & bar, heard & Trovel.ScrollPos(bar = Vertical), expected & positions(bar)
    heard = ""
End Sub

Trovel.Appearance = 0
Trovel.ColumnAutoResize = False
Trovel.Columns.Add("Task").Width = 15000
For i = 1 To 500
    Trovel.Items.AddItem "Task " & i
Next
Trovel.ScrollWidth = 20
Trovel.ScrollHeight = 20
Trovel.ScrollButtonWidth = 20
Trovel.ScrollButtonHeight = 20
For Each bar In Array(Vertical, Horizontal)
    Trovel.ScrollThumbSize(bar) = 40
    For i = 0 To 10
        Trovel.ScrollPartVisible(bar, extraButtons(i)) = True
    Next
Next
Host.Wait 0

' From 0 on five extra buttons, the left one and the track; up to the end the right one and six extra buttons.
For Each bar In Array(Vertical, Horizontal)
    barEnd = 580 + 200 * bar
    For i = 0 To 10
        place = 10 + 20 * i
        If i > 4 Then place = place + barEnd - 220
        Host.Click X(place), Y(place)
        Check "an extra button", Click(extraButtons(i)), Array(0, 0)
    Next
    Host.Click X(barEnd - 130), Y(barEnd - 130)
    Check "the right button", "scroll " & Click(RightButton), Array(1, 1)
    Host.Click X(110), Y(110)
    Check "the left button", "scroll " & Click(LeftButton), Array(0, 0)
    Host.Click X(barEnd - 150), Y(barEnd - 150)
    Check "the track behind the thumb", "scroll " & Click(UpperTrack), Array(31, 780)
    Host.Drag X(200), Y(200), X(202), Y(202), "shift"
    Check "the track, held until the thumb is there", "scroll ", Array(93, 1560)
    Host.Click X(125), Y(125)
    Check "the track before the thumb", "scroll " & Click(LowerTrack), Array(62, 780)
    Host.Drag X(170), Y(170), X(barEnd), Y(barEnd)
    Check "the thumb, dragged beyond the end", "scroll ", Array(469, 14220)
    Host.Click X(130), Y(130), "right"
    Check "the thumb, fetched by the right button", "scroll " & Click(Thumb), Array(0, 0)
Next

' A handler that scrolls on hears last where the list stands.
Trovel.ScrollPos(False) = 0
follows = True
Trovel.ScrollPos(True) = Trovel.ScrollPos(True) + 3
Host.Check "scrolled sideways by the host", across & "/" & Trovel.ScrollPos(False), "30/30"

' A text that brings the scroll bar wraps in the room that this leaves it.
Dim row, height
follows = False
Trovel.Items.RemoveAllItems
Trovel.ColumnAutoResize = True
Host.Resize 200, 100
Host.Wait 0
Trovel.BeginUpdate
row = Trovel.Items.AddItem(Replace(Space(60), " ", "and "))
Trovel.Items.CellSingleLine(row, 0) = False
Trovel.EndUpdate
Host.Wait 0
height = Trovel.Items.ItemHeight(row)
Trovel.Refresh
Host.Wait 0
Host.Check "the height of a row with a scroll bar beside it", height, Trovel.Items.ItemHeight(row)
