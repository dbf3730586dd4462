' A price list: columns that are computed from others, headings between the rows, and a total that stays in view.
' ./run examples/prices.vbs PICTURE.png
Option Explicit
Const Article = 0, Pieces = 1, Price = 2, Net = 3, Tax = 4, Gross = 5
Const RightAlignment = 2, ovComputedField = 2, ovBottom = 2, DividerCenter = 1, SingleLine = 1
Dim Items, total, name

Sub AddHeading(caption)
    Dim item
    item = Items.AddItem(caption)
    Items.ItemDivider(item) = Article                              ' this cell takes the whole row
    Items.ItemDividerLine(item) = SingleLine
    Items.ItemDividerLineAlignment(item) = DividerCenter
End Sub

Sub ShowTotal(column)
    Dim i, item, sum
    For i = 0 To Items.ItemCount - 1
        item = Items.ItemByIndex(i)
        If Items.ItemDivider(item) < 0 Then sum = sum + CDbl(Items.CellValue(item, column))
    Next
    Items.CellValueFormat(total, column) = ovComputedField         ' a formula of its own, here just a text
    Items.CellValue(total, column) = "`" & FormatNumber(sum, 2) & "`"
End Sub

Host.Resize 560, 174
Trovel.BeginUpdate
Trovel.Chart.PaneWidth(True) = 0                                   ' the list alone
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.ShowFocusRect = False
Trovel.Columns.Add("Article").Width = 180
For Each name In Array("Pieces", "Price", "Net", "Tax", "Gross")
    With Trovel.Columns.Add(name)
        .Alignment = RightAlignment
        .HeaderAlignment = RightAlignment
        If name <> "Pieces" Then .FormatColumn = "value format `2|.|3|,`"
    End With
Next
Trovel.Columns(Net).ComputedField = "%1 * %2"                      ' the cells in columns 1 and 2 of the row
Trovel.Columns(Tax).ComputedField = "%3 * 0.2"
Trovel.Columns(Gross).ComputedField = "dbl(%3) + dbl(%4)"          ' results are texts, which + would put together

Set Items = Trovel.Items
Items.LockedItemCount(ovBottom) = 1
total = Items.LockedItem(ovBottom, 0)
Items.ItemBold(total) = True
Items.CellValue(total, Article) = "Total"
Items.CellMerge(total, Article) = Array(Pieces, Price)             ' one cell over three columns

AddHeading "Wood"
Items.AddItem Array("Oak board", 12, 38.5)
Items.AddItem Array("Pine board", 40, 9.95)
AddHeading "Metal"
Items.AddItem Array("Hinge", 24, 3.2)
Items.AddItem Array("Screws", 2500, 0.04)
For Each name In Array(Net, Tax, Gross)
    ShowTotal name
Next
Trovel.EndUpdate

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
