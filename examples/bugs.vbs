' A bug list: filled from an array at once, filtered, grouped by owner, the worst bugs first.
' ./run examples/bugs.vbs PICTURE.png
Option Explicit
Const Number = 0, Summary = 1, Owner = 2, Severity = 3, Reported = 4
Const SortNumeric = 1, SortDate = 2, SortAscending = 1, ovNumeric = 5
Dim bugs(4, 9), row                                                ' (column, row), as PutItems takes it

Sub AddBug(name, who, level, day)
    bugs(Number, row) = 1201 + row
    bugs(Summary, row) = name
    bugs(Owner, row) = who
    bugs(Severity, row) = level
    bugs(Reported, row) = day
    row = row + 1
End Sub

AddBug "Crash when saving twice", "Ines", 1, #2/3/2026#
AddBug "Typo in the greeting", "Karim", 4, #1/15/2026#
AddBug "Slow start on old machines", "Lena", 2, #2/20/2026#
AddBug "Print cuts the last line", "Ines", 2, #2/11/2026#
AddBug "Colors differ on export", "Karim", 3, #2/9/2026#
AddBug "Undo forgets the selection", "Lena", 3, #1/28/2026#
AddBug "Icons blurry at 150%", "Ines", 4, #2/23/2026#
AddBug "Search skips umlauts", "Lena", 1, #2/17/2026#
AddBug "Menu opens off screen", "Ines", 2, #2/19/2026#
AddBug "Drag loses the row", "Karim", 1, #2/18/2026#

Host.Resize 520, 270
Trovel.BeginUpdate
Trovel.Chart.PaneWidth(True) = 0                                   ' the list alone
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.ShowFocusRect = False
Trovel.Columns.Add("No").Width = 90
Trovel.Columns.Add("Summary").Width = 200
Trovel.Columns.Add "Owner"
Trovel.Columns.Add("Severity").SortType = SortNumeric
Trovel.Columns.Add("Reported").SortType = SortDate
Trovel.PutItems bugs
With Trovel.Columns("Severity")
    .FilterType = ovNumeric
    .Filter = "<= 3"
End With
Trovel.ApplyFilter
Trovel.Items.SortChildren 0, "Severity", True                      ' groups keep the order of their rows
Trovel.AllowGroupBy = True
Trovel.SortBarVisible = True                                       ' the columns in the bar group the list
Trovel.Columns("Owner").SortOrder = SortAscending
With Trovel.ConditionalFormats.Add("%3 = 1")
    .Bold = True
    .ForeColor = RGB(200, 0, 0)
End With
Trovel.EndUpdate

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
