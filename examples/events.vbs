' A script hears events and answers them: the archive stays closed, whoever tries to open it, and what is in the photos
' is looked up when they are opened for the first time.
Option Explicit
Dim archive, letters, photos
Trovel.Chart.PaneWidth(True) = 0                                   ' the list alone

Sub Trovel_BeforeExpandItem(Item, Cancel)
    If Item = archive Then Cancel = True
    If Item = photos And Trovel.Items.ChildCount(Item) = 0 Then Trovel.Items.InsertItem Item, , "At the lake"
End Sub

Sub Trovel_AfterExpandItem(Item)
    Host.Echo Trovel.Items.CellCaption(Item, 0), "is open:", Trovel.Items.ExpandItem(Item)
End Sub

Trovel.Columns.Add "Folder"
archive = Trovel.Items.AddItem("Archive")
Trovel.Items.InsertItem archive, , "2024"
letters = Trovel.Items.AddItem("Letters")
Trovel.Items.InsertItem letters, , "To the bank"
photos = Trovel.Items.AddItem("Photos")
Trovel.Items.ItemHasChildren(photos) = True                        ' shows the button to open it

Trovel.Items.ExpandItem(archive) = True
Trovel.Items.ExpandItem(letters) = True
Trovel.Items.ExpandItem(photos) = True
Host.Echo "The archive is open:", Trovel.Items.ExpandItem(archive)
