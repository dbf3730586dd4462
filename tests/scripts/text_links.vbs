' Links in texts answer where they are seen, and look visited once they were clicked.
Option Explicit
Const ovCellValueFormat = 17, HTML = 1, Days = 4096, ovBarCaption = 3, ovBarHAlignCaption = 4, Right_ = 2
Dim Items, Chart, item, clicked

Sub Trovel_AnchorClick(AnchorID, Options)
    clicked = clicked & AnchorID & " "
End Sub
Function XOf(link, y)
    For XOf = 0 To 503
        If Trovel.AnchorFromPoint(XOf, y) = link Then Exit Function
    Next
    XOf = -1
End Function
Function Has(colour, left, top, right, bottom)
    Dim x, y
    Has = True
    For y = top To bottom
        For x = left To right
            If Host.Pixel(x, y) = colour Then Exit Function
        Next
    Next
    Has = False
End Function

Host.Resize 504, 124
Trovel.Appearance = 0
Trovel.FormatAnchor(True) = "<fgcolor=0000FF>#"
Trovel.FormatAnchor(False) = "<fgcolor=00AA00>#"
Trovel.Columns.Add("Task").Def(ovCellValueFormat) = HTML
Trovel.Columns(0).HTMLCaption = "<a covered>MMM</a>"
Set Items = Trovel.Items
Set Chart = Trovel.Chart
Chart.PaneWidth(True) = 400
Chart.LevelCount = 1
Chart.UnitScale = Days
Chart.UnitWidth = 20
Chart.FirstVisibleDate = #6/1/2026#
Chart.Level(0).Label = "<a upper>M</a>"
item = Items.AddItem("")
Items.AddBar item, "Task", #6/4/2026#, #6/13/2026#, "a", "<a covered>Covered text</a>"
Items.AddBar item, "Task", #6/4/2026#, #6/13/2026#, "b", "<a upper>Uppermost</a>"
item = Items.AddItem("<a cell>MMMMMM</a>")
Items.AddBar item, "Task", #8/1/2026#, #8/9/2026#, "c", "<a later>A caption with a link</a>"
Items.ItemBar(item, "c", ovBarHAlignCaption) = Right_
Host.Wait 0

Host.Check "the link of a bar after the last date", XOf("later", 46), -1
Host.Click XOf("upper", 28) + 8, 28
Host.Wait 0
Host.Check "of two bars that overlap", clicked, "upper "
Items.ItemBar(Items.ItemByIndex(0), "b", ovBarCaption) = ""
Host.Wait 0
Host.Check "through the hatch of the upper one", XOf("covered", 28) > 0, True
Chart.Bars("Task").Pattern = 1
Host.Wait 0
Host.Check "not through a solid one", XOf("covered", 28), -1
Items.ItemBar(Items.ItemByIndex(0), "b", ovBarCaption) = "<a upper>Uppermost</a>"
Host.Wait 0
Host.Check "a visited link", Has(RGB(0, 170, 0), 104, 19, 500, 36), True
Host.Check "also in the scale", Has(RGB(0, 170, 0), 104, 0, 500, 17), True
Host.Check "not the others", Has(RGB(0, 170, 0), 0, 0, 100, 54), False
Host.Click 12, 46
Host.Wait 0
Host.Check "clicked in a cell", clicked, "upper cell "
Host.Check "a visited link in a cell", Has(RGB(0, 170, 0), 0, 37, 100, 54), True

Dim note, x, under
Set note = Chart.Notes.Add("n", Items.ItemByIndex(0), #6/6/2026#, "Ask Lena first")
note.PartVOffset(1) = 0
note.PartHOffset(1) = 0
Host.Wait 0
For x = 104 To 503
    If Not Chart.NoteFromPoint(x, 28) Is Nothing Then under = under & Trovel.AnchorFromPoint(x, 28)
Next
Host.Check "links under a note", under, ""
Chart.Notes.Clear
Items.ItemBar(Items.ItemByIndex(0), "b", ovBarCaption) = ""
Chart.Bars("Task").Height = 18
Chart.MarkTimeZone "z", #6/4/2026#, #6/13/2026#, RGB(200, 230, 200), "0;1;<a zone>Holidays</a>;1"
Host.Wait 0
Host.Check "behind a bar", XOf("zone", 28), -1
Items.RemoveItem Items.ItemByIndex(0)
Host.Wait 0
Host.Check "and without it", XOf("zone", 28) > 0, True
