' What cells hide behind asterisks is told to the host alone.
Option Explicit
Const EditType = 1, Password = 18, CopyText = 9
Dim Items, Hidden, pin, told
Set Items = Trovel.Items

Sub Trovel_OLEDragDrop(Data, Effect, Button, Shift, X, Y)
    told = Data.GetData(1)
End Sub
Sub ReadFilter
    told = Host.Read
    Host.Type "{Esc}"
End Sub
Sub HideIn(Editor)
    Editor.EditType = EditType
    Editor.Option(Password) = True
End Sub
Sub CheckThat(who, text)
    Dim word
    For Each word In Array("geheim", "secret", "1234")
        Host.Check who & " tells " & word, InStr(text, word), 0
    Next
End Sub

Trovel.Columns.Add("Name").DisplayFilterButton = True
Set Hidden = Trovel.Columns.Add("Password")
HideIn Hidden.Editor
Hidden.DisplayFilterButton = True
Items.AddItem Array("Ann", "geheim")
Items.AddItem Array("Bob", "secret")
pin = Items.AddItem("1234")
HideIn Items.CellEditor(pin, 0)
Trovel.OLEDropMode = 1
Trovel.AutoDrag = CopyText
Host.Wait 0

Host.Drag 60, 27, 60, 150
Host.Wait 0
Host.Check "dragged", told, "Name" & vbTab & "Password" & vbLf & "Ann" & vbTab & "******" & vbLf
Host.Later 150, "ReadFilter"
Hidden.ShowFilter
CheckThat "the filter", told
Host.Later 150, "ReadFilter"
Trovel.Columns(0).ShowFilter
CheckThat "the filter of other cells", told
Host.Check "which offers what is seen", InStr(told, "Bob") > 0, True

' Nor is it found by who guesses.
Trovel.SearchColumnIndex = 1
Items.SelectItem(Items.ItemByIndex(0)) = True
Host.Type "s"
Host.Check "typed", Items.FocusItem, Items.ItemByIndex(0)
Trovel.FilterBarPromptVisible = True
Trovel.FilterBarPromptPattern = "sec"
Trovel.ApplyFilter
Host.Check "searched", Items.FirstVisibleItem, 0
Trovel.FilterBarPromptPattern = ""
Hidden.FilterType = 3
Hidden.Filter = "s*"
Trovel.ApplyFilter
Host.Check "filtered", Items.FirstVisibleItem, 0
Trovel.ClearFilter

Trovel.AllowGroupBy = True
Trovel.Layout = "multiplesort=""C1:1"""
Host.Wait 0
CheckThat "a group", Host.Read
Host.Check "the host reads it", Items.CellCaption(Items.ItemByIndex(1), 1), "secret"
