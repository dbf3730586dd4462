' Rows are dragged from one control to another beside it, whose host adds them.
Option Explicit
Const CopyAll = 8, CopyText = 9, CopyImage = 10, CopySnapShot = 11
Const Text = 1, Bitmap = 2, Metafile = 14
Dim Source, told, answer, i

Sub Trovel_OLEDragOver(Data, Effect, Button, Shift, X, Y, State)
    Dim format
    If State = 0 Then
        told = "effects " & Hex(Effect) & " formats"
        For Each format In Array(Text, Bitmap, Metafile)
            If Data.GetFormat(format) Then told = told & " " & format
        Next
    End If
    If State <> 1 Then Effect = answer
End Sub
Sub Trovel_OLEDragDrop(Data, Effect, Button, Shift, X, Y)
    Dim lines
    told = told & ", dropped with keys " & Shift
    If Not Data.GetFormat(Text) Then Exit Sub
    lines = Split(Data.GetData(Text), vbLf)
    Trovel.Items.AddItem lines(1)
End Sub
Sub Expect(mode, keys, expected)
    Source.AutoDrag = mode
    Host.Drag 360, 45, 30, 100, keys
    Host.Wait 0
    Host.Check mode & " " & keys, told, expected
End Sub

Host.Resize 300, 200
Trovel.Columns.Add "Target"
Trovel.OLEDropMode = 1
Set Source = Host.NewControl()
Host.Resize 300, 200, Source
Host.Place 320, 0, Source
Source.Columns.Add "Source"
For i = 1 To 5
    Source.Items.AddItem "Row " & i
Next

answer = 1
Expect CopyText, "", "effects 80000001 formats 1, dropped with keys 0"
Host.Check "the row came over", Trovel.Items.CellValue(Trovel.Items.RootItem(0), 0), "Row 2"
Expect CopyText, "ctrl", "effects 80000001 formats 1, dropped with keys 2"
Expect CopyAll, "", "effects 80000001 formats 1 2 14, dropped with keys 0"
Expect CopyImage, "", "effects 80000001 formats 14, dropped with keys 0"
Expect CopySnapShot, "", "effects 80000001 formats 2, dropped with keys 0"
Expect CopyText, "escape", "effects 80000001 formats 1"
answer = 2
Expect CopyText, "", "effects 80000001 formats 1"  ' it may not be moved
Host.Check "they stay there, too", Source.Items.ItemCount, 5
