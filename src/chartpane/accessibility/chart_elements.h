// The branches of the chart's tree.
#pragma once

#include "model/row_geometry.h"
#include "platform/accessibility/element.h"

class CWindowPane;

CElement::Ptr MakeSplitterElement(CWindowPane& chart);
CElement::Ptr MakeScaleElement(CWindowPane& chart);
CElement::Ptr MakeBarRowsElement(CWindowPane& chart, RowBand band);
CElement::Ptr MakeHistogramElement(CWindowPane& chart);

std::wstring DatesAsRead(DATE start, DATE end);  // the end is the first moment behind them
