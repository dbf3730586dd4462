' An address book: one wide cell shows the portrait and three lines of details, under a header of the same shape.
' The view is arranged in one control, and restored in another from the text that a program would keep.
' ./run examples/address_book.vbs PICTURE.png
Option Explicit
Const Card = 0, Portrait = 1, FullName = 2, Company = 3, Phone = 4, Mail = 5, Street = 6, City = 7
Const Format = 32, PaddingLeft = 48, HeaderPaddingLeft = 52, ovHLines = 1, ovGridLinesSolid = 48, SortAscending = 1
Dim Other, Items, column

Sub AddPerson(picture, name, work, number, address, road, town)
    Dim item
    item = Items.AddItem
    Items.CellPicture(item, Portrait) = "examples/icons/" & picture & ".png"
    Items.CellValue(item, FullName) = name
    Items.CellValue(item, Company) = work
    Items.CellValue(item, Phone) = number
    Items.CellValue(item, Mail) = address
    Items.CellValue(item, Street) = road
    Items.CellValue(item, City) = town
    Items.CellBold(item, FullName) = True
    Items.CellForeColor(item, Mail) = RGB(0, 90, 170)
End Sub

' What a program sets up each time.
Sub Fill(control)
    Dim name, column
    control.BeginUpdate
    control.Chart.PaneWidth(True) = 0                              ' the list alone
    control.Font.Name = "Segoe UI"
    control.Font.Size = 9
    control.DrawGridLines = ovHLines
    control.GridLineStyle = ovGridLinesSolid
    control.GridLineColor = RGB(220, 224, 230)
    control.SelBackColor = RGB(222, 235, 250)
    control.SelForeColor = RGB(0, 0, 0)
    control.DefaultItemHeight = 60

    For Each name In Array("Contact", "Portrait", "Name", "Company", "Phone", "E-mail", "Street", "City")
        Set column = control.Columns.Add(name)
        column.Def(PaddingLeft) = 4
        column.Def(HeaderPaddingLeft) = 4
    Next

    Set Items = control.Items
    AddPerson "dmitri", "Dmitri Volkov", "Harbour Tours", "555 0144", "dmitri@harbour.example", "3 Quay Road", "Bergen"
    AddPerson "amara", "Amara Diallo", "Blue Door Bakery", "555 0102", "amara@bluedoor.example", "12 Mill Lane", "Leeds"
    AddPerson "chloe", "Chloe Martin", "Atelier Martin", "555 0187", "chloe@atelier.example", "48 rue des Lilas", "Lyon"
    AddPerson "bruno", "Bruno Costa", "Costa & Sons", "555 0119", "bruno@costa.example", "7 Rua do Sol", "Porto"
    control.EndUpdate
End Sub

' What its user arranges.
Set Other = Host.NewControl()
Fill Other
For Each column In Other.Columns
    column.Visible = (column.Index = Card)                         ' the others are seen in its cells
Next
' Lines end with "/", and numbers behind ":" are widths. [dgl=0] leaves out the lines between the parts.
Other.Columns(Card).FormatLevel = "1:60,(2,3/4,5/6,7)"
Other.Columns(Card).Def(Format) = "[dgl=0]1:60,(2,3/4,5/6,7)"
Other.Columns(FullName).SortOrder = SortAscending
Items.SelectItem(Items.RootItem(0)) = True

Host.Resize 560, 320
Fill Trovel
Trovel.Layout = Other.Layout

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
