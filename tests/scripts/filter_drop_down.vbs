Option Explicit
' Somebody filters columns from the buttons in their headers. A list drops down and waits until something is chosen.
Const ovPattern = 3, ovFilter = 240, ovFilterExclude = 512
Const ovSortItemsAsc = 32, ovShowExclude = 8192
Dim Items, Name, row, heard, keys, place
Set Items = Trovel.Items
Host.Resize 300, 260
Trovel.Appearance = 0
Trovel.Chart.PaneWidth(True) = 0
Set Name = Trovel.Columns.Add("Name")
Name.DisplayFilterButton = True
Name.FilterList = ovSortItemsAsc
Trovel.Columns.Add("Cost").DisplayFilterButton = True
For Each row In Array(Array("pear", 5), Array("apple", 50), Array("fig", 500), Array("apple", 7))
    Items.AddItem row
Next

Sub Trovel_FilterChange()
    heard = heard & "*"
End Sub
Function Shown()
    Dim item
    item = Items.FirstVisibleItem
    Do While item <> 0
        Shown = Shown & "/" & Items.CellCaption(item, 0)
        item = Items.NextVisibleItem(item)
    Loop
    Shown = Mid(Shown, 2)
End Function
' What the last choice made of the list, and how often it was filtered.
Function Outcome()
    Outcome = Name.FilterType & ":" & Name.Filter & " " & Shown() & heard
    heard = ""
End Function
Sub StartAnew()
    Trovel.ClearFilter
    heard = ""
End Sub

Sub TypeKeys()
    Host.Type keys
End Sub
Sub TypeAndWait()
    Host.Type "{Down}"
    Host.Wait 50
    Host.Type "{Enter}"
End Sub
Sub ClickThere()
    Host.Click place(0), place(1), place(2)
    If keys <> "" Then Host.Later 150, "TypeKeys"
End Sub
Sub ByKeys(typed)
    keys = typed
    Host.Later 150, "TypeKeys"
    Name.ShowFilter
End Sub
Sub ByMouse(x, y, manner, thenTyped)
    place = Array(x, y, manner)
    keys = thenTyped
    Host.Later 150, "ClickThere"
    Name.ShowFilter
End Sub
Host.Wait 0

' The first Down is for the value that the user comes from.
ByKeys "{Down}{Enter}"
Host.Check "a value by the keys", Outcome(), ovFilter & ":pear pear*"
ByKeys "{Home}{Enter}"
Host.Check "all again", Outcome(), "0:pear pear/apple/fig/apple*"
ByKeys "{Down}{Esc}"
Host.Check "given up", Outcome(), "0:pear pear/apple/fig/apple"
ByKeys "*p*{Enter}"
Host.Check "a pattern", Outcome(), ovPattern & ":*p* pear/apple/apple*"
ByKeys "pear^afig{Enter}"
Host.Check "typed over", Outcome(), ovPattern & ":fig fig*"
StartAnew
Name.DisplayFilterPattern = False
ByKeys "F{Space}{Enter}"
Host.Check "a value by its first letter", Outcome(), ovFilter & ":fig fig*"
Name.DisplayFilterPattern = True
StartAnew

' "(All)", apple, fig, pear stand from 20 on.
ByMouse 50, 45, "", ""
Host.Check "a click chooses", Outcome(), ovFilter & ":apple apple/apple*"
ByMouse 50, 62, "", ""
Host.Check "another one instead", Outcome(), ovFilter & ":fig fig*"
ByMouse 250, 200, "", ""
Host.Check "a click elsewhere does nothing", Outcome(), ovFilter & ":fig fig"
Name.Filter = "apple|fig"
ByMouse 50, 45, "ctrl", "{Enter}"
Host.Check "Ctrl takes one out again", Outcome(), ovFilter & ":fig fig*"
StartAnew

' From the button in the header. Its press starts the timer: a slow machine would let it pass before.
Sub Trovel_MouseDown(Button, Shift, X, Y)
    Host.Later 150, "TypeKeys"
End Sub
keys = "{Down}{Enter}"
Host.Click 141, 9
Host.Check "from the button", Outcome(), ovFilter & ":pear pear*"
StartAnew

' A timer of the program lets messages through.
Host.Later 150, "TypeAndWait"
Name.ShowFilter
Host.Check "while the program waits", Outcome(), ovFilter & ":pear pear*"
StartAnew

' While one types
Name.FilterOnType = True
ByKeys "{Esc}"
Host.Check "nothing typed", Outcome(), "0:pear pear/apple/fig/apple"
ByKeys "f{Enter}"
Host.Check "typed", Outcome(), ovPattern & ":f* fig*"
StartAnew
Name.FilterOnType = False

' All but what is chosen, by the box above the values. On its way there the mouse passes "(All)".
Host.Move 40, 45
Name.FilterList = ovSortItemsAsc + ovShowExclude
Name.FilterType = ovFilter
Name.Filter = "apple"
ByMouse 40, 29, "", "{Enter}"
Host.Check "excluded", Outcome(), (ovFilter + ovFilterExclude) & ":apple pear/fig*"
StartAnew

' Where the options say: beyond what there is, it is moved onto the screen.
keys = "{Esc}"
Host.Later 150, "TypeKeys"
Name.ShowFilter "100000,100000,200,100"
Name.ShowFilter "0,0,0,0"
Host.Check "a window without a size isn't opened", Outcome(), "0:apple pear/apple/fig/apple"

' The row with the focus has no value to begin at: what is chosen stands in for it.
Items.SelectItem(Items.AddItem("")) = True
Name.FilterType = ovFilter
Name.Filter = "fig"
ByKeys "{Down}{Enter}"
Host.Check "the keys begin at what is chosen", Outcome(), ovFilter & ":fig fig*"
