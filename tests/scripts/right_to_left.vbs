' Lists that are read from right to left: sentences begin at the right edge, with their full stop at the left.
Option Explicit
Dim Items, row
Set Items = Trovel.Items

' Letters are as high as "ב", full stops aren't.
Function BeginsAtRight(top, bottom)
    Dim x, y, ground
    ground = Host.Pixel(60, top)
    For x = 182 To 196
        For y = top To bottom
            If Host.Pixel(x, y) <> ground Then BeginsAtRight = True: Exit Function
        Next
    Next
    BeginsAtRight = False
End Function

Trovel.Appearance = 0
Trovel.Chart.PaneWidth(True) = 0
Trovel.Font.Name = "DejaVu Sans"
Trovel.RightToLeft = True
Trovel.SelBackColor = Trovel.BackColor
Trovel.SelForeColor = Trovel.ForeColor
Trovel.Columns.Add "אבג.............."
row = Items.AddItem("אבג..............")
Host.Resize 200, 100
Host.Wait 0
Host.Check "the header begins at the right", BeginsAtRight(4, 9), True
Host.Check "the cell begins at the right", BeginsAtRight(22, 27), True
Items.CellValueFormat(row, 0) = 1
Host.Wait 0
Host.Check "the cell with markup begins at the right", BeginsAtRight(22, 27), True
Items.CellValue(row, 0) = "<gra FF0000>" & Items.CellValue(row, 0)
Host.Wait 0
Host.Check "so does one with effects", BeginsAtRight(22, 27), True

' Links answer where they are seen, the first one at the right.
Dim x, seen, answers
Items.CellValue(row, 0) = "<a 1><bgcolor=FF0000>אבג</bgcolor></a> <a 2><bgcolor=0000FF>דהו"
Host.Wait 0
For x = 0 To 199
    Select Case Host.Pixel(x, 21)
        Case vbRed: seen = seen & 1
        Case vbBlue: seen = seen & 2
    End Select
    answers = answers & Trovel.AnchorFromPoint(x, 21)
Next
Host.Check "links answer where they are seen", answers, seen
Host.Check "in the order of the text", Left(seen, 1) & Right(seen, 1), "21"
Items.CellValue(row, 0) = "<a 1>אב ab"
Host.Wait 0
Host.Check "a link in both directions is read once", Host.ReadAt(185, 24), "link: אב ab"

' A merged cell that begins with the tree is indented as the others are.
Dim column, hit
Trovel.LinesAtRoot = -1
Trovel.Columns.Add "דהו"
Items.CellMerge(row, 0) = 1
Host.Wait 0
x = Trovel.ItemFromPoint(195, 24, column, hit)
Host.Check "the tree in a merged cell", hit And 2, 2

' What is typed to find a row is marked where it stands.
Trovel.SelBackColor = vbBlue
Items.CellValueFormat(row, 0) = 0
Items.CellValue(row, 0) = "אבג......"
Host.Click 170, 24
Host.Type "אב"
Host.Check "the typed letters are marked where they stand", Host.Pixel(175, 21) & Host.Pixel(145, 21), vbWhite & vbBlue
