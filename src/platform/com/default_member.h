// Arguments for a property that takes none are meant for the object that it answers: `Trovel.Columns(0)`. The system
// passes them on too, but fails hard where the property answers Nothing.
#pragma once

#include <windows.h>
#include <oaidl.h>

// Passes a call on to the default member of the object in the value.
HRESULT InvokeDefaultMember(const VARIANT& value, WORD flags, DISPPARAMS& arguments, VARIANT* result,
                            EXCEPINFO* exception, UINT* wrongArgument);
