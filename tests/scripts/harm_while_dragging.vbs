' Whatever a host does to the control in an event of a drag, both survive.
Option Explicit
Dim Items, at, harm, done, i, mode

Sub Happen(name)
    If name <> at Or done Then Exit Sub
    done = True
    Select Case harm
        Case "items": Items.RemoveAllItems
        Case "columns": Trovel.Columns.Clear
        Case "window": Host.Deactivate
    End Select
End Sub
Sub Trovel_MouseDown(Button, Shift, X, Y)
    If mode = 0 Then Trovel.OLEDrag
End Sub
Sub Trovel_AllowAutoDrag(Item, NewParent, InsertA, InsertB, Cancel)
    Happen "AllowAutoDrag"
End Sub
Sub Trovel_OLEStartDrag(Data, AllowedEffects)
    Data.SetData "Design"
    Happen "OLEStartDrag"
End Sub
Sub Trovel_OLEGiveFeedback(Effect, DefaultCursors)
    Happen "OLEGiveFeedback"
End Sub
Sub Trovel_OLECompleteDrag(Effect)
    Happen "OLECompleteDrag"
End Sub
Sub Trovel_OLEDragOver(Data, Effect, Button, Shift, X, Y, State)
    Happen "OLEDragOver" & State
End Sub
Sub Trovel_OLEDragDrop(Data, Effect, Button, Shift, X, Y)
    Happen "OLEDragDrop"
End Sub
Sub Trovel_FormatColumn(Item, ColIndex, Value)
    Happen "FormatColumn"
End Sub
Sub Trovel_MouseUp(Button, Shift, X, Y)
    Happen "MouseUp"
End Sub
Sub Try
    done = True  ' not yet
    Items.RemoveAllItems
    If Trovel.Columns.Count = 0 Then Trovel.Columns.Add("Task").FireFormatColumn = True
    For i = 1 To 6
        Items.AddBar Items.AddItem("Row " & i), "Task", #6/1/2026#, #6/4/2026#
    Next
    Items.SelectItem(Items.FirstVisibleItem) = True
    Trovel.AutoDrag = mode
    Host.Wait 0
    done = False
    Host.Drag 30, 27, 30, 100, ""
    Host.Wait 0
    If harm = "window" And done Then Host.Activate
    Host.Check "AutoDrag " & mode & ", " & harm & " in " & at, done, True
End Sub
Sub Expect(autoDrag, events)
    mode = autoDrag
    For Each at In events
        For Each harm In Array("items", "columns", "window")
            Try
        Next
    Next
End Sub

Trovel.Background(38) = 38
Trovel.Background(96) = 96
Trovel.OLEDropMode = 1
Set Items = Trovel.Items
Expect 0, Array("OLEStartDrag", "OLEGiveFeedback", "OLEDragDrop", "OLECompleteDrag")  ' the host's own drag
Expect 3, Array("AllowAutoDrag", "MouseUp", "FormatColumn")
Expect 8, Array("OLEDragOver2", "FormatColumn")
Expect 16, Array("FormatColumn")
