' Rows are dragged out of the control, as text and as pictures.
Option Explicit
Const CopyAll = 8, CopyText = 9, CopyImage = 10, CopySnapShot = 11
Dim Items, parent, told, text

Sub Trovel_OLEDragDrop(Data, Effect, Button, Shift, X, Y)
    told = "drop "
    If Data.GetFormat(1) Then told = told & Data.GetData(1)
End Sub
Sub Expect(mode, expected)
    told = ""
    Trovel.AutoDrag = mode
    Host.Drag 60, 27, 60, 100, ""
    Host.Wait 0
    Host.Check "AutoDrag " & mode, told, expected
End Sub

Trovel.Columns.Add "Task"
Trovel.Columns.Add("Hidden").Visible = False
Trovel.Columns.Add("Cost").HTMLCaption = "<b>Costs</b>"
Set Items = Trovel.Items
parent = Items.AddItem("Design")
Items.CellValue(parent, 1) = "secret"
Items.CellValue(parent, 2) = 30
Items.CellValue(Items.InsertItem(parent, 0, "Plan" & vbTab & "A"), 2) = 10
Items.ExpandItem(parent) = True
Items.AddItem "Building"
Trovel.OLEDropMode = 1
Host.Wait 0

text = "Task" & vbTab & "Costs" & vbLf & "Design" & vbTab & "30" & vbLf & "Plan A" & vbTab & "10" & vbLf
Expect CopyText, "drop " & text
Expect CopyImage, "drop "
Expect CopySnapShot, "drop "
Expect CopyAll, "drop " & text
