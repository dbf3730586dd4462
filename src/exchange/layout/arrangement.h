// Takes the state of a view, and gives it back to the same one or to another.
#pragma once

#include <optional>

#include "exchange/layout/view_state.h"

class CListWithChart;
class CWindowListItem;

std::optional<ViewState> TakeState(CListWithChart& view);  // none without columns
// Columns with a key are found by it. The host hears that the layout has changed once, after all is done.
void RestoreState(CListWithChart& view, const ViewState& state);

bool IsCollapsedParent(const CWindowListItem& item);  // of items that may still get their children
