// What the type library that the module carries tells about an interface or a class.
#pragma once

#include <windows.h>
#include <oleauto.h>

#include "platform/com/com_ptr.h"

// Null when the library doesn't describe it.
ComPtr<ITypeInfo> TypeInfoOf(REFGUID id);

// When the module is unloaded while the process lives on.
void CloseTypeLibrary();
