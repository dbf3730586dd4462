' Rows are dragged out of the control, as text and as pictures.
Option Explicit
Const CopyAll = 8, CopyText = 9, CopyImage = 10, CopySnapShot = 11
Dim Items, parent, told, text, refused, format, pictures

Sub Trovel_OLEDragOver(Data, Effect, Button, Shift, X, Y, State)
    On Error Resume Next
    Trovel.OLEDrag
    refused = Err.Description
End Sub
Sub Trovel_OLEDragDrop(Data, Effect, Button, Shift, X, Y)
    told = "drop "
    If Data.GetFormat(1) Then told = told & Data.GetData(1)
    pictures = ""
    For Each format In Array(2, 14)
        If Data.GetFormat(format) Then pictures = pictures & format & " of type " & Data.GetData(format).Type & " "
    Next
End Sub
Sub Trovel_MouseUp(Button, Shift, X, Y)
    told = told & "up "
End Sub
Sub Trovel_Click()
    told = told & "click "
End Sub
Sub Pull(y, keys, expected)
    told = ""
    Host.Drag 60, y, 60, 150, keys
    Host.Wait 0
    Host.Check "AutoDrag " & Trovel.AutoDrag & " from " & y, told, expected
End Sub
Sub Expect(mode, expected)
    Trovel.AutoDrag = mode
    Pull 27, "", expected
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
Host.Check "its pictures", pictures, "2 of type 1 14 of type 4 "
Host.Check "a drag inside a drag", refused, "Data is being dragged already."
Pull 27, "escape", "up "

' Selected rows go together; one alone goes with what is shown below it.
Trovel.HeaderVisible = False
Trovel.SingleSel = False
Pull 27, "hold", "drop Plan A" & vbTab & "10" & vbLf
Items.ExpandItem(parent) = False
Pull 9, "hold", "drop Design" & vbTab & "30" & vbLf
Items.ExpandItem(parent) = True
Items.SelectItem(parent) = True
Items.SelectItem(Items.ItemByIndex(2)) = True
Pull 27, "hold", "drop Design" & vbTab & "30" & vbLf & "Plan A" & vbTab & "10" & vbLf & "Building" & vbTab & vbLf
Items.UnselectAll
Items.LockedItemCount(0) = 1
Items.CellValue(Items.LockedItem(0, 0), 0) = "locked"
Pull 9, "hold", "drop locked" & vbTab & vbLf

' Columns that others have opened into stand below them.
Items.LockedItemCount(0) = 0
Trovel.Columns.Add "Low"
Trovel.Columns.Add "High"
Trovel.Columns(2).ExpandColumns = "3,4"
Trovel.HeaderVisible = True
Trovel.AutoDrag = CopyText
Host.Wait 0
Pull 81, "hold", "drop " & vbTab & "Costs" & vbTab & vbLf & "Task" & vbTab & "Low" & vbTab & "High" & vbLf & _
    "Building" & vbTab & vbTab & vbLf

' A cell that shows others is copied as these.
Trovel.Columns(2).ExpandColumns = ""
Trovel.Columns(0).Def(32) = "1/2"
Host.Wait 0
Pull 27, "hold", "drop Hidden" & vbTab & "Costs" & vbTab & "Costs" & vbTab & "Low" & vbTab & "High" & vbLf & _
    "secret" & vbTab & "30" & vbTab & "30" & vbTab & vbTab & vbLf & vbTab & "10" & vbTab & "10" & vbTab & vbTab & vbLf
