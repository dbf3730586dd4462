// For whoever knows something of many items, by their handles, and isn't told when one of them goes.
#pragma once

#include "model/items.h"

// Now and then, or what is known of those that went would pile up.
template <class Known>
void ForgetGone(const CWindowListItems& items, Known& known) {
    constexpr size_t Few = 100;
    if (known.size() <= Few + 2 * static_cast<size_t>(items.GetItemCount())) return;
    std::erase_if(known, [&](const auto& each) { return !items.FindItem(each.first); });
}
