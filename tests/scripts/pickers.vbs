' Somebody calculates in a cell, and chooses colours, fonts and pictures from what drops down below it.
Option Explicit
Const ColorType = 9, FontType = 10, PictureType = 11, ColorListType = 17, CalculatorType = 21
Const Sum = 0, Colour = 1, Font = 2, Picture = 3
Dim Items, kind, told, first
Set Items = Trovel.Items

Sub Trovel_Change(Item, ColIndex, NewValue)
    told = told & " change:" & Items.CellValue(Item, ColIndex) & ">" & NewValue
End Sub
Sub Trovel_EditClose()
    told = told & " close"
End Sub
Sub Expect(what, expected)
    Host.Wait 0
    Host.Check what, Trim(told), expected
    told = ""
End Sub
Sub Press(keys, expected)
    Host.Type keys
    Expect keys, expected
End Sub
Sub Edit(column)
    Host.Click 20 + column * 100, 9
    Host.Wait 0
    told = ""
End Sub

Trovel.BeginUpdate
Trovel.Appearance = 0
Trovel.HeaderVisible = False
Trovel.ColumnAutoResize = False
Trovel.Chart.PaneWidth(True) = 0
For Each kind In Array(CalculatorType, ColorType, FontType, PictureType)
    With Trovel.Columns.Add("Column")
        .Width = 100
        .Editor.EditType = kind
    End With
Next
first = Items.AddItem(Array(12, 255, "Symbol", "none"))
Trovel.EndUpdate
Host.Resize 420, 260
Host.Wait 0

' The calculator takes keys with its buttons hidden, and shown.
Edit Sum
Press "{+}5{Enter}", "change:12>17 close"
Edit Sum
Press "9{+}1{Esc}", "close"
Edit Sum
Press "8/0{Enter}", ""
Host.Check "a message is no value", Items.CellValue(first, Sum), 17.0
Press "{Enter}", "close"
Edit Sum
Press "8/0{+}", ""
Host.Click 120, 9
Expect "nor is what is computed with it", "close"
Edit Sum
Press "{F4}3*4=", "change:17>12 close"
Edit Sum
Press "{F4}", ""
Host.Click 20, 35
Host.Click 134, 124
Host.Wait 0
Expect "7 and =", "change:12>7 close"
Trovel.Columns(Sum).Editor.Locked = True
Edit Sum
Press "{F4}5{Enter}", "close"
Trovel.Columns(Sum).Editor.Locked = False

Host.Check "the column has room for both", Trovel.Columns(Colour).AutoWidth - Trovel.Columns(Sum).AutoWidth > 13, True

' Its digits are typed over.
Edit Colour
Press "{Home}{Right 3}FF{End}{Left 2}00{Enter}", "change:255>16711680 close"
Items.CellValue(first, Colour) = 255

' A mask may write it otherwise.
Trovel.Columns(Colour).Editor.Mask = "{0,255}\-{0,255}\-{0,255}"
Host.Check "red, green, blue", Items.CellCaption(first, Colour), "255-0-0"
Edit Colour
Press "0-128{Enter}", "change:255>32768 close"
Trovel.Columns(Colour).Editor.Mask = ""
Items.CellValue(first, Colour) = 255

' Ctrl leads through the colours; a click takes one.
Host.Check "a closed cell writes its colour", Items.CellCaption(first, Colour), "&H000000FF&"
Host.Check "and shows it", Host.Pixel(108, 9), 255
Edit Colour
Press "{F4}^{Right}^{Down}{Enter}", "change:255>16576 close"
Edit Colour
Press "{F4}^{Tab}^{Home}^{Down}{Enter}", "change:16576>-2147483647 close"
Edit Colour
Press "{F4}^{Tab}", ""
Host.Click 170, 77
Host.Wait 0
Expect "a cell of the palette", "change:-2147483647>65280 close"

' An empty cell of the palette opens the dialog in which colours are mixed: it begins with the cell's own.
Items.CellValue(first, Colour) = 64
Edit Colour
Press "{F4}^{Down}{Enter}{Esc}", ""
Press "{Esc}", "close"
Edit Colour
Press "{F4}^{Down}{Enter}{Enter}", "close"

' A list of colours shows them.
Trovel.Columns(Colour).Editor.EditType = ColorListType
Edit Colour
Host.Type "{F4}{Home}"
Host.Check "the third one", Host.Pixel(140, 65), RGB(128, 0, 0)
Press "{Esc}{Esc}", "close"

' The list of fonts begins with the one that the cell has.
Dim fonts(1)
Edit Font
Host.Type "{F4}{Down}{Enter}"
fonts(0) = Items.CellValue(first, Font)
Edit Font
Host.Type "{F4}{Down}{Enter}"
fonts(1) = Items.CellValue(first, Font)
Host.Check "another font", fonts(0) = fonts(1), False
Edit Font
Press "{F4}{Up}{Enter}", "change:" & fonts(1) & ">" & fonts(0) & " close"
