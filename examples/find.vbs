' Finding rows: words typed below the list, and a column that lets through a range.
' ./run examples/find.vbs PICTURE.png
Option Explicit
Const ovNumeric = 5, ovFilterPromptContainsAll = 1, ovFilterPromptStartWords = &H1200
Dim row

Host.Resize 460, 230
Trovel.BeginUpdate
Trovel.Chart.PaneWidth(True) = 0                                   ' the list alone
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.ShowFocusRect = False
Trovel.Columns.Add("Part").Width = 200
Trovel.Columns.Add("Supplier").Width = 140
Trovel.Columns.Add "Stock"
For Each row In Array( _
    Array("Steel bolt M6", "Lindqvist", 1200), Array("Steel bolt M8", "Lindqvist", 80), _
    Array("Brass bolt M6", "Okafor", 340), Array("Steel nut M6", "Okafor", 2100), _
    Array("Steel washer M8", "Moreau", 900), Array("Bolt cutter, steel", "Moreau", 12), _
    Array("Steel anchor bolt", "Tanaka", 460), Array("Copper pipe 15 mm", "Tanaka", 75))
    Trovel.Items.AddItem row
Next

With Trovel.Columns("Stock")
    .FilterType = ovNumeric
    .Filter = ">= 50"
End With
Trovel.FilterBarFont = Trovel.Font
Trovel.FilterBarBackColor = RGB(238, 243, 250)
Trovel.FilterBarPrompt = "<fgcolor=808080>Find a part...</fgcolor>"
Trovel.FilterBarPromptVisible = True
Trovel.FilterBarPromptType = ovFilterPromptContainsAll + ovFilterPromptStartWords
Trovel.FilterBarPromptPattern = "steel bolt"                       ' in any order, at the start of words
Trovel.ApplyFilter                                                 ' at once; typing filters when it pauses
Trovel.EndUpdate

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
