' Somebody dresses the control on its property pages, and another form loads what was stored.
Option Explicit
Const HeaderSkin = &H1000000
Dim stage, text, other, colour, skin, page
skin = CreateObject("Scripting.FileSystemObject").GetAbsolutePathName("examples/skins/header.obn")
colour = Trovel.BackColorHeader

' What happens while a dialog waits: each stage comes some time after the one before.
Sub Later(milliseconds)
    Host.Later milliseconds, "Go"
End Sub

Sub Go()
    stage = stage + 1
    Select Case stage
        Case 1
            Host.Click 105, 17                                  ' the page of the designer
            Host.Wait 200
            Host.Click 60, 250
            Host.Wait 200
            Later 1500
            Host.Type "{Insert}"
        Case 2
            Later 1000
            Host.Type skin & "{Enter}"
        Case 3
            Later 700
            Host.Drag 60, 95, 350, 132                          ' onto the column header
        Case 4
            Host.Check "until it is applied, nothing changes", Trovel.BackColorHeader, colour
            Host.Click 590, 398                                 ' OK
        Case 5
            page = Host.Picture
            Host.Click 105, 17
            Host.Wait 200
            Host.Move 300, 200                                  ' a frame stands around the part under the mouse
            Host.Wait 200
            Host.Type "{Left}"
            Host.Wait 300
            Host.Check "no frame on the other page", Host.Picture, page
            Host.Click 105, 17
            Host.Wait 200
            Later 500
            Host.Click 60, 95
            Host.Wait 200
            Host.Type "{+}"                                     ' the next identifier
        Case 6
            Host.Click 670, 398                                 ' Cancel
        Case 7
            Host.Click 105, 17
            Host.Wait 200
            Later 500
            Host.Click 300, 60, "right"                         ' beside the sample
        Case 8
            Later 500
            Host.Type "{Down}{Enter}"                           ' restores all colours
        Case 9
            Host.Click 590, 398                                 ' OK
    End Select
End Sub

Host.Resize 500, 300
Later 500
Host.Properties
text = Trovel.VisualDesign
Host.Check "the header wears the skin", Trovel.BackColorHeader, HeaderSkin
Host.Check "the form stores more than its name", Len(text) > 500, True
Later 500
Host.Properties
Host.Check "what was cancelled", Trovel.BackColorHeader, HeaderSkin
Host.Check "is gone", Trovel.VisualDesign, text

Later 500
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
