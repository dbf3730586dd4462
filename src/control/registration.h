// What the registry must hold so that hosts find the control: `regsvr32` writes and removes it.
#pragma once

#include <windows.h>

HRESULT RegisterModule();
HRESULT UnregisterModule();
