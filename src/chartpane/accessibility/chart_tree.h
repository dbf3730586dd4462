// The chart as screen readers go through it: splitter, time scale, rows with their bars.
#pragma once

#include "platform/accessibility/element.h"

class CWindowPane;

std::shared_ptr<CRootElement> MakeChartTree(CWindowPane& chart);
void AnnounceSelection(CWindowPane& chart);             // of bars and links
CElement::Ptr MakeOverviewElement(CWindowPane& chart);  // stands in the list's window
CElement::Ptr MakeLegendElement(CWindowPane& chart);    // of the histogram, there too
