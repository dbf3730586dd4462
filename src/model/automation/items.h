// The items of the list as hosts know them: `Items` of the control.
#pragma once

#include "model/automation/items_navigation.h"

namespace COM {

class CItems : public CItemsNavigation {
public:
    using CItemsNavigation::CItemsNavigation;
};

}  // namespace COM
