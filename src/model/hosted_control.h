// A control of others that the list shows, over its cells or in an item. Whoever has windows makes it, and a window
// around it.
#pragma once

#include <oaidl.h>

#include "platform/com/com_ptr.h"

struct IHostedControl {
    virtual ~IHostedControl() = default;
    virtual ComPtr<IDispatch> GetControl() const = 0;  // null when it couldn't be made
};
