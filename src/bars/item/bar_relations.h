// The properties that tell how a bar stands to the rest of the chart: what it overlaps, is tied and linked to, and
// whether it is selected or on the critical path.
#pragma once

#include <vector>

#include "bars/item/bar_properties.h"

const std::vector<BarProperty>& BarRelations();  // in the order of their numbers
