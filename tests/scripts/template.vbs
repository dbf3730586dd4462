' A form designer's template fills the control, and its variables carry objects of the host.
Option Explicit
Dim Items : Set Items = Trovel.Items

Trovel.Template = "Columns { ""Task""; `Days` { Width = 64 } }" & vbCrLf & _
    "Items" & vbCrLf & "{" & vbCrLf & "    AddItem(`Design; test`) ' the first" & vbCrLf & _
    "    CellValue(ItemByIndex(0), 1) = 5" & vbCrLf & "}"
Host.Check "columns", Trovel.Columns.Count, 2
Host.Check "a block for a new column", Trovel.Columns("Days").Width, 64
Host.Check "an item", Items.CellCaption(Items.ItemByIndex(0), 0), "Design; test"
Host.Check "its second value", Items.CellValue(Items.ItemByIndex(0), 1), 5

Items.CellValue(Items.AddItem("of the host"), 1) = 7
Host.Deactivate
Host.Activate
Host.Check "columns of the next window", Trovel.Columns.Count, 2
Host.Check "items of the next window", Items.ItemCount & Items.CellValue(Items.ItemByIndex(1), 1), "27"
Items.RemoveItem Items.ItemByIndex(1)

Trovel.TemplateDef = "Dim column, text"
Trovel.TemplateDef = Trovel.Columns(0)
Trovel.TemplateDef = "Work"
Trovel.Template = "column.Caption = text"
Host.Check "variables of the host", Trovel.Columns(0).Caption, "Work"
Host.Check "a variable by its name", Trovel.ExecuteTemplate("TEXT"), "Work"
Host.Check "a value read by a path", Trovel.ExecuteTemplate("Columns(`Days`).Width"), Trovel.Columns("Days").Width
Host.Check "the control itself", Trovel.ExecuteTemplate("me").Columns.Count, 2
Host.Check "a template that runs itself", IsEmpty(Trovel.ExecuteTemplate("Template = `ExecuteTemplate(Template)`")), False
Trovel.Template = "Width = 1; " & Replace(Space(40), " ", "ExecuteTemplate(Template); ")
Host.Check "often: it ends", Trovel.Columns.Count, 2

Trovel.Template = "BackColor = 255"
Host.Deactivate
Host.Activate
Host.Check "a template that only sets properties takes nothing away", Items.ItemCount & Trovel.BackColor, "1255"

Trovel.Template = ""
Host.Deactivate
Host.Activate
Host.Check "what code filled stays without a template", Items.ItemCount, 1
