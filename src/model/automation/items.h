// The items of the list as hosts know them: `Items` of the control.
#pragma once

#include "model/automation/items_selection.h"

namespace COM {

class CItems : public CItemsSelection {
public:
    using CItemsSelection::CItemsSelection;
};

}  // namespace COM
