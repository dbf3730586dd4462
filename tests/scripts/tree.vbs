' A host walks the tree, changes its shape and selects in it.
Option Explicit
Dim Items : Set Items = Trovel.Items
Trovel.Columns.Add "Task"
Trovel.Columns.Add "Days"
Trovel.Columns("Days").SortType = 1

Dim plan, first, second, detail, other
plan = Items.AddItem(Array("Plan", 0))
first = Items.InsertItem(plan, , Array("Build", 10))
second = Items.InsertItem(plan, , Array("Design", 9))
detail = Items.InsertItem(second, , Array("Sketch", 1))
other = Items.AddItem(Array("Other", 3))

Function Captions(ByVal item, member)
    Do While item
        Captions = Captions & Left(Items.CellCaption(item, 0), 1)
        If member = "sibling" Then item = Items.NextSiblingItem(item)
        If member = "visible" Then item = Items.NextVisibleItem(item)
        If member = "back" Then item = Items.PrevVisibleItem(item)
        If member = "up" Then item = Items.ItemParent(item)
    Loop
End Function

' Where each way leads, from collapsed items to expanded ones.
Host.Check "roots", Captions(Items.RootItem(0), "sibling"), "PO"
Host.Check "children", Captions(Items.ItemChild(plan), "sibling"), "BD"
Host.Check "upwards", Captions(detail, "up"), "SDP"
Host.Check "collapsed", Captions(plan, "visible"), "PO"
Items.ExpandItem(plan) = True
Host.Check "expanded", Captions(plan, "visible"), "PBDO"
Items.ExpandItem(0) = True
Host.Check "all expanded", Captions(plan, "visible"), "PBDSO"
Host.Check "backwards", Captions(other, "back"), "OSDBP"
Host.Check "shown rows", Trovel.Items.VisibleItemCount, 5
Host.Check "no such root", Items.RootItem(-1) & Items.RootItem(2), "00"

' Sorting by number, by text, and by nothing.
Dim sorts : sorts = 0
Sub Trovel_Sort() : sorts = sorts + 1 : End Sub
Items.SortChildren plan, "Days", True
Host.Check "by number", Captions(Items.ItemChild(plan), "sibling"), "DB"
Items.SortChildren plan, 0, True
Host.Check "by text", Captions(Items.ItemChild(plan), "sibling"), "BD"
Items.SortChildren 0, 0, True
Host.Check "roots by text", Captions(Items.RootItem(0), "sibling"), "OP"
Items.SortChildren plan, "none", False
Host.Check "by no column", Captions(Items.ItemChild(plan), "sibling"), "BD"
Host.Check "nothing told of the host's own sorting", sorts, 0
Trovel.Columns("Days").SortOrder = 2
Host.Check "by the column", Captions(Items.RootItem(0), "sibling"), "OP"
Host.Check "sorted by", Trovel.Columns.ItemBySortPosition(0).Caption, "Days"
Items.ItemPosition(plan) = 0
Host.Check "by hand", Captions(Items.RootItem(0), "sibling"), "PO"

Items.SetParent detail, plan
Host.Check "moved", Captions(Items.ItemChild(plan), "sibling") & Items.ChildCount(second), "BDS0"
Items.SetParent detail, 0
Host.Check "to the top", Items.ItemParent(detail), 0
Trovel.DefaultItemHeight = 1000
Dim tall : tall = Items.AddItem("Tall")
Items.EnsureVisibleItem tall
Host.Check "scrolled down", Items.FirstVisibleItem, tall
Items.SetParent detail, second
Host.Check "moving an item scrolls up", Items.FirstVisibleItem, plan
Items.SetParent detail, 0
Items.RemoveItem tall
Trovel.DefaultItemHeight = 18

Dim rowsInView : rowsInView = Items.VisibleCount
Items.ItemHeight(second) = 0
Host.Check "a hidden row is passed over", Items.VisibleCount, rowsInView - 1
Host.Check "the last row stands behind it", Items.LastVisibleItem, detail
Items.ItemHeight(second) = 18

