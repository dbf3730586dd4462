' What a script gets from its host without touching the control.
Host.Check "no arguments", Host.ArgCount, 0
Host.Check "code page", Chr(128), "€"
Host.Check "text beyond the code page", Len("ψω"), 2
Host.Check "short date", CStr(DateSerial(2026, 1, 31)), "1/31/2026"
Host.Check "decimal point", CStr(1 / 4), "0.25"
Host.Country "de-DE"
Host.Check "numbers as another country writes them", CDbl("12,5") = 25 / 2, True

On Error Resume Next
Host.Args 0
Host.Check "an argument that isn't there", Err.Description, "There is no such argument"
Err.Clear
Host.NoSuchMember
Host.Check "an unknown member", Err.Number, 438
Err.Clear
Host.Type "{Nokey}"
Host.Check "an unknown key", Err.Description, "Unknown key {Nokey}"
