// A double click on a unit of the time scale magnifies it, another one gives it its usual width again.
#pragma once

#include <optional>

#include "platform/window/mouse_target.h"

class CWindowPane;

std::optional<DATE> FindUnitToMagnify(CWindowPane& chart, const MousePress& press);  // by a double click there
void Magnify(CWindowPane& chart, DATE unit);  // where the host allows it, as long as the unit is in view
