// The branches of the chart's tree.
#pragma once

#include "model/row_geometry.h"
#include "platform/accessibility/element.h"

class CItemBar;
class CWindowListItem;
class CWindowPane;

CElement::Ptr MakeSplitterElement(CWindowPane& chart);
CElement::Ptr MakeScaleElement(CWindowPane& chart);
CElement::Ptr MakeBarRowsElement(CWindowPane& chart, RowBand band);
CElement::Ptr MakeBarElement(CWindowPane& chart, const CWindowListItem& row, const CItemBar& bar);
CElement::Ptr MakeHistogramElement(CWindowPane& chart);
std::vector<CElement::Ptr> MakeZoneElements(CWindowPane& chart);  // the texts of marked dates

std::wstring NameOfItem(const CWindowListItem& item);
std::wstring DatesAsRead(DATE start, DATE end);                   // the end is the first moment behind them
RECT RectOfRow(CWindowPane& chart, const CWindowListItem& item);  // as high as it is; empty when it isn't in view
RECT SeenPartOf(CWindowPane& chart, const RECT& area, DATE start, DATE end);  // that these dates take
