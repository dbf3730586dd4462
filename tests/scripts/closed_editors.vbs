' Cells that show their editor all the time, and editors without a caret, which leave their keys to the list.
Option Explicit
Const ovEditPassword = 18, ovEditPasswordChar = 19, ovRightArrow = 21, ovHomeKey = 24, ovKeepSelBackColor = 45, SingleApp = 8, White = &HFFFFFF
Dim Items, selected, told
Set Items = Trovel.Items

Sub Trovel_EditOpen()
    told = told & Trovel.FocusColumnIndex
End Sub

Trovel.Appearance = 0
Trovel.Chart.PaneWidth(True) = 0
Trovel.HeaderVisible = False
Trovel.ColumnAutoResize = False
Trovel.DrawGridLines = 0
Dim i
For i = 0 To 2
    With Trovel.Columns.Add("Column " & i)
        .Width = 100
        .Editor.EditType = 3
        .Editor.AddItem 1, "One"
    End With
Next
Items.AddItem Array(1, 1, 1)
Host.Resize 320, 100
Trovel.AutoEdit = False
Items.CellEditorVisible(Items.ItemByIndex(0), 1) = 1
Items.CellEditorVisible(Items.ItemByIndex(0), 2) = 1
Trovel.Columns(2).Editor.Option(ovKeepSelBackColor) = True
Trovel.Columns(2).Editor.Appearance = SingleApp
Items.SelectItem(Items.ItemByIndex(0)) = True
Host.Click 50, 9
selected = Host.Pixel(60, 9)
Host.Check "the row is selected", selected <> White, True
Host.Check "what looks edited isn't", Host.Pixel(160, 9), White
Host.Check "unless it shall be", Host.Pixel(260, 9), selected
Host.Check "a border is there before it opens", Host.Pixel(200, 9) <> selected, True

Trovel.AutoEdit = True
Host.Click 150, 9
Host.Wait 0
Host.Check "the text of a chosen entry", Trovel.EditingText, "One"
Host.Type "{Right}{Home}"
Host.Wait 0
Host.Check "the keys lead to other cells", told, "122"
told = ""
Trovel.Columns(0).Editor.Option(ovRightArrow) = False
Trovel.Columns(0).Editor.Option(ovHomeKey) = False
Host.Click 50, 9
Host.Type "{Right}{Home}{Tab}"
Host.Wait 0
Host.Check "unless the editor keeps them", told, "01"

' What was typed as a password stays unseen.
Trovel.EditClose
Trovel.Columns(0).Editor.EditType = 1
Trovel.Columns(0).Editor.Option(ovEditPassword) = True
Items.CellValue(Items.FocusItem, 0) = "iiii"
Dim before
before = Host.Picture
Items.CellValue(Items.FocusItem, 0) = "WWWW"
Host.Check "a password", Host.Picture = before, True
Trovel.Columns(0).Editor.Option(ovEditPassword) = False
Host.Check "scripts read its character", Chr(Trovel.Columns(0).Editor.Option(ovEditPasswordChar)), "*"
Host.Check "a text", Host.Picture = before, False

' An open editor follows its cell.
Host.Click 50, 9
Host.Wait 0
Items.CellBackColor(Items.FocusItem, 0) = &HFFFF&
Host.Wait 0
Host.Check "its colour", Host.Pixel(80, 9), &HFFFF&
Items.CellEnabled(Items.FocusItem, 0) = False
Host.Wait 0
Host.Check "its end", Trovel.Editing, 0

' Buttons show icons by their numbers, pictures by their names.
Trovel.HTMLPicture("flag") = "examples/icons/flag.ico"
Items.CellEditorVisible(Items.ItemByIndex(0), 0) = 1
Items.CellEnabled(Items.ItemByIndex(0), 0) = True
Trovel.Columns(0).Editor.AddButton "a"
Host.Wait 0
before = Host.Picture
Trovel.Columns(0).Editor.ClearButtons
Trovel.Columns(0).Editor.AddButton "a", "flag"
Host.Wait 0
Host.Check "a picture on a button", Host.Picture <> before, True

' Their tooltips need no open editor.
Dim tips
Sub Trovel_ToolTip(Item, ColIndex, Visible, X, Y, CX, CY)
    tips = tips + 1
End Sub
Trovel.ToolTipDelay = 50
Trovel.Columns(0).Editor.AddButton "b", 1, 0, "Picks somebody"
Host.Wait 0
Host.Move 20, 9
Host.Wait 200
Host.Check "a button's tooltip", tips, 1
