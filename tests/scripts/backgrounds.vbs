' What bars show behind and over themselves.
Option Explicit
Const Color = 33, BackgroundExt = 53, Flags = 54, Inflate = 55, Behind = 1, WholeSpan = 2
Dim Items : Set Items = Trovel.Items

' The colours that stand beside each other in the middle of the row, and above it, without the white between them.
Function Seen(y)
    Dim x, colour, before
    Host.Wait 0
    For x = 60 To 380 Step 4
        colour = Mid("  rgb", InStr("FFFFFF 0000FF 00FF00 FF0000", Right("00000" & Hex(Host.Pixel(x, y)), 6)) \ 7 + 2, 1)
        If colour <> before And colour <> " " Then Seen = Seen & colour
        before = colour
    Next
End Function

Sub Expect(what, inMiddle, above)
    Host.Check what, Seen(38) & "," & Seen(24), inMiddle & "," & above
End Sub

Host.Resize 400, 100
Trovel.BeginUpdate
Trovel.Appearance = 0
Trovel.DefaultItemHeight = 40
Trovel.HeaderHeight = 18
Trovel.Columns.Add "Tasks"
Trovel.Chart.PaneWidth(True) = 350
Trovel.Chart.FirstVisibleDate = #3/1/2026#
Trovel.Chart.NonworkingDays = 0
With Trovel.Chart.Bars("Task")
    .Pattern = 1
    .Color = vbBlue
End With
Dim first : first = Items.AddItem("Design")
Items.AddBar first, "Task", #3/3/2026#, #3/12/2026#, "K"
Trovel.EndUpdate
Expect "a bar without one", "b", ""

Items.ItemBar(first, "K", BackgroundExt) = "left[50%,back=RGB(255,0,0)],client[text=`A`]"
Expect "over the bar, as large as its shape", "rb", ""
Items.ItemBar(first, "K", Flags) = WholeSpan
Expect "as high as the row", "rb", "r"
Items.ItemBar(first, "K", Flags) = Behind
Expect "behind the bar", "b", ""
Items.ItemBar(first, "K", Inflate) = 14
Expect "larger than the bar", "rb", "r"
Items.ItemBar(first, "K", Inflate) = "0,-14"
Expect "only upwards", "b", "r"

' Colours may name skins.
Items.ItemBar(first, "K", BackgroundExt) = "client[back=0x500FF00]"
Expect "a skin that isn't there leaves its colour", "b", "g"
Items.ItemBar(first, "K", BackgroundExt) = ""
Expect "none any more", "b", ""
Host.Check "as it was written", Items.ItemBar(first, "K", BackgroundExt), ""

Trovel.Chart.AllowUndoRedo = True
Dim update : update = Items.StartUpdateBar(first, "K")
Items.ItemBar(first, "K", BackgroundExt) = "client[back=RGB(255,0,0)]"
Items.EndUpdateBar update
Expect "a new one", "b", "r"
Trovel.Chart.Undo
Expect "undone", "b", ""

' A type gives it to its bars.
Trovel.Chart.Bars("Task").Def(BackgroundExt) = "root[back=RGB(0,255,0)]"
Items.AddBar first, "Task", #3/14/2026#, #3/18/2026#, "L"
Expect "from the type", "bg", ""
