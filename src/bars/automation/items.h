// The items of the list as hosts know them: `Items` of the control.
#pragma once

#include "bars/automation/items_links.h"

namespace COM {

class CItems : public CItemsLinks {
public:
    using CItemsLinks::CItemsLinks;
};

}  // namespace COM
