' A script hears events and answers them: the archive stays closed, whoever tries to open it.
Option Explicit
Dim archive, letters

Sub Trovel_BeforeExpandItem(Item, Cancel)
    If Item = archive Then Cancel = True
End Sub

Sub Trovel_AfterExpandItem(Item)
    Host.Echo Trovel.Items.CellCaption(Item, 0), "is open:", Trovel.Items.ExpandItem(Item)
End Sub

Trovel.Columns.Add "Folder"
archive = Trovel.Items.AddItem("Archive")
Trovel.Items.InsertItem archive, , "2024"
letters = Trovel.Items.AddItem("Letters")
Trovel.Items.InsertItem letters, , "To the bank"

Trovel.Items.ExpandItem(archive) = True
Trovel.Items.ExpandItem(letters) = True
Host.Echo "The archive is open:", Trovel.Items.ExpandItem(archive)
