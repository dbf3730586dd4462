' Must fail with (4): Division by zero
Dim number
number = 0
number = 1 / number
Host.Echo "This is never reached"