' One item at a time, as lists start.
Items.SelectItem(first) = True
Items.SelectItem(second) = True
Host.Check "selected", Items.SelectCount & Items.SelectItem(first) & Items.SelectItem(second), "1FalseTrue"
Host.Check "focus", Items.FocusItem, second
Items.ExpandItem(plan) = False
Host.Check "focus in a collapsed item", Items.FocusItem, plan
Items.ExpandItem(plan) = True
Host.Check "row", Items.SelectPos, 2
Items.SelectPos = 1
Host.Check "by row", Items.SelectedItem(0), first
Items.SelectAll
Host.Check "only one", Items.SelectCount, 1
Items.SelectableItem(first) = False
Host.Check "not selectable", Items.SelectCount, 0
Items.SelectItem(first) = True
Host.Check "still not", Items.SelectCount & Items.SelectPos, "0-1"
Host.Check "no selected item", Items.SelectedItem(0) & Items.SelectedItem(-1), "00"

Items.LockedItemCount(0) = 1
Dim pinned : pinned = Items.LockedItem(0, 0)
Items.CellValue(pinned, 0) = "Total"
Host.Check "pinned", Items.IsItemLocked(pinned) & Items.ItemToIndex(pinned) & Items.ItemCount, "True-15"
Items.SetParent pinned, plan
Host.Check "stays pinned", Items.ItemParent(pinned), 0

' What a host groups and ungroups stays so when the list is shown.
Trovel.SingleSort = False
Trovel.AllowGroupBy = True
Trovel.Columns("Task").SortOrder = 1
Trovel.Group
Host.Check "grouped", Trovel.IsGrouping, True
Trovel.Ungroup
Host.Wait 0
Host.Check "ungrouped", Trovel.IsGrouping, False
Trovel.Columns("Task").Editor.EditType = 3
Trovel.Columns("Task").Editor.AddItem 7, "Review"
other = Items.AddItem(7)
Trovel.Group
Host.Check "a heading has the words of its rows", Items.CellCaption(Items.ItemParent(other), "Task"), "Review"
Trovel.Ungroup
Trovel.Columns("Task").Editor.EditType = 0

' The list begins with the first heading, not with the row that stood there before.
Dim i
Items.LockedItemCount(0) = 0
Items.RemoveAllItems
For i = 1 To 300
    Items.AddItem i
Next
Host.Wait 0
Trovel.Group
Host.Wait 0
Host.Check "first heading", Trovel.IsGrouping & Trovel.ScrollPos(True), "True0"

' The host hears once of another order, or of none.
Sub ExpectSort(what)
    Host.Wait 0
    Host.Check what, sorts, 1
    sorts = 0
End Sub
Host.Wait 0 : sorts = 0
Trovel.Columns("Task").SortOrder = 0 : ExpectSort "no groups any more"
Trovel.Columns("Task").SortOrder = 1 : ExpectSort "in groups"
Trovel.Columns("Days").SortOrder = 2 : ExpectSort "in groups of groups"
Trovel.Columns("Task").SortOrder = 2 : ExpectSort "groups the other way round"
Host.Check "the first group", Items.CellCaption(Items.RootItem(0), 0), "99"
Trovel.SortOnClick = 1
Trovel.Columns("Task").SortOrder = 1 : ExpectSort "in groups that the host sorts"
Trovel.SortOnClick = 0
Trovel.Columns("Days").SortOrder = 0 : Trovel.Columns("Task").SortOrder = 0
Trovel.AllowGroupBy = False
Host.Wait 0 : sorts = 0
Trovel.Columns("Task").SortOrder = 1 : ExpectSort "by one column"
Trovel.Columns("Days").SortOrder = 1 : ExpectSort "by one more"
Trovel.Columns("Task").SortOrder = 0 : ExpectSort "by one less"
Trovel.Columns("Days").SortOrder = 0 : ExpectSort "by none"
Trovel.SingleSort = True
Trovel.SortOnClick = 1
Host.Wait 0 : sorts = 0
Trovel.Columns("Days").SortOrder = 1 : ExpectSort "sorted by the host"
