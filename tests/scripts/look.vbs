' Colours that follow others, fonts, icons, named pictures, and the parts of the scroll bars.
Option Explicit

Trovel.SelBackColor = &H8000000F
Host.Check "a system colour reads as it was written", Trovel.SelBackColor = &H8000000F, True
Trovel.BackColor = vbWhite
Trovel.HotBackColor = vbWhite
Trovel.BackColor = vbYellow
Host.Check "a hot colour that is the usual one follows it", Trovel.HotBackColor, vbYellow
Trovel.HotBackColor = vbRed
Trovel.BackColor = vbWhite
Host.Check "any other one stays", Trovel.HotBackColor, vbRed
Trovel.Background(19) = 1234
Host.Check "the colour of a part", Trovel.Background(19), 1234
Host.Check "a part without one", Trovel.Background(0), 0
Trovel.CheckImage(1) = 3
Trovel.CheckImage(7) = 5
Host.Check "icons of check boxes", Trovel.CheckImage(0) & Trovel.CheckImage(1) & Trovel.CheckImage(7), "030"
Trovel.HasButtonsCustom(True) = 2
Host.Check "icons of buttons", Trovel.HasButtonsCustom(True) & Trovel.HasButtonsCustom(False), "20"

Trovel.Font.Bold = True
Host.Check "a font changed in place", Trovel.Font.Bold, True
Host.Check "links", Trovel.FormatAnchor(True), "<u><fgcolor=0000FF>#"

Trovel.Images "examples/icons/flag.ico"
Trovel.Images "examples/icons/task.ico"
Host.Check "no icon replaces the third", Trovel.ReplaceIcon(0, 2), -1
Trovel.ReplaceIcon
Trovel.ShowImageList = True
Host.Check "the window with the icons belongs to designers", Trovel.ShowImageList, False

Host.Check "no picture of that name", Trovel.HTMLPicture("logo") Is Nothing, True
Trovel.HTMLPicture("logo") = "examples/icons/flag.ico"
Set Trovel.Picture = Trovel.HTMLPicture("LOGO")
Host.Check "a picture", Trovel.Picture Is Nothing, False
Set Trovel.Picture = Nothing
Host.Check "no picture", Trovel.Picture Is Nothing, True

Const VScroll = 0, HScroll = 1, LeftB1 = &H8000&, Thumb = &H100
Trovel.ScrollPartVisible(VScroll, LeftB1) = True
Trovel.ScrollPartCaption(VScroll, LeftB1) = "<b>1</b>"
Trovel.ScrollPartCaptionAlignment(VScroll, LeftB1) = 2
Trovel.ScrollPartEnable(VScroll, Thumb) = False
Trovel.ScrollOrderParts(HScroll) = "t,l,r"
Trovel.ScrollToolTip(HScroll) = "here"
Trovel.ScrollThumbSize(HScroll) = 40
Host.Check "a shown part", Trovel.ScrollPartVisible(VScroll, LeftB1) & Trovel.ScrollPartVisible(HScroll, LeftB1), _
    "TrueFalse"
Host.Check "its caption", Trovel.ScrollPartCaption(VScroll, LeftB1) & _
    Trovel.ScrollPartCaptionAlignment(VScroll, LeftB1), "<b>1</b>2"
Host.Check "a disabled part", Trovel.ScrollPartEnable(VScroll, Thumb), False
Host.Check "the other bar", Trovel.ScrollOrderParts(HScroll) & Trovel.ScrollToolTip(HScroll) & _
    Trovel.ScrollThumbSize(HScroll), "t,l,rhere40"
Trovel.ScrollFont(VScroll) = Trovel.Font
Trovel.Font.Bold = False
Host.Check "a bar has a font of its own", Trovel.ScrollFont(VScroll).Bold, True

Sub IsSeen(what, font)
    Host.Wait 0
    Dim before : before = Host.Picture
    font.Size = 16
    Host.Wait 0
    Host.Check what & " is seen when it changes in place", Host.Picture <> before, True
End Sub
Trovel.ScrollBars = 15
Trovel.FilterBarPromptVisible = True
Host.Check "the filter bar has bold letters", Trovel.FilterBarFont.Bold, True
IsSeen "the font of a bar", Trovel.ScrollFont(VScroll)
IsSeen "the font of the filter bar", Trovel.FilterBarFont
Trovel.FilterBarPromptVisible = False

Const ovCellValueFormat = 17, HTML = 1
Set Trovel.Picture = Nothing
Trovel.BackColor = vbWhite
Trovel.Appearance = 0
Trovel.HeaderVisible = False
Trovel.Columns.Add("Task").Def(ovCellValueFormat) = HTML
Trovel.Items.AddItem "<bgcolor=FF0000><font Arial;40>WWW"
Host.Wait 50
Host.Check "a tall caption", Host.Pixel(20, 9), vbRed
Host.Check "ends with its row", Host.Pixel(20, 22), vbWhite

Function DarkPixels(left, right)
    Dim x, y
    DarkPixels = 0
    For x = left To right
        For y = 0 To 17
            If Host.Pixel(x, y) = 0 Then DarkPixels = DarkPixels + 1
        Next
    Next
End Function
Const ovCellVAlignment = 6
Dim side
Trovel.ColumnAutoResize = False
Trovel.Columns(0).Def(ovCellValueFormat) = 0
Trovel.Columns(0).Width = 40
Trovel.Columns.Add "Next"
Trovel.Items.RemoveAllItems
Trovel.Items.AddItem "Build the outer walls"
For Each side In Array(0, 1, 2)
    Trovel.Columns(0).Def(ovCellVAlignment) = side
    Host.Wait 0
    Host.Check "of a long text, aligned to " & side & ", in the next cell", DarkPixels(42, 90), 0
Next
