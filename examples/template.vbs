' Fills the control from a template: a text that a form designer stores with the control, or a program keeps in a file.
' A statement sets a property or calls a method; a block in braces is for the object that the statement gave.
' Texts stand in " or `, comments behind '. What fails is passed over.
Option Explicit
Trovel.Chart.PaneWidth(True) = 0                                   ' the list alone

' The program's values: first the names of the variables, then a value for each.
Trovel.TemplateDef = "Dim task, days"
Trovel.TemplateDef = "Design"
Trovel.TemplateDef = 12

Trovel.Template = _
    "Columns { `Task`; `Days` { Width = 64; Alignment = 2 } }   ' texts in a collection are added to it" & vbCrLf & _
    "Items" & vbCrLf & _
    "{" & vbCrLf & _
    "    Dim phase                                              ' only for this block" & vbCrLf & _
    "    phase = AddItem([task, days])" & vbCrLf & _
    "    InsertItem(phase, 0, [`Sketches`, 5])" & vbCrLf & _
    "    InsertItem(phase, 0, [`Drawings`, 7])" & vbCrLf & _
    "    ExpandItem(phase) = True" & vbCrLf & _
    "}"

Host.Echo Trovel.ExecuteTemplate("Items.ItemCount") & " items, the first is " & Trovel.ExecuteTemplate("task")
