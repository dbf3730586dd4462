// Makes controls from the OvTrovel.DLL beside this program; nothing needs to be registered.
#pragma once

#include "platform/com/com_ptr.h"

ComPtr<IUnknown> CreateControl();
