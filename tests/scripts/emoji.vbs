' Emoji are one letter for whoever searches, picks and erases, however many characters they are.
Option Explicit
Const EditType = 1, PickEditType = 14, ovEditLimitText = 36
Dim Items, Editor
Set Items = Trovel.Items
Sub Edits(what, keys, expected)
    Host.Type keys
    Host.Check what, Trovel.EditingText, expected
End Sub
Sub Finds(keys, expected)
    Host.Type keys
    Host.Check keys & " finds", Items.CellCaption(Items.FocusItem, 0), expected
End Sub

Trovel.Appearance = 0
Trovel.HeaderVisible = False
Trovel.AutoSearch = True
Trovel.Columns.Add "Note"
Set Editor = Trovel.Columns(0).Editor
Items.AddItem "plain"
Items.AddItem "😃 laughs"
Items.AddItem "😀 smiles"
Items.AddItem "👩‍💻 works"
Host.Resize 300, 120
Host.Click 100, 9
Finds "😀", "😀 smiles"
Finds "{Esc}{Home}👩‍💻 ", "👩‍💻 works"
Finds "{Backspace}{Backspace}p", "plain"

Editor.EditType = PickEditType
Editor.AddItem 1, "😃 laughs"
Editor.AddItem 2, "😀 smiles"
Host.Click 100, 9
Edits "picked", "😀", "😀 smiles"
Edits "the first again", "{Backspace}", "😃 laughs"
Host.Type "{Esc}"

Editor.EditType = EditType
Host.Click 100, 9
Edits "taken back", "^aa👍🏽{Backspace}", "a"
Editor.Option(ovEditLimitText) = 2
Edits "no room for half of one", "{Esc}{F2}^aa😀", "a"
Edits "typed on the closed cell", "{Esc}😀", "😀"
