Option Explicit
' A host fills a tree and reads it back.
Dim Items : Set Items = Trovel.Items
Trovel.BeginUpdate
Trovel.Columns.Add "Task"
Trovel.Columns.Add("Days").Key = "d"
Dim project, design
project = Items.AddItem("Project")
design = Items.InsertItem(project, 7, Array("Design", 5))
Items.ExpandItem(project) = True
Trovel.EndUpdate
Host.Check "count", Items.ItemCount, 2
Host.Check "caption", Items.CellCaption(design, 0), "Design"
Host.Check "by key", Items.CellValue(design, "d"), 5
Host.Check "expanded", Items.ExpandItem(project), True
