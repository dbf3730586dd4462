' Notes stand beside bars and dates: the host writes them, they follow, and the user pulls them.
Option Explicit
Const Days = 4096, ovBarStart = 1, ovBarKey = 9, ovBarMove = 514, StartPart = 0, EndPart = 1
Dim Chart, Items, Notes, first, second, note, other, gone, told, row, clicks, each_

Sub Trovel_ChartStartChanging(Operation)
    If Operation = 20 Then told = told & "<"
End Sub
Sub Trovel_ChartEndChanging(Operation)
    If Operation = 20 Then told = told & ">"
End Sub
Sub Trovel_AnchorClick(AnchorID, Options)
    clicks = clicks & AnchorID
End Sub

Host.Resize 704, 204                                     ' 700 by 200 without the border
Trovel.Columns.Add "Task"
Trovel.DefaultItemHeight = 20
Set Chart = Trovel.Chart
Set Items = Trovel.Items
Set Notes = Chart.Notes
Chart.PaneWidth(True) = 423                              ' it begins at 283
Chart.UnitScale = Days
Chart.UnitWidth = 20
Chart.FirstVisibleDate = #6/1/2026#
Chart.AllowUndoRedo = True
first = Items.AddItem("first")
second = Items.AddItem("second")
Items.AddBar first, "Task", #6/5/2026#, #6/9/2026#, "a"  ' from 363 to 443, around 28

