#include "platform/module.h"

#include <atomic>

extern "C" IMAGE_DOS_HEADER __ImageBase;  // the linker puts it where the module begins

static std::atomic<long> uses = 0;

HINSTANCE ModuleInstance() { return reinterpret_cast<HINSTANCE>(&__ImageBase); }

std::wstring ModulePath() {
    std::wstring path(MAX_PATH, L'\0');
    for (;;) {
        DWORD length = GetModuleFileNameW(ModuleInstance(), path.data(), static_cast<DWORD>(path.size()));
        bool whole = length < path.size();
        path.resize(whole ? length : path.size() * 2);
        if (whole) return path;
    }
}

void LockModule() { ++uses; }

void UnlockModule() { --uses; }

bool IsModuleInUse() { return uses != 0; }
