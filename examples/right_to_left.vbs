' A list for languages that are written from right to left: columns, tree and scroll bar change sides.
' ./run examples/right_to_left.vbs PICTURE.png
Option Explicit
Const ovCellHasCheckBox = 0, ovLinesAtRoot = -1
Dim Items, phase

Sub AddPhase(caption)
    phase = Items.AddItem(caption)
    Items.ItemBold(phase) = True
End Sub

Sub AddTask(caption, owner, days)
    Items.InsertItem phase, , Array(caption, owner, days)
End Sub

Host.Resize 460, 250
Trovel.BeginUpdate
Trovel.Chart.PaneWidth(True) = 0                                   ' the list alone
Trovel.Font.Name = "Segoe UI"
Trovel.Font.Size = 9
Trovel.ShowFocusRect = False
Trovel.RightToLeft = True
Trovel.LinesAtRoot = ovLinesAtRoot
With Trovel.Columns.Add("משימה")                    ' task
    .Width = 260
    .Def(ovCellHasCheckBox) = True
    .PartialCheck = True
End With
Trovel.Columns.Add "אחראי"                          ' who does it
Trovel.Columns.Add "ימים"                           ' days

Set Items = Trovel.Items
AddPhase "תכנון"                                    ' planning
AddTask "מדידת השטח", "דנה", 3
AddTask "שרטוט התוכניות", "דנה", 15
AddTask "היתר בנייה", "יוסי", 30
AddPhase "שלד"                                      ' shell
AddTask "יסודות", "אורי", 12
AddTask "קירות", "אורי", 20
AddTask "גג", "אורי", 10
AddPhase "גמר"                                      ' interior
AddTask "חשמל", "מאיה", 15
AddTask "צבע", "מאיה", 6
Items.ExpandItem(0) = True                          ' all of them
Items.CellState(Items.FindItem("מדידת השטח", 0), 0) = 1
Trovel.EndUpdate

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
