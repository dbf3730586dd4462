' Hosts and documents may give any size: it stays as it is, and what is shown of it ends where no screen reaches.
Option Explicit
Const ovSecond = 16777216, ovBarEnd = 2
Dim Chart, note, item, files, path
Set Chart = Trovel.Chart
Trovel.ColumnAutoResize = False
Trovel.Columns.Add "Task"
Trovel.Columns.Add "Cost"
item = Trovel.Items.AddItem("a")
Trovel.Items.AddBar item, "Task", #6/2/2026#, #6/5/2026#, "a"
Chart.FirstVisibleDate = #6/1/2026#
Set note = Chart.Notes.Add("n", item, "a", "note")
note.PartHOffset(1) = 300
Host.Wait 0

note.LinkWidth = 10000000
Trovel.Columns(0).Width = 50000000
Trovel.Columns(1).FormatLevel = Replace(Space(500), " ", "1/")
Host.Wait 0
Host.Check "line", note.LinkWidth, 10000000
Host.Check "width", Trovel.Columns(0).Width, 50000000
Host.Check "levels", Chart.LevelCount, 100
Set files = CreateObject("Scripting.FileSystemObject")
path = files.BuildPath(files.GetSpecialFolder(2), "huge.pdf")
Host.Check "on paper", Trovel.CopyTo(path), True
files.DeleteFile path

Trovel.Items.ItemBar(item, "a", ovBarEnd) = #6/5/2036#
Chart.UnitScale = ovSecond
Host.Check "no picture holds ten years by seconds", Trovel.CopyTo(path), False
Trovel.ShowToolTip "text", String(1000000, "x")

' Of a wrapped text only what fills the cell is measured.
Dim long_
Trovel.Columns(0).Width = 200
long_ = Trovel.Items.AddItem(Replace(String(1000000, "x"), "x", "word "))
Trovel.Items.CellSingleLine(long_, 0) = False
Host.Wait 0
Host.Check "a row with five million letters", Trovel.Items.ItemHeight(long_), 1024
