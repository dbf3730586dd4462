' A thin scroll bar gets a larger thumb beside it where the mouse comes near.
Option Explicit
Const ovVScroll = 0, ovExtentThumbPart = &H10000
Dim row

Host.Resize 200, 200
Trovel.BeginUpdate
Trovel.ScrollWidth = 5
Trovel.Columns.Add "Name"
For row = 1 To 100 : Trovel.Items.AddItem "Row " & row : Next
Trovel.ScrollPartVisible(ovVScroll, ovExtentThumbPart) = True
Trovel.EndUpdate
Host.Wait 0

Host.Move 193, 100                                                 ' the thumb opens from 196 on, 64 pixels high
Host.Wait 50
Host.Click 210, 125
Host.Check "its lower end scrolls by a row", Trovel.ScrollPos(True), 1
Host.Click 210, 100
Host.Check "its middle doesn't", Trovel.ScrollPos(True), 1
Host.Click 210, 75
Host.Check "its upper end scrolls back", Trovel.ScrollPos(True), 0
Host.Drag 210, 100, 210, 150
Host.Check "pulled, it scrolls on", Trovel.ScrollPos(True) > 10, True

Host.Move 50, 50
Host.Wait 50
Trovel.ScrollPartVisible(ovVScroll, ovExtentThumbPart) = False
Trovel.ScrollPos(True) = 0
Host.Move 193, 100
Host.Wait 50
Host.Click 210, 125
Host.Check "without the part there is none", Trovel.ScrollPos(True), 0
