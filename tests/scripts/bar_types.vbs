' Bar types as a host sets them up.
Option Explicit
Dim Bars : Set Bars = Trovel.Chart.Bars
Dim task : Set task = Bars("Task")
Dim each_, names

For Each each_ In Bars : names = names & each_.Name & "; " : Next
Host.Check "at first", names, "Deadline; Milestone; Progress; Project Summary; Split; Summary; Task; "
task.Shortcut = "A"
names = ""
For Each each_ In Bars : names = names & each_.Name & "; " : Next
Host.Check "each once", names, "A; Deadline; Milestone; Progress; Project Summary; Split; Summary; "
Host.Check "by each of its names", Bars("A") Is Bars("Task"), True
Host.Check "names", Bars.Count, 8
Host.Check "none", Bars("Nobody") Is Nothing, True

' What a type gives to its bars, but for their dates and keys.
Const Color = 33, Key = 9, Data = 17
task.Def(Color) = 255
task.Def(Key) = "never"
With Trovel
    .Columns.Add "Tasks"
    Dim item : item = .Items.AddItem("Design")
    .Items.AddBar item, "Task", #6/4/2012#, #6/8/2012#, "K"
    Host.Check "colour", .Items.ItemBar(item, "K", Color), 255
    Host.Check "key", .Items.ItemBar(item, "K", Key), "K"
End With

' Bars of types that are arranged together know of each other.
Const Stack = 3, IntersectWith = 520
Trovel.Items.AddBar item, "Split", #6/5/2012#, #6/9/2012#, "S"
Host.Check "other types", Trovel.Items.ItemBar(item, "K", IntersectWith), ""
task.OverlaidType = Stack
task.OverlaidGroup = "Split,Milestone"
Host.Check "group", Trovel.Items.ItemBar(item, "K", IntersectWith), "S"

' What an arrangement sets ends with it; what the host set meanwhile stays.
Const Offset = 18, Transparent = 19, ShowThrough = 256
Dim rowHeight : rowHeight = Trovel.Items.ItemHeight(item)
Trovel.Chart.FirstVisibleDate = #6/1/2012#
task.OverlaidType = Stack + ShowThrough
Host.Wait 0
Host.Check "stacked", Trovel.Items.ItemHeight(item) > rowHeight, True
Dim saved
Trovel.SaveXML saved
Trovel.Items.ItemBar(item, "S", Offset) = 2
task.OverlaidType = 0
Host.Wait 0
Host.Check "no longer stacked", Trovel.Items.ItemHeight(item), rowHeight
Host.Check "places", Trovel.Items.ItemBar(item, "K", Offset) & Trovel.Items.ItemBar(item, "K", Transparent) & _
    Trovel.Items.ItemBar(item, "S", Offset) & Trovel.Items.ItemBar(item, "S", Transparent), "0020"
Trovel.LoadXML saved
Host.Wait 0
item = Trovel.Items.ItemByIndex(0)
Host.Check "stacked again", Trovel.Items.ItemHeight(item) > rowHeight, True
Bars("Task").OverlaidType = 0
Host.Wait 0
Host.Check "a document has only what the host set", Trovel.Items.ItemHeight(item) - rowHeight & " " & _
    Trovel.Items.ItemBar(item, "K", Offset), "0 0"

' A corner needs an icon.
On Error Resume Next
Bars.AddShapeCorner 200, 0
Host.Check "no icon", Err.Number <> 0, True
On Error Goto 0
