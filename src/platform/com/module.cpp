#include "platform/com/module.h"

#include <atomic>

static std::atomic<long> uses = 0;

HMODULE ThisModule() {
    HMODULE module = nullptr;
    GetModuleHandleExW(GET_MODULE_HANDLE_EX_FLAG_FROM_ADDRESS | GET_MODULE_HANDLE_EX_FLAG_UNCHANGED_REFCOUNT,
                       reinterpret_cast<LPCWSTR>(&ThisModule), &module);
    return module;
}

std::wstring ThisModulePath() {
    std::wstring path(MAX_PATH, L'\0');
    for (;;) {
        DWORD length = GetModuleFileNameW(ThisModule(), path.data(), static_cast<DWORD>(path.size()));
        bool whole = length < path.size();
        path.resize(whole ? length : path.size() * 2);
        if (whole) return path;
    }
}

void LockModule() { ++uses; }

void UnlockModule() { --uses; }

bool IsModuleInUse() { return uses != 0; }
