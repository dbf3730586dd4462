' Somebody writes a template on its page and looks members up.
Option Explicit
Dim stage

' Each stage comes when the input of the one before has been handled.
Sub GoOn()
    Host.Later 0, "Go"
End Sub

Sub Go()
    stage = stage + 1
    Select Case stage
        Case 1
            GoOn
            Host.Click 600, 200
            Host.Type "headervi^ "                               ' drops the members down
        Case 2
            GoOn
            Host.Type "{Down}{Up} "                             ' takes the one that is selected
        Case 3
            GoOn
            Host.Type "= False{Enter}Columns.Ad^ "
        Case 4
            GoOn
            Host.Type "{Esc}"                                   ' goes on without one
        Case 5
            GoOn
            Host.Type "Columns.Add(`Task`)"
        Case 6
            Host.Click 590, 398                                 ' OK
        Case 7
            GoOn
            Host.Click 600, 200
            Host.Type "Columns.Add(`Task`){Enter}Items.AddItem(`one`){Enter}"
            Host.Click 762, 404                                 ' Apply
        Case 8
            GoOn
            Host.Click 600, 200
            Host.Type "^{End}xx^ "
        Case 9
            GoOn
            Host.Type "endu"
        Case 10
            Host.Check "what the letters lead to is described", _
                InStr(Host.ReadAt(700, 160), "tool tip: Trovel.EndUpdate") > 0, True
            GoOn
            Host.Click 720, 290                                 ' beside the members, which only closes them
        Case 11
            Host.Type "Indent = 30"                             ' in place of the word that they stood for
            Host.Click 590, 398
    End Select
End Sub

Host.Resize 500, 300
GoOn
Host.Properties
Host.Check "the text", Trovel.Template, "HeaderVisible = False" & vbCrLf & "Columns.Add(`Task`)"
Host.Check "and what it does", Trovel.HeaderVisible & Trovel.Columns.Count, "False1"

' A text that nobody edits stays as it is.
Dim long_ : long_ = "' " & String(40000, "x") & vbLf & "' " & String(40000, "y")
Trovel.Template = long_
stage = 5
GoOn
Host.Properties
Host.Check "long, with a bare line feed", Trovel.Template = long_, True

' What the text before had added isn't there beside what the new one adds; what code added is.
Trovel.Template = ""
Trovel.Items.AddItem "by code"
stage = 6
GoOn
Host.Properties
Host.Check "columns, the one of code first", Trovel.Columns.Count, 2
Host.Check "rows", Trovel.Items.ItemCount, 2
Host.Check "the rest of the text", Trovel.Indent, 30
