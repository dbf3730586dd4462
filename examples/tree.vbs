' A tree with check boxes and icons: checking a folder checks what is in it, and a folder shows when only a part is.
' It finds its icons from the project's folder: ./run examples/tree.vbs PICTURE.png
Option Explicit
Const FolderIcon = 1, PageIcon = 2                                 ' in the order of adding
Const ovCellHasCheckBox = 0, ovLinesAtRoot = -1
Dim Items, house, letters, plans, groundFloor

Function AddFolder(parent, name)
    AddFolder = Items.InsertItem(parent, , name)
    Items.CellImage(AddFolder, 0) = FolderIcon
End Function

Function AddPage(parent, name, size)
    AddPage = Items.InsertItem(parent, , Array(name, size))
    Items.CellImage(AddPage, 0) = PageIcon
End Function

Host.Resize 420, 250
Trovel.BeginUpdate
Trovel.Chart.PaneWidth(True) = 0                                   ' the list alone
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.ShowFocusRect = False
Trovel.Images "examples/icons/folder.ico"
Trovel.Images "examples/icons/task.ico"
Trovel.LinesAtRoot = ovLinesAtRoot
With Trovel.Columns.Add("Copy to the backup")
    .Width = 320
    .Def(ovCellHasCheckBox) = True
    .PartialCheck = True
End With
With Trovel.Columns.Add("Size")
    .Alignment = 2
    .HeaderAlignment = 2
End With

Set Items = Trovel.Items
house = AddFolder(0, "House")
letters = AddFolder(house, "Letters")
AddPage letters, "To the bank", "24 KB"
AddPage letters, "To the architect", "31 KB"
plans = AddFolder(house, "Plans")
groundFloor = AddPage(plans, "Ground floor", "1,820 KB")
AddPage plans, "Upper floor", "1,644 KB"
AddPage plans, "Garden", "910 KB"
AddPage house, "Budget", "88 KB"
AddPage AddFolder(0, "Photos"), "Before", "6,312 KB"
Items.CellState(letters, 0) = 1
Items.CellState(groundFloor, 0) = 1
Items.ExpandItem(0) = True                                         ' all of them
Trovel.EndUpdate

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
