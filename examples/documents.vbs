' The plan of ./run goes into an XML document, and comes back in a second control on a machine that writes dates and
' numbers as in Germany. What the document doesn't hold, both get from the same procedures. A name behind it saves what
' the second one shows.
Option Explicit
Dim Second, saved

Host.Run "examples/project.vbs"
Trovel.SaveXML saved
Host.Country "de-DE"

Set Second = Host.NewControl()
Host.Resize 1100, 470, Second
DressControl Second
Second.LoadXML saved
DressPlan Second
Trovel.Refresh                                                     ' its dates are written in German now, too

If Host.Picture(Trovel) = Host.Picture(Second) Then Host.Echo "Both show the same." Else Host.Echo "They differ."
If Host.ArgCount Then Host.Shot Host.Args(0), Second
