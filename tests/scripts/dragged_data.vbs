' Data goes to other programs and comes from them: here from one control to another, with the mouse.
Option Explicit
Dim told, offered, allowed, answer, kept, harm, i, states, waits

Sub Tell(text)
    If Right(told, Len(text) + 1) <> " " & text Then told = told & " " & text
End Sub
Sub Expect(what, expected)
    Host.Wait 0
    Host.Check what, Trim(told), expected
    told = ""
End Sub

Sub Pull(keys)
    Host.Drag 30, 50, 30, 100, keys
End Sub

Sub Trovel_MouseDown(Button, Shift, X, Y)
    If Y < 60 And Not waits Then Trovel.OLEDrag
End Sub
Sub Trovel_MouseMove(Button, Shift, X, Y)
    If Button = 1 And waits Then Trovel.OLEDrag
End Sub
Sub Trovel_EditOpen()
    Tell "edit"
End Sub
Sub Trovel_MouseUp(Button, Shift, X, Y)
    Tell "up"
End Sub
Sub Trovel_Click()
    Tell "click"
End Sub
Sub Trovel_OLEStartDrag(Data, AllowedEffects)
    Tell "start" & AllowedEffects
    Set kept = Data
    AllowedEffects = allowed
    If offered = "text" Then Data.SetData "Design 中"
    If offered = "files" Then
        Data.Files.Add "C:\plan.xml"
        Data.Files.Add "C:\costs.txt"
        Data.SetData , 15
    End If
End Sub
Sub Trovel_OLEGiveFeedback(Effect, DefaultCursors)
    If harm = "again" Then
        harm = ""
        On Error Resume Next
        Trovel.OLEDrag
        Tell Err.Description
    End If
    If harm = "ignore" Then Trovel.OLEDropMode = 0
End Sub
Sub Trovel_OLECompleteDrag(Effect)
    Tell "complete" & Effect
End Sub
Sub Trovel_OLEDragOver(Data, Effect, Button, Shift, X, Y, State)
    Tell states(State) & Effect
    If State <> 1 Then Effect = answer
    If harm = "close" And State = 2 Then Host.Deactivate
End Sub
Sub Trovel_OLEDragDrop(Data, Effect, Button, Shift, X, Y)
    Dim name
    Tell "drop" & Effect & " at " & X & "," & Y
    If Data.GetFormat(1) Then Tell Data.GetData(1)
    For Each name In Data.Files
        Tell name
    Next
End Sub

states = Array("enter", "leave", "over")
Trovel.Columns.Add "Task"
For i = 1 To 5
    Trovel.Items.AddItem "Row " & i
Next
Trovel.OLEDropMode = 1
Host.Wait 0

Pull ""
Expect "nothing to drag", "start0 up click"
offered = "text"
answer = 1
Pull ""
Expect "a text", "start0 enter1 over1 drop1 at 30,100 Design 中 complete1"
Host.Check "the data stays with whoever keeps it", kept.GetData(1), "Design 中"
Pull "escape"
Expect "escape", "start0 enter1 over1 leave0 complete0 up"
answer = 0
Pull ""
Expect "the host refuses it", "start0 enter1 over1 leave0 complete0"

offered = "files"
allowed = 3
answer = 3
Pull ""
Expect "files; who may copy and move, copies", "start0 enter3 over3 drop1 at 30,100 C:\plan.xml C:\costs.txt complete1"
answer = 2
harm = "again"
Pull ""
Expect "a drag inside a drag", _
    "start0 enter3 Data is being dragged already. over3 drop2 at 30,100 C:\plan.xml C:\costs.txt complete2"

Trovel.OLEDropMode = 0
Pull ""
Expect "nobody takes it", "start0 complete0"
Trovel.OLEDropMode = 1
harm = "ignore"
Pull ""
Expect "nobody takes it any more", "start0 enter3 complete0"
Trovel.OLEDropMode = 1
harm = "close"
Pull ""
Expect "the control closes under the mouse", "start0 enter3 over3 complete0"
harm = ""
Host.Activate
Pull ""
Expect "a new window takes drops too", "start0 enter3 over3 drop2 at 30,100 C:\plan.xml C:\costs.txt complete2"

' A host may wait until the mouse moves. What the press began is over then.
waits = True
Trovel.SingleSel = False
Trovel.Columns(0).Editor.EditType = 1
Pull ""
Host.Wait 50
Expect "from a cell that can be edited", "start0 enter3 over3 drop2 at 30,100 C:\plan.xml C:\costs.txt complete2"
Pull "escape"
Expect "Escape, and the mouse moves on", "start0 enter3 over3 leave0 complete0 up"
