' Plans as XML documents.
Option Explicit
Const SortNumeric = 1, SortDate = 2, DateType = 7
Const ovBarStart = 1, ovBarEnd = 2, ovBarColor = 33, ovBarMinStart = 22, ovBarPercent = 12, ovLinkPDMDelay = 17
Const ovBarExtraCaption = 44, ovBarExtraCaptionHOffset = 47
Const ovBarEffort = 21, ovBarBackgroundExtInflate = 55
Dim Second, Items, plan, copy, root, a, b, told, added

Function Error_(control, source)
    On Error Resume Next
    control.LoadXML source
    Error_ = Err.Description
    If Err.Number = 0 Then Error_ = "no error"
End Function

' What a document with this between its formats and its end holds once it is loaded.
Sub Load(formats, chart, columns, rows)
    Trovel.LoadXML "<?xml version=""1.0""?><!-- a plan --><Content>" & formats & chart & "<Columns>" & columns & _
                   "</Columns><Items>" & rows & "</Items></Content>"
End Sub

Function Row(index)
    Row = Items.ItemByIndex(index)
End Function

' A plan comes back whole, in another control.
Trovel.Columns.Add "Task"
Trovel.Chart.Level(0).Label = "<|><%d1%><|><%dddd%><||><||>4096"
Trovel.Columns.Add("Day").SortType = SortDate
Trovel.Columns.Add("Cost").SortType = SortNumeric
Trovel.Columns(2).Position = 0
Trovel.Columns(1).Editor.EditType = DateType
Set Items = Trovel.Items
Items.LockedItemCount(0) = 1
root = Items.AddItem("<b>Plan</b> & ""more""" & vbCrLf & vbTab & "中" & Chr(1))
a = Items.InsertItem(root, 7, Array("A", #1/31/2001#, 0.5))
b = Items.InsertItem(root, , Array("B", #2/1/2001 10:20:30#, 1234567))
Items.CellBackColor(a, 0) = &H80000005
Items.CellState(b, 0) = 1
Items.ExpandItem(root) = True
Trovel.Chart.Bars.Add("Task%Progress").Color = &H80000006
Trovel.Chart.Bars("Task").Def(ovBarStart) = #1/1/2000#
Items.AddBar root, "Summary", #3/1/2001#, #3/2/2001#, "S"
Items.AddBar a, "Task%Progress", #1/31/2001#, #2/5/2001 12:00#, "A", "text"
Items.ItemBar(a, "A", ovBarMinStart) = #1/15/2001#
Items.ItemBar(a, "A", ovBarPercent) = 0.25
Items.ItemBar(a, "A", ovBarColor) = &H80000007
Items.AddBar b, "Task", #2/6/2001#, #2/8/2001#, "B"
Items.AddBar Items.LockedItem(0, 0), "Task", #2/6/2001#, #2/8/2001#, "locked"
Items.ItemBar(b, "B", ovBarExtraCaption) = Array("", "second", "third")
Items.ItemBar(b, "B", ovBarExtraCaptionHOffset) = Array(0, 5, -7)
Trovel.Chart.Bars("Task").Def(ovBarExtraCaption) = Array("of", "the type")
Trovel.Chart.Bars("Task").OverlaidType = 2
Trovel.Chart.Bars("Task").Overlaid(2) = 0
Items.AddLink "L", a, "A", b, "B"
Items.Link("L", ovLinkPDMDelay) = 1.5
Items.AddLink "to a locked row", a, "A", Items.LockedItem(0, 0), "locked"
Items.GroupBars a, "A", False, b, "B", True, 24, "0;1;5.5"
Items.DefineSummaryBars root, "S", a, "A"
Items.DefineSummaryBars root, "S", b, "B"
Host.Check "saved", Trovel.SaveXML(plan), True
Set Second = Host.NewControl()
Host.Check "loaded", Second.LoadXML(plan), True
Second.SaveXML copy
Host.Check "the same plan", copy, plan
Host.Check "a date", Second.Items.CellValue(Second.Items.ItemByIndex(1), 1), #1/31/2001#
Host.Check "a number", Second.Items.CellValue(Second.Items.ItemByIndex(1), 2), 0.5
Host.Check "a start", Second.Items.ItemBar(Second.Items.ItemByIndex(2), "B", ovBarStart), Items.ItemBar(b, "B", ovBarStart)
told = ""
For Each copy In Second.Items.ItemBar(Second.Items.ItemByIndex(2), "B", ovBarExtraCaption)
    told = told & copy & "|"
Next
For Each copy In Second.Items.ItemBar(Second.Items.ItemByIndex(2), "B", ovBarExtraCaptionHOffset)
    told = told & copy & "|"
Next
Host.Check "several captions", told, "|second|third|0|5|-7|"
told = Empty
Host.Check "text", Second.Items.CellValue(Second.Items.ItemByIndex(0), 0), _
           "<b>Plan</b> & ""more""" & vbCrLf & vbTab & "中"
Host.Check "types by their names", InStr(plan, "OverlaidIntersect=""Deadline""") > 0, True
Host.Check "no link to a locked row", InStr(plan, "to a locked row"), 0

' A filter comes without its text, and lets all pass.
Load "", "", "<Column Caption=""a"" FilterType=""752""/>", "<Item/><Item/>"
Trovel.ApplyFilter
Host.Check "not filtered", Items.VisibleItemCount, 2

' A machine in Germany wrote this one.
Const German = "<DateFormat Separator=""."" Short=""dd.MM.yyyy"" Long=""""/><TimeFormat Separator="":"" Format=""HH:mm:ss"" AM="""" PM=""""/><NumberFormat Decimal="",""/>"
Load German, "<Chart><Bars><Bar Name=""T"" Color=""2147483656"" HistogramCriticalValue=""99,5"" Def.Effort=""1,5""/></Bars>" & _
     "<Links><Link Key=""L"" StartBar=""x"" EndItem=""2"" EndBar=""y"" PDMDelay=""2,5""/>" & _
     "<Link Key=""M"" StartItem=""0"" StartBar=""x"" EndItem=""9"" EndBar=""y""/></Links>" & _
     "<Groups><Group KeyA=""x"" ItemB=""2"" KeyB=""y"" GroupBarsOptions=""24"" Options=""1;5,5""/></Groups></Chart>", _
     "<Column Caption=""B"" Position=""1"" SortType=""1""/><Column Caption=""A"" Position=""0"" EditType=""7"" Width=""1""/>", _
     "<Item><Cell Value=""0,5""/><Cell Value=""31.01.2001 18:00:00""/><Cell/>" & _
     "<Bars><Bar Name=""T"" Key=""x"" Start=""31.01.2001"" End=""02.02.2001"" Percent=""0,5"" MinStart=""05.02.2001"" Effort=""value * 2"" BackgroundExtInflate=""4,5""/></Bars>" & _
     "<Items><other/></Items></Item><!-- between --><Item Height=""-5""><Cell Value=""1.5""/><Cell Value=""soon""/>" & _
     "<Bars><Bar Name=""T"" Key=""y"" Start=""03.02.2001"" End=""04.02.2001"" Effort=""1,5"" Color=""&amp;HFF""/></Bars></Item>"
Host.Check "rows", Items.ItemCount, 3
Host.Check "its number", Items.CellValue(Row(0), 0), 0.5
Host.Check "its date", Items.CellValue(Row(0), 1), #1/31/2001 18:00#
Host.Check "texts that are neither", Items.CellValue(Row(2), 0) & " " & Items.CellValue(Row(2), 1), "1.5 soon"
Host.Check "a bar stays where it was", Items.ItemBar(Row(0), "x", ovBarStart), #1/31/2001#
Host.Check "its percent", Items.ItemBar(Row(0), "x", ovBarPercent), 0.5
Host.Check "the limit", Items.ItemBar(Row(0), "x", ovBarMinStart), #2/5/2001#
Host.Check "its formula", Items.ItemBar(Row(0), "x", ovBarEffort), "value * 2"
Host.Check "sides, not a fraction", Items.ItemBar(Row(0), "x", ovBarBackgroundExtInflate), "4,5"
Host.Check "a number where a formula may stand", Items.ItemBar(Row(2), "y", ovBarEffort), 1.5
Host.Check "a number in letters", Items.ItemBar(Row(2), "y", ovBarColor), "&HFF"
Host.Check "the delay", Items.Link("L", ovLinkPDMDelay), 2.5
Host.Check "no link to a missing row", Items.NextLink("L"), Empty
Host.Check "a system colour", Hex(Trovel.Chart.Bars("T").Color), "80000008"
Host.Check "a number of a type", Trovel.Chart.Bars("T").HistogramCriticalValue, 99.5
Host.Check "positions", Trovel.Columns("A").Position & Trovel.Columns("B").Position, "01"
Host.Check "least width", Trovel.Columns("A").Width, 3
Host.Check "least height", Items.ItemHeight(Row(2)), 0
copy = ""
Trovel.SaveXML copy
Host.Check "limits without the zero before them", InStr(copy, "Options=""0;1;5.5""") > 0, True

' A box that was checked stays so.
Load "", "", "<Column EditType=""19""/>", "<Item><Cell Value=""-1""/></Item><Item><Cell Value=""0""/></Item><Item/>"
Host.Check "a check box", Items.CellState(Row(0), 0) & Items.CellState(Row(1), 0), "10"

' Without columns the rows join those that are there.
Trovel.Chart.Notes.Add "old", Row(0), #1/1/2001#, "goes"
Load "", "<Chart><Notes/></Chart>", "", "<Item><Cell Value=""more""/></Item>"
Host.Check "joined", Items.ItemCount & Items.CellValue(Row(3), 0), "4more"
Host.Check "notes are those of the document", Trovel.Chart.Notes.Count, 0

' What can't be loaded leaves everything as it is.
Host.Check "no document of ours", Trovel.LoadXML("<Plan><Columns/><Items/></Plan>"), True
Host.Check "without rows", Trovel.LoadXML("<Content><Columns><Column/></Columns></Content>"), True
If Error_(Trovel, "<Content><Columns>") = "no error" Then Host.Check "broken", "loaded", "refused"
Host.Check "with a document type", Error_(Trovel, "<!DOCTYPE Content [<!ENTITY e 'boo'>]>" & plan), _
           "A document with a document type isn't loaded."
Host.Check "missing", Left(Error_(Trovel, "Z:\no\such\file.xml"), 53), "The document can't be read from Z:\no\such\file.xml. "
Dim nested, content, at, level
Set nested = CreateObject("MSXML.DOMDocument")
Set content = nested.appendChild(nested.createElement("Content"))
Set at = content.appendChild(nested.createElement("Columns"))
at.appendChild nested.createElement("Column")
Set at = content
For level = 1 To 3000
    Set at = at.appendChild(nested.createElement("Items")).appendChild(nested.createElement("Item"))
Next
Host.Check "nested too deep", Error_(Trovel, nested), "The elements of the document are nested too deep."
Host.Check "untouched", Items.ItemCount, 4

' Handlers of events may do anything.
Sub Trovel_AddItem(item)
    If IsEmpty(told) Then Exit Sub
    told = told & Items.CellValue(item, 0) & " "
    If Items.CellValue(item, 0) = "load" Then told = told & Error_(Trovel, plan) & " "
    If Items.CellValue(item, 0) = "gone" Then Items.RemoveItem item
    If Items.CellValue(item, 0) = "all" Then Items.RemoveAllItems
End Sub
told = ""
Load "", "<Chart><Links><Link Key=""L"" StartItem=""1"" EndItem=""3""/></Links></Chart>", "<Column/>", _
     "<Item><Cell Value=""gone""/></Item><Item><Cell Value=""parent""/><Bars><Bar/></Bars><Items><Item><Cell Value=""load""/></Item></Items></Item>" & _
     "<Item><Cell Value=""end""/><Bars><Bar/></Bars></Item>"
Host.Check "events", told, "gone load Another document is being loaded. parent end "
Host.Check "places stay", Items.FirstLink, "L"
Load "", "", "<Column/>", "<Item><Cell Value=""a""/><Items><Item><Cell Value=""all""/><Items><Item/></Items></Item></Items></Item><Item/>"
Host.Check "removed by a handler", Items.ItemCount, 1
told = Empty

' Nothing of the old plan can be undone.
Trovel.Chart.AllowUndoRedo = True
Trovel.LoadXML plan
Host.Check "nothing to undo", Trovel.Chart.CanUndo, False
Items.AddBar Row(0), "Task", #1/1/2001#, #1/2/2001#, "new"
Host.Check "recorded again", Trovel.Chart.CanUndo, True

' Files. One that can't be written is a failure.
Dim path, parser
path = CreateObject("Scripting.FileSystemObject").GetSpecialFolder(2) & "\trovel documents.xml"
Trovel.LoadXML plan
Host.Check "to a file", Trovel.SaveXML(path), True
Second.Items.RemoveAllItems
Host.Check "from a file", Second.LoadXML(path), True
Second.SaveXML copy
Host.Check "as it was", copy, plan
CreateObject("Scripting.FileSystemObject").DeleteFile path
Set parser = CreateObject("MSXML.DOMDocument")
Host.Check "to a parser", Trovel.SaveXML(parser), True
Second.Items.RemoveAllItems
Host.Check "from a parser", Second.LoadXML(parser), True
Second.SaveXML copy
Host.Check "as it was there", copy, plan
On Error Resume Next
Trovel.SaveXML "Z:\no\such\folder\plan.xml"
Host.Check "refused", Err.Description, "The document can't be written to Z:\no\such\folder\plan.xml."
On Error Goto 0

' The same document where dates and numbers are written another way, and one that is written there.
Host.Country "de-DE"
Second.LoadXML plan
Host.Check "a date from elsewhere", Second.Items.CellValue(Second.Items.ItemByIndex(1), 1), #1/31/2001#
Host.Check "a number from elsewhere", Second.Items.CellValue(Second.Items.ItemByIndex(1), 2), 0.5
copy = ""
Second.SaveXML copy
Host.Check "written here", Second.LoadXML(copy), True
Host.Check "a bar that went both ways", Second.Items.ItemBar(Second.Items.ItemByIndex(1), "A", ovBarEnd), #2/5/2001 12:00#
Host.Check "a delay that went both ways", Second.Items.Link("L", ovLinkPDMDelay), 1.5

' Columns that don't tell what their texts are.
Dim row_, value
Second.Columns.Clear
Second.Columns.Add "Anything"
For Each value In Array(1234.5, 1 / 3, 1.5E+17, True, #5/4/2026#, "1,2", "1.500", "04.05.2026", "007")
    Second.Items.AddItem value
Next
copy = ""
Second.SaveXML copy
Trovel.LoadXML copy
For row_ = 0 To 8
    value = Second.Items.CellValue(Second.Items.ItemByIndex(row_), 0)
    Host.Check "kind of " & value, TypeName(Items.CellValue(Row(row_), 0)), TypeName(value)
    Host.Check "kept", Items.CellValue(Row(row_), 0), value
Next
Load "<DateFormat Separator='/' Short='M/d/yyyy'/><NumberFormat Decimal='.'/>", "", _
     "<Column/><Column EditType='13'/>", _
     "<Item><Cell Value='1234.5'/><Cell Value='12.5'/></Item><Item><Cell Value='5/4/2026'/></Item>"
Host.Check "numbers of an older document", Items.CellValue(Row(0), 0) + Items.CellValue(Row(0), 1), 1247
Host.Check "a date of one", Items.CellValue(Row(1), 0), #5/4/2026#
