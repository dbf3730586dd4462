// Among which rows an item is in view: those that scroll, or those that are locked above and below them.
#pragma once

#include <optional>

#include "model/row_geometry.h"

class CListLayout;

std::optional<CRowGeometry> FindRowsWith(CListLayout& layout, const CWindowListItem& item);  // none when it isn't
