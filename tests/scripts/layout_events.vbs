' A handler may remove the columns and rows whose texts the list is measuring.
Option Explicit
Dim victim, i

Sub Trovel_FormatColumn(Item, ColIndex, Value)
    Dim now
    now = victim
    victim = ""
    If now = "columns" Then Trovel.Columns.Clear
    If now = "last column" Then Trovel.Columns.Remove 2
    If now = "items" Then Trovel.Items.RemoveAllItems
End Sub

Sub Fill
    Dim name
    Trovel.Columns.Clear
    For Each name In Array("Name", "Start", "End")
        With Trovel.Columns.Add(name)
            .FireFormatColumn = True
            .WidthAutoResize = True
            .Def(16) = False
        End With
    Next
    For i = 1 To 50
        Trovel.Items.AddItem "row " & i
    Next
End Sub

Dim kind
For Each kind In Array("columns", "last column", "items")
    Fill
    victim = kind
    Host.Wait 0
    Host.Check "measured without " & kind, victim, ""
    Host.Move 40, 8
    Host.Click 40, 40
    Host.Wait 0
Next
Fill
Host.Check "columns afterwards", Trovel.Columns.Count, 3
Host.Check "items afterwards", Trovel.Items.ItemCount, 50

' A row may be taller than the numbers that places on the screen are counted in.
Trovel.BackColorAlternate = RGB(240, 240, 240)
Trovel.Items.ItemHeight(Trovel.Items.RootItem(0)) = 2147483647
Host.Wait 100

' A handler that hears of another first date while the chart is painted may take lines away from its header.
Dim phase
Sub Trovel_AfterDrawPart(Part, hDC, X, Y, Width, Height)
    If phase <> "drawn" Or Part <> 2 Then Exit Sub
    phase = "scrolled"
    Trovel.Chart.UnitScale = 256
End Sub
Sub Trovel_DateChange
    If phase = "scrolled" Then Trovel.Columns(0).FormatLevel = "" : phase = "done"
End Sub

Trovel.Items.RemoveAllItems
Trovel.Columns(0).FormatLevel = "0/1/2"
With Trovel.Chart
    .PaneWidth(True) = 300
    .FirstVisibleDate = #1/3/2026#
    .HistogramVisible = True
    .HistogramHeight = 60
    .Bars("Task").HistogramPattern = 1
    Trovel.Items.AddBar Trovel.Items.AddItem("row"), "Task", #1/5/2026#, #1/9/2026#
    phase = "drawn"
    Host.Wait 100
    Host.Check "painted without lines", phase & .LevelCount, "done1"
End With
