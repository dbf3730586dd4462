// The counted pointer that everything here uses.
#pragma once

#include <wrl/client.h>

using Microsoft::WRL::ComPtr;

// Takes over a reference that the caller owns. Not `Attach`: in some versions of the system's header it adds one.
template <class Interface>
ComPtr<Interface> Adopt(Interface* counted) {
    ComPtr<Interface> owner;
    *owner.GetAddressOf() = counted;
    return owner;
}

namespace Microsoft::WRL {

// Some versions of the system's header have none: any two pointers that aren't null would be alike.
template <class Interface>
bool operator==(const ComPtr<Interface>& one, const ComPtr<Interface>& other) {
    return one.Get() == other.Get();
}

}  // namespace Microsoft::WRL
