' Formulas that aren't understood count as 0. Debug tells of each, and where it goes wrong.
Option Explicit
Dim told, again
Sub Trovel_Error(Code, Description)
    told = told & Mid(Description, InStrRev(Description, "`: ") + 3) & "|"
    If again Then Trovel.Debug = True
End Sub
Sub Tells(formula, fault)
    told = ""
    Trovel.Columns(0).ComputedField = formula
    Host.Check formula & ", without Debug", told, ""
    Trovel.Debug = True
    Host.Check formula, told, fault
    Trovel.Debug = False
End Sub

Trovel.Columns.Add "Cost"
Tells "%0 + 1", ""
Tells "%0 + ", "a value or an operator is missing.|"
Tells "(%0 + 1", "a parenthesis isn't closed.|"
Tells "%0 + 1)", "`)` at 7 closes nothing.|"
Tells "%x + 1", "`%x + 1` at 1 names no column.|"
Tells "%0 plus 1", "`plus 1` at 4 is neither a value nor an operator.|"

Trovel.Columns(0).ComputedField = ""
Trovel.Columns(0).FormatColumn = "value 1"
Trovel.ConditionalFormats.Add "%0 >"
Trovel.FilterCriteria = "%0 xor %1"
told = ""
Trovel.Debug = True
Host.Check "each place", UBound(Split(told, "|")), 3

told = ""
Trovel.Columns(0).ComputedField = "%0 plus 1"
Host.Wait 0
Host.Check "set while Debug is on, told once", told, "`plus 1` at 4 is neither a value nor an operator.|"

told = ""
again = True
Trovel.Columns(0).ComputedField = "%0 plus 2"
Host.Wait 0
Host.Check "a handler that sets Debug hears of it once, too", told, "`plus 2` at 4 is neither a value nor an operator.|"

' Those of rows, bars and the time scale are told as they are set.
again = False
Trovel.Columns(0).ComputedField = ""
Host.Resize 600, 200
Trovel.Chart.PaneWidth(True) = 300
Trovel.Chart.FirstVisibleDate = #1/1/2026#
Const Wrong = "value 1"
Dim item
Sub IsTold(place)
    Host.Wait 0
    Host.Check place, told, "a value or an operator is missing.|"
    told = ""
End Sub
item = Trovel.Items.AddItem("A")
Trovel.Items.AddBar item, "Task", #1/2/2026#, #1/5/2026#, "a"
Host.Wait 0
told = ""
Trovel.Items.FormatCell(item, 0) = Wrong: IsTold "a cell"
Trovel.Items.ItemNonworkingUnits(item) = Wrong: IsTold "the days off of a row"
Trovel.Items.ItemBar(item, "a", 21) = Wrong: IsTold "the effort of a bar"
Trovel.Chart.Level(0).FormatLabel = Wrong: IsTold "labels"
Trovel.Chart.CondInsideZoom = Wrong: IsTold "units that may be magnified"
Trovel.Chart.Bars("Task").FormatHistogramValues = Wrong: IsTold "loads"
Trovel.Chart.AddNonworkingDate "value 1"
Trovel.Items.ItemBar(item, "a", 3) = "<%=%1 +%>"
Host.Wait 0
Host.Check "a day off and a caption", UBound(Split(told, "|")), 2
