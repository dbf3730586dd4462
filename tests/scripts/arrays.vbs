' Whole trees go in and out as arrays.
Option Explicit
Dim Items : Set Items = Trovel.Items

Sub Trovel_AddItem(Item)
    If Items.CellCaption(Item, 0) = "Unwanted" Then Items.RemoveItem Item
End Sub

Function Failure(values)
    On Error Resume Next
    Trovel.PutItems values
    Failure = Err.Description
End Function

Function Written(value)
    Dim element, text
    If Not IsArray(value) Then
        Written = value
        Exit Function
    End If
    For Each element In value
        text = text & " " & Written(element)
    Next
    Written = "(" & Mid(text, 2) & ")"
End Function

Host.Check "a list without columns", Failure(Array(1)), _
    "The array requires more columns. The control should have at least 1 columns."
Trovel.Columns.Add "Name"

Trovel.PutItems Array("A", Array("A1", Array("A11"), "A2"), "B")
Dim first : first = Items.ItemByIndex(0)
Host.Check "items", Items.ItemCount, 5
Host.Check "children", Items.ChildCount(first), 2
Trovel.PutItems Array("A3"), first
Host.Check "under a parent", Items.CellCaption(Items.ItemByIndex(5), 0) & Items.ChildCount(first), "A33"

Host.Check "a tree", Written(Trovel.GetItems(2)), "(A (A1 (A11) A2 A3) B)"
Host.Check "all values", Written(Trovel.GetItems()), "(A A1 A11 A2 A3 B)"
Host.Check "shown items", UBound(Trovel.GetItems(1)), 1

Dim cube(1, 1, 1), table(1, 2)
Host.Check "no array", Failure("A"), _
    "The PutItems failed. It requires a vector or array of basic types as int, string or VARIANT."
Host.Check "three dimensions", Failure(cube), "The array dimension excedes 2. The array's dimension is 3."
Host.Check "a table that is too wide, deep inside", Failure(Array("C", table)), _
    "The array requires more columns. The control should have at least 2 columns."
Host.Check "nothing was added", Items.ItemCount, 6

Items.RemoveAllItems
Trovel.PutItems Array("A", "Unwanted", Array("A child of it"), "B")
Host.Check "without what a handler removed", Written(Trovel.GetItems()), "(A B)"

Items.RemoveAllItems
Trovel.Columns.Add "Cost"
table(0, 0) = "a" : table(1, 0) = 1.5
table(0, 2) = "c" : table(1, 2) = #1/31/2026#
Trovel.PutItems table
Host.Check "a table", Items.CellValue(Items.ItemByIndex(0), 1), 1.5
Dim out : out = Trovel.GetItems(0)
Host.Check "a table read back", out(0, 2) & TypeName(out(1, 2)) & UBound(out, 2), "cDate2"
Trovel.Columns(1).ComputedField = "len(%0) + 1"
out = Trovel.GetItems(0)
Host.Check "computed columns", out(1, 0), "2"

Items.RemoveAllItems
Trovel.Columns(0).SortOrder = 1
Trovel.PutItems Array("B", "A")
Host.Wait 0
Host.Check "a list that is sorted stays so", Items.CellCaption(Items.FirstVisibleItem, 0), "A"
