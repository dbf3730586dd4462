// The items of the list as hosts know them: `Items` of the control.
#pragma once

#include "bars/automation/items_bars.h"

namespace COM {

class CItems : public CItemsBars {
public:
    using CItemsBars::CItemsBars;
};

}  // namespace COM
