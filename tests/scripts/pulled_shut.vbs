' A row that somebody has pulled shut can be pulled open again, also out of a document; one that the host has hidden can't.
Dim Items, i, saved
Set Items = Trovel.Items
Trovel.Appearance = 0
Trovel.HeaderVisible = False
Trovel.Columns.Add "Task"
For i = 0 To 4
    Items.AddItem "Task " & i
Next
Items.ItemHeight(Items.ItemByIndex(3)) = 0
Trovel.ItemsAllowSizing = -1
Host.Resize 300, 200
Host.Wait 0
Host.Drag 60, 36, 60, 10
Host.Wait 0
Trovel.SaveXML saved
Trovel.LoadXML saved
Host.Wait 0
Host.Check "pulled shut", Items.ItemHeight(Items.ItemByIndex(1)), 0
Host.Drag 60, 19, 60, 29
Host.Drag 60, 47, 60, 60
Host.Wait 0
Host.Check "open again", Items.ItemHeight(Items.ItemByIndex(1)), 10
Host.Check "hidden by the host", Items.ItemHeight(Items.ItemByIndex(3)), 0
