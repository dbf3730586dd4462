// How one bar looks: as its type says, but for the colours and the hatch that it has of its own.
#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "bars/types/bar_painter.h"

class CItemBar;
class CViewBar;

struct BarLooks {
    BarLook bar;
    std::optional<BarLook> progress;    // of the finished part
    std::optional<BarLook> nonWorking;  // of its days off
    OLE_COLOR frame = 0;                // a skin element that is drawn over all of it
};

// The colour stands for the bar; 0 leaves that of the type.
BarLooks LooksOf(const CViewBar& type, const CItemBar& bar, OLE_COLOR colour);

// The finished part of a bar, whose look it needs: at the top of the bar, in its middle or at its bottom.
RECT FinishedPart(const BarLooks& looks, const RECT& span, long right, long vAlign);

// The days off are stretches from left to right, in pixels; they don't overlap.
using Stretches = std::vector<std::pair<long, long>>;
void PaintBarInPieces(const BarSurface& surface, const RECT& span, const BarLooks& looks, const Stretches& daysOff);
