' Open editors and what drops down from them are read, and used, by a screen reader.
Option Explicit
Const SpinType = 4, DateType = 7, ColorType = 9, ListType = 3, SliderType = 20
Dim Items, item

Host.Resize 300, 200
Trovel.Chart.PaneWidth(True) = 0
Trovel.Columns.Add "Due"
Set Items = Trovel.Items
item = Items.AddItem(#6/15/2026#)

Sub Open(kind)
    Trovel.Columns(0).Editor.EditType = kind
    Host.Wait 0
    Trovel.Edit
    Host.Wait 0
End Sub
Sub Reads(line) : Host.Check "reads " & line, InStr(Host.Read, line) > 0, True : End Sub

' The keyboard stays with the field in the cell, but the screen reader hears where the keys lead.
Sub Hears(keys, line)
    Host.Heard
    Host.Type keys
    Host.Wait 0
    Host.Check keys & " leads to " & line, InStr(Host.Heard, line) > 0, True
End Sub

Open DateType
Reads "  client: Due"
Reads "push button: Open"
Host.PressPart "push button: Open"
Host.Wait 0
Reads "client: Calendar"
Reads "static text: June 2026"
Reads "push button: 6/15/2026 (selected, focused)"
Hears "{Down}", "focus push button: 6/22/2026 (selected, focused)"
Host.Check "a day is picked", Host.PressPart("push button: 6/20/2026"), True
Host.Type "{Enter}"
Host.Check "the cell has it", Items.CellValue(item, 0), #6/20/2026#

Items.CellValue(item, 0) = 5
Open SpinType
Host.Check "a step up", Host.PressPart("push button: Up"), True
Host.Type "{Enter}"
Host.Check "the value has followed", CLng(Items.CellValue(item, 0)), 6

Items.CellValue(item, 0) = 255
Open ColorType
Host.PressPart "push button: Open"
Host.Wait 0
Reads "push button: 255, 0, 0 (selected)"
Hears "^{Down}", "focus push button: 192, 0, 0 (selected)"
Host.Type "{Esc}"

Trovel.Columns(0).Editor.AddItem 1, "Oak"
Trovel.Columns(0).Editor.AddItem 2, "Larch"
Items.CellValue(item, 0) = 1
Open ListType
Hears "{F4}", "focus cell: Oak (selected, focused)"
Reads "client: List"
Hears "{Down}", "focus cell: Larch (selected, focused)"
Hears "{F4}", "focus "  ' the field in the cell has the keys again
Host.Type "{Esc}"

Items.CellValue(item, 0) = 20
Open SliderType
Reads "slider: Slider = 20"
Host.Heard
Host.Type "^a50"
Host.Wait 0
Host.Check "the slider tells its value", InStr(Host.Heard, "value slider: Slider = 50") > 0, True
Host.Type "{Enter}"

' A filter list has the keys at once, which begin at the value that the user comes from.
Dim heard
Sub HearFilter
    heard = Host.Heard
    Host.Type "{Esc}"
End Sub
Trovel.Columns(0).Editor.EditType = 0
Host.Heard
Host.Later 150, "HearFilter"
Trovel.Columns(0).ShowFilter
Host.Check "the filter is heard", InStr(heard, "focus cell: 50 (focused)") > 0, True
Host.Check "then the row that has the keys again", InStr(Host.Heard, "focus cell: 50") > 0, True

' A program removes the row with the focus, as the key asks for it.
Sub Trovel_KeyDown(KeyCode, Shift)
    If KeyCode = 46 Then Items.RemoveItem Items.FocusItem
End Sub
Items.AddItem "next"
Host.Type "{Home}"
Host.Wait 0
Host.Heard
Host.Type "{Delete}"
Host.Wait 0
Host.Check "the row that has the focus then", InStr(Host.Heard, "focus cell: next") > 0, True
