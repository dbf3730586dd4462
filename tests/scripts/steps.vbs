' Numbers and dates are stepped and slid in their cells.
Option Explicit
Dim Items, told, mouse, cell
Set Items = Trovel.Items

Sub Trovel_Change(Item, ColIndex, NewValue)
    told = told & TypeName(NewValue) & ":" & NewValue
End Sub
Sub Trovel_MouseDown(Button, Shift, X, Y)
    mouse = mouse & " down"
End Sub
Sub Trovel_MouseUp(Button, Shift, X, Y)
    mouse = mouse & " up"
End Sub
' Each case begins on a closed cell. What it leaves there is checked after Enter.
Sub Expect(what, shown, stored)
    Host.Check what & " shows", Trovel.EditingText, shown
    Host.Type "{Enter}"
    Host.Wait 0
    Host.Check what & " stores", told, stored
    told = ""
End Sub
Sub Begin(column, value)
    Items.CellValue(Items.FirstVisibleItem, column) = value
    Host.Wait 0
    told = ""
    Host.Click column * 120 + 20, 9
End Sub

Trovel.BeginUpdate
Trovel.Appearance = 0
Trovel.HeaderVisible = False
Trovel.ColumnAutoResize = False
Trovel.UseVisualTheme = 0
Trovel.Columns.Add("Steps").Editor.EditType = 4
Trovel.Columns.Add("Slides").Editor.EditType = 20
Trovel.Columns(0).Width = 120
Trovel.Columns(1).Width = 120
Items.AddItem ""
Trovel.EndUpdate
Host.Resize 600, 120
Host.Wait 0

Begin 0, 1
Host.Click 112, 4
Expect "the upper button", "2", "Double:2"
Trovel.Columns(0).Editor.Option(40) = 0.5
Begin 0, 1
Host.Click 112, 14
Expect "the lower button", "0.5", "Double:0.5"
Begin 0, 1
Host.Wheel 50, 9, 3
Expect "the wheel", "2.5", "Double:2.5"
Trovel.Columns(0).Editor.Option(40) = 0.1
Begin 0, 0
Host.Wheel 50, 9, 3
Expect "three tenths", "0.3", "Double:0.3"
Host.Check "and not nearly", Items.CellValue(Items.FirstVisibleItem, 0) = 0.3, True
Trovel.Columns(0).Editor.Option(40) = 0.5
Trovel.Columns(0).Editor.Option(22) = False
Trovel.Columns(0).Editor.Option(23) = False
Begin 0, 1
Host.Type "{Down}{Down}{Down}"
Expect "a key that stays in the cell", "-0.5", "Double:-0.5"
Begin 0, 1
Host.Type "7"
Expect "typing", "7", "Double:7"
Trovel.Columns(0).Editor.Mask = "{1,12}"
Trovel.Columns(0).Editor.Option(40) = 1
Begin 0, 11
Host.Click 112, 4
Host.Click 112, 4
Expect "a mask without room for 13", "12", "Double:12"
Trovel.Columns(0).Editor.Mask = ""
Trovel.Columns(0).Editor.Option(40) = 7
Begin 0, DateSerial(2026, 1, 5)
Host.Click 112, 4
Expect "a date", CStr(DateSerial(2026, 1, 12)), "Date:" & DateSerial(2026, 1, 12)
Trovel.Columns(0).Editor.Mask = "00/00/0000"
Begin 0, DateSerial(2026, 1, 30)
Host.Click 112, 4
Expect "a date in a mask", "02/06/2026", "Date:" & DateSerial(2026, 2, 6)

' 64 pixels up to 4 before the end of the cell; the thumb has 60 of them.
Begin 1, 10
Host.Click 174 + 30, 9
Expect "a click on the slider", "50", "Double:50"
Begin 1, 10
Host.Type "150"
Expect "a typed number", "150", "Double:100"
Items.CellValue(Items.FirstVisibleItem, 1) = 50
Host.Wait 0
told = ""
mouse = ""
Host.Drag 204, 9, 174 + 15, 9
Host.Check "its mouse", mouse, " down up"
Expect "a drag on the closed cell", "25", "Double:25"
Items.CellValue(Items.FirstVisibleItem, 1) = 0
Host.Wait 0
Host.Check "the thumb stands out of the bar of a closed slider", Host.Pixel(174 + 2, 6) = Host.Pixel(174 + 30, 6), False
told = ""
Trovel.Columns(1).Editor.Locked = True
Begin 1, 10
Host.Click 174 + 30, 9
Expect "a locked slider", "10", ""
