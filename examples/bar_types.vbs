' The looks that bars can take: every hatch, every shape of the middle part, every icon for the ends, plain and framed.
' ./run examples/bar_types.vbs PICTURE.png
Option Explicit
Const ovBarCaption = 3, ovBarHAlignCaption = 4, OutsideRight = 18
Const ovPatternSolid = 1, ovPatternShadow = 3, ovPatternBox = 32, Shadow = 8192, Blue = &HC06000
Dim Items, patterns, shapes, corners, i, row

' A bar with a look of its own. It begins on the given day, and its caption stands beside it.
Function AddBar(item, day, caption)
    Set AddBar = Trovel.Chart.Bars.Add(caption)
    AddBar.Color = Blue
    Items.AddBar item, caption, DateSerial(2026, 3, 1 + day), DateSerial(2026, 3, 4 + day), caption, caption
    Items.ItemBar(item, caption, ovBarHAlignCaption) = OutsideRight
End Function

Host.Resize 960, 300
Trovel.BeginUpdate
Trovel.DefaultItemHeight = 22
Trovel.Columns.Add "Looks"
Trovel.Chart.PaneWidth(True) = 800
Trovel.Chart.FirstVisibleDate = #2/28/2026#
Trovel.Chart.NonworkingDays = 0
Set Items = Trovel.Items

patterns = Array("Empty", "Solid", "Dot", "Shadow", "NDot", "FDiagonal", "BDiagonal", "DiagCross", "Vertical", _
    "Horizontal", "Cross", "Brick", "Yard")
For i = 0 To 12
    If i Mod 5 = 0 Then row = Items.AddItem("Pattern")
    AddBar(row, (i Mod 5) * 8 + 1, patterns(i)).Pattern = i
Next
With AddBar(row, 25, "Gradient")
    .Pattern = ovPatternBox + 64
    .StartColor = &HFFE8D0
    .EndColor = Blue
End With
AddBar(row, 33, "FrameShadow").Pattern = ovPatternSolid + Shadow

shapes = Array("Solid shape", 1, "SolidUp", 2, "SolidCenter", 3, "SolidDown", 4, "Frameless", 17, "ThinUp", 18, _
    "ThinCenter", 19, "ThinDown", 20)
For i = 0 To 7
    If i Mod 5 = 0 Then row = Items.AddItem("Shape")
    With AddBar(row, (i Mod 5) * 8 + 1, shapes(2 * i))
        .Shape = shapes(2 * i + 1)
        .Pattern = ovPatternShadow
    End With
Next

corners = Array("Up1", "Down1", "Rhombus", "CircleDot", "Up2", "Down2", "Left", "Right", "CircleUp1", "CircleDown1", _
    "Up3", "Down3", "CircleUp2", "CircleDown2", "Up4", "Down4", "VBar", "Square", "Circle", "Star")
For i = 0 To 19
    If i Mod 5 = 0 Then row = Items.AddItem("StartShape, EndShape")
    With AddBar(row, (i Mod 5) * 8 + 1, corners(i))
        .Pattern = ovPatternShadow
        .StartShape = i + 1
        .StartColor = Blue
        .EndShape = &HF000& + i + 1
        .EndColor = Blue
    End With
Next
Trovel.EndUpdate

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
