' The whole view as files: what is in them, and that the screen stays as it is meanwhile.
Option Explicit
Const Days = 4096, ovBarCaption = 3, ovBarHAlignCaption = 4, OutsideRight = 18
Const ovLinkStartPos = 6, ovLinkEndPos = 7, AtEnd = 2
Dim It, parent, child, i, files, path, before, events, full

Set files = CreateObject("Scripting.FileSystemObject")
path = files.BuildPath(files.GetSpecialFolder(2), "export test.bmp")

Host.Resize 400, 150
Trovel.BeginUpdate
Trovel.DefaultItemHeight = 20
Trovel.ColumnAutoResize = False
Trovel.Columns.Add("Task").Width = 150
Trovel.Columns.Add("Who").Width = 100
Set It = Trovel.Items
parent = It.AddItem("parent")
For i = 1 To 30
    child = It.InsertItem(parent, , "child " & i)
Next
It.ExpandItem(parent) = True
Trovel.Chart.PaneWidth(True) = 150
Trovel.Chart.LevelCount = 1
Trovel.Chart.UnitScale = Days
Trovel.Chart.UnitWidth = 10
Trovel.Chart.FirstVisibleDate = #1/1/2030#
It.AddBar child, "Task", #6/3/2026#, #6/10/2026#, "bar"
Trovel.EndUpdate
Host.Wait 50

Function Exported()
    If Not Trovel.CopyTo(path) Then
        Exported = "nothing"
        Exit Function
    End If
    Trovel.HTMLPicture("exported") = path
    With Trovel.HTMLPicture("exported")
        Exported = Round(.Width * 96 / 2540) & " x " & Round(.Height * 96 / 2540)
    End With
End Function

Sub Trovel_Event(id)
    events = events & " " & id
End Sub

before = Host.Picture
events = ""
full = Exported
Host.Check "events meanwhile", events, ""
Host.Check "every row and column, and the plan with a day on each side", full, "340 x " & 18 + 31 * 20
Host.Check "the screen stays", Host.Picture = before, True
Host.Check "the first date stays", Trovel.Chart.FirstVisibleDate, #1/1/2030#

It.ItemBar(child, "bar", ovBarCaption) = "beside it"
It.ItemBar(child, "bar", ovBarHAlignCaption) = OutsideRight
Host.Check "a caption beside the last bar has room", Left(Exported, 3) - Left(full, 3) >= 20, True
It.ItemBar(child, "bar", ovBarCaption) = ""
Trovel.Chart.Notes.Add "note", child, "bar", "beside it"
Host.Check "so has a note", Left(Exported, 3) - Left(full, 3) >= 20, True
Trovel.Chart.Notes.Clear
Trovel.Chart.Notes.Add "note", child, "bar", "one<br>two<br>three<br>four"
Host.Check "below the last row too", Right(Exported, 3) - Right(full, 3) >= 40, True
Trovel.Chart.Notes.Clear
It.AddBar parent, "Task", #6/3/2026#, #6/10/2026#, "bar"
It.AddLink "link", parent, "bar", child, "bar"
It.Link("link", ovLinkStartPos) = AtEnd
It.Link("link", ovLinkEndPos) = AtEnd
Host.Check "and a link from end to end", Left(Exported, 3) - Left(full, 3) >= 10, True
It.RemoveBar parent, "bar"

It.ExpandItem(parent) = False
Host.Check "rows of closed parents are left out, but not their dates", Exported, "340 x " & 18 + 20
It.ClearBars child
Host.Check "without bars, the dates of the screen", Exported, "394 x " & 18 + 20
It.AddBar child, "Task", #6/3/2026#, #6/10/2026#, "bar"
It.ExpandItem(parent) = True
Trovel.BeginUpdate
Host.Check "while updates are held back", Exported, full
Trovel.EndUpdate
Trovel.Chart.PaneWidth(True) = 0
Host.Check "the list alone", Exported, "250 x " & 18 + 31 * 20

' What was changed just before: the host exports in the same handler.
Dim atOnce
Trovel.Columns(0).WidthAutoResize = True
It.CellValue(parent, 1) = "Ann"
Trovel.SortBarVisible = True
Trovel.AllowGroupBy = True
Trovel.Columns(1).SortOrder = 1
atOnce = Exported
Host.Wait 50
Host.Check "widths and groups that wait for the next refresh", atOnce & (It.ItemCount > 31), Exported & "True"
Trovel.Ungroup
Trovel.SortBarVisible = False

Host.Check "no paper", Trovel.CopyTo(files.BuildPath(files.GetSpecialFolder(2), "none.pdf") & "|A4"), False
Host.Check "nor a file for it", files.FileExists(files.BuildPath(files.GetSpecialFolder(2), "none.pdf")), False
Host.Check "no such folder", Trovel.CopyTo("C:\no such folder\view.png"), False
files.DeleteFile path
