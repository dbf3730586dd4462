' What docs/texts.md says of dates and formulas is what the control answers.
Option Explicit
Dim Items, row, line, parts, text, asked
Set Items = Trovel.Items
Trovel.Columns.Add "Article"
Trovel.Columns.Add "Price"
Trovel.Columns.Add "Since"
Trovel.Columns.Add "Answer"
row = Items.AddItem(Array("steel bolt", 12.5, #3/2/2026#))
Items.CellValueFormat(row, 3) = 2

For Each line In Split(Replace(CreateObject("Scripting.FileSystemObject").OpenTextFile("docs/texts.md").ReadAll, vbCr, ""), vbLf)
    If Left(line, 3) = "## " Then text = Mid(line, 4)
    parts = Split(Replace(line, "\|", vbTab), " | ")
    If Left(line, 3) = "| `" And (text = "Dates" Or text = "Formulas") Then
        asked = Replace(Mid(parts(0), 4, Len(parts(0)) - 4), vbTab, "|")
        parts(1) = Left(parts(1), Len(parts(1)) - 2)
        If text = "Dates" Then
            Host.Check asked, Trovel.Chart.FormatDate(#3/2/2026 6:05:00 PM#, asked), parts(1)
        Else
            Items.CellValue(row, 3) = asked
            Host.Check asked, Items.CellCaption(row, 3), parts(1)
        End If
    End If
Next
