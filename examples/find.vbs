' Finding rows: words typed below the list, and values chosen from the buttons in the headers.
' ./run examples/find.vbs PICTURE.png
Option Explicit
Const ovNumeric = 5, ovFilter = 240, ovFilterPromptContainsAll = 1, ovFilterPromptStartWords = &H1200
Const ovSortItemsAsc = 32, ovShowCheckBox = 256
Dim row, column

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

For Each column In Trovel.Columns
    column.DisplayFilterButton = True
    column.FilterList = ovSortItemsAsc + ovShowCheckBox
Next
With Trovel.Columns("Supplier")
    .FilterType = ovFilter
    .Filter = "Lindqvist|Tanaka"
End With
With Trovel.Columns("Stock")
    .FilterBarDropDownWidth = -150                                 ' pixels: the column is narrow for a field
    .FilterType = ovNumeric
    .Filter = ">= 50"
End With
Trovel.FilterBarDropDownHeight = 0.85                              ' of the rows' height
Trovel.FilterBarFont = Trovel.Font
Trovel.FilterBarBackColor = RGB(238, 243, 250)
Trovel.FilterBarPrompt = "<fgcolor=808080>Find a part...</fgcolor>"
Trovel.FilterBarPromptVisible = True
Trovel.FilterBarPromptType = ovFilterPromptContainsAll + ovFilterPromptStartWords
Trovel.FilterBarPromptPattern = "steel bolt"                       ' in any order, at the start of words
Trovel.ApplyFilter                                                 ' at once; typing filters when it pauses
Trovel.EndUpdate

If Host.ArgCount > 0 Then
    Host.Later 300, "TakePicture"
    Trovel.Columns("Supplier").ShowFilter                          ' as a click on its button does
End If
Sub TakePicture()
    Host.Shot Host.Args(0)
    Host.Type "{Esc}"
End Sub
