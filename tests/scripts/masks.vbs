' Somebody types into cells that a mask guides.
Option Explicit
Dim Items, told
Set Items = Trovel.Items

Sub Trovel_Change(Item, ColIndex, NewValue)
    told = told & NewValue
End Sub
' Opens the cell with a click, types, and tells what the field shows before Enter, and what the cell got.
Sub Fill(what, mask, before, keys, shown, stored)
    Trovel.Columns(0).Editor.Mask = mask
    Items.CellValue(Items.FirstVisibleItem, 0) = before
    Host.Wait 0
    told = ""
    Host.Click 50, 9
    Host.Type keys
    Host.Check what & " shows", Trovel.EditingText, shown
    Host.Type "^{Enter}"
    Host.Wait 0
    Host.Check what & " stores", told, stored
    Host.Type "{Esc}"
    Host.Wait 0
End Sub

Function Typed(before, keys)
    Items.CellValue(Items.FirstVisibleItem, 0) = before
    Host.Wait 0
    Host.Click 50, 9
    Host.Type keys & "{Enter}"
    Host.Wait 0
    Typed = Items.CellValue(Items.FirstVisibleItem, 0)
End Function

Trovel.BeginUpdate
Trovel.Appearance = 0
Trovel.HeaderVisible = False
Trovel.Columns.Add("Typed").Editor.EditType = 8
Items.AddItem ""
Items.AddItem ""
Trovel.EndUpdate
Host.Resize 300, 120
Host.Wait 0

Const Phone = "(###) 000-0000"
Fill "a phone number", Phone, "", "5551234567", "(555) 123-4567", "(555) 123-4567"
Fill "a refused letter", Phone, "(555) 123-4567", "x", "(555) 123-4567", ""
Fill "an amount", "-###,###,##0.00;;;float", 1234.5, "{End}{Backspace}7", "1,234.7", "1234.7"
Fill "a value without its separators", Phone & ";2", "", "5551234567", "5551234567", "5551234567"
Fill "an incomplete date", "{1,12}/{1,31};;;invalid=Month and day", "", "12/", "12/_", ""
Fill "no mask", "", "", "any", "any", "any"
Fill "no places", ";;;validateas=1", "any", "{End}x{Backspace}", "any", ""
Fill "lines", ";;;multiline", "one", "{End}{Enter}two", "one" & vbCrLf & "two", "one" & vbCrLf & "two"
Fill "lines of a mask", "00-00" & vbCrLf & "LL;;;multiline", "", "1{Enter}ab", "1_-__" & vbCrLf & "ab", "1_-__" & vbCrLf & "ab"
Fill "an emptied field", "00-00;;;empty", "12-34", "{Delete}", "", ""
Fill "a field that was emptied before", "00-00;;;empty", "", "-5", "__-5_", "__-5_"
Fill "a placeholder that looks like a digit", "00:00;;0", "", "9:3", "09:30", "09:30"

' The places of an incomplete text have a colour of their own.
Fill "a coloured text", Phone & ";;;rich", "(555) 123-4567", "^a^c{Delete}^v{Backspace}8^z^e", "(555) 123-4568", "(555) 123-4568"
Dim options, plain
For Each options In Array("", ";;;rich")
    Trovel.Columns(0).Editor.Mask = Phone & options
    Host.Click 50, 9
    Host.Type "{End}{Backspace}"
    If options = "" Then plain = Host.Picture Else Host.Check "colours", Host.Picture <> plain, True
    Host.Type "{Esc}"
Next

' A date is typed as it is said, and read as it is shown.
Trovel.Columns(0).Editor.EditType = 7
Fill "a date", "00/00/0000", "", "1/2/2024", "01/02/2024", "1/2/2024"
Fill "a date with a short year", "00/00/00", #1/2/2024#, "{End}{Backspace}5", "01/02/25", "1/2/2025"
Fill "the day of a time", "00/00/0000", #1/2/2024 3:05:00 PM#, "{End}{Backspace}5", "01/02/2025", "1/2/2025 3:05:00 PM"
Fill "zeros for places", "00/00/0000;;0", #1/2/2024#, "{End}{Backspace}5", "01/02/2025", "1/2/2025"
Fill "an incomplete date", "00/00/0000", #1/2/2024#, "{End}{Backspace}", "01/02/202_", ""
Fill "a month that there isn't", "00/00/0000", #1/2/2024#, "13/1/2024", "13/01/2024", ""
Fill "a day that there isn't", "{1,12}/{1,31}/{1900,2100}", #1/2/2024#, "1/45/2024", "1/4/2024", ""
Fill "a short year for a long one", "{1,12}/{1,31}/{1900,2100}", #1/2/2024#, "12/31/25", "12/31/2025", "12/31/2025"
Fill "a long year for a short one", "00/00/00", #1/2/2024#, "12-31-2025", "12/31/25", "12/31/2025"
Fill "a year of another century", "00/00/00", #1/2/2024#, "12/31/1925", "12/31/19", ""
Fill "a time alone", "00:00", #1/2/2024 3:05:00 PM#, "{End}{Backspace}7", "15:07", "1/2/2024 3:07:00 PM"

