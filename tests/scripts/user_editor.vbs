' A control of others edits cells: here the control itself, as a list to choose from.
Option Explicit
Dim told, mouse, kept, i, Choice

Sub Trovel_MouseDown(Button, Shift, X, Y)
    mouse = mouse & " down"
End Sub
Sub Trovel_MouseUp(Button, Shift, X, Y)
    mouse = mouse & " up"
End Sub

Sub Trovel_UserEditorOpen(Object, Item, ColIndex)
    told = told & " open" & ColIndex
    Object.Items.SelectItem(Object.Items.FindItem(Trovel.Items.CellValue(Item, ColIndex), 0)) = True
End Sub
Sub Trovel_UserEditorOleEvent(Object, Ev, CloseEditor, Item, ColIndex)
    If Ev.Name = "KeyPress" Then told = told & " typed:" & Chr(Ev(0).Value)
    If Ev.Name <> "KeyDown" Then Exit Sub
    Set kept = Ev
    told = told & " " & Ev.ToString & " " & Ev.CountParam & Ev("Shift").Name
    On Error Resume Next
    Ev(0).Value = "no number"
    If Err.Number = 0 Then told = told & " took a text"
    Err.Clear
    Ev("keycode").Value = 0
    If Err.Number = 0 Then told = told & " took another name"
    On Error GoTo 0
    If Ev(0).Value = 38 Then Ev("KeyCode").Value = "40"
    If Ev(0).Value = 112 Then CloseEditor = True
    If Ev(0).Value = 113 Then Trovel.Columns(0).Editor.UserEditor "", ""
End Sub
Sub Trovel_UserEditorClose(Object, Item, ColIndex)
    told = told & " close"
    Trovel.Items.CellValue(Item, ColIndex) = Object.Items.CellValue(Object.Items.FocusItem, 0)
End Sub
Sub Trovel_EditOpen()
    told = told & " edit"
End Sub
Sub Trovel_EditClose()
    told = told & " end"
End Sub
Sub Expect(what, expected)
    Host.Wait 0
    Host.Check what, Trim(told), expected
    told = ""
End Sub

Trovel.Appearance = 0
Trovel.HeaderVisible = False
Trovel.DefaultItemHeight = 60
With Trovel.Columns.Add("Who").Editor
    .UserEditor "No.Such.Control", ""
    .EditType = 16
    Host.Check "a control that can't be made", .UserEditorObject Is Nothing, True
    .UserEditor "Kimbaret.Trovel", ""
    Set Choice = .UserEditorObject
End With
Choice.Appearance = 0
Choice.HeaderVisible = False
Choice.Columns.Add "Name"
For i = 1 To 3
    Choice.Items.AddItem "Person " & i
Next
Trovel.Items.AddItem "Person 2"
Trovel.Items.AddItem "Person 1"
Host.Resize 300, 200

Host.Click 50, 30
Expect "it opens over the cell", "open0 edit"
Host.Check "the button that went down for it", mouse, " down up"
Host.Type "{Up}"
Expect "the host hears its keys", "KeyDown[-602](KeyCode/Short* = 38,Shift/Short = 0) 2Shift"
Host.Check "and changed this one", Choice.Items.CellValue(Choice.Items.FocusItem, 0), "Person 3"
Host.Check "an event that is over", "<" & kept.ToString & kept.Name & kept.CountParam & ">", "<0>"
Host.Type "{F1}"
Expect "the host closes it", "KeyDown[-602](KeyCode/Short* = 112,Shift/Short = 0) 2Shift close end"
Host.Check "the host stored the choice", Trovel.Items.CellCaption(Trovel.Items.ItemByIndex(0), 0), "Person 3"

Host.Type "o"
Expect "what is typed on the closed cell", "open0 edit typed:o"
Host.Type "{F1}"
Expect "closed again", "KeyDown[-602](KeyCode/Short* = 112,Shift/Short = 0) 2Shift close end"
Host.Click 50, 90
Expect "the same control edits the next cell", "open0 edit"
Host.Check "a click elsewhere", Choice.Items.CellValue(Choice.Items.FocusItem, 0), "Person 1"
Host.Click 50, 30
Expect "closes it and opens it there", "close end open0 edit"
Host.Deactivate
Expect "it ends with the window", "close end"
Host.Activate
Host.Click 50, 90
Expect "and lives on", "open0 edit"
Choice.UseTabKey = False
Host.Type "{Tab}"
Expect "a key that it doesn't want leads on", "close end open0 edit"
Host.Type "{F2}"
Expect "a host may drop it in the middle of its event", "KeyDown[-602](KeyCode/Short* = 113,Shift/Short = 0) 2Shift close end"
Host.Click 50, 30
Expect "without it nothing opens", ""
