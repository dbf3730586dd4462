// The list as screen readers go through it: sort bar, column header, rows with their cells, filter bar.
#pragma once

#include "platform/accessibility/element.h"

class CWindowList;

std::shared_ptr<CRootElement> MakeListTree(CWindowList& list);
void AnnounceFocus(CWindowList& list);  // the cell that the keys act on
