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
