' Whatever a value is made of, scripts read it, and give it as they are used to.
Option Explicit
Dim Items, item, heard, param, object, all, x, y, column, part
Set Items = Trovel.Items

Sub Trovel_FormatColumn(Item, ColIndex, Value)
    heard = Value + 1
    param = Trovel.EventParam(2) + 1
End Sub

Trovel.Columns.Add("Colour").FireFormatColumn = True
Trovel.ExecuteTemplate "Items.AddItem(RGB(1, 0, 0))"  ' an unsigned number
item = Items.ItemByIndex(0)
Host.Wait 0
Host.Check "an argument by reference", heard, 2
Host.Check "the same one as EventParam", param, 2
all = Trovel.GetItems
Host.Check "within an array", all(0) + 1, 2

Set object = Trovel.Columns(0)
Set Items.ItemData(item) = object
Host.Check "an object as data", Items.ItemData(item) Is object, True

' Arguments of every kind: left out, variables, texts for numbers, numbers for texts.
Host.Check "a default", Items.RootItem, item
Items.CellValue(, Items.ItemCell(item, 0)) = 7
Host.Check "a cell by its handle", Items.CellCaption(, Items.ItemCell(item, "Colour")), "7"
y = CStr(item)
Items.ItemHeight(y) = "30"
Host.Check "a number as text", Items.ItemHeight(y), 30
object.Caption = 5
Host.Check "a text as number", object.Caption, "5"
On Error Resume Next
Items.RemoveItem
Host.Check "a missing argument", Err.Number <> 0, True
Err.Clear
x = Items.ItemHeight(item, 2)
Host.Check "one too many", Err.Number <> 0, True
Err.Clear
Items.ItemHeight(item) = "high"
Host.Check "a text that is no number", Err.Number, 13
