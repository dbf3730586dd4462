' Somebody dresses the control on its property pages, and another form loads what was stored.
Option Explicit
Const HeaderSkin = &H1000000
Dim stage, text, other, colour, skin, page, tries
skin = CreateObject("Scripting.FileSystemObject").GetAbsolutePathName("examples/skins/header.obn")
colour = Trovel.BackColorHeader

' What happens while a dialog waits: each stage comes when the input of the one before has been handled.
Sub GoOn()
    Host.Later 0, "Go"
End Sub
' Leads to the same stage again until it holds, for ten seconds at most: then the checks tell.
Function Awaits(holds)
    tries = tries + 1
    Awaits = Not holds And tries < 200
    If Awaits Then
        stage = stage - 1
        Host.Later 50, "Go"
    Else
        tries = 0
    End If
End Function
Function Shows(text, x, y)
    Shows = InStr(Host.ReadAt(x, y), text) > 0
End Function

Sub Go()
    stage = stage + 1
    Select Case stage
        Case 1
            GoOn
            Host.Click 105, 17                                  ' the page of the designer
        Case 2
            Host.Later 1500, "Go"                               ' the system's dialog answers nobody before it is ready
            Host.Click 60, 250
            Host.Type "{Insert}"
        Case 3
            If Awaits(Shows("File name", 150, 285)) Then Exit Sub
            GoOn
            Host.Type skin & "{Enter}"
        Case 4
            If Awaits(Shows("OK", 590, 398) And Host.Pixel(60, 95) <> vbWhite) Then Exit Sub
            GoOn
            Host.Drag 60, 95, 350, 132                          ' onto the column header
        Case 5
            Host.Check "until it is applied, nothing changes", Trovel.BackColorHeader, colour
            Host.Click 590, 398                                 ' OK
        Case 6
            page = Host.Picture
            GoOn
            Host.Click 105, 17
            Host.Move 300, 200                                  ' a frame stands around the part under the mouse
            Host.Type "{Left}"
        Case 7
            If Awaits(Host.Picture = page) Then Exit Sub
            Host.Check "no frame on the other page", Host.Picture, page
            GoOn
            Host.Click 105, 17
            Host.Click 60, 95
            Host.Type "{+}"                                     ' the next identifier
        Case 8
            Host.Click 670, 398                                 ' Cancel
        Case 9
            GoOn
            Host.Click 105, 17
            Host.Click 300, 60, "right"                         ' beside the sample
        Case 10
            If Awaits(Host.Pixel(310, 75) = vbWhite) Then Exit Sub  ' the menu
            GoOn
            Host.Type "{Down}{Enter}"                           ' restores all colours
        Case 11
            Host.Click 590, 398                                 ' OK
    End Select
End Sub

Host.Resize 500, 300
GoOn
Host.Properties
text = Trovel.VisualDesign
Host.Check "the header wears the skin", Trovel.BackColorHeader, HeaderSkin
Host.Check "the form stores more than its name", Len(text) > 500, True
GoOn
Host.Properties
Host.Check "what was cancelled", Trovel.BackColorHeader, HeaderSkin
Host.Check "is gone", Trovel.VisualDesign, text

GoOn
Host.Properties
Host.Check "colours that are given up", Trovel.BackColorHeader, colour

Set other = Host.NewControl()
other.Columns.Add "Task"
other.VisualDesign = text
Host.Check "on another form", other.BackColorHeader, HeaderSkin
other.VisualDesign = Left(text, Len(text) - 8)
Host.Check "half a design changes nothing", other.BackColorHeader, HeaderSkin
other.VisualDesign = ""
Host.Check "an empty one takes the colours back", other.BackColorHeader, colour
other.Template = "VisualDesign = `" & text & "`"
Host.Check "from a template", other.BackColorHeader, HeaderSkin
