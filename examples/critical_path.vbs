' A plan of 40 tasks that say only how long they take and what they wait for. One call finds their dates and marks the
' tasks that decide when all is done.
Option Explicit
Const ovBarKeepWorkingCount = 20, ovBarWorkingCount = 258
Const ovPatternSolid = 1, ovShapeSolid = 1
Const Weeks = 256, Days = 4096, Monday = 1, ovHLines = 1, ovGridLinesSolid = 48
Const ovPDMScheduleType = 0, ovPDMScheduleDate = 1, StartOnDate = 1
Const ovPDMCriticalPathBarColor = 5, ovPDMCriticalPathLinkColor = 7
Dim Items, Chart, rows, name, line, fields, before, task, row
Set Items = Trovel.Items
Set Chart = Trovel.Chart
Set rows = CreateObject("Scripting.Dictionary")

' Name, days, what it waits for
Const Tasks = "Goals 3 -|Budget 4 Goals|Team 5 Budget|Interviews 6 Goals|Sketches 5 Interviews|Design 8 Sketches,Budget|Texts 6 Sketches|Photos 4 Sketches|Prototype 7 Design|Review 2 Prototype|Database 8 Team,Design|Accounts 5 Database|Payments 9 Accounts|Search 6 Database|Catalogue 7 Database,Texts|Pictures 3 Photos|Basket 5 Catalogue|Checkout 6 Basket,Payments|Mails 3 Accounts|Invoices 4 Payments|Taxes 3 Invoices|Stock 6 Catalogue|Suppliers 5 Stock|Delivery 6 Suppliers|Returns 4 Delivery|App 12 Review,Accounts|Push 3 App|Tests 5 Checkout,Search|Load 4 Tests|Safety 5 Tests|Repairs 6 Load,Safety,Push|Manual 5 Review|Training 4 Manual,Returns|Translation 7 Texts,Manual|Adverts 6 Pictures|Press 3 Adverts|Trial 8 Repairs,Taxes,Mails|Changes 4 Trial,Translation|Opening 1 Changes,Training,Press|Thanks 2 Opening"

Host.Resize 1060, 808
Trovel.BeginUpdate
Trovel.Columns.Add("Task").Width = 120
Trovel.DrawGridLines = ovHLines
Trovel.GridLineStyle = ovGridLinesSolid
Trovel.GridLineColor = RGB(232, 234, 237)
Chart.PaneWidth(False) = 130
Chart.FirstWeekDay = Monday
Chart.LevelCount = 2
Chart.Level(0).Label = "<%mmm%> <%d%><||><||>" & Weeks
Chart.Level(1).Unit = Days
Chart.UnitWidth = 8
Chart.NonworkingDaysPattern = ovPatternSolid
Chart.NonworkingDaysColor = RGB(243, 244, 246)
Chart.Level(1).Label = ""
Chart.FirstVisibleDate = #3/2/2026#
Chart.LinksColor = RGB(150, 156, 166)
With Chart.Bars("Task")
    .Color = RGB(144, 190, 236)
    .Pattern = ovPatternSolid
    .Shape = ovShapeSolid
    .Height = 10
End With

For Each line In Split(Tasks, "|")
    fields = Split(line, " ")
    task = Items.AddItem(fields(0))
    rows(fields(0)) = task
    Items.AddBar task, "Task", #3/2/2026#, #3/3/2026#, "bar"
    Items.ItemBar(task, "bar", ovBarKeepWorkingCount) = True
    Items.ItemBar(task, "bar", ovBarWorkingCount) = CLng(fields(1))
    If fields(2) <> "-" Then
        For Each before In Split(fields(2), ",")
            Items.AddLink before & " - " & fields(0), rows(before), "bar", task, "bar"
        Next
    End If
Next

Items.DefSchedulePDM(ovPDMScheduleType) = StartOnDate
Items.DefSchedulePDM(ovPDMScheduleDate) = #3/2/2026#
Items.DefSchedulePDM(ovPDMCriticalPathBarColor) = RGB(214, 69, 65)
Items.DefSchedulePDM(ovPDMCriticalPathLinkColor) = RGB(214, 69, 65)
Host.Echo "scheduled with the result", Items.SchedulePDM(rows("Goals"), "bar")
Trovel.EndUpdate
Host.Echo "all is done on", Items.ItemBar(rows("Thanks"), "bar", 2)
