' A host plans with bars: it adds them, reads and writes what they have, and picks several at once.
Option Explicit
Const ovBarStart = 1, ovBarEnd = 2, ovBarCaption = 3, ovBarPercent = 12, ovBarMinStart = 22
Const ovBarTreatAsNonworking = 38, ovBarExtraCaption = 44, ovBarExtraCaptionHAlign = 45, ovBarResources = 49
Const ovBarsCount = 256, ovBarWorkingCount = 258, ovBarNonWorkingUnitsAsString = 261, ovBarResourcesNames = 267
Const ovBarResourcesUsages = 268, ovBarDuration = 513, ovBarMove = 514, ovBarPercent100 = 518
Const ovBarEndInclusive = 543, ovBarMoveStart = 544, ovBarMoveEnd = 545
Const E_HANDLE = "80070006", E_POINTER = "80004003"
Dim Items : Set Items = Trovel.Items
Trovel.Columns.Add "Task"
Trovel.Chart.NonworkingDays = 0  ' every day of this plan is one of work

Function OnDay(number)
    OnDay = DateSerial(2026, 3, number)
End Function

' Dates as days of the month.
Function Span(item, key)
    Span = CLng(Items.ItemBar(item, key, ovBarStart) - OnDay(0)) & "-" & CLng(Items.ItemBar(item, key, ovBarEnd) - OnDay(0))
End Function

Function Joined(value)
    Dim element, text
    Joined = value
    If Not IsArray(value) Then Exit Function
    text = "("
    For Each element In value
        If text <> "(" Then text = text & ","
        text = text & element
    Next
    Joined = text & ")"
End Function

Dim project, design, build
project = Items.AddItem("Project")
design = Items.InsertItem(project, , "Design")
build = Items.InsertItem(project, , "Build")
Items.AddBar design, "Task", OnDay(9), OnDay(4), "A1", "Sketch"
Items.AddBar design, "Task", OnDay(10), OnDay(12), "A2"
Items.AddBar build, "Task", OnDay(12), OnDay(20), 7, "Walls"
Host.Check "dates in order", Span(design, "A1"), "4-9"
Host.Check "the number of a key", Span(build, "7"), "12-20"

' What is written, and what is read then.
Dim row
For Each row In Array( _
        Array(ovBarCaption, "Plan", "Plan"), _
        Array(ovBarPercent, 1.5, 1), Array(ovBarPercent100, 37, 37), Array(ovBarPercent, "much", 0), _
        Array(ovBarDuration, 3, 3), Array(ovBarEndInclusive, OnDay(10), OnDay(10)), _
        Array(ovBarEnd, OnDay(1), OnDay(4)), Array(ovBarEnd, "some day", OnDay(4)), _
        Array(ovBarStart, OnDay(8), OnDay(4)), Array(ovBarDuration, 5, 5), Array(ovBarMoveEnd, OnDay(9), OnDay(9)), _
        Array(ovBarMove, 1, 0), Array(ovBarStart, OnDay(5), OnDay(5)), Array(ovBarMoveStart, OnDay(4), OnDay(4)), _
        Array(ovBarWorkingCount, 5, 5), Array(ovBarMinStart, "never", Empty), _
        Array(ovBarResources, "Ben,Ann[50%],Ben[25%]", "Ann[50%],Ben[25%]"), _
        Array(ovBarResources, "+Cid,Ann", "Ann[50%],Ben[25%],Cid"), Array(ovBarResources, "-Ann", "Ben[25%],Cid"), _
        Array(ovBarResourcesNames, "read-only", "Ben,Cid"), Array(ovBarResourcesUsages, 0, "0.25,1"), _
        Array(ovBarExtraCaptionHAlign, 2, "()"), Array(ovBarExtraCaption, Array("a", "b"), "(a,b)"), _
        Array(ovBarExtraCaptionHAlign, Array(0, 2, 3), "(0,2)"), Array(ovBarExtraCaption, "a", "a"), _
        Array(ovBarExtraCaptionHAlign, "x", 0), Array(ovBarExtraCaption, "", Empty), _
        Array(9999, 1, Empty), Array(-1, 1, Empty))
    Items.ItemBar(design, "A1", row(0)) = row(1)
    Host.Check "property " & row(0), Joined(Items.ItemBar(design, "A1", row(0))), row(2)
Next
Host.Check "after all", Span(design, "A1"), "4-9"

