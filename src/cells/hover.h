// What the mouse finds out about a cell by resting on it.
#pragma once

#include "platform/tooltip/content.h"

struct HitInfo;

ToolTipContent ToolTipOf(const HitInfo& hit);  // the cell's own, or its caption where that doesn't fit
bool IsHyperLink(const HitInfo& hit);          // of the whole cell
bool IsLink(const HitInfo& hit);               // that, or some words of its caption
