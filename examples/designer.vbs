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
    Host.Later 500, "TakePictures"
End If
Host.Properties

' In place of the user, who looks a member up and then goes to the other page.
Sub TakePictures()
    step = step + 1
    Select Case step
        Case 1
            Host.Click 600, 118
            Host.Wait 200
            Host.Later 700, "TakePictures"
            Host.Type "; header^ "
        Case 2
            Host.Shot Host.Args(2)
            Host.Later 300, "TakePictures"
            Host.Type "{Esc}"
        Case 3
            Host.Click 105, 17
            Host.Wait 500
            Host.Shot Host.Args(1)
            Host.Click 670, 398
    End Select
End Sub