' What is pasted is read as a whole, or it stays away.
Sub Paste(kind, mask, before, text, shown, stored)
    Trovel.Columns(0).Editor.EditType = 1
    Trovel.Columns(0).Editor.Mask = ""
    Items.CellValue(Items.FirstVisibleItem, 0) = text
    Host.Click 50, 9
    Host.Type "^a^c{Esc}"
    Trovel.Columns(0).Editor.EditType = kind
    Fill text & " pasted into " & mask, mask, before, "^v", shown, stored
End Sub
Paste 7, "00/00/00", #1/2/2024#, "2025-12-31", "12/31/25", "12/31/2025"
Paste 7, "{1,31}/{1,12}/{1900,2100}", #1/2/2024#, "5/4/2025", "5/4/2025", "4/5/2025"
Paste 7, "00/00/0000", #1/2/2024#, "no date", "01/02/2024", ""
Paste 8, ";;;float", 7, "1.5E+06", "1,500,000", "1500000"
Paste 8, ";;;float,digits=0", 7, "1,234.50", "1,234", "1234"
Paste 8, ";;;float", 7, "1.234,50", "7", ""
Fill "a date as a text", "00/00/0000;;;validateas=1", "1/2/2024", "^a4/5/25", "04/05/25__", "04/05/2025"
Trovel.Columns(0).Editor.Mask = "00/00/0000"
Host.Check "a date stays one", TypeName(Typed(#1/2/2024#, "^a04052025")), "Date"
Trovel.Columns(0).Editor.Mask = "00/00/0000;;;validateas=1"
Host.Check "the first one", TypeName(Typed("", "04052025")), "Date"
Fill "a text that is no date", "00/00/0000;;;validateas=1", "1/2/2024", "^a4/5", "04/5_/____", ""

' What is typed on the closed cell goes through the mask, as does what is pasted; separators are stepped over.
Trovel.Columns(0).Editor.Mask = Phone
Host.Click 50, 9
Host.Type "{Esc}5"
Host.Check "typed on the closed cell", Trovel.EditingText, "(5__) ___-____"
Host.Type "^a^c{End}^v{Home}{Right}{Right}{Right}7{Left}{Left}{Left}{Delete}"
Host.Check "a caret among the places", Trovel.EditingText, "(__7) ___-____"
Host.Type "{Esc}"

With Trovel.Columns(0).Editor
    .Mask = "*"
    .Option(36) = 3
    Fill "a text of three characters", "*", "", "abcd", "abc", "abc"
    .Option(36) = 0

    ' Emoji are one letter.
    Fill "an emoji taken back", "*", "", "a😀b{Left}{Backspace}", "ab", "ab"
    Fill "a joined emoji taken away", "*", "", "a👩‍💻b{Home}{Right}{Delete}", "ab", "ab"
    Fill "emoji in places for one letter", "&&&", "", "😀a👍{Home}{Delete}", "_a👍", "_a👍"

    ' The Insert key counts for the next cells, too.
    .Option(200) = True
    Fill "overwriting", "", "abc", "{Home}{Insert}x", "xbc", "xbc"
    Fill "overwriting again", "", "abc", "{Home}y", "ybc", "ybc"
    Fill "overwriting an emoji", "", "👍🏽bc", "{Home}x", "xbc", "xbc"
    Fill "overwriting by emoji", "*", "abcd", "{Home}😀👍🏽", "😀👍🏽cd", "😀👍🏽cd"

    ' A password can't be read in the closed cell either.
    Dim shown
    .Option(18) = True
    Items.CellValue(Items.FirstVisibleItem, 0) = "secret"
    shown = Host.Picture
    Items.CellValue(Items.FirstVisibleItem, 0) = "hidden"
    Host.Check "a password", Host.Picture, shown
End With

' Masks that were made for another country.
Host.Country "sv-SE"
Trovel.Columns(0).Editor.EditType = 7
Fill "a date", "00/00/0000", DateSerial(2026, 3, 31), "{End}{Backspace}7", "31/03/2027", "2027-03-31"
Fill "a date of ranges", "{1,12}/{1,31}/{1900,2100}", DateSerial(2026, 5, 4), "{End}{Backspace}7", "5/4/2027", "2027-05-04"
Trovel.Columns(0).Editor.EditType = 8
Fill "a number", "0.00;;;float", 1.25, "7.5", "7.5", "7,5"
Fill "the country's decimal key", "#,##0.00;;;float", 1.25, "12,50", "12.50", "12,5"
