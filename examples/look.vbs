' Icons, pictures in captions, and skins on the header, the selection and the thumbs of the scroll bars.
' It finds its files from the project's folder: ./run examples/look.vbs
Option Explicit
Const Folder = 1, Task = 2, Flag = 3                   ' icons, in the order of adding
Const HeaderSkin = 1, SelectionSkin = 2, ThumbSkin = 3
Const VThumb = 260, HThumb = 388, HTML = 1
Dim Items, name, phase, i

' A colour names a skin in its highest byte.
Function Skin(number)
    Skin = number * &H1000000
End Function

Sub AddTask(text, icon)
    Dim item
    item = Items.InsertItem(phase, , text)
    Items.CellValueFormat(item, 0) = HTML
    Items.CellImage(item, 0) = icon
End Sub

Trovel.BeginUpdate
Trovel.Chart.PaneWidth(True) = 0                       ' the list alone
For Each name In Array("folder", "task", "flag")
    Trovel.Images "examples/icons/" & name & ".ico"
Next
Trovel.HTMLPicture("star") = "examples/icons/star.png"

With Trovel.VisualAppearance
    .Add HeaderSkin, "examples/skins/header.obn"
    .Add SelectionSkin, "examples/skins/selection.obn"
    .Add ThumbSkin, "examples/skins/thumb.obn"
End With
Trovel.BackColorHeader = Skin(HeaderSkin)
Trovel.SelBackColor = Skin(SelectionSkin)
Trovel.SelForeColor = vbBlack
Trovel.Background(VThumb) = Skin(ThumbSkin)
Trovel.Background(HThumb) = Skin(ThumbSkin)
Trovel.HeaderHeight = 26
Trovel.DefaultItemHeight = 22
Trovel.ColumnAutoResize = False
Trovel.Font.Size = 9

Set Items = Trovel.Items
Trovel.Columns.Add("Task").Width = 420
Trovel.Columns.Add("Owner").Width = 240
Trovel.Columns.Add("Remarks").Width = 300
For i = 1 To 12
    phase = Items.AddItem("Phase " & i)
    Items.CellImage(phase, 0) = Folder
    AddTask "Write the <b>plan</b> <img>star</img>", Task
    AddTask "Show it to <a office>the office</a>", Flag
    Items.ExpandItem(phase) = True
Next
Trovel.EndUpdate
Host.Click 200, 60
