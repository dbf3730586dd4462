/*
 * Looks up type descriptions in the module's own type library and keeps them for later calls.
 * TypeInfoOf holds the lock around Find, which creates the store and loads the library at the
 * first need; CloseTypeLibrary drops both.
 */
#include "platform/com/type_library.h"

#include <utility>
#include <vector>

#include "platform/module.h"

namespace {

struct Descriptions {
    ComPtr<ITypeLib> library;
    std::vector<std::pair<GUID, ComPtr<ITypeInfo>>> known;
};

SRWLOCK guard = SRWLOCK_INIT;
// Not a static object: nothing may be released while the process ends.
Descriptions* descriptions = nullptr;

ComPtr<ITypeInfo> Find(REFGUID id) {
    if (!descriptions) descriptions = new Descriptions;
    for (auto& [known, information] : descriptions->known)
        if (known == id) return information;

    auto& library = descriptions->library;
    if (!library) LoadTypeLibEx(ModulePath().c_str(), REGKIND_NONE, &library);
    ComPtr<ITypeInfo> information;
    // Only what was found is kept, so an unknown id is looked up again at each call.
    if (library && SUCCEEDED(library->GetTypeInfoOfGuid(id, &information)))
        descriptions->known.emplace_back(id, information);
    return information;
}

}  // namespace

ComPtr<ITypeInfo> TypeInfoOf(REFGUID id) {
    AcquireSRWLockExclusive(&guard);
    ComPtr<ITypeInfo> information = Find(id);
    ReleaseSRWLockExclusive(&guard);
    return information;
}

// This takes no lock: no TypeInfoOf may run meanwhile.
void CloseTypeLibrary() { delete std::exchange(descriptions, nullptr); }
