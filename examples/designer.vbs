' A plan whose looks and content a form designer made: the form stores both as texts, and here they are loaded. Then
' come the property pages on which they are changed: "Visual Design" dresses the control, "Template" fills it.
' ./run examples/designer.vbs [PLAN.png DESIGNER.png TEMPLATE.png]
Option Explicit
Dim files, step
Set files = CreateObject("Scripting.FileSystemObject")

Host.Resize 900, 260
Trovel.DefaultItemHeight = 22
Trovel.Template = files.OpenTextFile("examples/skins/plan.template").ReadAll
Trovel.VisualDesign = files.OpenTextFile("examples/skins/plan.design").ReadAll

If Host.ArgCount > 0 Then
    Host.Shot Host.Args(0)
    Host.Later 0, "TakePictures"
End If
Host.Properties

' In place of the user, who looks a member up and then goes to the other page.
Sub TakePictures()
    step = step + 1
    Select Case step
        Case 1
            Host.Later 0, "TakePictures"
            Host.Click 600, 118
            Host.Type "; header^ "
            Host.Move 500, 180                                  ' over the members and away: what describes them goes
            Host.Move 500, 380
        Case 2
            Host.Shot Host.Args(2)
            Host.Later 0, "TakePictures"
            Host.Type "{Esc}"
            Host.Click 105, 17
        Case 3
            Host.Shot Host.Args(1)
            Host.Click 670, 398
    End Select
End Sub
