// Numbers as script engines read them: they refuse unsigned ones and single bytes, alone and inside arrays.
#pragma once

#include <windows.h>
#include <oaidl.h>

// The value stays the same, its type becomes one that scripts know.
void MakeReadable(VARIANT& value);
