' A host that draws bars itself is told which one it is about.
Option Explicit
Const ovOwnerDrawBar = 0
Dim item, told

Sub Trovel_BeforeDrawPart(Part, hDC, X, Y, Width, Height, Cancel)
    If Part = ovOwnerDrawBar Then told = Trovel.Items.CellValue(Trovel.DrawPartItem, 0) & "/" & Trovel.DrawPartKey
End Sub

Trovel.Columns.Add "Task"
item = Trovel.Items.AddItem("Paint")
Trovel.Items.AddBar item, "OwnerDraw", Trovel.Chart.FirstVisibleDate + 1, Trovel.Chart.FirstVisibleDate + 3, "key"
Host.Wait 100
Host.Check "the bar", told, "Paint/key"
Host.Check "none afterwards", Trovel.DrawPartItem & Trovel.DrawPartKey, "0"
