' A host that draws bars itself is told which one it is about.
Option Explicit
Const ovOwnerDrawBar = 0, PaneLeft = 300
Dim item, told, left, middle, full, narrows

Sub Trovel_BeforeDrawPart(Part, hDC, X, Y, Width, Height, Cancel)
    If Part <> ovOwnerDrawBar Then Exit Sub
    told = Trovel.Items.CellValue(Trovel.DrawPartItem, 0) & "/" & Trovel.DrawPartKey
    left = X : middle = Y + Height \ 2 : full = Width
    If narrows Then Width = Width / 2
End Sub

Host.Resize 700, 200
Trovel.Chart.PaneWidth(True) = 400
Trovel.Columns.Add "Task"
item = Trovel.Items.AddItem("Paint")
Trovel.Items.AddBar item, "OwnerDraw", Trovel.Chart.FirstVisibleDate + 1, Trovel.Chart.FirstVisibleDate + 3, "key"
Host.Wait 100
Host.Check "the bar", told, "Paint/key"
Host.Check "none afterwards", Trovel.DrawPartItem & Trovel.DrawPartKey, "0"

' What the control draws stands where the host wants it.
Trovel.Chart.Bars.Add("OwnerDraw").Color = RGB(255, 0, 0)
For Each narrows In Array(False, True)
    Trovel.Refresh
    Host.Wait 50
    Host.Check "the bar's end, narrow: " & narrows, _
        Host.Pixel(PaneLeft + left + full * 3 \ 4, middle) = RGB(255, 0, 0), Not narrows
Next
