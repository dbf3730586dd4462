// The element "Bars" of an item: a "Bar" for each.
#pragma once

#include "exchange/documents/element_reader.h"
#include "exchange/documents/element_writer.h"
#include "exchange/documents/plan.h"

namespace documents {

void SaveBars(DocumentText& document, CWindowListItem& item, SavedRows& rows);
// A bar has what the document says, else the values of a new bar, whatever its type gives to others.
void LoadBars(const CElementReader& element, CWindowListItem& item, CChartBars& bars);

}  // namespace documents
