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
