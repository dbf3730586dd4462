' A planner's table: late dates are red, big costs bold, and what is done is struck out.
' ./run examples/conditional_formats.vbs PICTURE.png
Option Explicit
Const Task = 0, Due = 2, Cost = 3
Const AlignRight = 2, HasCheckBox = 0

Sub AddTask(name, who, date, amount, isDone)
    Dim item
    item = Trovel.Items.AddItem(Array(name, who, date, amount))
    If isDone Then Trovel.Items.CellState(item, Task) = 1
End Sub

Host.Resize 520, 170
Trovel.BeginUpdate
Trovel.Chart.PaneWidth(True) = 0                                   ' the list alone
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.ShowFocusRect = False
With Trovel.Columns.Add("Task")
    .Width = 180
    .Def(HasCheckBox) = True
End With
Trovel.Columns.Add "Who"
Trovel.Columns.Add "Due"
With Trovel.Columns.Add("Cost")
    .Alignment = AlignRight
    .HeaderAlignment = AlignRight
    .FormatColumn = "value format `0||3|,`"                         ' no decimals, groups of three digits
End With

' Formulas read the cells of a row: %2 is the value in column 2, %CS0 the state of the check box in column 0.
' What the user types into a cell is a text, which dbl() compares as a number.
With Trovel.ConditionalFormats.Add("%CS0 = 1", "done")
    .StrikeOut = True
    .ForeColor = RGB(150, 150, 150)
End With
With Trovel.ConditionalFormats.Add("%2 < #3/16/2026# and %CS0 = 0", "late")
    .ApplyTo = Due
    .ForeColor = RGB(200, 0, 0)
    .BackColor = RGB(255, 232, 232)
End With
With Trovel.ConditionalFormats.Add("dbl(%3) >= 10000", "big")
    .ApplyTo = Cost
    .Bold = True
End With

AddTask "Survey the site", "Ines", #2/20/2026#, 1800, True
AddTask "Building permit", "Karim", #3/6/2026#, 650, False
AddTask "Foundations", "Ines", #3/13/2026#, 24500, False
AddTask "Frame and roof", "Tomasz", #4/17/2026#, 61000, False
AddTask "Order the windows", "Karim", #3/2/2026#, 12900, True
AddTask "Wiring", "Lena", #5/8/2026#, 8400, False
AddTask "Paint", "Lena", #5/29/2026#, 3200, False
Trovel.EndUpdate

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
