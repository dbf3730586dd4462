' Bars that are composed of parts: stripes, badges, captions and frames, each docked to a side of what is left.
' ./run examples/backgrounds.vbs PICTURE.png
Option Explicit
Const ovBarName = 0, ovBarBackgroundExt = 53, ovBarBackgroundExtFlags = 54, ovBarBackgroundExtInflate = 55
Const Behind = 1, WholeSpan = 2
Dim Items : Set Items = Trovel.Items

Function AddBar(name, day, days, background)
    Dim item : item = Items.AddItem(name)
    Items.AddBar item, "Composed", DateSerial(2026, 3, day), DateSerial(2026, 3, day + days), name
    Items.ItemBar(item, name, ovBarBackgroundExt) = background
    Items.ItemBar(item, name, ovBarBackgroundExtFlags) = WholeSpan
    Items.ItemBar(item, name, ovBarBackgroundExtInflate) = "0,4,0,-4"
    AddBar = item
End Function

Host.Resize 900, 250
Trovel.BeginUpdate
Trovel.DefaultItemHeight = 30
Trovel.Columns.Add("Tasks").Width = 130
Trovel.Chart.PaneWidth(True) = 750
Trovel.Chart.FirstVisibleDate = #3/1/2026#
Trovel.Chart.Bars.Add("Composed").Shape = 0

AddBar "Stripe and badge", 3, 12, "root[back=RGB(232,240,252),frame=RGB(70,120,200)](left[5,back=RGB(70,120,200)]," & _
    "right[34,back=RGB(70,120,200),text=`<fgcolor=FFFFFF><b>12 d`,align=0x11],client[text=` Stripe and badge`])"
AddBar "Share of the work", 6, 16, "root[back=RGB(226,236,226)](left[60%,back=RGB(90,160,90)," & _
    "text=`<fgcolor=FFFFFF> 60% done`],client[text=`8 days left `,align=0x12])"
AddBar "Not confirmed", 9, 11, "root[pattern=6,patterncolor=RGB(224,170,90),frame=RGB(200,120,20),framethick]" & _
    "(none[(50%-45,3,90,100%-6),back=RGB(255,255,255),text=`not confirmed`,align=0x11])"
AddBar "Two teams", 14, 14, "top[50%,back=RGB(250,220,220),text=`<font ;7> Painters`]," & _
    "bottom[50%,back=RGB(214,224,250),text=`<font ;7> Carpenters`,align=0x12]"

Dim glow : glow = AddBar("Behind a bar", 17, 9, "root[back=RGB(255,236,160),frame=RGB(230,190,60)]")
Items.ItemBar(glow, "Behind a bar", ovBarName) = "Task"
Items.ItemBar(glow, "Behind a bar", ovBarBackgroundExtFlags) = Behind
Items.ItemBar(glow, "Behind a bar", ovBarBackgroundExtInflate) = 4
Trovel.EndUpdate

If Host.ArgCount > 0 Then Host.Shot Host.Args(0)
