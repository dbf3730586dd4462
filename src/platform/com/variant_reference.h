// Stores a host's value in the variable that a by-reference VARIANT points at.
#pragma once

#include <windows.h>
#include <oaidl.h>

// The value takes on the variable's type. When it can't, the variable keeps what it holds, and the conversion's code
// is returned.
HRESULT StoreThroughReference(const VARIANT& reference, const VARIANT& value);
