// A scroll bar as screen readers go through it.
#pragma once

#include "platform/accessibility/element.h"

namespace OVSCROLLBAR {

class CWindowScrollBar;

std::shared_ptr<CRootElement> MakeBarElement(CWindowScrollBar& bar);

}  // namespace OVSCROLLBAR