' What a host finds, and what it doesn't.
Set note = Notes.Add("n2", first, "a", "On a bar")
Set other = Notes.Add("n1", second, #6/3/2026#, "On a date")
Host.Check "its place in the order of the keys", Notes(1).ID, "n2"
Host.Check "by its key", Notes("n1").Text, "On a date"
Host.Check "no such note", Notes("n3") Is Nothing, True
Host.Check "on a bar that isn't there", Notes.Add("n3", first, "b", "") Is Nothing, True
Host.Check "on an item that isn't there", Notes.Add("n3", 0, "a", "") Is Nothing, True
Host.Check "what a date begins with", other.RelativePosition & other.PartVOffset(EndPart), "0.50"
Host.Check "a number that is a place names an ID of its own in Add", Notes.Add(1, first, "a", "One").ID, 1
Host.Check "1 and ""1"" are the same", Notes.Add("1", second, #6/4/2026#, "Tied anew").Item, second
Notes.Remove 1
told = ""
For Each each_ In Notes
    told = told & each_.ID
Next
Host.Check "all of them", told & Notes.Count, "n1n22"

' What hosts set has limits, and texts show the part that they stand in.
note.LinkWidth = -1 : note.PartBorderSize(EndPart) = -5 : note.PartTransparency(EndPart) = 250
note.PartFixedWidth(EndPart) = -5 : note.PartForeColor(7) = 255 : note.PartText(-3) = "s"
Host.Check "limited", note.LinkWidth & note.PartBorderSize(1) & note.PartTransparency(1) & note.PartFixedWidth(1), "001000"
Host.Check "any part number is one of the two", note.PartForeColor(EndPart) & note.PartText(StartPart), "255s"
Host.Check "a text shows its part", note.PartVisible(StartPart), True
Host.Check "which is the first one now", note.Text, "s"
note.Text = ""
Host.Check "without one it hides", note.PartVisible(StartPart), False
note.LinkWidth = 1 : note.PartBorderSize(EndPart) = 1 : note.PartTransparency(EndPart) = 0

' The box is 60 by 14 with its border: its left upper corner is 18 below the middle of the row.
note.PartFixedWidth(EndPart) = 60 : note.PartFixedHeight(EndPart) = 14 : note.PartShadow(EndPart) = False
note.PartBackColor(EndPart) = RGB(255, 255, 0) : note.PartText(EndPart) = ""
other.Visible = False
Function Box(x)
    Host.Wait 0
    Box = Host.Pixel(x, 50) = RGB(255, 255, 0)
End Function
For Each row In Array(Array(0, 363), Array(0.5, 403), Array("E", 443), Array("E-1", 423), Array("S2.5", 413), Array("e-0.5", 433))
    note.RelativePosition = row(0)
    Host.Check "tied at " & row(0), Box(row(1) - 25) And Box(row(1) + 25) And Not Box(row(1) - 32) And Not Box(row(1) + 32), True
Next
note.RelativePosition = 0

' Notes follow their bars, and go with them.
Items.ItemBar(first, "a", ovBarMove) = 3
Host.Check "moved with its bar", Box(423 - 25) And Not Box(363), True
Items.ItemBar(first, "a", ovBarKey) = 7
Host.Check "the bar's new key", note.Key, 7
Items.ItemBar(first, 7, ovBarKey) = "a"
Items.RemoveBar first, "a"
Host.Check "gone with its bar", Notes.Count & Box(423), "1False"
Host.Check "what is gone reads as empty", note.Text & note.PartVisible(1) & IsEmpty(note.ID) & note.LinkWidth, "FalseTrue0"
note.Text = "lost"
Chart.Undo
Host.Check "back with its bar", Notes.Count & Box(423 - 25) & note.PartFixedWidth(EndPart), "2True60"
Chart.Redo
Chart.Undo
Host.Check "as often as one likes", Notes.Count & Box(423 - 25), "2True"
Items.ItemBar(first, "a", ovBarMove) = -3
Host.Wait 0

' Under the mouse lies what is seen.
Host.Check "the note under the mouse", Chart.NoteFromPoint(363, 50).ID, "n2"
Host.Check "none beside it", Chart.NoteFromPoint(400, 50) Is Nothing, True
Chart.ShowNotes = False
Host.Check "all are hidden", (Chart.NoteFromPoint(363, 50) Is Nothing) & Box(363), "TrueFalse"
Chart.ShowNotes = True
note.PartVOffset(EndPart) = -18
Host.Wait 0
Host.Check "over the header", Host.Pixel(363, 8), RGB(255, 255, 0)
Notes.ClipTo = 1
Host.Wait 0
Host.Check "not over the header", Host.Pixel(363, 8) = RGB(255, 255, 0), False
Notes.ClipTo = 0
note.PartVOffset(EndPart) = 18

' The user pulls the box, or else the start along its bar.
told = ""
Host.Drag 363, 50, 403, 60
Host.Wait 0
Host.Check "one that stays", note.PartHOffset(EndPart) & note.RelativePosition & told, "00"
note.PartCanMove(StartPart) = True
Host.Drag 363, 50, 403, 60
Host.Check "pulled to the middle of the bar", note.RelativePosition & told, "0.5<>"
Host.Drag 403, 50, 600, 60
Host.Check "at most to its end", note.RelativePosition, 1
note.RelativePosition = "E-2"
Host.Drag 403, 50, 363, 50
Host.Check "so many days before the end", note.RelativePosition, "E-4"
note.PartCanMove(EndPart) = True                         ' now its corner is tied, not its middle
Host.Drag 373, 50, 403, 60
Host.Check "pulled away", note.PartHOffset(EndPart) & "," & note.PartVOffset(EndPart), "30,28"
Host.Drag 403, 60, 100, 60
Host.Check "not out of the chart", note.PartHOffset(EndPart) >= 30 - (403 - 283), True
note.PartHOffset(EndPart) = 30
other.Visible = True : other.RelativePosition = "0.5"     ' the middle of its day, also as a text
other.PartCanMove(StartPart) = True : other.PartFixedWidth(EndPart) = 20 : other.PartFixedHeight(EndPart) = 14
Host.Drag 333, 48, 373, 48
Host.Check "to another date", other.Key, #6/5/2026#

' Links in texts are clicked, in notes and in marked time.
other.PartFixedWidth(EndPart) = 0 : other.PartText(EndPart) = "<a n>mmmmmmmm</a>"
Chart.MarkTimeZone "fair", #6/15/2026#, #6/19/2026#, RGB(200, 255, 200), "0;1;<a z>mmmmmm</a>;17"
Chart.MarkTimeZone "fair", , , , "50"                    ' its text stays
Host.Wait 0
Host.Click 373, 48
Host.Click 603, 100
Host.Check "clicked", clicks, "nz"

' Documents keep them. What stands there has the same limits, and what it doesn't tell is as usual.
Dim saved, copy
Trovel.SaveXML saved
Trovel.LoadXML saved
Trovel.SaveXML copy
Host.Check "the same document", copy, saved
Host.Check "the same notes", Notes.Count & Notes("n2").RelativePosition & Notes("n1").Key, "2E-4" & #6/5/2026#
Trovel.LoadXML "<Content><Chart><Notes ShowNotes=""0""><Note ID=""bar"" Item=""0"" Key=""k"" Related=""3"" Position=""E-2""" & _
    " LinkColor=""2147483656"" LinkWidth=""-3"" ETransparency=""400"" EFixedWidth=""-1"" EBackColor=""255"" SText=""s""/>" & _
    "<Note ID=""no bar"" Item=""0"" Key=""x"" Related=""3""/><Note ID=""no row"" Item=""1"" Key=""k"" Related=""2""/>" & _
    "<Note ID=""neither"" Item=""0"" Key=""k"" Related=""4""/></Notes></Chart><Columns><Column/></Columns>" & _
    "<Items><Item><Bars><Bar Key=""k""/></Bars></Item></Items></Content>"
Host.Check "those that stand on something", Notes.Count & Chart.ShowNotes, "1False"
Set note = Notes("bar")
Host.Check "as it tells", note.RelativePosition & note.PartBackColor(1) & note.PartText(0) & Hex(note.LinkColor), "E-2255s80000008"
Host.Check "within limits", note.LinkWidth & note.PartTransparency(1) & note.PartFixedWidth(1), "01000"
Host.Check "as usual", note.ShowLink & note.PartVisible(0) & note.PartShadow(1) & note.PartBorderColor(1), "3TrueFalse0"

Notes.Add "date", Items.ItemByIndex(0), #6/5/2026#, ""
Items.RemoveBar Items.ItemByIndex(0), "k"
Host.Check "a date stays without the bar", Notes.Count, 1
Items.RemoveItem Items.ItemByIndex(0)
Host.Check "and goes with its item", Notes.Count, 0

' One that reaches over the dates goes with its row.
Dim shown
Chart.ShowNotes = True
For row = 0 To 30
    Items.AddItem row
Next
Chart.FirstVisibleDate = #6/1/2026#
Notes.Add("high", Items.ItemByIndex(0), #6/5/2026#, "over the dates").PartVOffset(EndPart) = -20
Host.Wait 0
Trovel.ScrollPos(True) = 1
Host.Wait 0
shown = Host.Picture
Trovel.Refresh
Host.Wait 0
Host.Check "scrolled away", shown, Host.Picture

' Its line is dotted as those between bars are, also where it isn't smooth.
Notes("high").PartVOffset(EndPart) = 90
Notes("high").LinkStyle = 0
Trovel.ScrollPos(True) = 0
Host.Wait 0
shown = Host.Picture
Notes("high").LinkStyle = 255
Host.Wait 0
Host.Check "a dotted line", Host.Picture <> shown, True
