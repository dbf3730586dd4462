// The module that this code stands in: its file, and whether it must stay loaded.
#pragma once

#include <windows.h>

#include <string>

// The library, or a test program.
HINSTANCE ModuleInstance();
std::wstring ModulePath();

// Held by every living object, and by a host that locks the server.
void LockModule();
void UnlockModule();
bool IsModuleInUse();