' Bars are picked by item, by key and by mask.
Host.Check "all of an item", Items.ItemBar(design, "", ovBarsCount), 2
Host.Check "by a mask", Items.ItemBar(0, "<A*>", ovBarsCount), 2
Host.Check "the first of all", Items.ItemBar(0, 7, ovBarCaption), "Walls"
Items.DefaultItem = project
Host.Check "children of the default item", Items.ItemBar(-1, "<*>", ovBarsCount), 3
Items.ItemBar(-3, "<*>", ovBarMove) = 1
Items.DefaultItem = 0
Host.Check "moved together", Span(design, "A1") & " " & Span(design, "A2") & " " & Span(build, 7), "5-10 11-13 13-21"
Host.Check "keys", Items.FirstItemBar(design) & Items.NextItemBar(design, "A1"), "A1A2"
Host.Check "no more keys", IsEmpty(Items.NextItemBar(design, "A2")) And IsEmpty(Items.FirstItemBar(project)), True
Host.Check "find", Items.FindBar(7), build
Host.Check "find from an index", Items.FindBar("A1", 2), 0
Host.Check "find in locked items", Items.FindBar("A1", -2), 0
Host.Check "before, after, at once", Items.IntersectBars(design, "A1", design, "A2") & _
    Items.IntersectBars(design, "A2", design, "A1") & Items.IntersectBars(design, "A2", build, 7), "1-11"
Host.Check "none to compare", Items.IntersectBars(design, "x", build, 7) & Items.IntersectBars(build, 7, 0, "x"), "-22"

' An item may have days off of its own, told by a formula; they are those of its bars then.
Items.AddBar project, "Task", OnDay(9), OnDay(13), "own"
Items.ItemNonworkingUnits(project) = "day(value) = 10"
Host.Check "its own days", Items.ItemBar(project, "own", ovBarWorkingCount), 3
Host.Check "days off", Items.ItemBar(project, "own", ovBarNonWorkingUnitsAsString), "#3/10/2026# - #3/11/2026#"
Items.ItemBar(project, "own", ovBarWorkingCount) = 1
Host.Check "the end by days of work", Span(project, "own"), "9-10"
Items.AddBar project, "Task", OnDay(14), OnDay(16), "leave"
Items.ItemBar(project, "leave", ovBarTreatAsNonworking) = True
Trovel.Chart.AllowNonworkingBars = True
Items.ItemBar(project, "own", ovBarWorkingCount) = 5
Host.Check "a bar is time off", Span(project, "own"), "9-17"
Items.ItemNonworkingUnits(project) = ""
Host.Check "beside the calendar as well", Items.ItemBar(project, "own", ovBarNonWorkingUnitsAsString), "#3/14/2026# - #3/16/2026#"
Items.ClearBars project

' Cells show what the bar says.
Trovel.Columns.Add "Start"
Items.AllowCellValueToItemBar = True
Items.CellValueToItemBar design, 1, ovBarCaption, "A1"
Items.ItemBar(design, "A1", ovBarCaption) = "Draft"
Host.Check "a bound cell", Items.CellCaption(design, 1), "Draft"
Trovel.Columns("Start").Editor.EditType = 1
Trovel.CauseValidateValue = 1
Trovel.FocusColumnIndex = 1
Trovel.Edit design
Host.Type "Plan{Enter}"
Host.Wait 0
Host.Check "typed", Items.ItemBar(design, "A1", ovBarCaption), "Plan"
Trovel.DiscardValidateValue
Host.Check "given up", Items.ItemBar(design, "A1", ovBarCaption), "Draft"

' They tell less than the bar knows, and it keeps that: the length of a task at a weekend, its exact progress.
Items.AddBar design, "Task", OnDay(7), OnDay(9), "off"
Items.CellValueToItemBar design, 1, ovBarWorkingCount, "off"
Items.ItemBar(design, "off", ovBarEnd) = OnDay(17)
Host.Check "more than its days of work", Items.ItemBar(design, "off", ovBarDuration), 10
Items.CellValueToItemBar design, 1, ovBarPercent100, "off"
Items.ItemBar(design, "off", ovBarPercent) = 0.125
Host.Check "more than whole percents", Items.ItemBar(design, "off", ovBarPercent), 0.125
Items.RemoveBar design, "off"
Items.CellValueToItemBar design, 1, -1

' What isn't there.
On Error Resume Next
Items.AddBar 99, "Task", OnDay(1), OnDay(2)
Host.Check "no such item", Hex(Err.Number), E_HANDLE
Err.Clear
row = Items.ItemBar(99, "A1", ovBarStart)
Host.Check "reading of no item", Hex(Err.Number), E_POINTER
Err.Clear
Items.ItemBar(99, "A1", ovBarStart) = OnDay(1)
Items.RemoveBar design, "x"
Host.Check "no bar to change", Err.Number, 0
On Error Goto 0
Host.Check "no bar to read", IsEmpty(Items.ItemBar(design, "x", ovBarStart)), True

Items.RemoveBar design, "A1"
Host.Check "removed", Items.FirstItemBar(design), "A2"
Items.ClearBars 0
Host.Check "cleared", Items.ItemBar(0, "<*>", ovBarsCount), 0

' Two days of work from a Friday on end with the Monday.
Trovel.Chart.NonworkingDays = 65
Dim shift : shift = Items.AddItem("Shift")
Items.AddBar shift, "Task", OnDay(6), OnDay(7), "S"
Items.ItemBar(shift, "S", ovBarWorkingCount) = 2
Host.Check "over a weekend", Span(shift, "S") & " " & Items.ItemBar(shift, "S", ovBarWorkingCount), "6-10 2"
